#include "city/City.h"
#include "player/UserInfo.h"
#include "replies/Mails.h"
#include "social/mail/MailInfo.h"
#include "social/mail/MailManager.h"

namespace {

class MailTest : public City {
protected:
    static MailInfo& First() { return *UserInfo::mailManger->mailMap().begin()->second; }
};

}  // namespace

TEST_F(MailTest, WhatCameWithAMailIsTakenOnceAlsoWithoutItsTemplate) {
    Begin([this](local_server::Role& role) {
        role.Of<local_server::Mails>().list = {
            {.id = 7, .typeId = 999, .attachments = {{local_server::Gold, 500}, {331, 3}}}};
    });
    First().GetDetail(nullptr);
    ASSERT_TRUE(WaitFor([] { return First().AnyAttachment(); }));
    const int gold = UserInfo::goldNum(), items = UserInfo::GetItemNum(331);
    First().GetAttachment(nullptr);
    ASSERT_TRUE(WaitFor([] { return !First().AnyAttachment(); }));
    First().GetAttachment(nullptr);
    EXPECT_EQ(UserInfo::goldNum(), gold + 500);
    EXPECT_EQ(UserInfo::GetItemNum(331), items + 3);
    EXPECT_EQ(Asked(1303), 1);
}
