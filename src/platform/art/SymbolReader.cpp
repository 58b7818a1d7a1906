/*
 * Turns the XML of one symbol into a Symbol with its placements in paint order. readSymbol()
 * starts a Reader, whose readElement() walks down the tree and carries the inherited state in a
 * Scope. Unnamed shapes are collected as SVG text until a text, a reference or a named element
 * comes, or their frames or touchability change; then closeDrawing() makes them one Drawing. Named
 * groups and shapes go to a Reader of their own and become nested symbols. finish() numbers the
 * placements, and what cannot be read ends in a std::runtime_error.
 */
#include "platform/art/SymbolReader.h"

#include "platform/art/Drawing.h"
#include "platform/core/Ascii.h"
#include "platform/display/TextLayout.h"

#include <QFontMetricsF>
#include <QPainterPath>

#include <set>

namespace kelmora::art {
namespace {

// Besides being inherited, these are the attributes that addToDrawing() writes into each shape
// from the scope.
constexpr std::string_view PAINT_ATTRIBUTES[] = {
    "fill",           "fill-opacity",    "fill-rule",         "stroke",           "stroke-width",     "stroke-opacity",
    "stroke-linecap", "stroke-linejoin", "stroke-miterlimit", "stroke-dasharray", "stroke-dashoffset"};
constexpr std::string_view FONT_ATTRIBUTES[] = {"font-family",    "font-size",   "font-weight",    "font-style",
                                                "letter-spacing", "text-anchor", "text-decoration"};
constexpr std::string_view SHAPES[] = {"rect", "circle", "ellipse", "line", "polyline", "polygon", "path"};
// Refused with an error, so that art which depends on them is not drawn wrongly in silence.
constexpr std::string_view UNSUPPORTED_ATTRIBUTES[] = {"clip-path", "mask", "filter", "style", "class"};

bool isOneOf(std::string_view word, std::span<const std::string_view> words) {
    return std::find(words.begin(), words.end(), word) != words.end();
}

/// What an element takes from the unnamed groups round it, and adds itself.
struct Scope {
    // From the element's coordinates to those of the symbol or named group being read.
    Matrix matrix;
    Element style; ///< holds the paint and font attributes
    // The product of the opacities on the way down.
    double alpha = 1;
    Frames frames;
    bool visible = true;
    bool touchable = true;
};

// The element's own values replace the inherited ones. Attributes in none of the lists are passed
// over here.
void inheritStyle(Element& style, const Element& element) {
    for (const auto& [name, value] : element.attributes) {
        if (isOneOf(name, PAINT_ATTRIBUTES) || isOneOf(name, FONT_ATTRIBUTES))
            style.attributes[name] = value;
        else if (isOneOf(name, UNSUPPORTED_ATTRIBUTES))
            throw std::runtime_error("the attribute " + name + " is not supported");
    }
}

// A missing attribute counts as no numbers and so fails too. There may be more numbers than asked
// for, which callers use for optional ones at the end.
std::vector<double> numbersOf(const Element& element, std::string_view name, std::size_t atLeast) {
    const auto numbers = parseNumbers(element.get(name).value_or(""));
    if (numbers.size() < atLeast)
        throw std::runtime_error("<" + element.tag + "> " + element.text + " needs " + std::to_string(atLeast) +
                                 " numbers in " + std::string(name));
    return numbers;
}

std::optional<Glow> readGlow(const Element& element) {
    const auto words = splitWords(element.get("data-glow").value_or(""));
    if (words.empty())
        return std::nullopt;
    // Values may be left off from the end: "#ff0000 0.5" gives 0.5, then the defaults 8, 0 and 0.
    const auto number = [&](std::size_t i, double fallback) {
        return i < words.size() ? parseNumber(words[i]) : fallback;
    };
    return Glow{parseColor(words[0]), number(1, 1), number(2, 8), {number(3, 0), number(4, 0)}};
}

std::optional<Point> readRigid(const Element& element) {
    if (!element.has("data-rigid"))
        return std::nullopt;
    const auto pivot = numbersOf(element, "data-rigid", 2);
    return Point{pivot[0], pivot[1]};
}

Tint readTint(const Element& element) {
    const auto words = splitWords(element.get("data-tint").value_or(""));
    return words.empty() ? Tint{} : Tint{parseColor(words[0]), words.size() > 1 ? parseNumber(words[1]) : 1};
}

// The colour is not read here; placeText() adds it, and drawn lettering gets it as a paint
// attribute of its path.
TextStyle readFont(const Element& style) {
    TextStyle font;
    font.size = style.number("font-size").value_or(font.size);
    const std::string weight = style.get("font-weight").value_or("normal");
    font.weight = weight == "normal" ? TextStyle::REGULAR
                  : weight == "bold" ? TextStyle::BOLD
                                     : static_cast<int>(parseNumber(weight));
    font.italic = style.get("font-style") == "italic";
    font.underline = style.get("text-decoration") == "underline";
    font.icon = style.get("font-family") == "Material Icons";
    font.letterSpacing = style.number("letter-spacing").value_or(0);
    const auto anchor = style.get("text-anchor");
    font.align = anchor == "middle" ? Align::Center : anchor == "end" ? Align::End : Align::Start;
    return font;
}

/// The outline of drawn lettering, as path data. Qt Svg could not measure a <text>.
std::string letteringPath(const Element& element, const TextStyle& style) {
    // The outline is taken at the reference size and scaled down or up to the wanted one
    // afterwards.
    const QFont font = referenceFont(style);
    const QString text = QString::fromStdString(element.text);
    // The part of the text's width that lies left of x. Centred text 80 wide starts at -40.
    const double share = style.align == Align::Start ? 0 : style.align == Align::Center ? 0.5 : 1;
    QPainterPath path;
    path.addText(-share * QFontMetricsF(font).horizontalAdvance(text), 0, font, text);

    const double scale = style.size / REFERENCE_FONT_SIZE;
    const Point origin{element.number("x").value_or(0), element.number("y").value_or(0)};
    QByteArray data;
    for (int i = 0; i < path.elementCount(); ++i) {
        const auto point = path.elementAt(i);
        // A move starts a new outline and closes the one before. Qt stores a curve as three
        // elements, of which only the first gets a "C"; the other two just add their points.
        data += point.isMoveTo() ? (i > 0 ? "ZM" : "M") : point.isLineTo() ? "L" : point.isCurveTo() ? "C" : " ";
        data += QByteArray::number(origin.x + point.x * scale, 'f', 2) + ' ' +
                QByteArray::number(origin.y + point.y * scale, 'f', 2);
    }
    // The last outline has no move after it to close it. Text without any outline, such as a
    // blank, still has to give valid path data.
    return data.isEmpty() ? "M0 0" : data.toStdString() + 'Z';
}

/// Where a named shape has its origin.
Point anchorOf(const Element& element) {
    // Lines, polygons and paths usually have neither pair of attributes, and then their origin
    // stays at 0, 0.
    const bool round = element.tag == "circle" || element.tag == "ellipse";
    return {element.number(round ? "cx" : "x").value_or(0), element.number(round ? "cy" : "y").value_or(0)};
}

std::optional<Ground> groundOf(const Element& shape, const Scope& scope) {
    const auto number = [&](const char* name, double fallback = 0) { return shape.number(name).value_or(fallback); };
    const std::string fill = shape.get("fill").value_or("");
    // Anything that could show an edge, a curve, a slant or more than one colour rules it out.
    // Even stroke="none" does, as does a fill given by a colour name.
    if (shape.tag != "rect" || number("rx") > 0 || number("ry") > 0 || shape.has("stroke") || !fill.starts_with('#') ||
        scope.matrix.b != 0 || scope.matrix.c != 0)
        return std::nullopt;
    return Ground{scope.matrix.map(Rect{number("x"), number("y"), number("width"), number("height")}), parseColor(fill),
                  scope.alpha * number("fill-opacity", 1)};
}

/// Reads one symbol or named group.
class Reader {
public:
    // The root is only referred to, and must outlive the Reader. Gradients are looked up in it.
    explicit Reader(const Element& root) : root_(root) {}

    // Settings come first, because the children's data-frames may use the labels defined there.
    Symbol read(const Element& group, Element style) {
        readSettings(group);
        inheritStyle(style, group);
        // The scope starts afresh apart from the style: the group's own transform, opacity and
        // frames belong to its placement and would otherwise count twice.
        for (const Element& child : group.children)
            readElement(child, {.style = style});
        return finish();
    }

    /// A named shape is a clip that holds that one shape, moved to the origin.
    Symbol readShape(const Element& shape, const Element& style) {
        // A rect at x 30, y 40 is drawn at 0, 0 here, while its placement puts the clip at 30, 40.
        addToDrawing(shape, {.matrix = Matrix::translation(anchorOf(shape) * -1), .style = style});
        return finish();
    }

private:
    void readSettings(const Element& group) {
        for (const std::string& word : splitWords(group.get("data-labels").value_or(""))) {
            // The last colon divides, so a label may contain others: "a:b:3" is the label "a:b" on
            // frame 3. A word without a colon, such as "5", is both label and frame.
            const auto colon = word.rfind(':');
            symbol_.labels.emplace_back(word.substr(0, colon), frameNumber(word.substr(colon + 1)));
        }
        for (const std::string& word : splitWords(group.get("data-stop").value_or("")))
            symbol_.stops.push_back(frameNumber(word));
        // Called only for its effect on totalFrames. It can add empty frames at the end but never
        // cuts off frames mentioned elsewhere.
        frameNumber(group.get("data-length").value_or("1"));
        // Any value but "once" loops; without the attribute the symbol stands still.
        if (const auto play = group.get("data-play"))
            symbol_.play = play == "once" ? Symbol::Play::Once : Symbol::Play::Loop;
        if (group.has("data-size")) {
            const auto size = numbersOf(group, "data-size", 2);
            symbol_.size = {size[0], size[1]};
        }
        if (group.has("data-slice")) {
            // Called only to throw when there is no size, since Instance::stretchTo() reads the
            // size of every sliced symbol unchecked.
            numbersOf(group, "data-size", 2);
            const auto inset = numbersOf(group, "data-slice", 1);
            // One number serves both directions: "12" insets by 12 and 12, "12 8" by 12 and 8.
            symbol_.slice = {inset.front(), inset.back()};
        }
        if (group.has("data-mask")) {
            const auto mask = numbersOf(group, "data-mask", 4);
            symbol_.mask = {mask[0], mask[1], mask[2], mask[3]};
            symbol_.maskRadius = mask.size() > 4 ? mask[4] : 0;
        }
        symbol_.rigidAbout = readRigid(group);
        symbol_.glow = readGlow(group);
    }

    /// Every frame that is mentioned exists.
    int frameNumber(std::string_view text) {
        // A label wins over a number, so a label that reads "2" leads to its own frame.
        const int frame = symbol_.frameOf(text) ? *symbol_.frameOf(text) : static_cast<int>(parseNumber(text));
        symbol_.totalFrames = std::max(symbol_.totalFrames, frame);
        return frame;
    }

    Frames readFrames(std::string_view text, const Frames& outer) {
        // A set, because Frames searches its list by halves and needs it sorted.
        std::set<int> frames;
        for (const std::string& word : splitWords(text)) {
            // A label may contain a dash, so the whole word is tried as a label before it is
            // split. "2-4 7" gives 2, 3, 4 and 7; inside a group on frames 1 to 3, only 2 and 3
            // are left.
            const auto dash = symbol_.frameOf(word) ? word.npos : word.find('-');
            const int last = frameNumber(dash == word.npos ? word : word.substr(dash + 1));
            for (int frame = frameNumber(word.substr(0, dash)); frame <= last; ++frame)
                if (outer.contains(frame))
                    frames.insert(frame);
        }
        // An empty list would mean all frames, the opposite of what was asked for. A range that
        // runs backwards ends here as well.
        if (frames.empty())
            throw std::runtime_error("data-frames=\"" + std::string(text) + "\" leaves no frame");
        return {{frames.begin(), frames.end()}};
    }

    // The scope is a copy, so changes reach this element and what is inside it, but not its
    // siblings.
    void readElement(const Element& element, Scope scope) {
        if (element.tag == "title" || element.tag == "desc")
            return;
        // The element's own transform is applied first, then those of the groups round it.
        scope.matrix = scope.matrix * parseTransform(element.get("transform").value_or(""));
        scope.alpha *= element.number("opacity").value_or(1);
        // Once hidden, nothing further in can become visible again.
        scope.visible = scope.visible && element.get("visibility") != "hidden";
        scope.touchable = scope.touchable && element.get("pointer-events") != "none";
        if (const auto frames = element.get("data-frames"))
            scope.frames = readFrames(*frames, scope.frames);
        inheritStyle(scope.style, element);

        // These need an object to act on, which an unnamed part of a shared picture does not have.
        const bool ownObject = element.has("data-name") || element.has("data-glow") || element.has("data-mask") ||
                               element.has("data-play") || element.has("data-tint") || element.has("data-rigid");
        const bool shape = isOneOf(element.tag, SHAPES) || (element.tag == "text" && element.has("data-drawn"));
        if (shape && !ownObject)
            addToDrawing(element, scope);
        else if (shape)
            place(element, scope, anchorOf(element)).content =
                std::make_shared<const Symbol>(Reader(root_).readShape(element, scope.style));
        else if (element.tag == "text")
            placeText(element, scope);
        else if (element.tag == "use")
            placeReference(element, scope);
        else if (element.tag != "g")
            throw std::runtime_error("<" + element.tag + "> is not supported here");
        else if (ownObject)
            place(element, scope, {}).content =
                std::make_shared<const Symbol>(Reader(root_).read(element, scope.style));
        else
            for (const Element& child : element.children)
                readElement(child, scope);
    }

    // The open drawing is closed first, so that shapes before this element stay below it. The
    // returned reference holds only until another placement is added; callers fill in the content
    // at once.
    Placement& place(const Element& element, const Scope& scope, Point origin) {
        closeDrawing();
        const std::string name = element.get("data-name").value_or("");
        return symbol_.placements.emplace_back(
            Placement{.name = name,
                      .frames = scope.frames,
                      .matrix = scope.matrix * Matrix::translation(origin),
                      .alpha = scope.alpha,
                      .tint = readTint(element),
                      .glow = readGlow(element),
                      .visible = scope.visible,
                      .touchable = scope.touchable,
                      .marker = element.has("data-marker") || equalsIgnoringCase(name, "hitbox")});
    }

    void placeText(const Element& element, Scope scope) {
        const auto box = numbersOf(element, "data-box", 4);
        TextSpec spec{{box[2], box[3]}, readFont(scope.style), element.text, element.get("data-hint").value_or("")};
        // With no fill, or "none", the style keeps its default colour.
        if (const auto fill = scope.style.get("fill"); fill && fill != "none")
            spec.style.color = parseColor(*fill);
        const auto vertical = element.get("data-valign");
        spec.style.verticalAlign = vertical == "top" ? Align::Start : vertical == "bottom" ? Align::End : Align::Center;
        spec.style.wrap = element.has("data-wrap");
        spec.editable = element.has("data-input");
        spec.password = element.get("data-input") == "password";
        spec.maxChars = static_cast<int>(element.number("data-max").value_or(0));
        // A TextSpec has no opacity for its fill, so this goes into the alpha of the whole object.
        scope.alpha *= scope.style.number("fill-opacity").value_or(1);
        place(element, scope, {box[0], box[1]}).content = std::move(spec);
    }

    void placeReference(const Element& element, const Scope& scope) {
        // Both "#Button" and "kit.svg#Button" give "Button". Without a "#", rfind() returns npos,
        // adding 1 makes that 0, and the whole link is the name.
        const std::string link = element.get("href").value_or("#");
        Reference reference{link.substr(link.rfind('#') + 1), element.number("width"),  element.number("height"),
                            element.get("data-text"),         element.get("data-icon"), element.get("data-frame"),
                            element.number("font-size")};
        if (const auto color = element.get("color"))
            reference.color = parseColor(*color);
        reference.rigidAbout = readRigid(element);
        place(element, scope, anchorOf(element)).content = std::move(reference);
    }

    void addToDrawing(const Element& element, const Scope& scope) {
        // No code can reach an unnamed shape to show it later, so a hidden one is left out.
        if (!scope.visible)
            return;
        // A Drawing has one set of frames and one touchability for all of its shapes.
        if (scope.frames != drawingFrames_ || scope.touchable != drawingTouchable_)
            closeDrawing();
        drawingFrames_ = scope.frames;
        drawingTouchable_ = scope.touchable;

        Element shape{element.tag, element.attributes};
        if (element.tag == "text")
            shape = {"path", {{"d", letteringPath(element, readFont(scope.style))}, {"fill-rule", "nonzero"}}};
        // Apart from the id, these are already in the scope, and would be applied twice if they
        // stayed.
        for (const char* handled : {"opacity", "visibility", "transform", "id"})
            shape.attributes.erase(handled);
        // The scope's style includes the element's own attributes by now, so nothing nearer is
        // overwritten.
        for (const auto& [name, value] : scope.style.attributes) {
            if (!isOneOf(name, PAINT_ATTRIBUTES))
                continue;
            shape.attributes[name] = value;
            // In "url(#sky)" the name starts at 5 and the bracket is at 8, which leaves the 3
            // letters of "sky".
            if (value.starts_with("url(#"))
                useGradient(value.substr(5, value.find(')') - 5));
        }
        // Only the first shape lies beneath all others. It is tested after the paint is filled in,
        // because an inherited fill or stroke counts too.
        if (drawingCount_ == 0)
            drawingGround_ = groundOf(shape, scope);
        // The ids must run from e0 without gaps, as the Drawing finds its elements by them.
        shape.attributes["id"] = "e" + std::to_string(drawingCount_++);
        if (scope.matrix != Matrix{})
            shape.attributes["transform"] = formatTransform(scope.matrix);
        if (scope.alpha < 1)
            shape.attributes["opacity"] = QByteArray::number(scope.alpha).toStdString();
        writeElement(drawing_, shape);
    }

    void useGradient(const std::string& id) {
        // One copy per drawing is enough. Each drawing is a document by itself and needs its own
        // copy of the gradients it uses.
        if (!gradientIds_.insert(id).second)
            return;
        for (const Element& defs : root_.children)
            for (const Element& gradient : defs.tag == "defs" ? std::span(defs.children) : std::span<const Element>())
                if (gradient.get("id") == id)
                    return writeGradient(gradient);
        throw std::runtime_error("there is no gradient \"" + id + "\"");
    }

    void writeGradient(Element gradient) {
        // Renamed, so that no gradient can be taken for one of the numbered elements.
        gradient.attributes["id"] = "paint-" + *gradient.get("id");
        writeElement(gradients_, gradient);
    }

    void closeDrawing() {
        if (drawingCount_ == 0)
            return;
        // Matches the new names of the gradients: "url(#sky)" becomes "url(#paint-sky)". The
        // search goes on one character further, so that the same place is not found again.
        for (auto at = drawing_.find("url(#"); at != drawing_.npos; at = drawing_.find("url(#", at + 1))
            drawing_.insert(at + 5, "paint-");
        const std::string svg = "<svg viewBox=\"0 0 100 100\"><defs>" + gradients_ + "</defs>" + drawing_ + "</svg>";
        // Matrix and alpha keep their defaults, since each shape already carries its own transform
        // and opacity.
        symbol_.placements.push_back({.content = std::make_shared<const Drawing>(svg, drawingCount_, drawingGround_),
                                      .frames = drawingFrames_,
                                      .touchable = drawingTouchable_});
        drawing_.clear();
        gradients_.clear();
        gradientIds_.clear();
        // The ground, frames and touchability need no reset: the next shape added sets them again.
        drawingCount_ = 0;
    }

    Symbol finish() {
        closeDrawing();
        auto& all = symbol_.placements;
        for (auto placement = all.begin(); placement != all.end(); ++placement) {
            // The search ends at the placement itself, so one with no earlier match gets its own
            // index. If the placements at 0 and 3 are one object, both get 0.
            const auto first = std::find_if(
                all.begin(), placement, [&](const Placement& earlier) { return isSameObject(earlier, *placement); });
            placement->identity = static_cast<int>(first - all.begin());
        }
        // The symbol is moved out, so a Reader can be used only once.
        return std::move(symbol_);
    }

    static bool isSameObject(const Placement& one, const Placement& other) {
        const auto sharesFrame = [&](int frame) { return other.frames.contains(frame); };
        // Placements that share a frame would have to be seen at the same time and cannot be one
        // object. An empty list stands for all frames, so it always overlaps.
        if (one.name.empty() || one.name != other.name || one.frames.listed.empty() ||
            std::any_of(one.frames.listed.begin(), one.frames.listed.end(), sharesFrame))
            return false;
        const auto* first = std::get_if<Reference>(&one.content);
        const auto* second = std::get_if<Reference>(&other.content);
        // A reference must name the same symbol, since the object was built from it. Drawings and
        // groups are never joined.
        return first && second
                   ? first->symbol == second->symbol
                   : std::holds_alternative<TextSpec>(one.content) && std::holds_alternative<TextSpec>(other.content);
    }

    const Element& root_;
    Symbol symbol_;

    // The unnamed shapes since the last child
    std::string drawing_;
    std::string gradients_;
    // The gradients already written for the open drawing.
    std::set<std::string> gradientIds_;
    int drawingCount_ = 0;
    std::optional<Ground> drawingGround_;
    Frames drawingFrames_;
    bool drawingTouchable_ = true;
};

} // namespace

Symbol readSymbol(const Element& root, const Element& group) {
    Element style;
    // Paint and font attributes on the root element apply to every symbol in the file.
    inheritStyle(style, root);
    Symbol symbol = Reader(root).read(group, style);
    // Set only here, so groups and shapes read by inner Readers stay without a name.
    symbol.name = group.get("id").value_or("");
    return symbol;
}

} // namespace kelmora::art
