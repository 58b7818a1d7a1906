/*
 * Checks that settings survive from run to run, and that neither a damaged file nor a failed save
 * loses them. A freshly made Register reads the settings file, so a temporary one shows what is
 * really on disk, as the next run would see it. setValue alone leaves the file as it is, saveValue
 * writes at once, and saveValueSoon writes after a delay.
 */
#include "mobile/utils/Register.h"

#include "platform/core/Resources.h"
#include "platform/device/Application.h"
#include "platform/device/Files.h"
#include "support/platform/Sandbox.h"

#include <gmock/gmock.h>

#include <csignal>
#include <sys/resource.h>

namespace kelmora::test {
namespace {

std::string settingsFile() {
    return resources::dataDirectory() + "/qxmobile.qxreg";
}

TEST(Register, KeepsEveryKindAcrossRuns) {
    // The real number is beyond 32 bits, the map has a number as its key, and the long text
    // exceeds the 65,535 that a 16-bit length can count.
    const Map values{{"int", 1},
                     {"real", 1.7e12},
                     {"list", listOf(1, "a", nullptr, true)},
                     {"map", Map{{3, "x"}}},
                     {"bytes", Bytes{0, 255}},
                     {"long", std::string(70'000, 'x')}};
    for (const auto& [key, value] : values) {
        Register::getInstance().setValue(key, value);
    }
    // Setting an equal value again must not make the store forget that it still has something to
    // write.
    Register::getInstance().setValue("int", 1);
    // Nothing is on disk until the application exits.
    EXPECT_TRUE(Register().getValue("int").isNull());
    Application::get().exit();

    const Register nextRun;
    for (const auto& [key, value] : values) {
        EXPECT_TRUE(nextRun.getValue(key) == value) << key;
    }
}

TEST(Register, WritesOnceForAllThatComesWithinASecond) {
    Register store;
    // The second round shows that the delay starts afresh after a write.
    for (const int first : {1, 3}) {
        const Value before = Register().getValue("messages");
        store.saveValueSoon("messages", first);
        Scheduler::getInstance().advance(0.9s);
        store.saveValueSoon("messages", first + 1);
        EXPECT_EQ(Register().getValue("messages"), before);
        // One second after the first call, not the second: a later call changes the value but does
        // not put off the write.
        Scheduler::getInstance().advance(0.1s);
        EXPECT_EQ(Register().getValue("messages"), first + 1);
    }
}

TEST(Register, KeepsThePasswordOutOfTheFile) {
    Register store;
    store.setValue("lastPassword", "s3cret");
    store.saveValue("lastLogin", "ana");
    const std::string file = Value(files::read(settingsFile())).toString();
    // Proves that the file was written and can be searched, without which the next check would
    // mean little.
    EXPECT_THAT(file, testing::HasSubstr("ana"));
    EXPECT_THAT(file, testing::Not(testing::HasSubstr("s3cret")));
    // A new Register still finds the password, so it is kept somewhere other than the settings
    // file.
    EXPECT_EQ(Register().getValue("lastPassword"), "s3cret");
    store.setValue("lastPassword", nullptr);
    EXPECT_TRUE(store.getValue("lastPassword").isNull());
}

TEST(Register, SetsEachDamagedFileAside) {
    Register().saveValue("coins", 500);
    const Bytes good = files::read(settingsFile()).value();
    Bytes flipped = good;
    flipped.back() ^= 1;
    // One bit changed in the last byte, the last byte cut off, and nothing left at all.
    const std::vector<std::pair<const char*, Bytes>> cases{
        {".damaged", flipped}, {".damaged2", Bytes(good.begin(), good.end() - 1)}, {".damaged3", {}}};
    for (const auto& [ending, damaged] : cases) {
        forgetLog();
        files::writeAtomically(settingsFile(), damaged);
        EXPECT_TRUE(Register().getValue("coins").isNull());
        EXPECT_TRUE(wasLogged("set aside"));
    }
    // Compared only after all three rounds, to show that a later damaged file does not replace one
    // set aside earlier.
    for (const auto& [ending, damaged] : cases) {
        EXPECT_EQ(files::read(settingsFile() + ending), damaged);
    }
}

TEST(Register, LeavesAFileAloneThatCannotBeRead) {
    Register().saveValue("coins", 500);
    const std::string elsewhere = settingsFile() + ".elsewhere";
    // Both obstructions need the file's own name to be free.
    std::filesystem::rename(settingsFile(), elsewhere);
    const std::pair<const char*, std::function<void()>> cases[] = {
        {"a folder", [] { std::filesystem::create_directory(settingsFile()); }},
        {"a link that leads nowhere", [] { std::filesystem::create_symlink(settingsFile(), settingsFile()); }},
    };
    for (const auto& [name, obstruct] : cases) {
        forgetLog();
        obstruct();
        Register store;
        EXPECT_TRUE(wasLogged("cannot be read")) << name;
        // Removes the folder or the link itself. The good file then returns, but this store never
        // read it, so its save must not overwrite the 500 coins.
        std::filesystem::remove(settingsFile());
        std::filesystem::copy(elsewhere, settingsFile());
        store.saveValue("coins", 0);
        EXPECT_EQ(Register().getValue("coins"), 500) << name;
        std::filesystem::remove(settingsFile());
    }
}

TEST(Register, AFailedSaveKeepsTheOldFileAndIsTriedAgain) {
    Register store;
    store.saveValue("picture", "old");
    rlimit fileSize{};
    getrlimit(RLIMIT_FSIZE, &fileSize);
    // Only the soft limit is lowered. The hard one stays, or the old limit could not be restored.
    const rlimit fullDisk{4096, fileSize.rlim_max};
    // With the signal ignored, a write past the limit fails with an error instead of ending the
    // process.
    std::signal(SIGXFSZ, SIG_IGN);
    setrlimit(RLIMIT_FSIZE, &fullDisk);
    store.saveValue("picture", Bytes(100'000));
    setrlimit(RLIMIT_FSIZE, &fileSize);
    EXPECT_TRUE(takeError("Error writing to disk "));
    EXPECT_EQ(Register().getValue("picture"), "old");
    // No value is set again: the store must remember that the picture is still unsaved.
    store.save();
    EXPECT_EQ(Register().getValue("picture"), Bytes(100'000));
}

TEST(RegisterDeathTest, AKillInTheMiddleOfASaveLeavesTheOldFile) {
    Register store;
    store.saveValue("picture", "old");
    const auto dieWhileWriting = [&store] {
        // The system kills a process whose file grows past this limit.
        const rlimit fileSize{4096, 4096};
        // The signal's default action would also dump core.
        const rlimit noCore{0, 0};
        setrlimit(RLIMIT_FSIZE, &fileSize);
        setrlimit(RLIMIT_CORE, &noCore);
        // A process inherits ignored signals from its parent, and an earlier test may have left
        // this one ignored.
        std::signal(SIGXFSZ, SIG_DFL);
        store.saveValue("picture", Bytes(100'000));
    };
    // The statement runs in a child process, so the limits and the kill do not touch the test
    // itself.
    EXPECT_EXIT(dieWhileWriting(), testing::KilledBySignal(SIGXFSZ), "");
    EXPECT_EQ(Register().getValue("picture"), "old");
}

} // namespace
} // namespace kelmora::test
