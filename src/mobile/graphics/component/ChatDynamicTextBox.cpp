/*
 * Builds a chat bubble from two copies of one shape, the lower one tinted as a shadow, with the
 * text fields on top. The constructor picks the colours and creates the fields at their greatest
 * width; `fit` then measures the texts, shrinks the fields, and sizes and places the rest.
 * `advance` depends on the resulting height, so it is to be read after `fit`.
 */
#include "mobile/graphics/component/ChatDynamicTextBox.h"

#include "mobile/graphics/screen/Layout.h"
#include "platform/display/Image.h"

namespace kelmora {
namespace {

struct Colors {
    Color message;
    Color timestamp;
    Color fill;
};

constexpr Colors OWN{0x1A8C99, 0x24C5D7, 0xB2EBF2};
constexpr Colors OTHERS{0x1EA2B0, 0x53D5E3, 0xFFFFFF};
constexpr Colors SYSTEM{0xFF0000, 0x000000, 0xBBBBBB};
constexpr Color SHADOW = 0xCCCCCC;

struct Metrics {
    double message;
    double timestamp;
    double extraHeight;
};

constexpr Metrics NORMAL{21, 16, 20};
constexpr Metrics SMALL{16, 12, 16};

constexpr double MARGIN = 24;
constexpr double TEXT_SLACK = 70;
/// The margin on the left, and the time stamp's room on the right.
constexpr double BUBBLE_PADDING = 98;
constexpr double TIMESTAMP_AREA = 100;
constexpr double OVERLAP = 62;

/// From the highest to the lowest pixel that the text paints.
double inkHeight(TextField& field) {
    const Image picture = field.snapshot();
    const auto inked = [&](int y) {
        // The top byte of a pixel is its alpha, so even a faint edge counts as ink.
        for (int x = 0; x < picture.width(); ++x)
            if (picture.pixel(x, y) >> 24)
                return true;
        return false;
    };
    // Both ends move inwards past blank rows: in a picture 30 high with ink on rows 6 to 24, `top`
    // stops at 6 and `bottom` at 25, which gives 19. A blank picture gives 0.
    int top = 0;
    int bottom = picture.height();
    while (top < bottom && !inked(top))
        ++top;
    while (top < bottom && !inked(bottom - 1))
        --bottom;
    return bottom - top;
}

const Metrics& metrics() {
    return Layout::isLandscapeAndNotInGame() ? SMALL : NORMAL;
}

std::shared_ptr<TextField> makeField(const char* name, const std::string& text, Size box, TextStyle style) {
    style.verticalAlign = Align::Start;
    auto field = make<TextField>(box, style, text);
    field->setName(name);
    return field;
}

} // namespace

ChatDynamicTextBox::ChatDynamicTextBox(const std::string& message, bool mine, const std::string& timestamp,
                                       double parentW, double maxBubbleW, const std::string& nick, bool systemMessage)
    : own_(mine && !systemMessage), parentW_(parentW) {
    const Colors& colors = systemMessage ? SYSTEM : own_ ? OWN : OTHERS;
    const bool hasNick = !own_ && !nick.empty();

    Clip& shadow = addChild(makeClip("ChatBubble"));
    shadow.setName("shadow");
    shadow.setY(2);
    shadow.setTint(SHADOW);
    Clip& bubble = addChild(makeClip("ChatBubble"));
    bubble.setName("bubble");
    bubble.setTint(colors.fill);

    auto& body = addChild(makeField(
        "message", message, {maxBubbleW, 0},
        {.size = metrics().message, .weight = 600, .color = colors.message, .wrap = true, .letterSpacing = -1}));
    body.setAutoSize(true);
    body.setPosition(MARGIN, hasNick ? 40 : 7);
    if (hasNick)
        addChild(makeField("nick", nick, {maxBubbleW, 32}, {.size = 21, .weight = 600, .color = 0x000000}))
            .setPosition(MARGIN, 6);
    addChild(makeField("timestamp", timestamp, {maxBubbleW, TIMESTAMP_AREA},
                       {.size = metrics().timestamp, .color = colors.timestamp}));
}

void ChatDynamicTextBox::fit() {
    TextField& body = text("message");
    // The constructor left the width limit in this box and the next line overwrites it, so a
    // second call would take the shrunk width for the limit.
    const double maxBubbleW = body.box().width;
    // With a limit of 300, a text 100 wide gets a box of 170 and a bubble of 268; one 250 wide is
    // held at 300 and gets 398, unless the nick needs more.
    body.setBox({std::min(body.textWidth() + TEXT_SLACK, maxBubbleW), 0});
    Size size{body.box().width + BUBBLE_PADDING, 0};

    if (auto* nickLine = find<TextField>("nick")) {
        const double nickWidth = nickLine->textWidth();
        nickLine->setBox({std::min(nickWidth + MARGIN, maxBubbleW), 32});
        size.width = std::max(size.width, nickWidth + TEXT_SLACK);
        size.height = body.textHeight() + 65;
    } else {
        size.height = inkHeight(body) + metrics().extraHeight + 16;
    }
    child("bubble").resize(size.width, size.height);
    child("shadow").resize(size.width, size.height);

    TextField& stamp = text("timestamp");
    stamp.setBox({stamp.textWidth() + 12, TIMESTAMP_AREA});
    // A date is longer than a time, and must end inside the bubble too.
    stamp.setPosition(size.width - std::max(53.0, stamp.box().width), size.height - 28);

    // An own bubble 268 wide in an area of 392 starts at 124, so the right edges meet.
    setX(own_ ? parentW_ - size.width : 0);
}

// The time stamp's box starts 28 above the bubble's bottom and is 100 high, so it reaches 72
// below. The overlap lets the next bubble cover most of that empty part.
double ChatDynamicTextBox::advance() const {
    return height() - OVERLAP;
}

} // namespace kelmora
