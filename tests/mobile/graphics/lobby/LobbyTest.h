#pragma once

#include "mobile/graphics/lobby/GameChoiceScreen.h"
#include "mobile/graphics/lobby/RoomChoiceScreen.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "support/app/AppTest.h"

#include <gmock/gmock.h>

namespace kelmora::test {

class LobbyTest : public AppTest {
protected:
    /// From the launch to the rooms of a game, with nothing over them.
    RoomChoiceScreen& openRooms(const std::string& game, const Launch& how = {.user = "ana"}) {
        boot(how);
        chooseGame(game);
        showAllRooms();
        return activeScreen<RoomChoiceScreen>();
    }

    /// The server invokes a method of the open room.
    template <class... A>
    void roomCall(const std::string& method, const A&... args) {
        server.call("QXMERoomSystemListener." + method, args...);
    }

    std::string textOf(std::string_view query) const { return showing<TextField>(query).text(); }
    static Value setting(const std::string& key) { return Register::getInstance().getValue(key); }

    /// Waits for the press feedback to end, and saves the picture under the orientation's name.
    void picture(const std::string& name) {
        wait(0.5s);
        shot("lobby-" + name + (Layout::isLandscape() ? "-landscape" : "-portrait"));
    }
};

/// Runs in portrait and in landscape.
class TurnedLobbyTest : public LobbyTest, public testing::WithParamInterface<bool> {
protected:
    static bool portrait() { return GetParam(); }
};

#define IN_BOTH_ORIENTATIONS(Suite)                                                                                    \
    INSTANTIATE_TEST_SUITE_P(, Suite, testing::Bool(),                                                                 \
                             [](const auto& run) { return run.param ? "Portrait" : "Landscape"; })

} // namespace kelmora::test
