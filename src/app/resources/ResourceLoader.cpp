/*
 * Brings the game's tables up to date and loads them before the login. The SDK's success event
 * starts a chain of callbacks: check of the resource group, download of the files that need it,
 * load of the tables, then the EndResourceLoad event. Without a resource server the chain goes
 * straight to the tables, and a failed check does the same if tables are loaded already. While a
 * download runs, OnFrame passes the engine's task counts to the view.
 */
#include "app/resources/ResourceLoader.h"

#include <algorithm>
#include <cctype>

#include "app/EngineUtils.h"
#include "app/EventManager.h"
#include "app/resources/ResManager.h"
#include "app/texts/TextManger.h"
#include "app/ui/ProgressBars.h"
#include "app/ui/TipOption.h"
#include "config/ConfigManager.h"
#include "platform/base/Log.h"
#include "platform/services/Device.h"
#include "platform/services/Settings.h"
#include "player/UserInfo.h"

void ResourceCheckView::ShowDownloadProgress(int curCnt, int needCnt) {
    downloadLb->text = "加载中:" + std::to_string(curCnt) + "/" + std::to_string(needCnt);
    ProgressBar->UpdateProgress(static_cast<float>(curCnt), static_cast<float>(needCnt));
}

void ResourceLoader::OnCreate() {
    // The lower-case name goes into wantdownGroup and later into SetCurGroupName, so both use the
    // same spelling. The lambda takes an unsigned char because std::tolower is undefined for
    // negative values.
    std::transform(groupName.begin(), groupName.end(), groupName.begin(),
                   [](unsigned char c) { return std::tolower(c); });
    wantdownGroup = {groupName};
    EventManager::AddEventListener(CustomEventType::SdkInitSuccess, {this, &ResourceLoader::OnSdkInit});
}

void ResourceLoader::OnFrame() {
    if (!useResourceServer) return;
    ResmgrNative::Instance().Update();
    const TaskState& state = ResmgrNative::Instance().taskState();
    // _indown is set only between OnInitFinish and DownLoadFinish, so the counts don't appear
    // during the check or while the tables load.
    if (_indown) view->ShowDownloadProgress(state.downloadcount, state.taskcount);
}

void ResourceLoader::SetDownloading(bool value) {
    _indown = value;
    view->ShowDownload(value);
}

void ResourceLoader::OnSdkInit() {
    EventManager::QueueSimpleEvent(CustomEventType::StartResourceLoad);
    view->Show();
    view->ProgressBar->UpdateProgress(0, 1);
    if (useResourceServer)
        CheckResources();
    else
        StartLoadingData();
    view->ShowCurStatus("检查资源");
}

void ResourceLoader::CheckResources() {
    if (Device::NetworkReachable()) {
        // The answer comes later, when this component may be gone with its scene. So the callback
        // holds a Ref and tests it instead of using this directly.
        ResmgrNative::Instance().BeginInit(
            Settings::Text("resourceUrl"),
            [me = Ref(this)](const std::string& err) {
                if (me) me->OnInitFinish(err);
            },
            wantdownGroup, 1, true);
    } else if (ConfigManager::IsLoaded()) {
        StartLoadingData();
    } else {
        TipOption::ShowMessage(TextManger::NoNet, [] { Device::Quit(); });
    }
}

// The game continues with the tables that are loaded already. Without any, it can't start.
void ResourceLoader::OnCheckFailed() {
    // Without tables, the message's callback starts the whole check again. This repeats until a
    // check succeeds, or until the network is gone and CheckResources offers only to quit.
    if (ConfigManager::IsLoaded())
        StartLoadingData();
    else
        TipOption::ShowMessage(TextManger::DisconectFromGame, [this] { CheckResources(); });
}

void ResourceLoader::OnInitFinish(const std::string& err) {
    ResmgrNative& engine = ResmgrNative::Instance();
    // Cleared before new downloads are queued, so that the progress counts only the tasks of this
    // round.
    engine.ClearTaskState();
    if (!err.empty()) {
        Log::Error(err);
        OnCheckFailed();
        return;
    }
    view->ShowCurStatus("检查资源完成");
    for (const ResInfo& info : engine.GetNeedDownloadRes(wantdownGroup)) engine.Download(info, nullptr, true);
    // Registered after the loop has queued all files, so that the wait covers each of them.
    engine.WaitForTaskFinish([me = Ref(this)] {
        if (me) me->DownLoadFinish();
    });
    SetDownloading(true);
}

void ResourceLoader::DownLoadFinish() {
    SetDownloading(false);
    // Must come before StartLoadingData, whose loader reads the tables through ResManager.
    ResManager::Instance().SetCurGroupName(groupName);
    // After an update during the run, such as a maintenance, the tables can't be loaded again: the game still refers to
    // their rows.
    if (ConfigManager::IsLoaded() && ResmgrNative::Instance().HaveLoadedFilesChanged())
        TipOption::ShowMessage("游戏内容已更新，请重新启动游戏", [] { Device::Quit(); });
    else
        StartLoadingData();
}

void ResourceLoader::StartLoadingData() {
    view->ShowCurStatus("正在加载资源");
    // Set before InitAllData, so that the loader is in place when the tables are requested.
    ConfigManager::SetRemoteLoader([](const std::string& file, std::function<void(std::string)> onLoad) {
        ResManager::Instance().BeginLoadString(file,
                                               [onLoad](const std::string& text, const std::string&) { onLoad(text); });
    });
    ConfigManager::InitAllData(
        [me = Ref(this)] {
            if (me) me->OnAllResouceReady();
        },
        useResourceServer);
}

void ResourceLoader::OnAllResouceReady() {
    view->ShowCurStatus("加载资源完成");
    // Runs only here, after the tables have been loaded.
    UserInfo::Init();
    view->ShowCurStatus("更新完成");
    view->Hide();
    // The notice is optional and opens 0.2 seconds later, independent of the time scale. The event
    // below doesn't wait for it.
    StartRoutine(EngineUtils::DelayExcuteIgnoreTimeScale(0.2f, [this] {
        if (notiveView) notiveView->Show();
    }));
    EventManager::QueueSimpleEvent(CustomEventType::EndResourceLoad);
}

static const Template<ResourceCheckView> checkView("Prefabs/UI/ResourceCheckView", [](ResourceCheckView& window,
                                                                                      Layout& ui) {
    ui.FullScreen();
    ui.At(0, -250, [&] {
        ui.Column({.width = 700, .gap = 8, .crossAlign = Align::Middle}, [&] {
            window.viewObj = ui.Here();
            window.statusLb = ui.CenteredLabel(22, 600);
            window.ProgressBar = ui.Add<SizeProgressBar>(600, 14, [&] {
                auto* bar = ui.Here()->Get<SizeProgressBar>();
                // The same 600 as the width of the field behind the bar, so that a full bar covers
                // it exactly.
                bar->FullSize = 600;
                ui.Stack(600, 14, [&] {
                    ui.Sprite(600, 14, Skin::Field);
                    ui.Row({.width = 600}, [&] { bar->BarSp = ui.Sprite(600, 14, Skin::Bar); });
                });
            });
            window.downloadLb = ui.CenteredLabel(18, 600, Theme::SecondaryText);
        });
    });
});
