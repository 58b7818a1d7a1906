/*
 * Finds symbols by name and turns their text into Symbol objects on first use. The constructor
 * cuts each file into symbol texts without parsing them; require() parses one text together with
 * what its file shares, then keeps the result. A separate table maps symbol names to the
 * constructors of their classes, and constructSymbol() falls back to a plain Clip.
 */
#include "platform/art/Library.h"

#include "platform/art/SymbolClass.h"
#include "platform/art/SymbolReader.h"
#include "platform/core/Log.h"
#include "platform/core/Resources.h"

#include <QLoggingCategory>

#include <cstring>

namespace kelmora::art {
namespace {

QtMessageHandler otherMessages = nullptr;

/// Qt Svg only warns about what it cannot draw, and leaves it out. That is broken art.
void reportSvgWarning(QtMsgType type, const QMessageLogContext& context, const QString& text) {
    // Only the first six characters are compared, so categories below "qt.svg" match too.
    if (context.category && std::strncmp(context.category, "qt.svg", 6) == 0)
        logging::error("Broken art: " + text.toStdString());
    else
        otherMessages(type, context, text);
}

// Filled by SymbolClass objects during static initialisation, whose order across files is not
// fixed. A local static exists from the first call on.
std::map<std::string, Constructor, std::less<>>& constructors() {
    static std::map<std::string, Constructor, std::less<>> all;
    return all;
}

} // namespace

Library& Library::getInstance() {
    // Never destroyed: clips held by singletons refer to their symbols while the process ends.
    static auto* instance = new Library;
    return *instance;
}

Library::Library() {
    otherMessages = qInstallMessageHandler(reportSvgWarning);
    for (const std::string& file : resources::list("art", ".svg"))
        add(file, resources::read(file).value_or(""));
}

void Library::add(const std::string& file, const std::string& source) {
    SheetText sheet = cutSheet(source);
    // When two files draw the same name, the first one stays and the second is only reported.
    for (auto& [name, text] : sheet.symbols)
        if (const auto [known, added] = entries_.try_emplace(name, Entry{file, std::move(text)}); !added)
            logging::error("Broken art: " + name + " is drawn in both " + known->second.file + " and " + file);
    sheets_[file] = {std::move(sheet.head), std::move(sheet.rest)};
}

const Symbol* Library::require(std::string_view name) {
    const auto found = entries_.find(name);
    if (found == entries_.end()) {
        logging::error("Missing art: there is no symbol " + std::string(name));
        return nullptr;
    }
    Entry& entry = found->second;
    if (entry.symbol)
        return entry.symbol.get();
    try {
        Sheet& sheet = sheets_.at(entry.file);
        // Parsed once per file, by the first of its symbols that is needed.
        if (!sheet.root)
            sheet.root = parseXml(sheet.rest);
        // The symbol's text is no document by itself, so the file's head and a closing tag go
        // round it.
        const Element holder = parseXml(sheet.head + entry.text + "</svg>");
        entry.symbol = std::make_unique<Symbol>(readSymbol(*sheet.root, holder.children.at(0)));
        entry.text = {};
    } catch (const std::runtime_error& error) {
        // The symbol stays null and its text is kept, so each later call tries again and logs
        // again.
        logging::error("Broken art: " + std::string(name) + " in " + entry.file + ": " + error.what());
    }
    return entry.symbol.get();
}

std::vector<std::string> Library::names() const {
    std::vector<std::string> names;
    for (const auto& [name, entry] : entries_)
        names.push_back(name);
    return names;
}

void registerSymbol(std::string_view symbol, Constructor constructor) {
    constructors()[std::string(symbol)] = constructor;
}

std::shared_ptr<Clip> constructSymbol(std::string_view symbol) {
    const auto found = constructors().find(symbol);
    return found == constructors().end() ? std::make_shared<Clip>(symbol) : found->second(symbol);
}

} // namespace kelmora::art
