#pragma once

#include "platform/audio/Speaker.h"
#include "platform/device/Device.h"
#include "platform/device/PhotoSource.h"
#include "platform/device/WebView.h"
#include "platform/time/Scheduler.h"

namespace kelmora::test {

/// The scripted form of a service, installed at the first call: `scripted<ScriptedDevice>().openedLinks`. The sandbox
/// installs the device, the speaker and the web views; ask for a kit before the app starts, or it stays unsupported.
template <class Form>
Form& scripted() {
    auto* installed = dynamic_cast<Form*>(&Form::get());
    return installed ? *installed : Form::template install<Form>();
}

class ScriptedDevice : public Device {
public:
    /// Web, store and settings links alike.
    std::vector<std::string> openedLinks;
    std::string clipboard;

    void setClipboardText(const std::string& text) override { clipboard = text; }
    void openSystemLink(const std::string& link) override { openedLinks.push_back(link); }

protected:
    void openBrowser(const std::string& address) override { openedLinks.push_back(address); }
};

class ScriptedSpeaker : public Speaker {
public:
    struct Sound {
        /// Without folder and extension.
        std::string name;
        double volume = 1;
        bool looping = false;
        bool stopped = false;
    };

    /// Every sound started, with its present volume.
    std::vector<std::shared_ptr<Sound>> played;
    bool refusesChannels = false;

    std::vector<std::string> names() const;
    std::unique_ptr<Voice> start(const std::string& file, double volume, bool looping) override;
};

/// A camera or gallery that hands over `result` after `delay`.
template <class Source>
class ScriptedPhotoSource : public Source, private Owner {
public:
    bool supported = true;
    Permission current = Permission::Granted;
    /// What a request for permission answers, after `delay`.
    Permission answer = Permission::Granted;
    PhotoResult result;
    Seconds delay{};
    int timesOpened = 0;

    void supply(Bytes encoded) { result = {PhotoResult::Outcome::Picked, std::move(encoded), {}}; }

    bool isSupported() const override { return supported; }
    Permission permission() const override { return current; }

    void requestPermission(Callback<Permission> done) override {
        after(delay, own([this, done] { done(current = answer); }));
    }

    void open(Callback<const PhotoResult&> done) override {
        ++timesOpened;
        after(delay, own([this, done] { done(result); }));
    }
};

using ScriptedCamera = ScriptedPhotoSource<Camera>;
using ScriptedGallery = ScriptedPhotoSource<Gallery>;

/// Web views that fetch nothing.
class ScriptedWebViews : public WebViews {
public:
    enum class Outcome { Loads, Fails, Hangs };

    struct View : WebView, Owner {
        explicit View(ScriptedWebViews& views) : maker(views) {}
        ~View() override { std::erase(maker.open, this); }
        void load(const std::string& address) override;
        void show(double from) override { top = from; }

        ScriptedWebViews& maker;
        /// Set once it is shown.
        std::optional<double> top;
    };

    bool available = true;
    Outcome outcome = Outcome::Loads;
    /// Every address that a view was asked to load.
    std::vector<std::string> addresses;
    std::vector<View*> open;

    std::unique_ptr<WebView> create() override;
};

} // namespace kelmora::test
