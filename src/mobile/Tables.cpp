/*
 * Tells the table factory which screen class plays which game types. Each call of enter() hands
 * over a list of types and a function that makes the screen, so registering builds no screen yet.
 * Several types may share one class, and a new game needs its include and its own entry here.
 */
#include "mobile/Tables.h"

#include "mobile/backgammon/BackgammonGameScreen.h"
#include "mobile/bingo/BingoGameScreen.h"
#include "mobile/buraco/BuracoGameScreen.h"
#include "mobile/cacheta/CachetaGameScreen.h"
#include "mobile/chess/ChessGameScreen.h"
#include "mobile/damas/DamasGameScreen.h"
#include "mobile/domino/DominoGameScreen.h"
#include "mobile/game/GameFactory.h"
#include "mobile/game/GameType.h"
#include "mobile/graphics/web/SitePages.h"
#include "mobile/hearts/HeartsGameScreen.h"
#include "mobile/maumau/MauMauGameScreen.h"
#include "mobile/parchis/ParchisGameScreen.h"
#include "mobile/poker/PokerGameScreen.h"
#include "mobile/scala40/Scala40GameScreen.h"
#include "mobile/sketch/SketchGameScreen.h"
#include "mobile/spades/SpadesGameScreen.h"
#include "mobile/sueca/SuecaGameScreen.h"
#include "mobile/trilha/TrilhaGameScreen.h"
#include "mobile/truco/TrucoGameScreen.h"
#include "platform/display/DisplayObject.h"

namespace kelmora {
namespace {

// The class is fixed by the template argument, so it must be named at each call, and it must be
// constructible from a TableSetup.
template <class Table>
void enter(std::initializer_list<std::string_view> gameTypes) {
    GameFactory::registerTable(gameTypes, [](const TableSetup& setup) { return make<Table>(setup); });
}

} // namespace

void registerTables() {
    // There is no object here to hold the connection, so it belongs to the application's owner. It
    // closes the web viewer when the factory signals a new table.
    GameFactory::aboutToCreate.connect(appOwner().own(&SitePages::closeWebViewer));

    // Card games
    enter<maumau::MauMauGameScreen>({GameType::MAUMAU});
    // Both types get the same maker function, so only the TableSetup can tell the screen which of
    // the two is played.
    enter<truco::TrucoGameScreen>({GameType::TRUCO, GameType::TRUCOMINEIRO});
    enter<cacheta::CachetaGameScreen>({GameType::CACHETA, GameType::PIFPAF});
    enter<scala40::Scala40GameScreen>({GameType::SCALA40});
    // Nine types share this one screen; a further variant of the game only needs its type added to
    // the list.
    enter<BuracoGameScreen>({GameType::BURACO, GameType::BURACOMANO, GameType::BURACOFECHADO,
                             GameType::BURACOFECHADOSUJO, GameType::BURACOFECHADOSEMTRINCA,
                             GameType::BURACOJUSTIFICADOMANO, GameType::KELBURACO, GameType::KELBURACOMANO,
                             GameType::TRANCA});

    // Trick-taking games
    enter<hearts::HeartsGameScreen>({GameType::HEARTS});
    enter<spades::SpadesGameScreen>({GameType::SPADES});
    enter<sueca::SuecaGameScreen>({GameType::SUECA});

    // Betting games
    enter<poker::PokerGameScreen>({GameType::POKER, GameType::POKERTEXAS});

    // Party games
    enter<sketch::SketchGameScreen>({GameType::SKETCH});
    enter<bingo::BingoGameScreen>({GameType::BINGO});

    // Board games
    enter<chess::ChessGameScreen>({GameType::CHESS});
    enter<damas::DamasGameScreen>({GameType::DAMAS});
    enter<trilha::TrilhaGameScreen>({GameType::TRILHA});

    // Tiles and dice
    enter<backgammon::BackgammonGameScreen>({GameType::BACKGAMMON});
    enter<domino::DominoGameScreen>({GameType::DOMINO, GameType::DOMINOMANO});
    enter<parchis::ParchisGameScreen>({GameType::PARCHIS});
}

} // namespace kelmora
