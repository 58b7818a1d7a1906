#pragma once

#include "mobile/graphics/screen/StageLayer.h"
#include "mobile/serialization/Value.h"
#include "platform/display/Clip.h"

namespace kelmora {

struct FoundPlayer;

/// The player search: a form, then its results. It is a panel, not a screen; its opener adds and scales it.
class SearchScreen : public Clip, public StageLayer {
public:
    /// With `invitePlayer` the results offer to invite each player to the user's game.
    explicit SearchScreen(bool invitePlayer = false);
    void setUp() override;
    void dismiss() override { removeFromParent(); }

private:
    /// Has the field offer the labels, of which the first is no choice, and keep the index in `choice`.
    void wireChoice(const char* name, std::vector<std::string> labels, std::size_t& choice);
    void search();
    void onResults(const Value& reply);
    void showNotice(const char* key);
    std::shared_ptr<Clip> makeRow(const FoundPlayer& player);
    void wireRowButton(Clip& button, const FoundPlayer& player);

    /// Only one panel is open at a time.
    static inline std::weak_ptr<SearchScreen> currentInstance;

    const bool invitePlayer_;
    const bool twoColumns_;
    std::vector<std::string> games_;
    std::size_t age_ = 0;
    std::size_t sex_ = 0;
    std::size_t game_ = 0;
    Owner request_;
};

} // namespace kelmora
