#pragma once

#include "platform/core/Owner.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace kelmora {

class Clip;

struct NewsItem {
    std::string id;
    int order = 0;
    bool visible = false;
    /// Without the leading underscore.
    std::string locale;
    /// Milliseconds since 1970; 0 is no limit.
    double startDate = 0;
    double endDate = 0;
    std::string edition;
    /// A promotion cannot be dismissed.
    bool promotion = false;
    /// A picture panel rather than a banner.
    bool full = false;
    std::optional<std::uint32_t> backgroundColor;
    std::string imageURL;
    std::string title;
    std::string content;
    std::string url;
};

/// The portal's news: downloaded once a run, with the last good copy standing in until then.
class NewsLoader : private Owner {
public:
    static void init();
    /// Null before `init`.
    static NewsLoader* get();

    /// The first item that is meant for this user now; it becomes the current one.
    std::optional<NewsItem> getCurrentNews();
    /// Dismisses the current item for good.
    void removeCurrentNews();

    /// Draws the item into the content of a scrolling list and returns the y at which the list goes on. Dismissing the
    /// item slides the list's children up.
    static int drawNews(const NewsItem& item, int initX, int initY, Clip& list, int width, bool landscape,
                        int bottomPad = 0);

private:
    NewsLoader();

    std::vector<NewsItem> items_;
    std::optional<std::string> currentId_;
};

} // namespace kelmora
