/*
 * Declares the window for reading one mail. It keeps the mail it shows and has labels for its
 * texts, a table for the awards and a button for claiming the attachment.
 */
#pragma once
#include <memory>

#include "app/ui/AwardViewModel.h"
#include "app/ui/FullScreenWindow.h"
#include "platform/ui/Painting.h"
#include "platform/ui/Repeater.h"

class AwardObj;
class MailInfo;

// An opened mail with its attachment.
class MailDetailView : public FullScreenWindow {
public:
    VerticalText* titleLb = nullptr;
    VerticalText* contentLb = nullptr;
    VerticalText* fromLb = nullptr;         // the sender's name
    GameObject* fewRewardsCloth = nullptr;  // below a few rewards
    Sprite* manyRewardsBox = nullptr;       // below many rewards
    Repeater<AwardObj>* awardTable = nullptr;
    GameObject* attachmenObj = nullptr;
    GameObject* getAttachmentBtn = nullptr;

    using FullScreenWindow::Show;
    void Show(const std::shared_ptr<MailInfo>& info);
    void UpdateDisplay() override;
    void ClickOnClose(GameObject* go) override;
    void Init() override;

private:
    void ShowAwards(const AwardViewModel::List& awards);
    void OnMailChange();
    void ClickOnAttachment();
    void OnGetAttachment(const std::shared_ptr<MailInfo>& info);

    // Shared ownership keeps the mail alive for this window even if MailManager removes it from
    // its map meanwhile.
    std::shared_ptr<MailInfo> _curInfo;
};
