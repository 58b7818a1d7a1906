/*
 * Checks the shipped resources against each other and against the source code: drawings, message
 * bundles, the keys that the code names, and voice clips. The bundles are read as plain key and
 * value maps, so that missing, surplus and repeated keys show up. Labels in drawings are looked up
 * by their text with the spaces taken out, the same form in which the last test compares messages.
 */
#include "platform/core/Resources.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/art/Library.h"
#include "platform/display/Clip.h"
#include "platform/display/Image.h"

#include <QString>
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <regex>
#include <set>
#include <sstream>

namespace kelmora {
namespace {

using Bundle = std::map<std::string, std::string>;

// Lines without "=" are skipped. The split is at the first "=", so a text may contain more of
// them. Of a repeated key the first text stays and the test is marked as failed; a missing file
// throws.
Bundle readBundle(const std::string& kind, std::string_view locale) {
    Bundle bundle;
    std::istringstream lines(resources::read("bundles/" + kind + std::string(locale) + ".properties").value());
    for (std::string line; std::getline(lines, line);)
        if (const auto equals = line.find('=');
            equals != line.npos && !bundle.emplace(line.substr(0, equals), line.substr(equals + 1)).second)
            ADD_FAILURE() << locale << " repeats " << line;
    return bundle;
}

// The distinct {0} to {9} in a text. Being a set, it ignores their order and repeats, which may
// differ between languages.
std::set<std::string> placeholders(const std::string& text) {
    static const std::regex placeholder(R"(\{\d\})");
    return {std::sregex_token_iterator(text.begin(), text.end(), placeholder), {}};
}

// Lets a label broken over several lines match a message that is written on one.
std::string withoutSpaces(std::string text) {
    std::erase_if(text, [](char c) { return c == ' ' || c == '\n'; });
    return text;
}

void checkLabel(const std::string& symbol, const std::string& label) {
    // One letter is a rank, a file of the board or a sign.
    const QString text = QString::fromStdString(label);
    if (std::count_if(text.begin(), text.end(), [](QChar c) { return c.isLetter(); }) > 1 &&
        !ResourceBundle::getMessages(true).getKeyByValue(withoutSpaces(label)))
        ADD_FAILURE() << symbol << " draws \"" << label << "\", which is no message";
}

void checkIcon(const std::string& symbol, const std::string& name) {
    // A name that the font does not know is spelt out.
    const auto icon = make<TextField>(Size{1000, 100}, TextStyle{.size = 20, .icon = true}, name);
    EXPECT_TRUE(name.empty() || (icon->textWidth() > 0 && icon->textWidth() < 30))
        << symbol << " draws the unknown icon " << name;
}

void checkTexts(const std::string& name, const art::Symbol& symbol) {
    // A nested symbol without a name of its own is searched too and reported under the outer name.
    // Of a reference just the label and the icon set at this place are checked, as the symbol it
    // refers to has its own turn.
    for (const art::Placement& placement : symbol.placements) {
        if (const auto* text = std::get_if<art::TextSpec>(&placement.content)) {
            (text->style.icon ? checkIcon : checkLabel)(name, text->text);
            checkLabel(name, text->hint);
        } else if (const auto* reference = std::get_if<art::Reference>(&placement.content)) {
            checkLabel(name, reference->label.value_or(""));
            checkIcon(name, reference->icon.value_or(""));
        } else if (const auto* group = std::get_if<std::shared_ptr<const art::Symbol>>(&placement.content)) {
            checkTexts(name, **group);
        }
    }
}

/// Measuring makes Qt Svg read each drawing, and its warnings are logged as errors.
void visitFrames(Clip& clip) {
    for (int frame = 1; frame <= clip.totalFrames(); ++frame) {
        // The children are read after the jump, since each frame may hold others. Named clips
        // among them are left out, because the test goes through the library by name.
        clip.gotoAndStop(frame);
        clip.localBounds();
        for (const auto& child : clip.children())
            if (auto* group = dynamic_cast<Clip*>(child.get()); group && group->symbolName().empty())
                visitFrames(*group);
    }
}

TEST(Resources, EverySymbolLoadsOnEveryFrameAndItsLabelsAreMessages) {
    art::Library& library = art::Library::getInstance();
    // With an empty library the loop below would pass without checking anything.
    ASSERT_FALSE(library.names().empty());
    for (const std::string& name : library.names()) {
        if (const art::Symbol* symbol = library.require(name))
            checkTexts(name, *symbol);
        const auto clip = make<Clip>(name);
        visitFrames(*clip);
        clip->snapshot(0.1);
    }
}

TEST(Resources, TheFiveLocalesHaveTheSameKeysAndPlaceholders) {
    for (const std::string kind : {"messages", "tutorial"}) {
        const Bundle base = readBundle(kind, ResourceBundle::BASE_LOCALE);
        for (const auto locale : ResourceBundle::availableLangs) {
            Bundle translated = readBundle(kind, locale);
            for (const auto& [key, text] : base) {
                // Takes each known key out of the translation, so what is left at the end is in
                // the translation alone. The assertion stops the test at a missing key, since an
                // empty node has no text to read.
                const auto entry = translated.extract(key);
                ASSERT_TRUE(entry) << kind << locale << " lacks " << key;
                std::set<std::string> expected = placeholders(text);
                // An "s" there makes no plural in every language.
                if (key == "bingoCardPlay" && entry.mapped().find("{1}") == text.npos)
                    expected.erase("{1}");
                EXPECT_EQ(placeholders(entry.mapped()), expected) << key << locale;
                // A space between the number and its "s" would let a line end there.
                EXPECT_FALSE(entry.mapped().ends_with("} s")) << key << locale << " may break before its unit";
            }
            EXPECT_EQ(translated, Bundle()) << "only in " << kind << locale;
        }
    }
}

TEST(Resources, TheKeysThatTheCodeNamesExist) {
    // Sees a key written out as the first argument, also as either branch of a condition, but none that is put
    // together.
    const std::regex call(R"re(\b(tr|configValue)\((?:[^"?;+]*\? "(\w+)" : )?"(\w+)"[,)])re");
    const Bundle messages = readBundle("messages", ResourceBundle::BASE_LOCALE);
    const Bundle config = readBundle("config", ResourceBundle::BASE_LOCALE);
    // The sources are found from the place of a known resource; canonical() resolves links first,
    // so that ".." leads out of the real folder.
    const auto res = std::filesystem::canonical(resources::locate("icon.png").value()).parent_path();
    int seen = 0;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(res / "../src")) {
        if (entry.path().extension() != ".cpp")
            continue;
        std::ifstream file(entry.path());
        for (std::string line; std::getline(file, line);) {
            // The pattern needs a quote, so other lines are spared the slow search.
            if (line.find('"') == line.npos)
                continue;
            for (std::sregex_iterator match(line.begin(), line.end(), call), end; match != end; ++match, ++seen)
                for (const std::string& key : {match->str(2), match->str(3)})
                    EXPECT_TRUE(key.empty() || (match->str(1) == "tr" ? messages : config).contains(key))
                        << entry.path().filename() << " names the missing key " << key;
        }
    }
    // Fails if the folder or the pattern no longer fits, when no key would have been checked.
    EXPECT_GT(seen, 0);
}

TEST(Resources, EverySpokenClipIsThereShortAndUnlikeTheOthers) {
    std::vector<std::string> names;
    for (const auto locale : ResourceBundle::availableLangs) {
        const std::string prefix = "bingo" + std::string(locale) + "_";
        for (const std::string voice : {"masc", "fem"}) {
            for (const char* event : {"", "_comecou_rodada", "_fim_rodada", "_mais_bingo", "_nao_marcado",
                                      "_premios_entregues", "_temos_vencedor"})
                names.push_back(prefix + voice + event);
            int jokes = 0;
            // Each ball from 1 to 75 must have its "_alt" clip. The clip without that ending is
            // optional for a single ball, but each voice needs at least 20 of them.
            for (int ball = 1; ball <= 75; ++ball) {
                const std::string joke = prefix + std::to_string(ball) + "_" + voice;
                names.push_back(joke + "_alt");
                if (resources::locate("sounds/" + joke + ".wav")) {
                    names.push_back(joke);
                    ++jokes;
                }
            }
            EXPECT_GE(jokes, 20) << prefix << voice;
        }
    }
    for (const std::string word : {"Truco", "Seis", "Nove", "Dez", "Doze"})
        names.push_back(word + "VoiceSound");

    // Makes 44100 bytes a second, so a clip must have between 11025 and 132300 bytes. A missing
    // file reads as empty and fails the lower limit.
    constexpr double BYTES_A_SECOND = 2 * 22050;
    std::set<std::size_t> contents;
    for (const std::string& name : names) {
        const std::string clip = resources::read("sounds/" + name + ".wav").value_or("");
        EXPECT_GT(clip.size(), 0.25 * BYTES_A_SECOND) << name;
        EXPECT_LT(clip.size(), 3 * BYTES_A_SECOND) << name;
        // Two names with the same content give the same hash, and the second insertion fails.
        EXPECT_TRUE(contents.insert(std::hash<std::string>()(clip)).second) << name;
    }
}

TEST(Resources, TextsThatAreEqualInOneLanguageAreEqualInPortugueseAndBack) {
    // Labels are translated by looking their text up, which finds either key, and go back to Portuguese the same way.
    const Bundle base = readBundle("messages", ResourceBundle::BASE_LOCALE);
    for (const auto locale : ResourceBundle::availableLangs) {
        const Bundle translated = readBundle("messages", locale);
        // Both directions are needed: two texts may be equal in the translation and differ in
        // Portuguese, or the reverse.
        for (const auto& [from, to] : {std::pair{&base, &translated}, {&translated, &base}}) {
            Bundle keyByText;
            for (const auto& [key, text] : *from) {
                // emplace() keeps the first key that had this text, so each later key with the
                // same text is compared with it. For the first key itself the comparison holds
                // trivially.
                const std::string& first = keyByText.emplace(withoutSpaces(text), key).first->second;
                EXPECT_EQ(withoutSpaces(to->at(first)), withoutSpaces(to->at(key)))
                    << "word " << first << " and " << key << " alike in Portuguese and " << locale << ", or in neither";
            }
        }
    }
}

} // namespace
} // namespace kelmora
