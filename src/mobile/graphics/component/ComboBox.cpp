/*
 * Lists labelled rows in a masked, draggable column over a backdrop. `setUp` creates the column
 * and sets the place of the first row, both of which `addItem` relies on; `addItem` then moves
 * that place down for the next row. A choice reaches the row's callback, while a tap on the
 * backdrop goes to `dismiss`.
 */
#include "mobile/graphics/component/ComboBox.h"

#include "mobile/graphics/component/DragableObject.h"

namespace kelmora {
namespace {

constexpr double BACKDROP_ALPHA = 0.95;
constexpr double LANDSCAPE_TOP = 120;
constexpr double PORTRAIT_TOP = 220;
constexpr double LANDSCAPE_OVERLAP = 2;

std::shared_ptr<Clip> oriented(std::string_view symbol) {
    auto clip = makeClip(symbol);
    clip->gotoAndStop(Layout::orientationFrame());
    return clip;
}

} // namespace

ComboBox::ComboBox() = default;

ComboBox::~ComboBox() = default;

void ComboBox::setUp() {
    Clip& backdrop = addChild(oriented("LightBox"));
    backdrop.setName("backdrop");
    backdrop.setAlpha(BACKDROP_ALPHA);

    // The mask symbol is made here just to be measured. The window is centred: 500 wide on a
    // backdrop of 640, it starts at 70.
    const Size size = oriented("ComboBoxMask")->localBounds().size();
    const Rect window{(backdrop.width() - size.width) / 2, Layout::isLandscape() ? LANDSCAPE_TOP : PORTRAIT_TOP,
                      size.width, size.height};
    nextRow_ = window.topLeft();
    Clip& holder = add<Clip>();
    holder.setName("rows");
    holder.setMask(window);
    rows_ = std::make_unique<DragableObject>(holder, DragableObject::Options{.panelBounds = {0, 0, 0, window.height}});

    // The rows' touch areas meet, so the backdrop shows through only beside and below them.
    backdrop.onTap(own(&ComboBox::dismiss));
}

void ComboBox::dismiss() {
    removeFromParent();
    closed.emit();
}

void ComboBox::addItem(const std::string& label, Callback<const std::string&> callback) {
    Clip& content = *rows_->_container;
    const auto row = makeClip("ComboBoxItem");
    // Counted before the row is added, so numbering starts at 0.
    row->setName("item" + std::to_string(content.numChildren()));
    row->text("item").setText(label);
    row->setPosition(nextRow_);
    if (callback)
        row->onTap(own([label, callback] { callback(label); }));
    content.addChild(row);
    // In landscape, a row 60 high puts the next one 58 further down.
    nextRow_.y += row->height() - (Layout::isLandscape() ? LANDSCAPE_OVERLAP : 0);
}

} // namespace kelmora
