#pragma once

#include "platform/display/Geometry.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

/// SVG as a tree of elements, and the small syntaxes inside its attributes. Bad input throws std::runtime_error.
namespace kelmora::art {

using Attributes = std::map<std::string, std::string, std::less<>>;

struct Element {
    std::string tag;
    Attributes attributes;
    std::string text;
    std::vector<Element> children;

    bool has(std::string_view name) const { return attributes.contains(name); }
    std::optional<std::string> get(std::string_view name) const;
    std::optional<double> number(std::string_view name) const;
};

Element parseXml(const std::string& source);

/// A file's top-level groups with an id, cut out of it without building the tree.
struct SheetText {
    std::string head; ///< as far as the root's start tag, with the namespaces and entities that the symbols may use
    std::string rest; ///< the file without its symbols
    std::vector<std::pair<std::string, std::string>> symbols; ///< by their ids
};
SheetText cutSheet(std::string_view source);

void writeStartTag(std::string& out, std::string_view tag, const Attributes& attributes);
void writeElement(std::string& out, const Element& element);

/// Separated by spaces or commas.
std::vector<std::string> splitWords(std::string_view text);
std::vector<double> parseNumbers(std::string_view text);
double parseNumber(std::string_view text);
Color parseColor(std::string_view text);
Matrix parseTransform(std::string_view text);
std::string formatTransform(const Matrix& matrix);

} // namespace kelmora::art
