#pragma once

#include "platform/art/Symbol.h"
#include "platform/art/Xml.h"

#include <map>

namespace kelmora::art {

/// All symbols under res/art. Each is parsed by itself when first needed.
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
        std::string text; ///< until it is read
        std::unique_ptr<const Symbol> symbol;
    };

    /// What the symbols of one file share.
    struct Sheet {
        std::string head;
        std::string rest;
        std::optional<Element> root; ///< parsed from the rest: the gradients and the inherited style
    };

    Library();

    std::map<std::string, Entry, std::less<>> entries_;
    std::map<std::string, Sheet> sheets_;
};

} // namespace kelmora::art
