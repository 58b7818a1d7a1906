/*
 * Holds the news feed, picks the first item that is due and draws its card into a list. The loader
 * starts with the feed stored by an earlier run and replaces it when a fresh one arrives, which it
 * stores in turn. `init` has to run before `get` returns anything but null. Dismissing a card
 * stores a mark under the item's id, and `isDue` then passes that item over unless it is a
 * promotion.
 */
#include "mobile/graphics/social/NewsLoader.h"

#include "mobile/graphics/screen/AppState.h"
#include "mobile/graphics/social/NewsCard.h"
#include "mobile/utils/Edition.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/anim/Tween.h"
#include "platform/net/Http.h"
#include "platform/net/Json.h"
#include "platform/time/Scheduler.h"

#include <charconv>

namespace kelmora {
namespace {

constexpr const char* FEED_KEY = "news";
/// The portal's feed has a few kilobytes. Whatever else may come must not burden every later start.
constexpr std::size_t MAX_FEED_BYTES = 256 * 1024;
/// A landscape list starts right under the header, which would cover the top of the item.
constexpr int HEADER_CLEARANCE = 20;
constexpr Seconds SLIDE_TIME = 0.4s;

NewsLoader* loader = nullptr;

std::string dismissalKey(const std::string& id) {
    return "newsIdremoved" + id;
}

std::string feedAddress() {
    return QXStringUtils::replaceFirst(configValue("site_url"), "www", "cdn") + "news.xml?format=json&type=mobile";
}

std::string storedFeed() {
    Register& store = Register::getInstance();
    std::string feed = store.getValue(FEED_KEY).toString();
    if (feed.size() <= MAX_FEED_BYTES)
        return feed;
    store.setValue(FEED_KEY, {});
    return {};
}

std::optional<std::uint32_t> parseColor(std::string_view text) {
    text.remove_prefix(text.starts_with('#') ? 1 : 0);
    std::uint32_t color = 0;
    const char* end = text.data() + text.size();
    // "#FF8000" gives 0xFF8000. "FFF" fails on its length, and "12345G" because the parse stops
    // before the end.
    const bool valid = text.size() == 6 && std::from_chars(text.data(), end, color, 16).ptr == end;
    return valid ? std::optional(color) : std::nullopt;
}

std::vector<NewsItem> readItems(const Json& feed) {
    std::vector<NewsItem> items;
    for (const Json& item : feed.items())
        items.push_back({.id = item["id"].text(),
                         .order = item["order"].integer(),
                         .visible = item["visible"].isTrue(),
                         .locale = item["locale"].text(),
                         .startDate = item["startDate"].number(),
                         .endDate = item["endDate"].number(),
                         .edition = QXStringUtils::toLowerCase(item["orbiskVersion"].text()),
                         .promotion = item["promotionType"] != Json(""),
                         .full = item["full"].isTrue(),
                         .backgroundColor = parseColor(item["backgroundColor"].text()),
                         .imageURL = item["imageURL"].text(),
                         .title = item["title"].text(),
                         .content = item["content"].text(),
                         .url = item["url"].text()});
    // Items of equal order keep the feed's sequence, which decides between them in
    // `getCurrentNews`.
    std::ranges::stable_sort(items, {}, &NewsItem::order);
    return items;
}

bool isDue(const NewsItem& item) {
    const auto now = static_cast<double>(Scheduler::getInstance().wallClock());
    // Both limits count as within the time, and an end of 0 means no end.
    const bool inTime = item.startDate <= now && (item.endDate == 0 || now <= item.endDate);
    // An edition text may name several games, since it is enough that it contains this app's.
    const bool forThisApp = item.edition.empty() ||
                            item.edition == QXStringUtils::toLowerCase(configValue("news_all_editions")) ||
                            QXStringUtils::contains(item.edition, Edition::getAppGameType());
    // The mark is the time of dismissal, so anything above 0 counts.
    const bool dismissed = !item.promotion && Register::getInstance().getValue(dismissalKey(item.id)).toDouble() > 0;
    return item.visible && "_" + item.locale == ResourceBundle::getUserPreferredLocale() && inTime && forThisApp &&
           !dismissed;
}

} // namespace

void NewsLoader::init() {
    if (!loader)
        loader = new NewsLoader;
}

NewsLoader* NewsLoader::get() {
    return loader;
}

NewsLoader::NewsLoader() : items_(readItems(Json::parse(storedFeed()))) {
    http::get(feedAddress(), own([this](const HttpResponse& response) {
                  // A failed or oversized reply becomes a null value, which is no array, so the
                  // earlier items and the stored feed stay.
                  const bool usable = response.ok() && response.body.size() <= MAX_FEED_BYTES;
                  const Json feed = usable ? Json::parse(response.body) : Json();
                  if (!feed.isArray())
                      return;
                  items_ = readItems(feed);
                  Register::getInstance().saveValue(FEED_KEY, feed.dump());
              }));
}

std::optional<NewsItem> NewsLoader::getCurrentNews() {
    const auto item = std::ranges::find_if(items_, isDue);
    if (item == items_.end())
        return std::nullopt;
    currentId_ = item->id;
    return *item;
}

void NewsLoader::removeCurrentNews() {
    if (currentId_)
        Register::getInstance().saveValue(dismissalKey(*currentId_), Scheduler::getInstance().wallClock());
}

int NewsLoader::drawNews(const NewsItem& item, int initX, int initY, Clip& list, int width, bool landscape,
                         int bottomPad) {
    if (AppState::offlineMode)
        return initY;
    // The close handler below uses `loader` without a check, so it must exist by now.
    init();
    const int spacing = landscape ? 24 : 16;
    auto& card = list.add<NewsCard>(item, width, landscape);
    // In landscape a banner at `initY` 100 goes to 100 + 20 = 120 and takes 20 + 144 + 24 = 188
    // plus the padding. A full panel moves up by the spacing: in portrait it goes to 100 - 16 = 84
    // and takes -16 + 165 + 16 = 165.
    const int top = initY + (landscape ? HEADER_CLEARANCE : 0) - (item.full ? spacing : 0);
    card.setPosition(initX, top);

    const int taken = top + card.itemHeight() + spacing + bottomPad - initY;
    card.dismissed.connect(card.own([&card, id = item.id, taken] {
        // The card sets its own id, because another item may have become the current one since it
        // was drawn.
        loader->currentId_ = id;
        loader->removeCurrentNews();
        // Fetched while the card still has a parent. What remains in it slides up by the height
        // that `drawNews` added to the list.
        Clip& holder = *card.parent();
        card.removeFromParent();
        for (const auto& child : holder.children())
            tween(*child, SLIDE_TIME).y(child->y() - taken);
    }));
    return initY + taken;
}

} // namespace kelmora
