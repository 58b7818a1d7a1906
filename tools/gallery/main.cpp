// Renders the art to PNG files, to look at it without running the app.

#include "platform/art/Library.h"
#include "platform/core/Log.h"
#include "platform/display/Clip.h"
#include "platform/display/Image.h"

#include <QDir>
#include <QFileInfo>
#include <QGuiApplication>
#include <QPainter>

#include <iostream>

using namespace kelmora;

namespace {

constexpr int MARGIN = 12;
constexpr int CAPTION_HEIGHT = 18;
constexpr QSize SHEET(2340, 2000);
const QColor GROUND(0x4A, 0x66, 0x60);

struct Exhibit {
    QString name;
    QImage image;
};

// Keeps a frame if its picture differs from the last one kept. If frames 1 and 2 look alike and 3
// does not, the names end in "-1" and "-3"; a clip of one frame gets no number.
std::vector<Exhibit> render(const std::string& symbol) {
    const auto clip = makeClip(symbol);
    std::vector<Exhibit> frames;
    for (int frame = 1; frame <= clip->totalFrames(); ++frame) {
        clip->gotoAndStop(frame);
        // The bounds are taken after the jump to the frame, since frames may differ in size.
        const QImage picture = clip->snapshot(1, clip->localBounds().grown(MARGIN)).native();
        const std::string suffix = clip->totalFrames() > 1 ? "-" + std::to_string(frame) : "";
        if (frames.empty() || frames.back().image != picture)
            frames.push_back({QString::fromStdString(symbol + suffix), picture});
    }
    return frames;
}

/// Lays the exhibits out in rows, on as many pages as they need.
void saveSheets(const std::vector<Exhibit>& exhibits, const QString& path) {
    auto next = exhibits.begin();
    for (int page = 1; next != exhibits.end(); ++page) {
        // Twice the page height, because the first row skips the height check below and may hold a
        // picture taller than a page. The unused rest is cut off when saving.
        QImage sheet(SHEET.width(), 2 * SHEET.height(), QImage::Format_RGB32);
        sheet.fill(GROUND);
        QPainter painter(&sheet);
        painter.setPen(Qt::white);
        QPoint at;
        QRect used;
        for (; next != exhibits.end(); ++next) {
            const int width =
                std::max(next->image.width(), painter.fontMetrics().horizontalAdvance(next->name) + MARGIN);
            // An exhibit wider than the sheet still gets placed at the start of a row. A new row
            // starts below everything drawn so far.
            if (at.x() > 0 && at.x() + width > SHEET.width())
                at = {0, used.bottom()};
            // Leaves the exhibit for the next page. The first row skips this check, so each page
            // takes at least one exhibit and the outer loop comes to an end.
            if (at.y() > 0 && at.y() + next->image.height() > SHEET.height())
                break;
            painter.drawText(at + QPoint(4, CAPTION_HEIGHT - 2), next->name);
            painter.drawImage(at + QPoint(0, CAPTION_HEIGHT), next->image);
            used |= QRect(at, QSize(width, next->image.height() + CAPTION_HEIGHT));
            at.rx() += width;
        }
        // The first page has no number and the next ones end in "-2", "-3" and so on.
        sheet.copy(used).save(path + (page > 1 ? "-" + QString::number(page) : "") + ".png");
    }
}

void saveEach(const std::vector<Exhibit>& exhibits, const QDir& directory) {
    for (const Exhibit& exhibit : exhibits) {
        // RGB32 has no transparency, so the picture is painted over the ground colour.
        QImage picture(exhibit.image.size(), QImage::Format_RGB32);
        picture.fill(GROUND);
        QPainter(&picture).drawImage(0, 0, exhibit.image);
        picture.save(directory.filePath(exhibit.name + ".png"));
    }
}

} // namespace

int main(int argc, char** argv) {
    // Must come before the application object, which picks its platform plugin when it is
    // constructed; offscreen needs no display.
    qputenv("QT_QPA_PLATFORM", "offscreen");
    const QGuiApplication application(argc, argv);
    QStringList filters = application.arguments().mid(1);
    // Taken out before the directory is read, so the switch may stand anywhere among the
    // arguments.
    const bool sheets = filters.removeAll("--sheet") > 0;
    // The test also creates the directory, and a failure to do so ends in the usage text too.
    if (filters.isEmpty() || filters.first().startsWith('-') || !QDir().mkpath(filters.first())) {
        std::cerr << "usage: gallery DIR [--sheet] [NAME...]\n";
        return 2;
    }
    const QDir directory(filters.takeFirst());

    bool broken = false;
    // Any logged line makes the exit status 1, though the remaining art is still rendered.
    logging::setSink([&](logging::Level, std::string_view line) {
        std::cerr << line << '\n';
        broken = true;
    });

    const art::Library& library = art::Library::getInstance();
    // Grouped by source file, so that a sheet shows the symbols of one file.
    std::map<QString, std::vector<Exhibit>> byFile;
    for (const std::string& symbol : library.names()) {
        const QString file = QFileInfo(QString::fromStdString(library.fileOf(symbol))).baseName();
        const auto matches = [&](const QString& filter) {
            // A filter is a case-sensitive part of either the file's base name or the symbol.
            return file.contains(filter) || QString::fromStdString(symbol).contains(filter);
        };
        if (filters.isEmpty() || std::any_of(filters.begin(), filters.end(), matches))
            guarded([&] { std::ranges::move(render(symbol), std::back_inserter(byFile[file])); });
    }
    for (const auto& [file, exhibits] : byFile) {
        if (sheets)
            saveSheets(exhibits, directory.filePath(file));
        else
            saveEach(exhibits, directory);
    }
    // The sink refers to local variables, so it is removed before main returns.
    logging::setSink({});
    return broken ? 1 : 0;
}
