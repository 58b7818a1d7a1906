/*
 * Passes the arguments, less the program's name, to `runCommandLine` and returns its status.
 */
#include "SelfPlay.h"

int main(int argc, char** argv) {
    return kelmora::selfplay::runCommandLine({argv + 1, argv + argc});
}
