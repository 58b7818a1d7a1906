#pragma once

namespace kelmora {

class CallTable;
class GameScreen;

/// Enters the public operations of a table that the server may call. Those that only one collaborator knows are
/// entered by `GameScreen::registerCalls`.
void registerTableCalls(CallTable& calls, GameScreen& table);

} // namespace kelmora
