#pragma once

#include "mobile/graphics/screen/StageLayer.h"
#include "platform/display/Clip.h"

namespace kelmora {

/// The settings overlay, built for the active screen. The opener places it and removes it on `closed`. In portrait it
/// is a 640-wide panel for a drop-down menu; in landscape it covers the layout, and `scaleObj` fits it to the stage.
class ConfigScreen : public Clip, public StageLayer {
public:
    /// The one that a lobby menu opened last, or null.
    static inline std::shared_ptr<ConfigScreen> current;
    /// Takes that one off and forgets it; tells whether it was shown.
    static bool removeCurrent();

    ConfigScreen() : Clip("ConfigScreen") {}
    void setUp() override;
    void dismiss() override;

    /// The buttons `close` and `save`, the backdrop, or a row that leaves the overlay.
    Signal<> closed;

private:
    void chooseLayout();
    void wireSwitches();
    void wireSwitch(const std::string& name, const std::string& key, bool off, std::function<void(bool on)> apply = {});
    void addRows();
    void addRow(const std::string& name, const std::string& icon, const std::string& label, PointerListener action);
    void pickLanguage();
    void changeLanguage(const std::string& label);
    void changeOrientation();

    Point nextRow_;
    Size panel_;
};

} // namespace kelmora
