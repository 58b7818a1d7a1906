/*
 * Keeps the app's identity, launch parameters and exit state, and turns its start and end into
 * signals. close puts the question to the listeners of closing and, unless one objects, continues
 * into exit, which can also be called directly.
 */
#include "platform/device/Application.h"

#include "platform/core/Resources.h"

#include <QSettings>

namespace kelmora {
namespace {

constexpr const char* DESCRIPTOR_FILE = "application.properties";

AppDescriptor readDescriptor() {
    const auto path = resources::locate(DESCRIPTOR_FILE);
    if (!path)
        throw std::runtime_error(std::string("Missing application descriptor ") + DESCRIPTOR_FILE);
    const QSettings file(QString::fromStdString(*path), QSettings::IniFormat);
    const auto text = [&](const char* key) { return file.value(key).toString(); };
    // "_pt_BR" splits at the underscores into "", "pt" and "BR"; section 2 gives "br", so the id
    // must begin with "br.com.".
    const QString country = text("buildLocale").section('_', 2).toLower();
    if (country.isEmpty() || !text("id").startsWith(country + ".com."))
        throw std::runtime_error(*path + ": the id must begin with the country of buildLocale and \".com.\"");
    return {text("id").toStdString(), text("version").toStdString(), text("fileName").toStdString(),
            text("buildLocale").toStdString()};
}

} // namespace

const AppDescriptor& Application::descriptor() {
    // A descriptor set beforehand keeps the file from being read. After a throw nothing is stored,
    // and the next call tries again.
    if (!descriptor_)
        descriptor_ = readDescriptor();
    return *descriptor_;
}

std::optional<std::string> Application::launchParameter(const std::string& name) const {
    const auto found = parameters_.find(name);
    return found == parameters_.end() ? std::nullopt : std::optional(found->second);
}

void Application::announceLaunch(const std::string& link) {
    invoked.emit(link.empty() ? Invocation{"standard", {}} : Invocation{"notification", {link}});
    activated.emit();
}

void Application::close() {
    bool kept = false;
    if (!exited_)
        closing.emit(kept);
    if (!kept)
        exit();
}

void Application::exit(int status) {
    // Marked before the signal goes out, so a listener that calls exit again returns here and the
    // first status stands.
    if (std::exchange(exited_, true))
        return;
    exitStatus_ = status;
    exiting.emit();
    stopLoop();
}

} // namespace kelmora
