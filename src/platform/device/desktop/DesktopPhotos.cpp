/*
 * Gets one picture from the user, either from an image file or from a webcam frame, and hands it
 * on as encoded bytes. Both sources build a dialog and give it to `present` with a function that
 * makes the result. That function runs only on acceptance, while closing the dialog any other way
 * gives a default `PhotoResult`, which means cancelled. File bytes pass through as they are, while
 * a frame is first encoded as JPEG.
 */
#include "platform/core/Guard.h"
#include "platform/device/PhotoSource.h"
#include "platform/device/desktop/Forms.h"

#include <QApplication>
#include <QBuffer>
#include <QCamera>
#include <QDialogButtonBox>
#include <QFileDialog>
#include <QLabel>
#include <QMediaCaptureSession>
#include <QMediaDevices>
#include <QPushButton>
#include <QStandardPaths>
#include <QVBoxLayout>
#include <QVideoFrame>
#include <QVideoSink>

namespace kelmora::desktop {
namespace {

using Outcome = PhotoResult::Outcome;

// 128 MiB, that is 134,217,728 bytes; a file of exactly this size is still read.
constexpr qint64 MAX_FILE_BYTES = 128 << 20;
constexpr QSize PREVIEW_SIZE{640, 480};
constexpr int CAPTURE_QUALITY = 92;

PhotoResult picked(const QByteArray& encoded) {
    return {Outcome::Picked, Bytes(encoded.begin(), encoded.end()), {}};
}

/// Shows the dialog without stopping the app's loop. `result` is asked for when the user accepts.
void present(QDialog* dialog, Callback<const PhotoResult&> done, std::function<PhotoResult()> result) {
    dialog->setAttribute(Qt::WA_DeleteOnClose);
    // Qt deletes a closed dialog from the loop, after this signal, so `result` can still read from
    // it.
    QObject::connect(dialog, &QDialog::finished, dialog, [done, result](int code) {
        guarded([&] { done(code == QDialog::Accepted ? result() : PhotoResult{}); });
    });
    dialog->open();
}

class FileGallery : public Gallery {
public:
    bool isSupported() const override { return true; }

    void open(Callback<const PhotoResult&> done) override {
        auto* dialog = new QFileDialog(QApplication::activeWindow(), {},
                                       QStandardPaths::writableLocation(QStandardPaths::PicturesLocation),
                                       "JPEG, PNG (*.jpg *.JPG *.jpeg *.JPEG *.png *.PNG)");
        dialog->setFileMode(QFileDialog::ExistingFile);
        // KDE's dialog would offer places that only its own programs can read, such as phones.
        dialog->setSupportedSchemes({"file"});
        // Without a selection `value(0)` is an empty path, which fails to open and ends as
        // `Failed`.
        present(dialog, std::move(done), [dialog] { return read(dialog->selectedFiles().value(0)); });
    }

private:
    static PhotoResult read(const QString& path) {
        QFile file(path);
        if (!file.open(QIODevice::ReadOnly))
            return {.outcome = Outcome::Failed, .error = file.errorString().toStdString()};
        // Checked before reading, so that an oversized file never gets into memory.
        if (file.size() > MAX_FILE_BYTES)
            return {.outcome = Outcome::Failed, .error = "the file is too large"};
        return picked(file.read(file.size()));
    }
};

/// A live preview; OK takes the frame on show, once there is one.
class CaptureDialog : public QDialog {
public:
    CaptureDialog() : QDialog(QApplication::activeWindow()) {
        auto* preview = new QLabel;
        preview->setFixedSize(PREVIEW_SIZE);
        preview->setAlignment(Qt::AlignCenter);
        auto* buttons = new QDialogButtonBox(QDialogButtonBox::Ok | QDialogButtonBox::Cancel);
        QPushButton* ok = buttons->button(QDialogButtonBox::Ok);
        ok->setDefault(true);
        // Stays off until a frame has arrived, so that accepting has a picture to take.
        ok->setEnabled(false);
        // Enter would press the other button if that had the focus.
        setFocus();
        auto* column = new QVBoxLayout(this);
        column->addWidget(preview);
        column->addWidget(buttons);
        connect(buttons, &QDialogButtonBox::accepted, this, &QDialog::accept);
        connect(buttons, &QDialogButtonBox::rejected, this, &QDialog::reject);
        connect(&sink_, &QVideoSink::videoFrameChanged, preview, [this, preview, ok](const QVideoFrame& frame) {
            const QImage image = frame.toImage();
            // A frame that cannot be converted leaves the last good one both on show and ready to
            // capture.
            if (image.isNull())
                return;
            frame_ = image;
            // Only the preview is scaled: a 1280x720 frame shows as 640x360, while `frame_` keeps
            // its full size for `capture`.
            preview->setPixmap(QPixmap::fromImage(frame_.scaled(PREVIEW_SIZE, Qt::KeepAspectRatio)));
            ok->setEnabled(true);
        });
        connect(&camera_, &QCamera::errorOccurred, preview,
                [this, preview] { preview->setText(camera_.errorString()); });
        // A sink that comes after the camera has a running PipeWire stream exchange its buffers, which can crash.
        session_.setVideoSink(&sink_);
        session_.setCamera(&camera_);
        camera_.start();
    }

    // Encodes the latest frame. The null check covers a dialog accepted before any frame came.
    PhotoResult capture() const {
        QBuffer jpeg;
        if (frame_.isNull() || !frame_.save(&jpeg, "JPEG", CAPTURE_QUALITY))
            return {.outcome = Outcome::Failed, .error = "the camera gave no picture"};
        return picked(jpeg.data());
    }

private:
    // Members are destroyed in reverse order, so the session goes before the sink and the camera
    // it points to.
    QImage frame_;
    QCamera camera_;
    QVideoSink sink_{this};
    QMediaCaptureSession session_;
};

class Webcam : public Camera {
public:
    // Asked anew on each call, so the answer follows cameras being plugged in or removed.
    bool isSupported() const override { return !QMediaDevices::videoInputs().isEmpty(); }

    void open(Callback<const PhotoResult&> done) override {
        auto* dialog = new CaptureDialog;
        present(dialog, std::move(done), [dialog] { return dialog->capture(); });
    }
};

} // namespace

void installPhotoSources() {
    Gallery::install<FileGallery>();
    Camera::install<Webcam>();
}

} // namespace kelmora::desktop
