#include "platform/device/Files.h"

#include <QFile>
#include <QSaveFile>

#include <stdexcept>

namespace kelmora::files {

std::optional<Bytes> read(const std::filesystem::path& path) {
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly))
        return std::nullopt;
    const QByteArray content = file.readAll();
    if (file.error() != QFile::NoError)
        return std::nullopt;
    return Bytes(content.begin(), content.end());
}

void writeAtomically(const std::filesystem::path& path, std::span<const std::uint8_t> bytes) {
    if (path.has_parent_path())
        std::filesystem::create_directories(path.parent_path());
    QSaveFile file(QString::fromStdString(path.string()));
    if (file.open(QIODevice::WriteOnly)) {
        file.setPermissions(QFile::ReadOwner | QFile::WriteOwner);
        file.write(reinterpret_cast<const char*>(bytes.data()), qint64(bytes.size()));
        if (file.commit())
            return;
    }
    throw std::runtime_error(path.string() + ": " + file.errorString().toStdString());
}

} // namespace kelmora::files
