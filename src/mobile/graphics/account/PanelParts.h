#pragma once

#include "mobile/serialization/Value.h"
#include "platform/core/Owner.h"

namespace kelmora {

class Clip;
class Image;

/// The rows of a server's list that are lists of at least `length` values; none for anything but a list.
std::vector<Value::List> completeRows(const Value& reply, std::size_t length);
/// A value of a row as text; empty when it is null or the row ends before it.
std::string cellText(const Value::List& row, std::size_t index);

/// Fills that share of a progress track with its child `bar`.
void showProgress(Clip& track, double fraction);

/// Sharp where showPicture puts a trophy on a 4K screen.
constexpr int MAX_PICTURE_SIDE = 768;

/// Fits the picture into the clip's marker `picture`, in place of its drawing `standIn` if it has one.
void showPicture(Clip& clip, const Image& picture);
/// Both in one. It replaces the clip's earlier picture, whether that has arrived or not; an empty address only does
/// that.
void showRemotePicture(Clip& clip, const std::string& address);

} // namespace kelmora
