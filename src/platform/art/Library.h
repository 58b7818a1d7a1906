#pragma once

#include "platform/art/Symbol.h"

#include <map>

namespace kelmora::art {

struct Element;

/// All symbols under res/art. A file is parsed, and a symbol read, when first needed.
class Library {
public:
    static Library& getInstance();

    bool contains(std::string_view name) const { return entries_.contains(name); }

    /// Null, with an error in the log, when the symbol is missing or broken.
    const Symbol* require(std::string_view name);

    std::vector<std::string> names() const;

    /// As "art/kit.svg".
    const std::string& fileOf(const std::string& name) const { return entries_.at(name).file; }

    /// Adds the symbols of one more file, given as text.
    void add(const std::string& file, const std::string& source);

private:
    struct Entry {
        std::string file;
        std::unique_ptr<const Symbol> symbol;
    };

    Library();
    void index(const std::string& file, const std::string& source);
    const Element& document(const std::string& file);

    std::map<std::string, Entry, std::less<>> entries_;
    std::map<std::string, std::shared_ptr<const Element>> documents_;
};

} // namespace kelmora::art
