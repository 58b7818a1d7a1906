/*
 * Parses SVG into a tree of elements, and cuts a file's raw text into its top-level groups without
 * building that tree. The cut follows markup and depth by itself and hands only start tags
 * directly below the root to Qt's reader. Other functions turn attribute text into numbers,
 * colours and matrices, and write elements and matrices back as text. No state is kept between
 * calls.
 */
#include "platform/art/Xml.h"

#include <QColor>
#include <QXmlStreamReader>

#include <charconv>
#include <numbers>

namespace kelmora::art {
namespace {

std::string utf8(QStringView text) {
    return text.toUtf8().toStdString();
}

void checkWellFormed(const QXmlStreamReader& reader) {
    if (reader.hasError())
        throw std::runtime_error("line " + std::to_string(reader.lineNumber()) + ": " + utf8(reader.errorString()));
}

// Expects the reader on a start tag and leaves it on the matching end tag, so the parent's loop
// goes on with the next sibling.
Element readElement(QXmlStreamReader& reader) {
    Element element{utf8(reader.name())};
    // Names lose their prefix, so "xlink:href" is stored as "href". If two attributes end up with
    // one name, the first is kept.
    for (const QXmlStreamAttribute& attribute : reader.attributes())
        element.attributes.emplace(utf8(attribute.name()), utf8(attribute.value()));
    if (element.tag == "text")
        element.text = utf8(reader.readElementText(QXmlStreamReader::IncludeChildElements).trimmed());
    else
        while (reader.readNextStartElement())
            element.children.push_back(readElement(reader));
    return element;
}

/// The tag, comment or other markup with which `text` begins; all of it when that has no end.
std::string_view leadingMarkup(std::string_view text) {
    // The result stops short of the closing mark. cutSheet then searches for the next '<', which
    // passes over it.
    for (const auto& [open, close] : {std::pair{"<!--", "-->"}, {"<![CDATA[", "]]>"}, {"<?", "?>"}})
        if (text.starts_with(open))
            return text.substr(0, text.find(close));
    for (std::size_t at = 0; at < text.size(); ++at) {
        if (text[at] == '>')
            return text.substr(0, at + 1);
        // A '>' inside quotes does not end the tag, so the scan jumps from an opening quote to its
        // partner.
        if (text[at] == '"' || text[at] == '\'')
            at = std::min(text.find(text[at], at + 1), text.size());
    }
    return text;
}

std::optional<std::string> groupId(std::string_view startTag) {
    QXmlStreamReader reader(QByteArray::fromRawData(startTag.data(), std::ssize(startTag)));
    reader.setNamespaceProcessing(false); // the prefixes are declared on the root
    if (!reader.readNextStartElement() || reader.name() != u"g" || !reader.attributes().hasAttribute("id"))
        return std::nullopt;
    return utf8(reader.attributes().value("id"));
}

Matrix transformStep(std::string_view kind, const std::vector<double>& n) {
    // A lambda, so that n[0] is read only after a branch has checked the count. Angles are in
    // degrees: 45 gives a slope of 1.
    const auto slope = [&] { return std::tan(n[0] * std::numbers::pi / 180); };
    if (kind == "translate" && !n.empty())
        return Matrix::translation({n[0], n.size() > 1 ? n[1] : 0});
    if (kind == "scale" && !n.empty())
        return Matrix::scaling(n[0], n.back());
    if (kind == "rotate" && n.size() == 1)
        return Matrix::rotation(n[0]);
    if (kind == "rotate" && n.size() == 3)
        return Matrix::translation({n[1], n[2]}) * Matrix::rotation(n[0]) * Matrix::translation({-n[1], -n[2]});
    if (kind == "skewX" && n.size() == 1)
        return {1, 0, slope(), 1, 0, 0};
    if (kind == "skewY" && n.size() == 1)
        return {1, slope(), 0, 1, 0, 0};
    if (kind == "matrix" && n.size() == 6)
        return {n[0], n[1], n[2], n[3], n[4], n[5]};
    throw std::runtime_error("bad transform \"" + std::string(kind) + "\"");
}

} // namespace

std::optional<std::string> Element::get(std::string_view name) const {
    const auto found = attributes.find(name);
    return found == attributes.end() ? std::nullopt : std::optional(found->second);
}

std::optional<double> Element::number(std::string_view name) const {
    const auto value = get(name);
    return value ? std::optional(parseNumber(*value)) : std::nullopt;
}

Element parseXml(const std::string& source) {
    QXmlStreamReader reader(QByteArray::fromRawData(source.data(), std::ssize(source)));
    Element root = reader.readNextStartElement() ? readElement(reader) : Element{};
    // The loops in readElement simply stop at an error and leave a partial tree, so this check
    // must come before the return.
    checkWellFormed(reader);
    return root;
}

SheetText cutSheet(std::string_view source) {
    // Every file is cut at start-up, and a real parse of them all would take a tenth of a second. So only the depth is
    // followed here, and the parser is given the top-level tags alone.
    SheetText sheet;
    std::optional<std::string> symbol;
    std::size_t from = 0; // the start of the symbol, or of what is between two
    int depth = 0;
    for (std::size_t at = source.find('<'); at != source.npos;) {
        const std::string_view markup = leadingMarkup(source.substr(at));
        const std::size_t end = at + markup.size();
        if (!markup.starts_with("<!") && !markup.starts_with("<?")) {
            const bool closing = markup.starts_with("</");
            if (depth == 0)
                sheet.head = source.substr(0, end);
            // A symbol begins at a child of the root that is a g with an id. The text before it
            // goes to the rest, and so do other children, which leave `symbol` empty.
            if (depth == 1 && !closing && (symbol = groupId(markup))) {
                sheet.rest += source.substr(from, at - from);
                from = at;
            }
            depth += closing ? -1 : markup.ends_with("/>") ? 0 : 1;
            // A self-closing group leaves the depth at 1 and so is complete in the same pass that
            // found it.
            if (depth == 1 && symbol) {
                sheet.symbols.emplace_back(*std::exchange(symbol, {}), source.substr(from, end - from));
                from = end;
            }
        }
        at = source.find('<', end);
    }
    // The tail holds the root's end tag. A group that is never closed also stays here, since
    // `from` still marks its start.
    sheet.rest += source.substr(from);
    return sheet;
}

void writeStartTag(std::string& out, std::string_view tag, const Attributes& attributes) {
    out.append("<").append(tag);
    for (const auto& [name, value] : attributes)
        if (!name.starts_with("data-"))
            out.append(" ").append(name).append("=\"").append(value).append("\"");
    out += '>';
}

void writeElement(std::string& out, const Element& element) {
    writeStartTag(out, element.tag, element.attributes);
    for (const Element& child : element.children)
        writeElement(out, child);
    out.append("</").append(element.tag).append(">");
}

std::vector<std::string> splitWords(std::string_view text) {
    constexpr std::string_view SEPARATORS = " ,\t\n";
    std::vector<std::string> words;
    // A run of separators counts as one, so "1, 2" gives two words and blank text none. At the
    // last word `to` is npos, which also ends the loop.
    for (auto from = text.find_first_not_of(SEPARATORS); from != text.npos;) {
        const auto to = text.find_first_of(SEPARATORS, from);
        words.emplace_back(text.substr(from, to - from));
        from = text.find_first_not_of(SEPARATORS, to);
    }
    return words;
}

// Reads the number at the start and ignores what follows it, so "12px" gives 12. A leading blank
// or plus sign throws.
double parseNumber(std::string_view text) {
    double value = 0;
    if (std::from_chars(text.data(), text.data() + text.size(), value).ec != std::errc())
        throw std::runtime_error("bad number \"" + std::string(text) + "\"");
    return value;
}

std::vector<double> parseNumbers(std::string_view text) {
    std::vector<double> numbers;
    for (const std::string& word : splitWords(text))
        numbers.push_back(parseNumber(word));
    return numbers;
}

Color parseColor(std::string_view text) {
    const QColor color = QColor::fromString(QLatin1StringView(text.data(), std::ssize(text)));
    if (!color.isValid())
        throw std::runtime_error("bad colour \"" + std::string(text) + "\"");
    // rgb() fills the top byte with full opacity, and the mask removes it: "#ff8000" gives
    // 0xFF8000.
    return color.rgb() & 0xFFFFFF;
}

// Multiplies each step onto the right, the order in which SVG nests them: "translate(10) scale(2)"
// becomes translation * scaling, which doubles a point and then moves it. Text without a bracket
// gives the default Matrix.
Matrix parseTransform(std::string_view text) {
    Matrix matrix;
    for (auto open = text.find('('); open != text.npos; open = text.find('(')) {
        const auto close = text.find(')', open);
        const auto kind = splitWords(text.substr(0, open));
        if (close == text.npos || kind.size() != 1)
            throw std::runtime_error("bad transform \"" + std::string(text) + "\"");
        matrix = matrix * transformStep(kind[0], parseNumbers(text.substr(open + 1, close - open - 1)));
        text.remove_prefix(close + 1);
    }
    return matrix;
}

std::string formatTransform(const Matrix& m) {
    std::string text = "matrix(";
    for (const double value : {m.a, m.b, m.c, m.d, m.tx, m.ty})
        text += QByteArray::number(value, 'g', 9).toStdString() + ' ';
    // The blank after the sixth number becomes the bracket, as in "matrix(1 0 0 1 10 20)", which
    // parseTransform can read back.
    text.back() = ')';
    return text;
}

} // namespace kelmora::art
