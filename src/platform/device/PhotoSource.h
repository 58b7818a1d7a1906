#pragma once

#include "platform/core/Bytes.h"
#include "platform/core/Owner.h"
#include "platform/core/Service.h"

#include <string>

namespace kelmora {

enum class Permission { Unknown, Granted, Denied };

struct PhotoResult {
    enum class Outcome { Picked, Cancelled, Failed };

    Outcome outcome = Outcome::Cancelled;
    /// JPEG or PNG, not yet checked.
    Bytes encoded;
    std::string error;
};

/// A system screen that hands the app one picture. Answers come from the loop. This form is not supported.
class PhotoSource {
public:
    virtual ~PhotoSource() = default;

    virtual bool isSupported() const { return false; }
    virtual Permission permission() const { return Permission::Granted; }
    virtual void requestPermission(Callback<Permission> answer);
    virtual void open(Callback<const PhotoResult&> done);
};

class Camera : public PhotoSource, public Service<Camera> {};
class Gallery : public PhotoSource, public Service<Gallery> {};

} // namespace kelmora
