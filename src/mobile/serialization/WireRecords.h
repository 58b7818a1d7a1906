#pragma once

#include <memory>
#include <string_view>

namespace kelmora {

class SerializationBase;

/// An empty record of the class that the server names; throws `ValueError` for a class the client does not know.
std::shared_ptr<SerializationBase> makeWireRecord(std::string_view receivedName);

} // namespace kelmora
