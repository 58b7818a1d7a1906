#include "support/platform/Sandbox.h"

#include "platform/core/Log.h"
#include "platform/core/Resources.h"
#include "platform/time/RandomSource.h"
#include "support/platform/ScriptedDevice.h"
#include "support/platform/ScriptedSite.h"

#include <QApplication>
#include <QTemporaryDir>

#include <fstream>
#include <iostream>

// The sanitizers' settings, for every program that runs in the sandbox.
extern "C" {

// ASan's tracking of thread-local blocks misreads this C library's, and now and then crashes the leak check.
const char* __asan_default_options() {
    return "intercept_tls_get_addr=0";
}

const char* __ubsan_default_options() {
    return "print_stacktrace=1";
}

const char* __lsan_default_options() {
    return "print_suppressions=0";
}

// Fontconfig keeps its configuration behind offsets, which the leak check cannot follow. The web engine leaves some of
// its objects to the end of the process.
const char* __lsan_default_suppressions() {
    return "leak:libfontconfig\nleak:libQt6WebEngineCore";
}
}

namespace kelmora::test {
namespace {

std::vector<std::string> lines;
std::vector<std::string> errors;
std::unique_ptr<QApplication> application;
std::unique_ptr<QTemporaryDir> dataDirectory;

} // namespace

Sandbox::Sandbox(int& argc, char** argv) {
    // A desktop's settings for its own programs: they scale the screens, and start threads that a test's fork loses.
    for (const char* name : {"QT_SCALE_FACTOR", "QT_SCREEN_SCALE_FACTORS", "QT_FONT_DPI", "QT_USE_PHYSICAL_DPI",
                             "QT_QPA_PLATFORMTHEME", "QT_IM_MODULE", "QT_IM_MODULES", "XDG_ACTIVATION_TOKEN"})
        qunsetenv(name);
    qputenv("QT_NO_GLIB", "1"); // settleNetwork relies on the plain loop telling whether a pass did anything
    dataDirectory = std::make_unique<QTemporaryDir>();
    // A laptop's screen, and a taller one beside it.
    const QString screens = dataDirectory->filePath("screens.json");
    std::ofstream(screens.toStdString()) << R"({"screens": [
        {"name": "low", "width": 1366, "height": 768},
        {"name": "tall", "x": 1366, "width": 1920, "height": 1200}]})";
    qputenv("QT_QPA_PLATFORM", "offscreen:configfile=" + screens.toUtf8());
    for (const char* folder : {"XDG_RUNTIME_DIR", "XDG_CONFIG_HOME"}) // Qt keeps settings of its own
        qputenv(folder, dataDirectory->path().toUtf8());
    application = std::make_unique<QApplication>(argc, argv);
    resources::setDataDirectory(dataDirectory->filePath("data").toStdString());
    RandomSource::getInstance().seed(1);
    keepToLoopback();
    scripted<ScriptedDevice>();
    scripted<ScriptedSpeaker>();
    scripted<ScriptedWebViews>();
    logging::setSink(
        [verbose = qEnvironmentVariableIsSet("KELMORA_DEBUG")](logging::Level level, std::string_view line) {
            lines.emplace_back(line);
            if (level == logging::Level::Error)
                errors.emplace_back(line);
            if (verbose)
                std::cerr << line << '\n';
        });
}

Sandbox::~Sandbox() {
    logging::setSink({});
    application.reset();
    dataDirectory.reset();
}

const std::vector<std::string>& loggedLines() {
    return lines;
}

bool wasLogged(std::string_view text) {
    return std::any_of(lines.begin(), lines.end(), [&](const auto& line) { return line.find(text) != line.npos; });
}

bool takeError(std::string_view text) {
    return std::erase_if(errors, [&](const auto& line) { return line.find(text) != line.npos; }) > 0;
}

std::vector<std::string> takeErrors() {
    return std::exchange(errors, {});
}

void forgetLog() {
    lines.clear();
    errors.clear();
}

} // namespace kelmora::test
