#pragma once

#include "mobile/connection/CallTable.h"
#include "platform/time/RandomSource.h"

namespace kelmora::monkey {

/// Makes up what a broken server might send. Most values look like real ones, so that they get past the first check.
class Arguments {
public:
    explicit Arguments(RandomSource& random) : random_(random) {}

    /// Usually as many as the operation takes and of the right kinds; sometimes too few, too many or of other kinds.
    Value::List forCall(ParameterKinds parameters);
    Value any(int depth = 0);

private:
    Value of(Value::Kind kind, int depth);
    Value number();
    std::string text(int family);
    Value list(int depth);
    Value map(int depth);

    RandomSource& random_;
};

template <class List>
auto pick(RandomSource& random, const List& list) {
    return *std::next(std::begin(list), random.below(static_cast<int>(std::size(list))));
}

template <class T>
T pick(RandomSource& random, std::initializer_list<T> list) {
    return pick<std::initializer_list<T>>(random, list);
}

} // namespace kelmora::monkey
