#pragma once
#include <memory>

#include "app/ui/FullScreenWindow.h"
#include "platform/ui/Painting.h"

class AwardObj;
class MailInfo;

// An opened letter, and what came with it in a cloth.
class MailDetailView : public FullScreenWindow {
public:
    UprightText* titleLb = nullptr;
    UprightText* contentLb = nullptr;
    UprightText* fromLb = nullptr;  // who signs it
    List<AwardObj>* awardTable = nullptr;
    GameObject* attachmenObj = nullptr;
    GameObject* getAttachmentBtn = nullptr;

    using FullScreenWindow::Show;
    void Show(const std::shared_ptr<MailInfo>& info);
    void UpdateDisplay() override;
    void ClickOnClose(GameObject* go) override;
    void Init() override;

private:
    void OnMailChange(BaseEventBody&);
    void ClickOnAttachment(GameObject*);
    void OnGetAttachment(const std::shared_ptr<MailInfo>& info);

    std::shared_ptr<MailInfo> _curInfo;
};
