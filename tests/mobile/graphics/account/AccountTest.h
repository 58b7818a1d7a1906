/*
 * Gives the account tests a shared base that runs the app against a scripted site and offers
 * shortcuts to stored values, the profile header and message boxes. A second base adds a flag for
 * portrait or landscape, which tests pass to boot themselves and which also goes into the names of
 * their pictures.
 */
#pragma once

#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/account/LoginScreen.h"
#include "mobile/graphics/account/ProfileHeader.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "support/app/AppTest.h"
#include "support/platform/ScriptedDevice.h"
#include "support/platform/ScriptedSite.h"

namespace kelmora::test {

class AccountTest : public AppTest {
protected:
    static Value stored(const std::string& key) { return Register::getInstance().getValue(key); }
    // The cast throws if the active screen has another kind of header, so a test on the wrong
    // screen fails here.
    static ProfileHeader& header() { return dynamic_cast<ProfileHeader&>(*activeScreen().currentHeader()); }
    // Keeps the nick and password, or the social id and token, and leaves out the device details
    // that follow.
    static Value::List firstTwo(const Value::List& args) { return listOf(args.at(0), args.at(1)); }

    void tapBadge() { tap(header().child("userTop.profile.profile")); }

    void expectMessage(const std::string& text) {
        // The message may still be on its way, so it is awaited first. It is closed at the end
        // because it would cover the form that the test goes on to use.
        settle();
        ASSERT_TRUE(showsText(text)) << text;
        tap("ConfirmOverlay2/ok");
    }

    ScriptedSite site;
};

/// Runs in portrait and in landscape.
class EitherWayTest : public AccountTest, public testing::WithParamInterface<bool> {
protected:
    bool portrait() const { return GetParam(); }
    void picture(const std::string& name) {
        wait(0.5s);
        shot("account-" + name + (portrait() ? "-portrait" : "-landscape"));
    }
};

} // namespace kelmora::test
