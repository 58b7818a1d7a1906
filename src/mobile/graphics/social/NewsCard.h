#pragma once

#include "mobile/graphics/screen/Translation.h"
#include "mobile/graphics/social/NewsLoader.h"
#include "platform/display/Clip.h"

namespace kelmora {

/// One news item in a lobby list: a full-width picture panel, or a banner with title and text.
class NewsCard : public Clip, public Verbatim {
public:
    /// A panel fills `width`; a banner takes the layout that fits it.
    NewsCard(NewsItem item, int width, bool landscape);

    int itemHeight() const;

    Signal<> dismissed;

private:
    Clip& drawPanel(int width);
    Clip& drawBanner(int width, bool landscape);
    void addPicture(Clip& parent, const Rect& area, double radius);
    void followLink();

    NewsItem item_;
};

} // namespace kelmora
