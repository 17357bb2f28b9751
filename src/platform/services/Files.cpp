#include "platform/services/Files.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <filesystem>
#include <optional>

#include "platform/base/Log.h"

namespace fs = std::filesystem;

namespace {

std::string assetsFolder;
std::string writableFolder;

// Returns the full path; nullopt if it would lead out of the folder.
std::optional<fs::path> ResolvePath(const std::string& folder, std::string_view path) {
    const fs::path relative = fs::path(path).lexically_normal();
    if (folder.empty() || relative.is_absolute() || (!relative.empty() && *relative.begin() == "..")) {
        Log::Error("Outside the game's folders: " + std::string(path));
        return {};
    }
    return fs::path(folder) / relative;
}

bool IsFile(const std::string& folder, std::string_view path) {
    std::error_code error;
    const auto fullPath = ResolvePath(folder, path);
    return fullPath && fs::is_regular_file(*fullPath, error);
}

DataRequest ReadFile(const std::string& folder, std::string_view path) {
    DataRequest result;
    result.address = path;
    result.isDone = true;
    const auto fullPath = ResolvePath(folder, path);
    const int file = fullPath ? ::open(fullPath->c_str(), O_RDONLY | O_CLOEXEC) : -1;
    struct stat info {};
    if (file >= 0 && ::fstat(file, &info) == 0 && S_ISREG(info.st_mode)) {
        result.bytes.resize(static_cast<size_t>(info.st_size));
        size_t bytesRead = 0;
        ssize_t count = 1;
        while (bytesRead < result.bytes.size() && count > 0) {
            count = ::read(file, result.bytes.data() + bytesRead, result.bytes.size() - bytesRead);
            if (count > 0) bytesRead += static_cast<size_t>(count);
            if (count < 0 && errno == EINTR) count = 1;
        }
        if (count < 0) result.error = "无法读取文件:" + result.address;
        result.bytes.resize(result.Failed() ? 0 : bytesRead);
    } else {
        result.error = "找不到文件:" + result.address;
    }
    if (file >= 0) ::close(file);
    return result;
}

bool WriteAll(int file, std::string_view bytes) {
    while (!bytes.empty()) {
        const ssize_t count = ::write(file, bytes.data(), bytes.size());
        if (count < 0 && errno != EINTR) return false;
        if (count > 0) bytes.remove_prefix(static_cast<size_t>(count));
    }
    return ::fsync(file) == 0;
}

// Syncs the folder as well: otherwise a new file name can be lost in a power failure.
void SyncFolder(const fs::path& folder) {
    const int handle = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (handle < 0) return;
    ::fsync(handle);
    ::close(handle);
}

}  // namespace

void Files::SetFolders(const std::string& assets, const std::string& writable) {
    assetsFolder = assets;
    writableFolder = writable;
    std::error_code error;
    fs::create_directories(writable, error);
    if (error) Log::Error("No folder to write to: " + error.message());
}

const std::string& Files::AssetsFolder() {
    return assetsFolder;
}
const std::string& Files::WritableFolder() {
    return writableFolder;
}

DataRequest Files::ReadAsset(std::string_view path) {
    return ReadFile(assetsFolder, path);
}

bool Files::Exists(std::string_view path) {
    return IsFile(writableFolder, path);
}
DataRequest Files::Read(std::string_view path) {
    return ReadFile(writableFolder, path);
}

bool Files::Write(std::string_view path, std::string_view bytes, bool ownerOnly) {
    const auto fullPath = ResolvePath(writableFolder, path);
    if (!fullPath) return false;
    std::error_code error;
    fs::create_directories(fullPath->parent_path(), error);

    // Writes a temporary file first and renames it when its data is on the disk.
    const fs::path temporaryPath = fullPath->string() + ".new";
    ::unlink(temporaryPath.c_str());
    const int file = ::open(temporaryPath.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, ownerOnly ? 0600 : 0644);
    bool isWritten = file >= 0 && WriteAll(file, bytes);
    if (file >= 0) isWritten = ::close(file) == 0 && isWritten;
    isWritten = isWritten && ::rename(temporaryPath.c_str(), fullPath->c_str()) == 0;
    if (isWritten) {
        SyncFolder(fullPath->parent_path());
    } else {
        Log::Error("Writing " + std::string(path) + ": " + std::strerror(errno));
        ::unlink(temporaryPath.c_str());
    }
    return isWritten;
}

bool Files::CreateFolder(std::string_view path) {
    const auto fullPath = ResolvePath(writableFolder, path);
    std::error_code error;
    if (fullPath) fs::create_directories(*fullPath, error);
    return fullPath && fs::is_directory(*fullPath, error);
}

bool Files::Delete(std::string_view path) {
    const auto fullPath = ResolvePath(writableFolder, path);
    std::error_code error;
    return fullPath && fs::remove_all(*fullPath, error) > 0 && !error;
}

std::vector<std::string> Files::List(std::string_view folder) {
    std::vector<std::string> names;
    std::error_code error;
    if (const auto fullPath = ResolvePath(writableFolder, folder))
        for (const auto& entry : fs::directory_iterator(*fullPath, error))
            if (entry.is_regular_file(error)) names.push_back(entry.path().filename().string());
    std::sort(names.begin(), names.end());
    return names;
}
