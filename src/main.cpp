/*
 * Starts the app by handing `Entry::start` to the platform's launcher.
 */
#include "mobile/Entry.h"
#include "platform/window/Launcher.h"

int main(int argc, char** argv) {
    return kelmora::runApp(argc, argv, [] { kelmora::Entry::start(); });
}
