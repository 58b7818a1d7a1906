/*
 * Answers for a source without a form of its own: both requests reply through `post`, so callers
 * get their answer from the loop.
 */
#include "platform/device/PhotoSource.h"

#include "platform/time/Scheduler.h"

namespace kelmora {

void PhotoSource::requestPermission(Callback<Permission> answer) {
    post(appOwner().own([answer, granted = permission()] { answer(granted); }));
}

void PhotoSource::open(Callback<const PhotoResult&> done) {
    post(appOwner().own([done] { done({.outcome = PhotoResult::Outcome::Failed, .error = "not supported"}); }));
}

} // namespace kelmora
