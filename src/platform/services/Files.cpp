/*
 * Reads and replaces files below two base folders. File accesses first go through ResolvePath,
 * which also refuses an empty base folder, so nothing works before SetFolders. Writing has two
 * phases: the new contents of all files go to temporary files beside their targets and are synced,
 * and then the temporary files are renamed over the targets one by one.
 */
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
    // Normalizing first brings any remaining ".." to the front, so a look at the first part is
    // enough: "a/../b" becomes "b", but "a/../../b" becomes "../b" and is refused.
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

// Finishes before it returns, so isDone is already set. A refused path, a missing file and a
// folder all give the not-found error, while a failed read gives its own and leaves no bytes.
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
        // Starts at 1 to enter the loop, and goes back to 1 after an interrupted read to try
        // again. A count of 0 ends the loop early if the file has shrunk meanwhile; the buffer is
        // then cut to bytesRead.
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

// A write may take only part of the bytes, so the rest is offered again, and an interrupted write
// is repeated. Success also needs the fsync: a rename before it could leave an incomplete file
// after a power failure.
bool WriteAll(int file, std::string_view bytes) {
    while (!bytes.empty()) {
        const ssize_t count = ::write(file, bytes.data(), bytes.size());
        if (count < 0 && errno != EINTR) return false;
        if (count > 0) bytes.remove_prefix(static_cast<size_t>(count));
    }
    return ::fsync(file) == 0;
}

// The same folder means the same file system, which rename needs to replace the target in one
// step.
std::string TemporaryPath(const fs::path& path) {
    return path.string() + ".new";
}

// Writes a file's new contents beside it, and waits until they are on the disk. Creates missing folders.
bool WriteTemporaryFile(const fs::path& path, const Files::NewFile& newFile) {
    std::error_code error;
    fs::create_directories(path.parent_path(), error);
    ::unlink(TemporaryPath(path).c_str());
    // O_EXCL insists on a new file, so that the permissions given here apply. A leftover from an
    // earlier run would make it fail, hence the unlink before.
    const int file =
        ::open(TemporaryPath(path).c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, newFile.ownerOnly ? 0600 : 0644);
    bool isWritten = file >= 0 && WriteAll(file, newFile.bytes);
    // Closing comes first in the expression, so that the file is closed even after a failed write;
    // an error on closing counts as well.
    if (file >= 0) isWritten = ::close(file) == 0 && isWritten;
    return isWritten;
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
    return Write({{std::string(path), std::string(bytes), ownerOnly}});
}

// All paths are checked before anything is written. With three files of which the second can't be
// written, writtenCount stays 1, nothing is renamed, and files[1] is named in the log. An empty
// list succeeds.
bool Files::Write(const std::vector<NewFile>& files) {
    std::vector<fs::path> paths;
    for (const NewFile& file : files) {
        const auto path = ResolvePath(writableFolder, file.path);
        if (!path) return false;
        paths.push_back(*path);
    }
    size_t writtenCount = 0, renamedCount = 0;
    while (writtenCount < files.size() && WriteTemporaryFile(paths[writtenCount], files[writtenCount])) ++writtenCount;
    const bool areAllWritten = writtenCount == files.size();
    while (areAllWritten && renamedCount < files.size()) {
        const fs::path& path = paths[renamedCount];
        if (::rename(TemporaryPath(path).c_str(), path.c_str()) != 0) break;
        SyncFolder(path.parent_path());
        ++renamedCount;
    }
    if (renamedCount == files.size()) return true;
    Log::Error("Writing " + files[areAllWritten ? renamedCount : writtenCount].path + ": " + std::strerror(errno));
    for (const fs::path& path : paths) ::unlink(TemporaryPath(path).c_str());
    return false;
}

bool Files::CreateFolder(std::string_view path) {
    const auto fullPath = ResolvePath(writableFolder, path);
    std::error_code error;
    if (fullPath) fs::create_directories(*fullPath, error);
    // Checks the outcome, so a folder that already existed counts as success.
    return fullPath && fs::is_directory(*fullPath, error);
}

bool Files::Delete(std::string_view path) {
    const auto fullPath = ResolvePath(writableFolder, path);
    std::error_code error;
    // remove_all returns 0 if nothing was there, but the largest possible number on an error, so
    // both checks are needed.
    return fullPath && fs::remove_all(*fullPath, error) > 0 && !error;
}

std::vector<std::string> Files::List(std::string_view folder) {
    std::vector<std::string> names;
    std::error_code error;
    // A missing folder gives an empty list, as the iterator then starts at its end. Subfolders are
    // neither listed nor entered.
    if (const auto fullPath = ResolvePath(writableFolder, folder))
        for (const auto& entry : fs::directory_iterator(*fullPath, error))
            if (entry.is_regular_file(error)) names.push_back(entry.path().filename().string());
    std::sort(names.begin(), names.end());
    return names;
}
