#pragma once

#include <memory>
#include <utility>

namespace kelmora {

/// Base of an interface to something outside the app, of which there is one per run. The interface itself is the form
/// that does nothing; the program installs the desktop's form and tests install a scripted one, before first use.
template <class Interface>
class Service {
public:
    Service() = default;
    Service(const Service&) = delete;
    Service& operator=(const Service&) = delete;
    virtual ~Service() = default;

    static Interface& get() { return current() ? *current() : install<Interface>(); }

    template <class Form, class... Args>
    static Form& install(Args&&... args) {
        auto form = std::make_unique<Form>(std::forward<Args>(args)...);
        Form& installed = *form;
        current() = std::move(form);
        return installed;
    }

private:
    static std::unique_ptr<Interface>& current() {
        // Never destroyed: other singletons still use their services while the process ends.
        static auto* const slot = new std::unique_ptr<Interface>;
        return *slot;
    }
};

} // namespace kelmora
