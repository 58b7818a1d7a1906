/*
 * Lets the player set the caller's voice with switches, and converts such settings to and from the
 * store. The dialog keeps numbers under its own keys, while `BingoVoiceSettings` uses separate
 * keys. Saving the dialog writes the first kind and passes the choice to the listeners of `saved`;
 * it does not call `store`. Until then a change lives just in the frames of the toggles, so
 * closing the dialog drops it.
 */
#include "mobile/graphics/component/ConfigBingoGameScreen.h"

#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {
namespace {

/// How the store spells the two positions of a switch.
constexpr int STORED_ON = 10;
constexpr int STORED_OFF = 18;

struct Row {
    const char* name;
    const char* key;
    bool BingoVoiceSettings::*setting;
    const char* onLabel;
    const char* offLabel;
};

// `name` finds the row's clip and `key` its stored value; they differ for the voice type. The tap
// listeners hold references to these entries, which last as long as the program.
constexpr Row ROWS[] = {
    {"bingoVoice", "bingoVoice", &BingoVoiceSettings::on, "configOn", "configOff"},
    {"voiceType", "bingoTypeVoice", &BingoVoiceSettings::female, "configGenderFem", "configGenderMasc"},
    {"joke", "bingoJoke", &BingoVoiceSettings::jokes, "configOn", "configOff"},
};

bool isOn(const Clip& row) {
    return row.child("toggle").currentLabel() == "on";
}

void setSwitch(Clip& clip, const Row& row, bool on) {
    clip.child("toggle").gotoAndStop(on ? "on" : "off");
    clip.text("state").setText(tr(on ? row.onLabel : row.offLabel));
}

} // namespace

// With nothing stored, the voice is on, male and with jokes, which matches the defaults of the
// struct.
BingoVoiceSettings BingoVoiceSettings::load() {
    const Register& store = Register::getInstance();
    const Value on = store.getValue("bingoVoiceStatus");
    return {.on = on.isNull() || on.toString() == "true",
            .female = store.getValue("bingoGenderVoiceStatus").toString() == "fem",
            .jokes = store.getValue("bingoJokeStatus").toString() != "_alt"};
}

void BingoVoiceSettings::store() const {
    Register& store = Register::getInstance();
    store.saveValueSoon("bingoVoiceStatus", on);
    store.saveValueSoon("bingoGenderVoiceStatus", voiceType());
    store.saveValueSoon("bingoJokeStatus", jokeSuffix());
}

void ConfigBingoGameScreen::setUp() {
    const BingoVoiceSettings defaults;
    for (const Row& row : ROWS) {
        Clip& clip = child(row.name);
        const Value stored = Register::getInstance().getValue(row.key);
        // Nothing stored gives the default; a number other than `STORED_ON` gives off.
        setSwitch(clip, row, stored.isNull() ? defaults.*row.setting : stored.toInt() == STORED_ON);
        clip.onTap(own([&clip, &row] { setSwitch(clip, row, !isOn(clip)); }));
    }
    for (const char* name : {"close", "bgOverlay"})
        child(name).onTap(own(&DisplayObject::removeFromParent));
    child("save").onTap(own(&ConfigBingoGameScreen::save));
}

void ConfigBingoGameScreen::save() {
    // The toggles can still be read after this, as they stay children of the dialog.
    removeFromParent();
    BingoVoiceSettings chosen;
    for (const Row& row : ROWS) {
        chosen.*row.setting = isOn(child(row.name));
        Register::getInstance().saveValueSoon(row.key, chosen.*row.setting ? STORED_ON : STORED_OFF);
    }
    saved.emit(chosen);
}

} // namespace kelmora
