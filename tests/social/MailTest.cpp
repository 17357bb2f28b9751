/*
 * Drives the client's mailbox against a local server by tapping its buttons, then compares the
 * screen, the client's mail map and the red dot counts. Mails are put into the server's role and
 * the client learns of them by a request, so the tests wait for a request or a changed state
 * rather than look at once. Begin comes first, then Open where the window is needed. Gift and News
 * are shared by the tests: one has attachments to claim, the other only text.
 */
#include <gmock/gmock.h>

#include "ChangedTables.h"
#include "app/NotifyManager.h"
#include "city/City.h"
#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "platform/ui/TemplateCheck.h"
#include "player/UserInfo.h"
#include "replies/Mails.h"
#include "social/mail/MailDetailView.h"
#include "social/mail/MailInfo.h"
#include "social/mail/MailManager.h"

using testing::Contains;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

class MailTest : public City {
protected:
    // Begins with these mails only, the newest last.
    void BeginWith(const std::vector<local_server::Mail>& mails) {
        Begin([&](local_server::Role& role) { role.Of<local_server::Mails>().mails = mails; });
    }
    // The requests are counted before the tap, so that an earlier one can't end the wait. A failed
    // ASSERT leaves only this helper, and the calling test goes on.
    void Open() {
        const int asked = CountRequests(ActionType::MailInfo);
        ASSERT_TRUE(Tap("mailArea"));
        ASSERT_TRUE(WaitFor([&] { return CountRequests(ActionType::MailInfo) > asked; }));
        EXPECT_EQ(OpenWindows(), std::vector{UIType::Mail});
        Seconds(0.5f);
    }
    // Static, so that a lambda without captures can call it inside WaitFor.
    static const auto& Mails() { return UserInfo::mailManger->mailMap(); }
};

// Holds 500 gold and 3 pieces of item 331. It must be listed, opened and claimed although no table
// row describes its type.
const local_server::Mail Gift{.id = 7,
                              .typeId = 999,  // the tables have no such type
                              .time = 1000,
                              .attachments = {{local_server::Gold, 500}, {331, 3}}};
const local_server::Mail News{.id = 8, .typeId = 17, .time = 2000, .words = {"司马承影", "13056"}};

// Bases are constructed in this order, so the title is replaced before City is constructed, and
// ChangedTables is destroyed after City.
class ColouredMailTest : ChangedTables, public MailTest {
protected:
    ColouredMailTest() : ChangedTables({{"EmailConfig", "17", {{"title", "[C03020]奴隶服役期满[-]"}}}}) {}
};

}  // namespace

TEST_F(ColouredMailTest, TitleInTheMailListHasNoColourTags) {
    BeginWith({News});
    Open();
    EXPECT_TRUE(Sees("奴隶服役期满"));
    SavePicture("coloured title");
}

TEST_F(MailTest, MailDisappearsAfterItsAttachmentIsClaimed) {
    BeginWith({Gift, News});
    EXPECT_EQ(UserInfo::mailManger->GetNotifyNum(), 2);
    Open();
    SavePicture("mail");
    EXPECT_TRUE(Tap("Mail8"));
    ASSERT_TRUE(WaitFor([&] { return !Mails().Find(8)->get()->AnyNewNotify(); }));
    EXPECT_EQ(Mails().Find(8)->get()->content(), "司马承影服役期满，已经离府。这段时间共为主公赚得13056金币。");
    SavePicture("letter");
    EXPECT_TRUE(Tap("close"));
    // Reading removes only the notice: a mail without attachments stays in the list.
    EXPECT_THAT(Mails(), SizeIs(2));

    EXPECT_TRUE(Tap("Mail7"));
    ASSERT_TRUE(WaitFor("领取"));
    SavePicture("letter with gifts");
    const int gold = UserInfo::goldNum(), items = UserInfo::GetItemNum(331);
    EXPECT_TRUE(Tap("领取"));
    ASSERT_TRUE(WaitFor([] { return Mails().size() == 1; }));
    EXPECT_THAT(toasts, Contains("领取成功!"));
    EXPECT_EQ(UserInfo::goldNum(), gold + 500);
    EXPECT_EQ(UserInfo::GetItemNum(331), items + 3);
    EXPECT_EQ(UserInfo::mailManger->GetNotifyNum(), 0);
}

// The largest attachment: the hero bundle, for a player who already has all heroes.
TEST_F(MailTest, LargeMailAttachmentFitsAboveTheClaimButton) {
    Begin([&](local_server::Role& role) {
        local_server::Mail bundle{.id = 7, .typeId = 19, .time = 1000};
        for (const auto& [typeId, hero] : ConfigManager::fighterConfig.GetAllConfig())
            if (hero.soulStoneID > 0) bundle.attachments.emplace_back(hero.soulStoneID, 80);
        role.Of<local_server::Mails>().mails = {bundle};
    });
    Open();
    EXPECT_TRUE(Tap("Mail7"));
    ASSERT_TRUE(WaitFor("领取"));
    SavePicture("letter with many gifts");
    const MailDetailView& letter = *FindComponent<MailDetailView>();
    // Guards the next check, since a short list would fit in any case.
    EXPECT_GT(letter.awardTable->Count(), 20);
    EXPECT_THAT(FindLayoutFaults(letter.gameObject), IsEmpty());
}

TEST_F(MailTest, ReadMailKeepsItsRedDotUntilTheAttachmentIsClaimed) {
    BeginWith({Gift});
    Open();
    EXPECT_TRUE(Tap("Mail7"));
    ASSERT_TRUE(WaitFor("领取"));
    EXPECT_TRUE(Tap("close"));
    bool isRefreshed = false;
    // The count is checked after a new list has come from the server, so a dot kept only by the
    // client's old state isn't enough.
    UserInfo::mailManger->RefreshMailList({UserInfo::Session(), [&] { isRefreshed = true; }});
    ASSERT_TRUE(WaitFor([&] { return isRefreshed; }));
    EXPECT_EQ(UserInfo::mailManger->GetNotifyNum(), 1);
}

TEST_F(MailTest, EnteringTheCityUpdatesTheMailRedDot) {
    BeginWith({});
    EXPECT_EQ(NotifyManager::Instance().GetNotifyNum(NotifyType::UnreadMail), 0);
    // The client has already begun with an empty mailbox, so only the request made on entering the
    // city can bring it this mail.
    server.EditWorld(UserInfo::nickname,
                     [](local_server::Role& role) { role.Of<local_server::Mails>().mails = {News}; });
    Enter();
    EXPECT_TRUE(WaitFor([] { return NotifyManager::Instance().GetNotifyNum(NotifyType::UnreadMail) == 1; }));
}

TEST_F(MailTest, MailAttachmentIsClaimedOnceDespiteALostReply) {
    BeginWith({Gift});
    Open();
    EXPECT_TRUE(Tap("Mail7"));
    ASSERT_TRUE(WaitFor("领取"));
    const int gold = UserInfo::goldNum();
    // Must be set before the tap, as it spoils the next reply of this type. The gold may then rise
    // by 500 only, not by 1000.
    server.BreakNextReply(ActionType::MailGetAttachment);
    EXPECT_TRUE(Tap("领取"));
    ASSERT_TRUE(WaitFor([&] { return Mails().size() == 0 && !Sees("领取"); }));
    EXPECT_EQ(UserInfo::goldNum(), gold + 500);
}
