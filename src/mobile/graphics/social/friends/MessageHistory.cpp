#include "mobile/graphics/social/friends/MessageHistory.h"

#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/account/PanelParts.h"
#include "mobile/utils/Register.h"

namespace kelmora {
namespace {

enum Field : std::size_t { Text, Mine, Time, FieldCount };

} // namespace

MessageHistory::MessageHistory(const std::string& peer)
    : key_("tindrel_msg_" + peer + "_" + QXMEUser::currentAlias()) {}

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
