/*
 * Keeps operations under their names and runs them with a checked number of arguments. Every
 * registration ends in `insert`, and `invoke` looks the entry up, fills in missing trailing
 * arguments and calls its handler. `CallTarget` builds its table on first use and keeps it.
 */
#include "mobile/connection/CallTable.h"

namespace kelmora {

struct CallTable::Entry {
    // Empty for an operation that takes any number of arguments. Otherwise it views a static array
    // of the signature, so the entry owns no kinds.
    std::optional<ParameterKinds> parameters;
    Value::List defaults;
    Handler handler;
};

void CallTable::insert(std::string_view name, std::optional<ParameterKinds> parameters, Value::List defaults,
                       Handler handler) {
    entries_[std::string(name)] = std::make_shared<Entry>(Entry{parameters, std::move(defaults), std::move(handler)});
}

void CallTable::addVariadic(std::string_view name, Handler handler) {
    insert(name, std::nullopt, {}, std::move(handler));
}

void CallTable::ignore(std::initializer_list<std::string_view> names) {
    for (const std::string_view name : names) {
        addVariadic(name, [](const Value::List&) { return Value(); });
    }
}

bool CallTable::contains(std::string_view name) const {
    return entries_.contains(name);
}

std::map<std::string, ParameterKinds> CallTable::signatures() const {
    std::map<std::string, ParameterKinds> all;
    for (const auto& [name, entry] : entries_)
        all[name] = entry->parameters.value_or(ParameterKinds());
    return all;
}

Value CallTable::invoke(std::string_view name, const Value::List& args) const {
    const auto found = entries_.find(name);
    if (found == entries_.end()) {
        throw CallError("No operation named " + std::string(name));
    }
    // Held by value: the operation may destroy the object that owns this table.
    const std::shared_ptr<const Entry> entry = found->second;
    const std::size_t arity = entry->parameters ? entry->parameters->size() : args.size();
    if (args.size() == arity) {
        return entry->handler(args);
    }
    if (args.size() > arity || args.size() + entry->defaults.size() < arity) {
        throw CallError("Argument count mismatch on " + std::string(name) + ": expected " + std::to_string(arity) +
                        ", got " + std::to_string(args.size()));
    }
    Value::List completed = args;
    // Defaults belong to the last parameters, so they are taken from their end. With three
    // parameters and the defaults 0 and false, one argument gets both, while two arguments get
    // only false.
    const auto missing = static_cast<std::ptrdiff_t>(arity - args.size());
    completed.insert(completed.end(), entry->defaults.end() - missing, entry->defaults.end());
    return entry->handler(completed);
}

const CallTable& CallTarget::table() {
    if (!table_) {
        // Built here and not in the constructor, where a virtual call would not reach the derived
        // `registerCalls`. The table is stored before it is filled, so a lookup during
        // registration finds it instead of starting another.
        table_ = std::make_unique<CallTable>();
        registerCalls(*table_);
    }
    return *table_;
}

} // namespace kelmora
