#pragma once

#include "mobile/graphics/screen/Layout.h"
#include "platform/display/Clip.h"
#include "platform/time/Duration.h"

namespace kelmora {

/// Confirms the coins that a ranked-pro level asks for. Set `cost`, call `init`, then put it on the stage and scale it.
class PayGameDialog : public Clip, public WideLayout {
public:
    PayGameDialog() : Clip("PayGameDialog") {}

    int cost = 100;
    /// For the button that pays, as in `Dialogs::Button`. Set it only if the dialog comes up by itself.
    Instant earliest{};

    /// Whether the player can pay is decided here, once, from the last known balance.
    void init(Callback<> onConfirm);
    /// Ignored when the player cannot pay: the dialog then keeps saying so.
    void changeDesc(const std::string& description);
    void changeTitle(const std::string& title);

    /// One of its buttons has taken it off the stage; this comes before `onConfirm`.
    Signal<> closed;

private:
    void showBalance(int coins);
    void close();

    bool affordable_ = true;
};

} // namespace kelmora
