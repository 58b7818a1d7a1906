#pragma once

#include "mobile/serialization/Value.h"

namespace kelmora {

class QXMEShared;

/// Cuts each text, in lists within the list too, to a few lines and to the 1000 letters that players may write to one
/// another. The app's own fields take no more letters.
Value::List withShortTexts(Value::List values);

/// Finds who answers a call of the server: it undoes the server's short names and keeps the endpoints, oldest first.
class CallRouter {
public:
    struct Address {
        std::string className;
        std::string method;
    };

    void addClassAlias(const std::string& alias, const std::string& className);
    void setMethodAliases(const std::string& className, const Map& methods);
    bool hasMethodAliases(const std::string& className) const { return clientMethodsMap_.contains(className); }
    void forgetAliases();
    Address resolve(const std::string& name) const;

    void add(QXMEShared& shared) { shareds_.push_back(&shared); }
    void addFirst(QXMEShared& shared) {
        remove(shared);
        shareds_.insert(shareds_.begin(), &shared);
    }
    void remove(QXMEShared& shared) { std::erase(shareds_, &shared); }
    void dropEndpoints() { shareds_.clear(); }
    const std::vector<QXMEShared*>& endpoints() const { return shareds_; }
    void route(const std::string& className, const std::string& method, const Args& args) const;

private:
    std::map<std::string, std::string> clientClassesMap_;
    std::map<std::string, Map> clientMethodsMap_;
    std::vector<QXMEShared*> shareds_;
};

} // namespace kelmora
