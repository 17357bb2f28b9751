#pragma once

#include <deque>
#include <functional>
#include <set>
#include <string>
#include <vector>

#include "app/resources/Versions.h"
#include "platform/services/DataRequest.h"

// Progress of the queued work.
struct TaskState {
    int taskcount = 0;
    int downloadcount = 0;
};

// Keeps resource groups in step with the resource server. Version lists tell which files a group has, with a hash and a
// size each; what is new or changed is downloaded into the cache, everything else is read from the built-in copies.
// Requests are queued and move on with Update, once a frame; what lies on the device is read at once.
class ResmgrNative {
public:
    using OnLoad = std::function<void(const DataRequest& request)>;
    using OnText = std::function<void(const std::string& text, const std::string& tag)>;
    using OnInit = std::function<void(const std::string& error)>;  // empty on success
    using OnDown = std::function<void(const ResInfo& info, const std::string& error)>;

    static ResmgrNative& Instance();

    // Builds the local store of the wanted groups and, if asked to, compares it with the server's lists.
    void BeginInit(const std::string& remotoURL, OnInit onInit, const std::vector<std::string>& groups, int taskcount,
                   bool checkRemote);
    std::vector<ResInfo> GetNeedDownloadRes(const std::vector<std::string>& groups) const;
    void Download(const ResInfo& info, OnDown onDown, bool UpdateVerInfo);
    void WaitForTaskFinish(std::function<void()> finish) { m_taskFinish.push_back(std::move(finish)); }
    void Update();

    // The text of a listed file, from where its state says; "{}" when it can't be read.
    void BeginLoadString(const ResInfo& info, OnText onLoad);

    const VerInfo* Group(const std::string& group) const { return m_local.groups.Find(group); }
    TaskState& taskState() { return m_taskState; }
    void ClearTaskState();

private:
    struct DownTask {
        std::string path;
        OnLoad onload;
    };
    struct DownTaskRunner {
        DataRequestPtr www;
        DownTask task;
    };
    struct LocalVersion {
        int ver = 0;
        OrderedMap<std::string, VerInfo> groups;
    };

    void LoadFromRemote(const std::string& path, OnLoad onLoad);

    std::string InitLocal();  // answers an error text
    bool ReadBuiltInList(VerInfo& info);
    void MergeLocalVer();
    bool ReadLocalVer();
    void CheckCache();
    void InitRemote(OnInit ready);
    std::string TakeRemoteList(const DataRequest& request, const std::string& group);
    void Compare();
    void Save();
    static void SaveGroup(const VerInfo& info);
    DataRequest Read(const ResInfo& info) const;
    std::string StoreDownload(const DataRequest& request, const ResInfo& wanted, bool UpdateVerInfo);

    std::string m_remoteurl;
    std::vector<std::string> m_wanted;
    size_t m_taskCount = 1;
    TaskState m_taskState;
    std::deque<DownTask> m_task;
    std::vector<DownTaskRunner> m_runner;
    std::vector<std::function<void()>> m_taskFinish;

    LocalVersion m_local;
    VersionList m_remote;
    bool m_listsChanged = false;                       // they are written once all is downloaded
    OrderedMap<std::string, std::string> m_unsaved;    // files that the disk doesn't take, by path
    OrderedMap<std::string, GroupList> m_remoteLists;  // of the groups that changed and whose list is good
};
