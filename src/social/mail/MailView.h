#pragma once
#include <memory>

#include "app/ui/FullScreenWindow.h"
#include "platform/ui/Painting.h"

class MailInfo;

// A place in the rack for one mail, with the mail's sender and time on a board in front. Places without a mail stay
// empty.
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
    static constexpr int MailsPerShelf = 7;

    List<MailItemView>* itemTable = nullptr;
    GameObject* noMailObj = nullptr;

    void Show() override;
    void UpdateDisplay() override;
    void RequestData() override;

private:
    void OnFrame() override;
    void OnMailChange() { m_needsDisplayUpdate = true; }
    void ClickOnItem(const std::shared_ptr<MailInfo>& info);
    void OnDetailReady(std::shared_ptr<MailInfo> info);

    bool m_needsDisplayUpdate = false;
};
