#pragma once
#include <memory>

#include "app/ui/FullScreenWindow.h"
#include "platform/ui/Painting.h"

class MailInfo;

// A letter in the rack, behind the piece of board that says who wrote it and when. One without a mail is the empty
// place beside the last.
class MailItemView : public Component {
public:
    Painting* envelope = nullptr;
    UprightText* title = nullptr;
    Label* fromLb = nullptr;
    Label* dateLb = nullptr;

    void Show(const std::shared_ptr<MailInfo>& info);

private:
    void OnCreate() override;
};

// The rack of the post station.
class MailView : public FullScreenWindow {
public:
    static constexpr int PerShelf = 7;

    List<MailItemView>* itemTable = nullptr;
    GameObject* noMailObj = nullptr;

    void Show() override;
    void UpdateDisplay() override;
    void FetchAnew() override;

private:
    void OnFrame() override;
    void OnMailChange(BaseEventBody&) { m_isStale = true; }
    void ClickOnItem(const std::shared_ptr<MailInfo>& info);
    void OnDetailReady(std::shared_ptr<MailInfo> info);

    bool m_isStale = false;
};
