/*
 * Connects one listener to the shared controller: outgoing calls pass to the controller, and
 * incoming ones are invoked on the listener by name. Construction registers the endpoint and
 * `close` takes it out again. Between the two the listener may be replaced or be null, and an
 * endpoint without one accepts no class.
 */
#include "mobile/connection/QXMEShared.h"

#include "mobile/connection/CallText.h"
#include "mobile/connection/QXMESharedController.h"

namespace kelmora {

QXMEShared::QXMEShared(ServerListener* listener)
    : controller(QXMESharedController::getInstance()), listener_(listener) {
    controller.addShared(*this);
}

void QXMEShared::send(const std::string& name, const Args& args, Reply callback, Reply errorCallback) {
    controller.propagateMethodWithErrorCallback(name, std::move(callback), std::move(errorCallback), args);
}

void QXMEShared::get(const std::string& name, Reply callback, Seconds cacheTime, const Args& args) {
    controller.get(name, std::move(callback), cacheTime, args);
}

bool QXMEShared::hasClassAvailableForInvocation(const std::string& className) const {
    return listener_ && listener_->hasClassAvailableForInvocation(className);
}

void QXMEShared::setListener(ServerListener* listener) {
    listener_ = listener;
    // Compares against the listener just set. A shared listener is only reported; it stays set on
    // both endpoints.
    const auto hasSameListener = [this](const QXMEShared* other) {
        return other != this && other->listener_ == listener_;
    };
    if (listener && std::ranges::any_of(controller.getShareds(), hasSameListener)) {
        QXMESharedController::log("WARNING!!!! Shared listener already in use by another shared " +
                                  className(typeid(*listener)));
    }
}

void QXMEShared::processCall(const std::string& className, const std::string& methodName, const Args& args) {
    // The operation may close its screen, and this endpoint with it.
    const auto* owner = dynamic_cast<const Owner*>(listener_);
    // Declared outside the `try` so that the owner also outlives the handler below. A listener
    // that is no `Owner`, or is null, gets no such hold.
    const auto keptAlive = owner ? owner->retain() : nullptr;
    try {
        if (!listener_) {
            throw CallError("The endpoint has no listener");
        }
        // The result is dropped, and a standard exception ends in the log, so the caller learns of
        // neither.
        listener_->invoke(methodName, args);
    } catch (const std::exception& error) {
        // Uses only the parameters and the error, since this endpoint may be gone by now. The
        // qualified `kelmora::className` is needed because the parameter hides the function.
        QXMESharedController::log("Error in " + callText(className + "." + methodName, args) + ":" +
                                      kelmora::className(typeid(error)) + "::" + error.what(),
                                  QXMESharedController::ERROR);
    }
}

void QXMEShared::close() {
    controller.removeShared(*this);
    listener_ = nullptr;
}

std::string QXMEShared::toString() const {
    // The null test must come first, as `typeid` on a dereferenced null pointer throws.
    return "QXMEShared of " + (listener_ ? className(typeid(*listener_)) : "itself");
}

} // namespace kelmora
