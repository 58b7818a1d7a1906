/*
 * Reads whole files into memory and replaces them through a temporary file that takes the target's
 * place only on commit.
 */
#include "platform/device/Files.h"

#include <QFile>
#include <QSaveFile>

#include <stdexcept>
#include <unistd.h>

namespace kelmora::files {
namespace {

/// A full disk may take a part without an error, and a network folder reports its quota only when synchronized.
bool writeWhole(QSaveFile& file, std::span<const std::uint8_t> bytes) {
    return file.write(reinterpret_cast<const char*>(bytes.data()), std::ssize(bytes)) == std::ssize(bytes) &&
           file.flush() && (::fsync(file.handle()) == 0 || errno == EINVAL);
}

} // namespace

std::optional<Bytes> read(const std::filesystem::path& path) {
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly))
        return std::nullopt;
    const QByteArray content = file.readAll();
    // readAll does not report an error itself, so without this test a partly read file would pass
    // for a whole one. An empty file gives empty bytes, not none.
    if (file.error() != QFile::NoError)
        return std::nullopt;
    return Bytes(content.begin(), content.end());
}

void writeAtomically(const std::filesystem::path& path, std::span<const std::uint8_t> bytes) {
    if (path.has_parent_path())
        std::filesystem::create_directories(path.parent_path());
    QSaveFile file(QString::fromStdString(path.string()));
    if (file.open(QIODevice::WriteOnly)) {
        // Set before any content is written, so that the bytes are never on disk under wider
        // permissions.
        file.setPermissions(QFile::ReadOwner | QFile::WriteOwner);
        if (writeWhole(file, bytes) && file.commit())
            return;
    }
    // A short write or a failed fsync may leave Qt without an error of its own, hence the general
    // text.
    const bool known = file.error() != QFile::NoError;
    throw std::runtime_error(path.string() + ": " +
                             (known ? file.errorString().toStdString() : "the disk did not take all of it"));
}

} // namespace kelmora::files
