#pragma once

#include "platform/display/Stage.h"
#include "platform/time/Duration.h"

namespace kelmora::test {

/// Uses the stage as a person would: through the real hit test, on the virtual clock. What a person could not do (tap
/// something hidden, covered or off the screen; wait for what never comes) throws, saying why.
class StageDriver {
public:
    Stage& stage = Stage::getInstance();

    /// Lets time pass, delivering network traffic as it goes.
    void wait(Seconds span);

    /// Delivers what is in flight without letting time pass.
    void settle() { wait(0s); }

    void waitUntil(const std::function<bool()>& done, Seconds limit = 60s, std::string_view what = "the condition");

    /// The topmost showing object with that name or symbol; "dialog/ok" looks for "ok" anywhere inside "dialog".
    DisplayObject* findShowing(std::string_view query) const;

    template <class T = Clip>
    T& showing(std::string_view query) const {
        auto* found = dynamic_cast<T*>(findShowing(query));
        if (!found)
            throw std::runtime_error("No " + className(typeid(T)) + " \"" + std::string(query) + "\" is showing");
        return *found;
    }

    /// Every showing object of a class, back to front.
    template <class T>
    std::vector<T*> allShowing() const {
        std::vector<T*> all;
        for (DisplayObject* object : showingObjects(stage))
            if (auto* match = dynamic_cast<T*>(object))
                all.push_back(match);
        return all;
    }

    /// Whether a field on the screen holds `text`.
    bool showsText(std::string_view text) const { return findText(text); }

    /// A point at which a touch reaches `object` or something inside it: its centre if that is free.
    std::optional<Point> touchPoint(const DisplayObject& object) const;

    void tap(DisplayObject& object) { tapAt(reach(object)); }
    void tap(std::string_view query) { tap(showing<DisplayObject>(query)); }
    void tapAt(Point position);
    /// The same without a look at what the last tap has opened: twice in a row it is a double click.
    void clickAt(Point position);
    /// Twice at the same point, `offCentre` from where `tap` taps.
    void doubleClick(std::string_view query, Point offCentre = {});

    /// Taps the control that is labelled so.
    void tapText(std::string_view text);

    /// Press, move in a few steps, release.
    void drag(DisplayObject& object, Point to, Seconds duration = 0.3s) { dragAt(reach(object), to, duration); }
    void drag(DisplayObject& object, const DisplayObject& onto) { drag(object, onto.stageBounds().center()); }
    void dragAt(Point from, Point to, Seconds duration = 0.3s);

    /// Taps the field, or the clip that holds one, and types on the on-screen keyboard. What the field holds stays,
    /// unless the app empties it.
    void type(DisplayObject& field, std::string_view text);
    void type(std::string_view query, std::string_view text) { type(showing<DisplayObject>(query), text); }
    /// The same, but selects what the field holds first.
    void retype(std::string_view query, std::string_view text);
    void pressKey(Key key);
    void pressBack() { pressKey(Key::Back); }

    /// Saves the screen as build/shots/<name>.png.
    void shot(std::string_view name);

    /// Visible, not transparent, and on the screen; back to front.
    static std::vector<DisplayObject*> showingObjects(const Clip& root);

private:
    Point reach(const DisplayObject& object) const;
    TextField* findText(std::string_view text) const;
    /// The on-screen keyboard. It goes with the focus.
    void showKeyboard(bool shown);

    bool keyboardOpen_ = false;
    Point lastTap_;
    Instant lastTapAt_ = -PointerRouter::DOUBLE_CLICK_TIME;
};

} // namespace kelmora::test
