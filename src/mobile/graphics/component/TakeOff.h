#pragma once

#include "platform/display/DisplayObject.h"

namespace kelmora {

/// Takes an object that may not exist off the screen; tells whether it was there.
inline bool takeOff(const std::shared_ptr<DisplayObject>& object) {
    if (!object || !object->parent())
        return false;
    object->removeFromParent();
    return true;
}

} // namespace kelmora
