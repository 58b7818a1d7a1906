#pragma once

#include "mobile/graphics/screen/Screen.h"

namespace kelmora::test {

/// A screen with nothing on it, that counts its hooks and opens up what the base protects.
class PlainScreen : public Screen {
public:
    using Screen::charsPerSeconds;
    using Screen::drawConfirmOverlay;
    using Screen::errorMsg;
    using Screen::listenAs;
    using Screen::setLocalSystem;
    using Screen::showRatingOverlay;

    int reinits = 0;
    int deInits = 0;
    std::string remoteClass;

    void init() override {
        Screen::init();
        setBackground(make<Clip>());
        scaleObj(*background);
    }
    void reinit() override { ++reinits; }
    void deInit() override { ++deInits; }
    std::string getRemoteClassName() const override { return remoteClass; }
};

/// As much of a table as the shell looks at: a felt, a message strip and the table's scale.
class PlainTable : public PlainScreen {
public:
    bool isTable() const override { return true; }

    void init() override {
        turnTo(true);
        scaleObj(setBackground(makeClip("FeltGreen")));
        errorMsg = ref(background->addChild(makeClip("MessageStrip")));
        errorMsg->hide();
    }
};

} // namespace kelmora::test
