/*
 * Keeps each conversation as a list of entries under one key of the settings store. Instances hold
 * only that key, so copies and separate objects for the same peer and user work on the same
 * messages.
 */
#include "mobile/graphics/social/friends/MessageHistory.h"

#include "mobile/connection/CallRouter.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/account/PanelParts.h"
#include "mobile/utils/Register.h"

namespace kelmora {
namespace {

constexpr const char* KEY_START = "tindrel_msg_";

// The order of the cells in a stored entry, which append has to follow.
enum Field : std::size_t { Text, Mine, Time, FieldCount };

} // namespace

// With peer ana and user leo the key is tindrel_msg_ana_leo. It keeps the alias of this moment.
MessageHistory::MessageHistory(const std::string& peer) : key_(KEY_START + peer + "_" + QXMEUser::currentAlias()) {}

void MessageHistory::shortenStored() {
    Register& store = Register::getInstance();
    // This goes over the conversations of every user, not just the present one.
    for (const std::string& key : store.keys(KEY_START))
        if (const Value stored = store.getValue(key); stored.isList())
            store.saveValueSoon(key, withShortTexts(stored.asList()));
}

std::vector<PrivateMessage> MessageHistory::messages() const {
    std::vector<PrivateMessage> all;
    for (const Value::List& entry : completeRows(Register::getInstance().getValue(key_), FieldCount))
        all.push_back({cellText(entry, Text), entry[Mine].toBool(), entry[Time].toDouble()});
    return all;
}

void MessageHistory::append(const PrivateMessage& message) const {
    Register& store = Register::getInstance();
    const Value stored = store.getValue(key_);
    Value::List entries = stored.isList() ? stored.asList() : Value::List();
    entries.emplace_back(listOf(message.text, message.mine, message.time));
    store.saveValueSoon(key_, std::move(entries));
}

void MessageHistory::clear() const {
    Register::getInstance().saveValue(key_, Value::List());
}

} // namespace kelmora
