#pragma once

#include "app/ui/FullScreenWindow.h"

class SizeProgressBar;

// The small window with the status of the resource check.
class ResourceCheckView : public FullScreenWindow {
public:
    Label* statusLb = nullptr;
    Label* downloadLb = nullptr;
    SizeProgressBar* ProgressBar = nullptr;

    void ShowCurStatus(const std::string& text) { statusLb->text = text; }
    void ShowDownloadProgress(int curCnt, int needCnt);
    void ShowDownload(bool value) { downloadLb->gameObject->SetActive(value); }
};

// Part of the login scene. Once the app store's SDK is ready, it updates the configuration files, loads all tables, and
// then raises the event that starts the login.
class ResourceLoader : public Component {
public:
    std::string groupName = "androidclient";
    bool useResourceServer = true;
    ResourceCheckView* view = nullptr;
    FullScreenWindow* notiveView = nullptr;

private:
    void OnCreate() override;
    void OnFrame() override;

    void OnSdkInit();
    void CheckResources();
    void OnInitFinish(const std::string& err);
    void DownLoadFinish();
    void StartLoadingData();
    void OnAllResouceReady();
    void OnCheckFailed();
    void SetDownloading(bool value);

    std::vector<std::string> wantdownGroup;
    bool _indown = false;
};
