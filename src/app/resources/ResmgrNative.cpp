#include "app/resources/ResmgrNative.h"

#include <algorithm>

#include "platform/base/Log.h"
#include "platform/services/Digests.h"
#include "platform/services/Files.h"
#include "platform/services/Http.h"

namespace {

const std::string AllVersionsFile = "allver.ver.txt";
const std::string CacheFolder = "vercache";
const std::string CacheVersionsFile = CacheFolder + "/vercache.ver.txt";
constexpr const char* UnknownHash = "?";  // replaces the hash of a resource group whose list must be downloaded again

std::string VersionListPath(const std::string& group) {
    return group + ".ver.txt";
}
std::string CachePath(const std::string& path) {
    return CacheFolder + "/" + path;
}
// Path of the file with the hash of a resource group's cached version list. A list that doesn't match it is damaged.
std::string ChecksumPath(const std::string& group) {
    return CachePath(group + ".sum.txt");
}
bool IsVersionListIntact(const std::string& group, std::string_view list) {
    const std::string checksum = Files::Exists(ChecksumPath(group)) ? Files::Read(ChecksumPath(group)).bytes : "";
    return checksum.empty() || checksum == Digests::Sha1Base64(list);
}

// Writes the file only if its content has changed, since writing waits for the disk.
void WriteFileIfChanged(const std::string& path, const std::string& text) {
    if (Files::Read(path).bytes != text) Files::Write(path, text);
}

}  // namespace

ResmgrNative& ResmgrNative::Instance() {
    static ResmgrNative instance;
    return instance;
}

void ResmgrNative::BeginInit(const std::string& remotoURL, InitHandler onInit, const std::vector<std::string>& groups,
                             int taskcount, bool checkRemote) {
    m_remoteurl = remotoURL.substr(0, remotoURL.find_last_not_of('/') + 1);  // paths are appended with a "/"
    m_maxParallelDownloads = static_cast<size_t>(std::max(taskcount, 1));
    m_requestedGroups = groups;
    m_localVersion = {};
    m_haveLoadedFilesChanged = false;
    const std::string error = InitLocal();
    Log::Line("(ver)onInitLocal");
    if (!error.empty() || !checkRemote) {
        onInit(error);
        return;
    }
    InitRemote([this, onInit](const std::string& remoteError) {
        if (remoteError.empty()) Compare();
        onInit(remoteError);
    });
}

std::string ResmgrNative::InitLocal() {
    const DataRequest file = Files::ReadAsset(AllVersionsFile);
    // Without built-in lists, files come only from the cache or the server.
    const auto list = file.Failed() ? VersionList() : VersionList::Read(file.bytes);
    if (!list) return "内置资源列表损坏:" + AllVersionsFile;
    m_localVersion.ver = list->ver;
    for (const auto& [name, group] : list->groups) {
        m_localVersion.groups.Set(name, {name, group.hash, group.filecount, 0, {}});
    }
    for (const std::string& group : m_requestedGroups) {
        VerInfo* info = m_localVersion.groups.Find(group);
        if (info && !ReadBuiltInList(*info)) return "内置资源列表损坏:" + VersionListPath(group);
    }
    Log::Line("(ver)InitEmbedVer LoadFinish.");
    MergeLocalVer();
    CheckCache();
    return {};
}

bool ResmgrNative::ReadBuiltInList(VerInfo& info) {
    const DataRequest file = Files::ReadAsset(VersionListPath(info.group));
    if (Digests::Sha1Base64(file.bytes) != info.grouphash) Log::Line("(ver)hash 不匹配:" + info.group);
    const auto list = file.Failed() ? std::nullopt : GroupList::Read(file.bytes, false);
    if (!list) return false;
    info.listverid = list->ver;
    if (list->ver != m_localVersion.ver) Log::Line("版本不匹配:" + info.group);
    if (list->filecount != info.groupfilecount) Log::Line("文件数量不匹配:" + info.group);
    for (const GroupList::File& entry : list->files) {
        info.listfiles.Set(entry.name, {entry.name, info.group, entry.hash, entry.length});
    }
    return true;
}

void ResmgrNative::MergeLocalVer() {
    Files::CreateFolder(CacheFolder);
    if (!Files::Exists(CacheVersionsFile) || !ReadLocalVer()) Save();
}

bool ResmgrNative::ReadLocalVer() {
    const DataRequest file = Files::Read(CacheVersionsFile);
    const auto list = file.Failed() ? std::nullopt : VersionList::Read(file.bytes);
    if (!list) return false;
    if (list->ver < m_localVersion.ver) {
        Log::Line("(ver)储存版本旧了,使用嵌入");
        return false;
    }
    if (list->ver > m_localVersion.ver) Log::Line("(ver)储存版本新，覆盖嵌入");
    for (const auto& [name, group] : list->groups) {
        const VerInfo* localGroup = m_localVersion.groups.Find(name);
        if (localGroup && localGroup->grouphash == group.hash && localGroup->groupfilecount == group.filecount) {
            Log::Line("group未改变:" + name);
            continue;
        }
        const DataRequest groupFile = Files::Read(CachePath(VersionListPath(name)));
        const bool isReadable = !groupFile.Failed() && IsVersionListIntact(name, groupFile.bytes);
        const auto cached = isReadable ? GroupList::Read(groupFile.bytes, true) : std::nullopt;
        if (!cached || cached->files.empty()) {
            Log::Line("Group读取失败:" + name);
            continue;
        }
        VerInfo info{name, group.hash, cached->filecount, cached->ver, {}};
        // An older version of the app may have saved the list: its built-in files are replaced by those of this
        // version, which are compared with the server's list if they differ.
        if (localGroup) info.listfiles = localGroup->listfiles;
        for (const GroupList::File& entry : cached->files) {
            if (entry.flags == static_cast<int>(ResState::ResState_UseLocal)) {
                const ResInfo* builtIn = info.listfiles.Find(entry.name);
                if (!builtIn || builtIn->hash != entry.hash) info.grouphash = UnknownHash;
                continue;
            }
            info.listfiles.Set(entry.name, {entry.name, name, entry.hash, entry.length,
                                            static_cast<ResState>(entry.flags % 16), entry.flags > 15});
        }
        m_localVersion.groups.Set(name, std::move(info));
        Log::Line("(ver)覆盖Group:" + name);
    }
    return true;
}

// Marks damaged or missing cached files for another download; until then the built-in copies are used. Files that wait
// for an update can't be checked, since their hash is that of the new version.
void ResmgrNative::CheckCache() {
    for (const std::string& group : m_requestedGroups) {
        VerInfo* info = m_localVersion.groups.Find(group);
        if (!info) continue;
        for (auto& [name, file] : info->listfiles) {
            if (file.state != ResState::ResState_UseDownloaded || file.needupdate) continue;
            const DataRequest cached =
                Files::Exists(CachePath(file.Path())) ? Files::Read(CachePath(file.Path())) : DataRequest();
            if (file.Matches(cached.bytes)) continue;
            Log::Warning("缓存的资源丢失:" + file.Path());
            file.state = ResState::ResState_UseRemote;
            file.needupdate = true;
        }
    }
}

void ResmgrNative::InitRemote(InitHandler onReady) {
    m_remoteVersions = {};
    m_remoteFileListsByGroup.Clear();
    LoadFromRemote(AllVersionsFile, [this, onReady](const DataRequest& request) {
        if (request.Failed()) {
            onReady(request.error);
            return;
        }
        auto list = VersionList::Read(request.bytes);
        if (!list) {
            onReady("服务器资源列表损坏:" + AllVersionsFile);
            return;
        }
        m_remoteVersions = std::move(*list);
        std::vector<std::string> changedGroups;
        for (const std::string& group : m_requestedGroups) {
            const VersionList::Group* remote = m_remoteVersions.groups.Find(group);
            const VerInfo* local = m_localVersion.groups.Find(group);
            if (!remote) {
                Log::Warning("(ver)指定的group:" + group + " 在资源服务器上不存在");
            } else if (local && local->grouphash == remote->hash) {
                Log::Line("(ver)group未改变:" + group);
            } else {
                Log::Line("(ver)group改变:" + group + " 下载同步");
                changedGroups.push_back(group);
            }
        }
        if (changedGroups.empty()) return onReady("");
        const auto pendingCount = std::make_shared<size_t>(changedGroups.size());
        const auto error = std::make_shared<std::string>();
        for (const std::string& group : changedGroups) {
            LoadFromRemote(VersionListPath(group), [=, this](const DataRequest& file) {
                const std::string listError = ReadRemoteList(file, group);
                if (!listError.empty()) *error = listError;
                if (--*pendingCount == 0) onReady(*error);
            });
        }
    });
}

// A version list that is incomplete or damaged is ignored: its resource group stays unchanged until the next check.
std::string ResmgrNative::ReadRemoteList(const DataRequest& request, const std::string& group) {
    const VersionList::Group* remoteGroup = m_remoteVersions.groups.Find(group);
    if (request.Failed()) {
        Log::Warning("下载" + request.address + "错误");
        return {};
    }
    if (!remoteGroup || Digests::Sha1Base64(request.bytes) != remoteGroup->hash) {
        Log::Line("hash 不匹配:" + group);
        return {};
    }
    auto files = GroupList::Read(request.bytes, false);
    if (!files) return "服务器资源列表损坏:" + VersionListPath(group);
    Log::Line("hash 匹配:" + group);
    if (files->ver != m_remoteVersions.ver) Log::Line("ver 不匹配:" + group);
    if (files->filecount != static_cast<int>(files->files.size())) Log::Line("FileCount 不匹配:" + group);
    m_remoteFileListsByGroup.Set(group, std::move(*files));
    return {};
}

// Forgets updates of files that the server's list doesn't name any more: an earlier list was outdated, or forged. The
// cached or built-in copy stays in use, and gets back its own hash and size, which those of the update had replaced.
void ResmgrNative::DropUnlistedUpdates(VerInfo& local, const GroupList& list) const {
    std::set<std::string_view> names;
    for (const GroupList::File& file : list.files) names.insert(file.name);
    OrderedMap<std::string, ResInfo> files;
    for (auto& [name, file] : local.listfiles) {
        if (file.needupdate && !names.contains(name)) {
            const DataRequest copy = Read(file);
            if (copy.Failed()) continue;  // the file is on the server only
            file.hash = Digests::Sha1Base64(copy.bytes);
            file.size = static_cast<int>(copy.bytes.size());
            file.needupdate = false;
        }
        files.Add(name, std::move(file));
    }
    local.listfiles = std::move(files);
}

// Marks all files that differ from the server's lists. A resource group's hash is only updated after its new list has
// arrived; otherwise the next check would consider the group unchanged and skip the update.
void ResmgrNative::Compare() {
    Log::Line("(ver)onInitRemote");
    // A number below that of the built-in lists would make the next start discard the cache.
    m_localVersion.ver = std::max(m_localVersion.ver, m_remoteVersions.ver);
    int addcount = 0, updatecount = 0;
    for (const std::string& group : m_requestedGroups) {
        const VersionList::Group* remote = m_remoteVersions.groups.Find(group);
        if (!remote) {
            if (!m_localVersion.groups.Contains(group)) Log::Warning("group:" + group + " 在服务器和本地均不存在");
            continue;
        }
        const GroupList* list = m_remoteFileListsByGroup.Find(group);
        if (!list) continue;
        VerInfo& local = m_localVersion.groups[group];
        local.group = group;
        local.grouphash = remote->hash;
        local.groupfilecount = list->filecount;
        local.listverid = m_remoteVersions.ver;
        DropUnlistedUpdates(local, *list);
        for (const GroupList::File& file : list->files) {
            ResInfo* localFile = local.listfiles.Find(file.name);
            if (!localFile) {
                local.listfiles.Set(file.name,
                                    {file.name, group, file.hash, file.length, ResState::ResState_UseRemote, true});
                Log::Line("(ver)add:" + file.name);
                ++addcount;
            } else if (localFile->hash != file.hash || localFile->size != file.length) {
                localFile->hash = file.hash;
                localFile->size = file.length;
                localFile->needupdate = true;
                Log::Line("(ver)update:" + file.name);
                ++updatecount;
            }
        }
    }
    Log::Line("(ver)addcount:" + std::to_string(addcount) + ",updatecount:" + std::to_string(updatecount));
    Save();
}

void ResmgrNative::Save() {
    Files::CreateFolder(CacheFolder);
    std::string text = "Ver:" + std::to_string(m_localVersion.ver) + "\n";
    for (const std::string& group : m_requestedGroups) {
        const VerInfo* info = m_localVersion.groups.Find(group);
        if (!info) {
            Log::Warning("指定的Group:" + group + " 不存在于版本库中，无法保存");
            continue;
        }
        SaveGroup(*info);
        text += group + "|" + info->grouphash + "|" + std::to_string(info->groupfilecount) + "\n";
    }
    WriteFileIfChanged(CacheVersionsFile, text);
    Log::Line("(ver)SaveLocalVer 生成全部信息");
}

void ResmgrNative::SaveGroup(const VerInfo& info) {
    std::string text =
        "Ver:" + std::to_string(info.listverid) + "|FileCount:" + std::to_string(info.groupfilecount) + "\n";
    for (const auto& [name, file] : info.listfiles) {
        const int flags = static_cast<int>(file.state) + (file.needupdate ? 16 : 0);
        text += name + "|" + file.hash + "|" + std::to_string(file.size) + "|" + std::to_string(flags) + "\n";
    }
    const std::string path = CachePath(VersionListPath(info.group)), checksum = Digests::Sha1Base64(text);
    if (!IsVersionListIntact(info.group, text))
        Files::Delete(ChecksumPath(info.group));  // a leftover hash would make the new list look damaged after a crash
    WriteFileIfChanged(path, text);
    WriteFileIfChanged(ChecksumPath(info.group), checksum);
}

std::vector<ResInfo> ResmgrNative::GetNeedDownloadRes(const std::vector<std::string>& groups) const {
    std::vector<ResInfo> filesToDownload;
    for (const std::string& group : groups) {
        const VerInfo* info = m_localVersion.groups.Find(group);
        if (!info) {
            Log::Warning("指定的Group:" + group + " 不存在于版本库中");
            continue;
        }
        for (const auto& [name, file] : info->listfiles) {
            if (file.needupdate && file.FileName() != "Thumbs.db" && file.FileName() != "thumbs.db")
                filesToDownload.push_back(file);
        }
    }
    return filesToDownload;
}

void ResmgrNative::Download(const ResInfo& info, DownloadHandler onDown, bool UpdateVerInfo) {
    LoadFromRemote(info.Path(), [this, info, onDown, UpdateVerInfo](const DataRequest& request) {
        const std::string error = StoreDownload(request, info, UpdateVerInfo);
        if (!error.empty()) Log::Warning(error);
        const VerInfo* group = m_localVersion.groups.Find(info.group);
        const ResInfo* updatedFile = group ? group->listfiles.Find(info.name) : nullptr;
        if (onDown) onDown(updatedFile ? *updatedFile : info, error);
    });
}

// Moves a download into the cache; returns an error text, empty on success. A download that doesn't match the version
// list is discarded: the old copy stays and is still marked for an update.
std::string ResmgrNative::StoreDownload(const DataRequest& request, const ResInfo& requested, bool UpdateVerInfo) {
    if (request.Failed()) return request.error;
    VerInfo* group = m_localVersion.groups.Find(requested.group);
    ResInfo* info = group ? group->listfiles.Find(requested.name) : nullptr;
    if (!info) return "资源不在列表中:" + requested.Path();
    if (!info->Matches(request.bytes)) {
        group->grouphash = UnknownHash;  // the version list may be wrong: it is downloaded again at the next check
        Save();
        return "下载的资源与列表不符:" + request.address;
    }
    if (m_loadedFiles.contains(info->Path()) && Read(*info).bytes != request.bytes) m_haveLoadedFilesChanged = true;
    if (!Files::Write(CachePath(info->Path()), request.bytes)) {
        m_unsavedContentByPath.Set(info->Path(),
                                   request.bytes);  // the disk is full: keep the file in memory for this run
        return "无法保存资源:" + info->Path();
    }
    m_unsavedContentByPath.Remove(info->Path());
    info->state = ResState::ResState_UseDownloaded;
    info->needupdate = false;
    if (info->size == 0) return "加载资源size==0" + request.address;
    if (UpdateVerInfo) SaveGroup(*group);  // now, since the player may end the game during an update
    return {};
}

DataRequest ResmgrNative::Read(const ResInfo& info) const {
    if (const std::string* unsavedBytes = m_unsavedContentByPath.Find(info.Path())) {
        DataRequest file;
        file.bytes = *unsavedBytes;
        return file;
    }
    if (info.state == ResState::ResState_UseDownloaded) {
        const DataRequest file = Files::Read(CachePath(info.Path()));
        if (!file.Failed()) return file;
    }
    return Files::ReadAsset(info.name);  // the path of a built-in file doesn't contain its resource group
}

void ResmgrNative::BeginLoadString(const ResInfo& info, TextHandler onLoad) {
    m_loadedFiles.insert(info.Path());
    const DataRequest file = Read(info);
    if (file.Failed()) Log::Error("无法读取资源:" + info.Path());
    onLoad(file.Failed() ? "{}" : file.Text(), info.Path());
}

void ResmgrNative::LoadFromRemote(const std::string& path, LoadHandler onLoad) {
    ++m_taskState.taskcount;
    m_pendingTasks.push_back({m_remoteurl + "/" + path, std::move(onLoad)});
}

void ResmgrNative::ClearTaskState() {
    m_taskState = {static_cast<int>(m_pendingTasks.size() + m_runningDownloads.size()), 0};
}

void ResmgrNative::Update() {
    if (m_runningDownloads.size() < m_maxParallelDownloads && !m_pendingTasks.empty()) {
        DownTask task = std::move(m_pendingTasks.front());
        m_pendingTasks.pop_front();
        m_runningDownloads.push_back({Http::Get(task.path), std::move(task)});
    }
    // Callbacks may add tasks to the list, so finished ones are removed after the loop.
    for (size_t i = 0; i < m_runningDownloads.size(); ++i) {
        const DownTaskRunner runner = m_runningDownloads[i];
        if (!runner.www->isDone) continue;
        ++m_taskState.downloadcount;
        runner.task.onload(*runner.www);
        m_runningDownloads[i].task.onload = nullptr;
    }
    std::erase_if(m_runningDownloads, [](const DownTaskRunner& runner) { return !runner.task.onload; });

    if (!m_pendingTasks.empty() || !m_runningDownloads.empty()) return;
    for (const auto& finish : std::exchange(m_finishHandlers, {})) finish();
}
