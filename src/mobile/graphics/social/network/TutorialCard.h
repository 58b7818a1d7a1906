#pragma once

#include "mobile/graphics/screen/ScreenLayer.h"
#include "platform/display/Clip.h"

namespace kelmora {

class FacebookRoomScreen;

/// The guided tour of the social network's lobby: seven cards of short messages. Its place is kept in statics, since a
/// card may need another view and so replace the lobby, whose successor opens the tour again.
class TutorialCard : public Clip, public ScreenLayer {
public:
    /// The card lies in the lobby's layout.
    explicit TutorialCard(FacebookRoomScreen& lobby) : Clip("TutorialCard"), lobby_(lobby) {}
    void setUp() override;
    bool goBack() override;

    static bool hasEnded();
    /// The tour is due again, from its start.
    static void resetCard();

private:
    enum Card { Overview = 1, Tables, Tools, AfterPortal, OwnTable, Calling, Farewell };

    void open();
    void showIntroduction();
    void showMessage();
    void pointAtSubject();
    void showChoices(const std::string& first, const std::string& second);
    void step(int by);
    void choose(bool first);
    void changeCard(Card card);
    void fadeOut(Callback<> then);
    void end();

    static inline Card curCard = Overview;
    static inline int curMsg = 1;
    /// The player has been through the card about the own table.
    static inline bool frame5OK = false;

    FacebookRoomScreen& lobby_;
    bool introducing_ = false;
    /// The player chose to see the own table before the portal room.
    bool cameFromFrame2_ = false;
};

} // namespace kelmora
