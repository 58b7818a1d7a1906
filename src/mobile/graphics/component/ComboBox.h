#pragma once

#include "mobile/graphics/screen/Layout.h"
#include "mobile/graphics/screen/StageLayer.h"
#include "platform/display/Clip.h"

namespace kelmora {

class DragableObject;

/// A full-screen pick list. Fill it, then `StageBands::show` it. A tap beside the rows closes it; a choice does not.
class ComboBox : public Clip, public WideLayout, public StageLayer {
public:
    ComboBox();
    ~ComboBox() override;
    void setUp() override;

    /// The callback gets the label. The rows are named "item0", "item1"...
    void addItem(const std::string& label, Callback<const std::string&> callback = {});

    void dismiss() override;

    /// Closed without a choice.
    Signal<> closed;

private:
    std::unique_ptr<DragableObject> rows_;
    Point nextRow_;
};

} // namespace kelmora
