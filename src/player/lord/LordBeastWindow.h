#pragma once
#include "player/lord/LordWindow.h"

class BeastInfo;
class BeastInfoWindow;
class BeastItem;

// The lord and his beasts: which one is in the lineup, and which ones can grow.
class LordBeastWindow : public LordWindow {
public:
    List<BeastItem>* beastList = nullptr;
    BeastInfoWindow* beastInfoWindow = nullptr;

    void Init() override;
    void Show() override;
    void UpdateDisplay() override;
    void RequestData() override;
    void Hide() override;

private:
    enum Page { BeastPage = 1, AttrPage = 2 };

    void OnLineupLoaded();
    void OnPageChange(int page, int previousPage);
    void UpdateBeast();
    void OnItem(const std::shared_ptr<BeastInfo>& info);
};
