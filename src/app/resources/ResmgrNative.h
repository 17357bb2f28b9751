#pragma once

#include <deque>
#include <functional>
#include <set>
#include <string>
#include <vector>

#include "app/resources/Versions.h"
#include "platform/services/DataRequest.h"

// The progress of queued downloads.
struct TaskState {
    int taskcount = 0;
    int downloadcount = 0;
};

// Synchronises resource groups with the resource server. Version lists contain the files of a group with hash and size.
// New and changed files are downloaded into the cache, all others are read from the built-in copies. Downloads are
// queued and processed by Update once a frame; local files are read immediately.
class ResmgrNative {
public:
    using LoadHandler = std::function<void(const DataRequest& request)>;
    using TextHandler = std::function<void(const std::string& text, const std::string& tag)>;
    using InitHandler =
        std::function<void(const std::string& error)>;  // error is empty if the initialisation succeeded
    using DownloadHandler = std::function<void(const ResInfo& info, const std::string& error)>;

    static ResmgrNative& Instance();

    // Loads the local version lists of the given resource groups and, with checkRemote, compares them with the
    // server's.
    void BeginInit(const std::string& remotoURL, InitHandler onInit, const std::vector<std::string>& groups,
                   int taskcount, bool checkRemote);
    std::vector<ResInfo> GetNeedDownloadRes(const std::vector<std::string>& groups) const;
    void Download(const ResInfo& info, DownloadHandler onDown, bool UpdateVerInfo);
    void WaitForTaskFinish(std::function<void()> finish) { m_finishHandlers.push_back(std::move(finish)); }
    void Update();

    // Passes the text of a listed file from the cache or the built-in copies to onText; "{}" if it can't be read.
    void BeginLoadString(const ResInfo& info, TextHandler onLoad);

    // Whether downloads since BeginInit have changed a file that was loaded before.
    bool HaveLoadedFilesChanged() const { return m_haveLoadedFilesChanged; }
    const VerInfo* Group(const std::string& group) const { return m_localVersion.groups.Find(group); }
    TaskState& taskState() { return m_taskState; }
    void ClearTaskState();

private:
    struct DownTask {
        std::string path;
        LoadHandler onload;
    };
    struct DownTaskRunner {
        DataRequestPtr www;
        DownTask task;
    };
    struct LocalVersion {
        int ver = 0;
        OrderedMap<std::string, VerInfo> groups;
    };

    void LoadFromRemote(const std::string& path, LoadHandler onLoad);

    std::string InitLocal();  // reads the local version lists; returns an error text, empty on success
    bool ReadBuiltInList(VerInfo& info);
    void MergeLocalVer();
    bool ReadLocalVer();
    void CheckCache();
    void InitRemote(InitHandler onReady);
    std::string ReadRemoteList(const DataRequest& request, const std::string& group);
    void DropUnlistedUpdates(VerInfo& local, const GroupList& list) const;
    void Compare();
    void Save();
    static void SaveGroup(const VerInfo& info);
    DataRequest Read(const ResInfo& info) const;
    std::string StoreDownload(const DataRequest& request, const ResInfo& requested, bool UpdateVerInfo);

    std::string m_remoteurl;
    std::vector<std::string> m_requestedGroups;
    size_t m_maxParallelDownloads = 1;
    TaskState m_taskState;
    std::deque<DownTask> m_pendingTasks;
    std::vector<DownTaskRunner> m_runningDownloads;
    std::vector<std::function<void()>> m_finishHandlers;

    LocalVersion m_localVersion;
    VersionList m_remoteVersions;
    std::set<std::string> m_loadedFiles;  // paths of all files that were loaded during this run
    bool m_haveLoadedFilesChanged = false;
    OrderedMap<std::string, std::string>
        m_unsavedContentByPath;  // files that couldn't be written to the disk: content by path
    OrderedMap<std::string, GroupList>
        m_remoteFileListsByGroup;  // new version lists from the server, by resource group
};
