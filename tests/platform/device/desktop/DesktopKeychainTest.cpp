/*
 * Checks that the desktop keychain does not keep the app waiting behind a password prompt, yet
 * carries changes out in the end. The fixture's handler takes the place of the system and blocks
 * on a promise, as a real prompt would. A test makes its calls while the handler is blocked, then
 * calls unlockAndFinish(), and looks at what was stored or noted after that. The handler has to
 * run on another thread than the test, or its wait would never end.
 */
#include "platform/core/Resources.h"
#include "platform/device/Application.h"
#include "platform/device/Keychain.h"
#include "platform/device/desktop/Forms.h"
#include "support/platform/Network.h"
#include "support/platform/Sandbox.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <future>

namespace kelmora::desktop {
namespace {

namespace fs = std::filesystem;

using Action = KeychainRequest::Action;

/// The desktop's keychain in front of a system that holds one password and answers nothing until it is unlocked.
struct DesktopKeychainTest : testing::Test, Owner {
    DesktopKeychainTest() {
        installKeychain([this, unlocked = prompt.get_future().share()](const KeychainRequest& request) {
            unlocked.wait();
            entries.push_back(request.service);
            // The count goes down with each request and on below zero. With 2, the first two
            // requests served are refused and the third gets through.
            if (refusals-- > 0)
                return KeychainAnswer{.error = "the prompt was dismissed"};
            // Requests for another key, such as the one from unlockAndFinish(), are noted in
            // entries but leave the password alone.
            if (request.key == "password" && request.action != Action::Read)
                stored = request.action == Action::Write ? Keychain::Secret(request.secret) : std::nullopt;
            return KeychainAnswer{.secret = stored};
        });
        Keychain::get().answeredLate.connect(own([this] { ++lateAnswers; }));
    }

    // The handler points to this fixture, so it is replaced before the fields it uses are gone.
    ~DesktopKeychainTest() override { Keychain::install<Keychain>(); }

    /// Requests are served in order, so all are done when the exit has waited for one more change.
    void unlockAndFinish() {
        // A promise can be fulfilled only once, so a test may call this function only once.
        prompt.set_value();
        Keychain::get().write("other", "change");
        Application::get().exiting.emit();
        test::settleNetwork();
    }

    std::promise<void> prompt;
    std::vector<std::string> entries; ///< asked for, in order
    Keychain::Secret stored = "hunter2";
    int refusals = 0;
    int lateAnswers = 0;
};

TEST_F(DesktopKeychainTest, APasswordBehindAnUnlockPromptComesLate) {
    EXPECT_EQ(Keychain::get().read("password"), std::nullopt);
    unlockAndFinish();
    EXPECT_EQ(lateAnswers, 1);
    EXPECT_EQ(Keychain::get().read("password"), "hunter2");
}

TEST_F(DesktopKeychainTest, ANewPasswordIsKnownAtOnceAndStoredBeforeTheAppEnds) {
    Keychain::get().write("password", "changed");
    EXPECT_EQ(Keychain::get().read("password"), "changed");
    unlockAndFinish();
    EXPECT_EQ(stored, "changed");
}

// The read is served first and finds "hunter2". That answer must not bring back what has been
// removed since, nor be announced as a late one.
TEST_F(DesktopKeychainTest, ARemovalDuringThePromptIsCarriedOutAndNotUndoneByTheAnswer) {
    Keychain::get().read("password");
    Keychain::get().write("password", std::nullopt);
    unlockAndFinish();
    EXPECT_EQ(stored, std::nullopt);
    EXPECT_EQ(Keychain::get().read("password"), std::nullopt);
    EXPECT_EQ(lateAnswers, 0);
}

TEST_F(DesktopKeychainTest, ARemovalIsTriedAgainAfterRefusals) {
    refusals = 2;
    Keychain::get().read("password");
    Keychain::get().write("password", std::nullopt);
    Keychain::get().write("password", std::nullopt);
    unlockAndFinish();
    EXPECT_EQ(stored, std::nullopt);
    EXPECT_TRUE(test::wasLogged("No keychain (the prompt was dismissed)"));
}

TEST_F(DesktopKeychainTest, TheEntryIsNamedByTheDataFolderHoweverThatWasTyped) {
    const fs::path home = resources::dataDirectory();
    fs::create_directories(home / "real/kelmora");
    // The target is relative to the link's own folder, so home/link/kelmora and home/real/kelmora
    // are one folder with two spellings.
    fs::create_directory_symlink("real", home / "link");
    setenv("XDG_DATA_HOME", (home / "link").c_str(), 1);
    const std::string usual = home / "link/kelmora";
    const std::string other = home / "real";
    const std::pair<const char*, std::string> cases[] = {
        {"", usual},        {usual.c_str(), usual}, {"real/kelmora/", usual}, {"real", other},
        {"./real/", other}, {other.c_str(), other}, {"link", other}};
    fs::current_path(home);
    for (const auto& [typed, folder] : cases) {
        resources::setDataDirectory(typed);
        // Requests wait for the unlocking while the folder changes, so each must keep the name
        // that was right when it was made.
        Keychain::get().write("password", typed);
    }
    unlockAndFinish();
    // The entry made by unlockAndFinish() comes after these and is not compared.
    for (std::size_t i = 0; i < std::size(cases); ++i)
        EXPECT_EQ(entries.at(i), "br.com.kelmora.mobile " + cases[i].second) << cases[i].first;
}

} // namespace
} // namespace kelmora::desktop
