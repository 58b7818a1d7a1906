#include "platform/core/Owner.h"

#include "platform/core/Guard.h"

#include <stdexcept>
#include <utility>

namespace kelmora {

std::shared_ptr<detail::Slot> detail::makeSlot(Owner& owner, std::shared_ptr<void> function, std::string identity) {
    auto slot = std::make_shared<Slot>(Slot{&owner, std::move(function), std::move(identity)});
    // Sweeping only when the list is full keeps a long-lived owner small at a constant average cost.
    auto& slots = owner.slots_;
    if (slots.size() == slots.capacity()) {
        std::erase_if(slots, [](const auto& weak) { return weak.expired(); });
        slots.reserve(2 * slots.size());
    }
    slots.push_back(slot);
    return slot;
}

void detail::throwNotItsMethod(const Owner& owner, const std::type_info& methodsClass) {
    throw std::logic_error(className(typeid(owner)) + " cannot own a member function of " + className(methodsClass) +
                           " without being given the object");
}

Owner::~Owner() {
    cancelCallbacks();
}

void Owner::cancelCallbacks() {
    // Released last: a capture may be all that keeps this owner alive.
    std::vector<std::shared_ptr<void>> functions;
    for (const auto& weak : std::exchange(slots_, {})) {
        if (const auto slot = weak.lock()) {
            slot->owner = nullptr;
            functions.push_back(std::move(slot->function));
        }
    }
}

Owner& appOwner() {
    static auto* owner = new Owner;
    return *owner;
}

} // namespace kelmora
