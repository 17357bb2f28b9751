#pragma once
#include <memory>

#include "app/ui/FullScreenWindow.h"
#include "platform/ui/Painting.h"

class MailInfo;

// A mail in the rack, with sender and time on the board in front of it. Without a mail it is an empty place.
class MailItemView : public Component {
public:
    Painting* envelope = nullptr;
    VerticalText* title = nullptr;
    Label* fromLb = nullptr;
    Label* dateLb = nullptr;

    void Show(const std::shared_ptr<MailInfo>& info);

private:
    void OnCreate() override;
};

// The list of mails, drawn as the rack of a post station.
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
