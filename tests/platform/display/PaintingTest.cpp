/*
 * Checks what the stage paints, how text is fitted into its field, and which picture files are
 * read or refused. Paintings are judged by their pixels, texts by the measures the field reports.
 * The last third works on files: encode() and withBlocks() make PNG and JPEG data of unusual
 * build, and the decoder has to refuse the excessive ones while it still takes similar ones that
 * are within reason. Sizes and limits in the tests are chosen close to what the code must tell
 * apart.
 */
#include "platform/display/Bitmap.h"
#include "platform/display/Box.h"
#include "platform/display/PaintPool.h"
#include "platform/display/PictureCache.h"
#include "platform/display/PictureReader.h"
#include "platform/time/RandomSource.h"
#include "support/platform/Canvas.h"
#include "support/platform/StageTest.h"

#include <QBuffer>
#include <QImage>
#include <QImageWriter>
#include <QtEndian>

#include <zlib.h>

namespace kelmora {
namespace {

using PaintingTest = test::StageTest;

// Compares byte by byte over the size of the first picture, so the other needs the same size and
// format. 0 means equal and 255 is the most.
int largestDifference(const Image& one, const Image& other) {
    const uchar* a = one.native().constBits();
    const uchar* b = other.native().constBits();
    int largest = 0;
    for (qsizetype i = 0, size = one.native().sizeInBytes(); i < size; ++i)
        largest = std::max(largest, std::abs(a[i] - b[i]));
    return largest;
}

TEST_F(PaintingTest, AStillStagePaintsNothingAndASmallChangeLittle) {
    Box& box = stage.add<Box>(Rect{0, 0, 10, 10}, 0xFF0000, 1);
    test::Canvas canvas;
    box.setX(box.x());
    wait(1s);
    EXPECT_EQ(canvas.repaint(), 0);
    box.setX(500);
    const int painted = canvas.repaint();
    // The box uncovers 10 by 10 pixels and covers as many elsewhere, so 200 is the least. The rest
    // is a margin around the two places.
    EXPECT_TRUE(painted >= 200 && painted < 500) << painted;
}

TEST_F(PaintingTest, PaintingByDirtyRegionEqualsPaintingEverything) {
    stage.setScreen({300, 300}, 160);
    std::vector<std::shared_ptr<Clip>> clips;
    for (Color i = 0; i < 12; ++i) {
        auto& clip = clips.emplace_back(make<Clip>());
        clip->add<Bitmap>(Image(40, 30, i * 0x153F77 & 0xFFFFFF, 1));
        (i < 4 ? stage : *clips[i % 4]).addChild(clip);
    }
    test::Canvas canvas;
    // The fixed seed makes the same changes in each run, so a failing round can be repeated.
    RandomSource random(7);
    for (int round = 0; round < 300; ++round) {
        const int index = random.below(12);
        Clip& clip = *clips[index];
        switch (random.below(8)) {
        case 0: clip.setPosition(random.below(130), random.below(130)); break;
        case 1: clip.setVisible(random.below(3) > 0); break;
        case 2: clip.setAlpha(random.below(3) / 2.0); break;
        case 3: clip.setTint(0x00FF00, random.below(2)); break;
        // The first four clips go on the stage and the others into one of those four, as in the
        // setup. So a clip can never end up inside itself.
        case 4: (index < 4 ? stage : *clips[random.below(4)]).addChild(clip); break;
        case 5: clip.removeFromParent(); break;
        case 6: clip.setGlow(random.below(2) ? std::optional(Glow{0xFFFFFF}) : std::nullopt); break;
        default: clip.setMask(Rect{0, 0, 1.0 * random.below(150), 150}, 8 * random.below(2));
        }
        // About half the rounds paint nothing, so the next repaint has to cover the regions of
        // several changes.
        if (random.below(2) == 0)
            continue;
        canvas.repaint();
        ASSERT_LE(largestDifference(canvas.image(), stage.screenshot()), 3) << "round " << round;
    }
}

TEST_F(PaintingTest, MasksAndTintsShapeThePicture) {
    const auto box = make<Box>(Rect{0, 0, 100, 100}, 0x0000FF, 1);
    box->setTint(0xFF0000);
    box->setMask(SectorMask{{50, 50}, 0, 90});
    const Image picture = box->snapshot();
    EXPECT_EQ(picture.pixel(75, 25), 0xFFFF0000);
    // The sector from 0 to 90 is the upper right quarter. The two pixels joined by "or" give 0
    // only if both are fully transparent.
    EXPECT_EQ(picture.pixel(25, 25) | picture.pixel(75, 75), 0u);
}

TEST_F(PaintingTest, ACallInThePoolMayMakeAnotherAndItsErrorComesBack) {
    int calls = 0;
    // The inner call is made from within the pool. If it waited for a thread that the outer call
    // occupies, neither would return.
    paintInPool([&] { paintInPool([&] { ++calls; }); });
    EXPECT_EQ(calls, 1);
    EXPECT_THROW(paintInPool([] { throw std::runtime_error("no paint"); }), std::runtime_error);
}

TEST_F(PaintingTest, ThePictureCacheKeepsToItsCap) {
    const auto photo = make<Bitmap>(Image(1000, 1000, 0xFFFFFF, 1));
    // Each scale makes a picture of its own, with at least 1000 × 1000 pixels of 4 bytes. Twelve
    // of them come to over 48 million bytes, more than twice the cap of 20 MiB.
    for (int i = 0; i < 12; ++i)
        photo->snapshot(1 + i / 100.0);
    EXPECT_LE(PictureCache::getInstance().bytes(), 20u << 20);
}

TEST_F(PaintingTest, ALongLabelShrinksAndAnAutoSizedOneGrows) {
    const auto label = make<TextField>(Size{120, 30}, TextStyle{}, "Uma frase bem comprida");
    EXPECT_LT(label->shrinkFactor(), 0.7);
    EXPECT_LE(label->textWidth(), 121);
    label->setWrap(true);
    label->setAutoSize(true);
    EXPECT_EQ(label->shrinkFactor(), 1);
    EXPECT_GT(label->numLines(), 1);
    EXPECT_GT(label->height(), 45);
}

TEST_F(PaintingTest, ALabelOfSeveralLinesShrinksNoFurtherThanItMust) {
    std::string text;
    for (int words = 1; words < 80; ++words) {
        text += words % 3 ? "vamos " : "jogar mais ";
        // With auto size the field grows instead of shrinking its text, so this gives the true
        // height at a fixed size.
        const auto heightAt = [&](double size) {
            const auto field = make<TextField>(Size{200, 0}, TextStyle{.size = size, .wrap = true}, text);
            field->setAutoSize(true);
            return field->textHeight();
        };
        const double shrink = make<TextField>(Size{200, 60}, TextStyle{.wrap = true}, text)->shrinkFactor();
        // Undoes the last shrinking step of 0.93 from the normal size of 20. At a factor of 0.93
        // it measures 20 × 0.93 / 0.93 = 20, where the text has to be higher than the field's 60.
        EXPECT_TRUE(shrink == 1 || heightAt(20 * shrink / 0.93) > 60) << words << " would fit at a larger size";
        // Below 0.43 the text need not fit any more. Above that, 8 over the field's height are
        // tolerated.
        EXPECT_TRUE(shrink < 0.43 || heightAt(20 * shrink) < 68) << words;
    }
}

TEST_F(PaintingTest, OnlyAWordWithoutEndIsBrokenWhereverTheLineIsFull) {
    const auto tenLetters = make<TextField>(Size{900, 30}, TextStyle{}, std::string(10, 'm'));
    const auto lines = [&](int letters) {
        const auto field = make<TextField>(Size{tenLetters->textWidth() + 1, 30}, TextStyle{.wrap = true},
                                           "mmm " + std::string(letters, 'm'));
        field->setAutoSize(true);
        return field->numLines();
    };
    // The word starts on a line of its own: one line for "mmm" and ten for 95 letters at ten to a
    // line.
    EXPECT_EQ(lines(95), 1 + 10);
    // This word starts beside "mmm", where about six letters fit. The other 589 take 59 lines,
    // which makes 60; begun on a new line, it would need 61.
    EXPECT_EQ(lines(595), 60);
}

TEST_F(PaintingTest, AStretchOfATextMayLean) {
    const auto label = make<TextField>(Size{120, 30}, TextStyle{}, "ana.it");
    const Image upright = label->snapshot();
    // The runs spell the same text as before, so only the slant of ".it" can make a difference.
    label->setRuns({{"ana", {}, {}, {}}, {".it", {}, {}, {}, true}});
    EXPECT_GT(largestDifference(upright, label->snapshot()), 50);
}

TEST_F(PaintingTest, EmojiAreInColourAndAllElseIsInTheTexts) {
    const auto field = make<TextField>(Size{300, 30}, TextStyle{.color = 0xFFFFFF});
    const auto isColourful = [&](const std::string& text) {
        field->setText(text);
        const Image picture = field->snapshot();
        for (int y = 0; y < picture.height(); ++y)
            for (int x = 0; x < picture.width(); ++x) {
                const QRgb pixel = picture.pixel(x, y);
                const auto [least, most] = std::minmax({qRed(pixel), qGreen(pixel), qBlue(pixel)});
                // White letters and their soft edges have nearly equal channels, so a spread of
                // over 100 can only come from a coloured sign.
                if (most - least > 100)
                    return true;
            }
        return false;
    };
    for (const bool condensed : {false, true}) {
        field->setStyle({.color = 0xFFFFFF, .condensed = condensed});
        // Digits, # and * can begin an emoji and © can be one, but on their own they have to come
        // from the text's font.
        EXPECT_FALSE(isColourful("0123456789 #*©®™ ção"));
        const double height = field->textHeight();
        field->setText("😀");
        const double width = field->textWidth();
        for (const char* emoji : {"😀", "❤️", "🇧🇷", "👍🏽", "👨‍👩‍👧‍👦", "🏳️‍🌈",
                                  "❤️‍🔥", "1️⃣"}) {
            EXPECT_TRUE(isColourful(emoji + std::string("😀"))) << emoji;
            // The sign and the plain emoji after it have to measure as two. A family joined from
            // several code points thus takes one place.
            EXPECT_NEAR(field->textWidth(), 2 * width, 0.1) << emoji << " is one sign";
            EXPECT_EQ(field->textHeight(), height) << "a line is as high as any other";
        }
        field->setText("😀\u20E3");
        EXPECT_NEAR(field->textWidth(), 2 * width, 0.1) << "a key's frame takes half an emoji";
    }
}

TEST_F(PaintingTest, NoInvisibleMarkTurnsTheWritingRound) {
    const auto picture = [](const std::string& mark) {
        return make<TextField>(Size{300, 30}, TextStyle{}, "bia: " + mark + "oi\n" + mark + "(1) 10 - 5 = ana!")
            ->snapshot();
    };
    // U+200B is invisible too but does not set a direction, so it gives the picture to compare
    // with. Brackets, digits and punctuation are what a change of direction would move.
    const Image straight = picture("\u200B");
    for (const char* mark : {"\u061C", "\u200E", "\u200F", "\u202A", "\u202B", "\u202C", "\u202D", "\u202E", "\u2066",
                             "\u2067", "\u2068", "\u2069"})
        EXPECT_EQ(largestDifference(straight, picture(mark)), 0) << testing::PrintToString(mark);
}

/// The box of what is painted in pure white.
Rect whiteInk(const Image& picture) {
    // Stays empty if there is no white pixel. Soft edges of letters are not pure white and do not
    // count.
    Rect ink;
    for (int y = 0; y < picture.height(); ++y)
        for (int x = 0; x < picture.width(); ++x)
            if (picture.pixel(x, y) == 0xFFFFFFFF)
                ink = ink.united({1.0 * x, 1.0 * y, 1, 1});
    return ink;
}

TEST_F(PaintingTest, LettersKeepTheirShapeAndAlignmentInAStretchedBox) {
    stage.setScreen({450, 150}, 160);
    Clip& layout = stage.add<Clip>();
    auto& label =
        layout.add<TextField>(Size{300, 100}, TextStyle{.size = 60, .color = 0xFFFFFF, .align = Align::Center}, "HIH");
    test::Canvas canvas;
    const Rect plain = whiteInk(canvas.image());
    const double plainWidth = label.textWidth();
    for (const Point stretch : {Point{1.48, 1}, {1, 1.33}, {1, 1}}) {
        layout.setScale(stretch.x, stretch.y);
        // textWidth() is in the label's own units, so it shrinks as the layout is stretched, and
        // the product stays the width on the stage.
        EXPECT_NEAR(label.textWidth() * stretch.x, plainWidth, 1);
        canvas.repaint();
        wait(0.2s);
        canvas.repaint();
        const Rect ink = whiteInk(canvas.image());
        EXPECT_NEAR(ink.width, plain.width, 2);
        EXPECT_NEAR(ink.height, plain.height, 2);
        // The box is stretched while the letters are not, so only their centre moves: to 150 ×
        // 1.48 = 222 in the first case.
        EXPECT_NEAR(ink.center().x, 150 * stretch.x, 2);
        EXPECT_NEAR(ink.center().y, 50 * stretch.y, 3);
    }

    label.setScaleX(0.78);
    EXPECT_EQ(label.textWidth(), plainWidth) << "a field that is narrowed on purpose keeps its height";
    label.setScaleX(1);

    label.setText("HIH HIH HIH");
    EXPECT_LT(label.shrinkFactor(), 1);
    layout.setScale(1.48, 1);
    EXPECT_EQ(label.shrinkFactor(), 1) << "the text has the whole stretched box";

    label.setAlign(Align::Start);
    label.setEditable(true);
    // The letters are not stretched on the stage, so plainWidth is right behind the first "HIH".
    // The cursor has to be found by that and not by the stretched units.
    tapAt({plainWidth, 50});
    stage.typeText("!");
    EXPECT_EQ(label.text(), "HIH! HIH HIH");
}

TEST_F(PaintingTest, DecodingRefusesWhatIsDamagedOrHuge) {
    const Bytes jpeg = Image(166, 218, 0x336699, 1).encodeJpeg(80);
    EXPECT_EQ(Image::decode(jpeg).value().height(), 218);
    EXPECT_FALSE(Image::decode(std::span(jpeg).first(20)));
    EXPECT_FALSE(Image::decode(Bytes{'<', 's', 'v', 'g', '/', '>'}));
    // The file is whole, so it is refused for its size alone.
    EXPECT_FALSE(Image::decode(Image(4100, 4100).encodePng()));
}

Bytes encode(const QImage& image, const char* format) {
    QBuffer buffer;
    QImageWriter writer(&buffer, format);
    // Makes the JPEGs progressive, which the tests of repeated scans and of the frame marker rely
    // on. Image::encodeJpeg() supplies the other kind.
    writer.setProgressiveScanWrite(true);
    EXPECT_TRUE(writer.write(image));
    return {buffer.data().begin(), buffer.data().end()};
}

TEST_F(PaintingTest, ALargePictureIsReadSmallWhereThatIsQuick) {
    const auto widthRead = [](const Bytes& file, std::optional<int> maxSide = 256) {
        const auto picture = readPicture(file, Image::MAX_PIXELS, maxSide);
        // A width of 0 stands for a refusal.
        return picture ? picture->width() : 0;
    };
    const Image large(4096, 4096, 0x336699, 1);
    const Bytes photo = large.encodeJpeg(80), png = large.encodePng();
    // At one bit a pixel, the drawing unpacks to 2 MiB, where 32 bits a pixel would take 64 MiB.
    const Bytes drawing = encode(QImage(4096, 4096, QImage::Format_Mono), "png");
    EXPECT_EQ(widthRead(photo), 256);
    EXPECT_EQ(widthRead(encode(large.native(), "jpeg")), 0) << "progressive";
    EXPECT_EQ(widthRead(png), 0);
    EXPECT_EQ(widthRead(drawing), 256);

    EXPECT_EQ(widthRead(photo, {}), 2048) << "sharp on any screen";
    EXPECT_EQ(widthRead(png, {}), 0);
    EXPECT_EQ(widthRead(drawing, {}), 0);
    EXPECT_EQ(widthRead(Image(3200, 1440).encodePng(), {}), 2048) << "a phone's screenshot";
    EXPECT_EQ(widthRead(encode(QImage(4032, 3024, QImage::Format_Grayscale8), "jpeg"), {}), 2048) << "its photo";
}

TEST_F(PaintingTest, APngIsReadForItsPixelsAlone) {
    QImage commented(16, 16, QImage::Format_ARGB32);
    commented.setText("Comment", QString(5000, 'a'));
    EXPECT_TRUE(Image::decode(encode(commented, "png")).value().native().textKeys().isEmpty());

    // The PNG signature has 8 bytes, and the header chunk has 4 for its length, 4 for its type, 13
    // of data and 4 for its checksum.
    constexpr int HEADER_SIZE = 33;
    const Bytes coloured = Image(1024, 1024).encodePng();
    // The header announces one byte a pixel, but the data put behind it come from a picture with
    // several, so they go on after the last row.
    Bytes overfull = encode(QImage(1024, 1024, QImage::Format_Grayscale8), "png");
    overfull.resize(HEADER_SIZE);
    overfull.insert(overfull.end(), coloured.begin() + HEADER_SIZE, coloured.end());
    EXPECT_FALSE(Image::decode(overfull)) << "data may go on for gigabytes after the last pixel";
}

/// Puts the blocks before the pixels' own.
Bytes withBlocks(const Bytes& png, const QByteArray& blocks) {
    constexpr qsizetype LENGTH = 4, TYPE = 4, CHECKSUM = 4, STREAM_HEADER = 2;
    const QByteArray file(reinterpret_cast<const char*>(png.data()), std::ssize(png));
    const qsizetype chunk = file.indexOf("IDAT");
    const auto size = qFromBigEndian<quint32>(file.data() + chunk - LENGTH);
    // The blocks go behind the two bytes of the zlib header, where the first block begins. They
    // have to end on a whole byte, so that the old stream can be read on from there.
    const QByteArray data = file.sliced(chunk, TYPE + size).insert(TYPE + STREAM_HEADER, blocks);
    const auto number = [](quint32 value) {
        value = qToBigEndian(value);
        return QByteArray(reinterpret_cast<const char*>(&value), sizeof value);
    };
    // A PNG checksum covers the type and the data but not the length, so it is worked out before
    // the length is put in front.
    const quint32 checksum = crc32(0, reinterpret_cast<const Bytef*>(data.data()), static_cast<uInt>(data.size()));
    const QByteArray changed = file.first(chunk - LENGTH) + number(static_cast<quint32>(data.size() - TYPE)) + data +
                               number(checksum) + file.sliced(chunk + TYPE + size + CHECKSUM);
    return {changed.begin(), changed.end()};
}

TEST_F(PaintingTest, DecodingRefusesAPngOfBlocksWithoutPixels) {
    const Bytes picture = Image(100, 100, 0x336699, 1).encodePng();
    // A stored deflate block of length 0: a byte with the block's header, the length, and its
    // complement FF FF. The size is given because the text contains zero bytes. 20,000 of them are
    // 100,000 bytes without a pixel.
    const QByteArray emptyBlock("\0\0\0\xFF\xFF", 5);
    EXPECT_TRUE(Image::decode(withBlocks(picture, emptyBlock.repeated(200)))) << "some encoders end each row so";
    EXPECT_FALSE(Image::decode(withBlocks(picture, emptyBlock.repeated(20'000))));
}

TEST_F(PaintingTest, DecodingRefusesAJpegThatWouldTakeForever) {
    const QByteArray end = "\xFF\xD9";
    const auto decodes = [&](const QByteArray& file) {
        return Image::decode({reinterpret_cast<const std::uint8_t*>(file.data()), std::size_t(file.size())})
            .has_value();
    };
    // A large picture costs more for each scan, so it has to be refused after fewer of them.
    for (const auto& [side, tooManyScans] : {std::pair(64, 100), {2048, 50}}) {
        const Bytes file = encode(Image(side, side, 0x336699, 1).native(), "jpeg");
        const QByteArray picture(reinterpret_cast<const char*>(file.data()), std::ssize(file));
        // Runs from the last start-of-scan marker up to the end marker, so it can be repeated in
        // front of the latter as a valid part of the picture.
        const QByteArray scan = picture.sliced(picture.lastIndexOf("\xFF\xDA")).chopped(end.size());
        EXPECT_TRUE(decodes(picture));
        EXPECT_FALSE(decodes(picture.chopped(end.size()) + scan.repeated(tooManyScans) + end)) << side;
        EXPECT_TRUE(decodes(picture + scan.repeated(tooManyScans))) << "a film may follow the picture";

        // The smallest comment there is: its marker and the length 2, which counts only the two
        // bytes of the length itself.
        const QByteArray start = picture.first(2), rest = picture.sliced(2), comment("\xFF\xFE\0\2", 4);
        EXPECT_TRUE(decodes(start + comment.repeated(200) + rest));
        EXPECT_FALSE(decodes(start + comment.repeated(2000) + rest));
        // The first marker announces a progressive picture with Huffman coding, and the other one
        // with arithmetic coding. Just the announcement changes, and that has to be enough.
        EXPECT_FALSE(decodes(QByteArray(picture).replace("\xFF\xC2", "\xFF\xCA"))) << "arithmetic coding";
    }
}

TEST_F(PaintingTest, APhotoOfManyMegapixelsIsReadScaledDown) {
    Image halves(6000, 4000, 0xFF0000, 1);
    halves.fill({3000, 0, 3000, 4000}, 0x0000FF);
    for (const Bytes& file : {halves.encodeJpeg(80), halves.encodePng()}) {
        const Image photo = Image::decodePhoto(file).value();
        EXPECT_EQ(photo.width(), Image::PHOTO_SIDE);
        EXPECT_EQ(photo.height(), Image::PHOTO_SIDE * 2 / 3);
        // The last pixel is in the blue half, so the picture was scaled as a whole and not cut
        // off. JPEG may lose a little, hence not quite 0xFF.
        EXPECT_GT(photo.pixel(photo.width() - 1, photo.height() - 1) & 0xFF, 0xF0u);
    }
    // A picture smaller than the limit keeps its size and is not enlarged.
    EXPECT_EQ(Image::decodePhoto(Image(12, 8).encodePng()).value().width(), 12);
}

} // namespace
} // namespace kelmora
