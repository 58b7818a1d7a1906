/*
 * Checks that the app's context reflects the current user, the text bundles and the stored
 * settings. The user instance is global, so a context is taken again after setInstance, and a flag
 * set through it must be readable from a separate Register.
 */
#include "mobile/system/EngineContext.h"

#include "mobile/game/QXMEUser.h"
#include "mobile/utils/Register.h"

#include <gmock/gmock.h>

namespace kelmora {
namespace {

TEST(EngineContext, TheAppsComesFromItsUserBundlesAndSettings) {
    EXPECT_FALSE(appEngineContext().user.nick.empty());
    QXMEUser::setInstance(std::make_shared<QXMEUser>("7", "ana"));
    const EngineContext context = appEngineContext();
    EXPECT_EQ(context.user.nick, "ana");
    EXPECT_EQ(context.bot(1).avatar, "avBot4");
    EXPECT_THAT(context.text("playerPassedTurn2", "ana"), testing::StartsWith("ana "));

    EXPECT_FALSE(context.hasFlag("tutorialPIFPAF"));
    context.setFlag("tutorialPIFPAF");
    EXPECT_EQ(Register().getValue("tutorialPIFPAF"), true);
}

} // namespace
} // namespace kelmora
