// The rating, chat, notices and mail: 1270 to 1275, 1301 to 1306.
#include "config/social/MailConfig.h"
#include "modes/mine/MineMails.h"
#include "modes/mine/MineWorldInfo.h"
#include "net/ActionGeneralTranslate.h"
#include "net/GameAction.h"
#include "platform/base/Format.h"
#include "platform/base/Numbers.h"

using namespace ActionGeneralTranslate;

// Decodes the replies about rating, chat, notices and mail into keyed results. Chat lines are put
// in order before they are kept, and a mail's optional parts are kept only when the packet has
// them. The mine mails share helpers that turn leading words into numbers: fight reports become a
// list in the result, whereas production reports go straight to MineWorldInfo during decoding.
// Every read moves the reader on, so the order of the reads is the packet's format.
class Action1270 : public GameAction {  // whether the player has rated the game
    void DecodePackage() override { ShortFlag("evaluated"); }
};
static const Registered<Action1270> action1270(ActionType::EvaluateInfo);

class Action1271 : public GameAction {
    void DecodePackage() override { Keep("awards", DecodeNetChangeItemInfos(*reader)); }
};
static const Registered<Action1271> action1271(ActionType::GetEvaluateAward);

class SendWordsAction : public GameAction {
    void SendParameter() override {
        SendInt("fromUid");
        SendInt("fromUserLv");
        SendInt("fromUserVip");
        SendText("fromName");
        SendText("content");
    }
    void DecodePackage() override { Int("result"); }
};

// What others have said since the last one the player has, in the order of its index.
class GetWordsAction : public GameAction {
    void SendParameter() override { SendInt("lastChatIndex"); }
    void DecodePackage() override {
        // Called without a key, ReadList returns the records, which allows them to be sorted
        // before they are kept.
        std::vector<ActionResult> lines = ReadList([&] {
            Int("fromUid");
            Int("fromLv");
            Int("fromVipLv");
            Text("fromNick");
            Text("content");
            Int("index");
        });
        // Without new lines "chatList" is left out, so readers have to check for the key instead
        // of for an empty list.
        if (lines.empty()) return;
        // Lines that arrive with the indices 7, 5, 6 are kept as 5, 6, 7. The sort is stable, so
        // lines with equal indices stay in their order of arrival.
        std::ranges::stable_sort(lines, {}, [](const ActionResult& line) { return line.Int("index"); });
        Keep("chatList", std::move(lines));
    }
};

class Action1272 : public SendWordsAction {};
static const Registered<Action1272> action1272(ActionType::SendChat);

class Action1273 : public GetWordsAction {};
static const Registered<Action1273> action1273(ActionType::GetChatRecord);

class Action1274 : public SendWordsAction {};
static const Registered<Action1274> action1274(ActionType::SendNotice);

class Action1275 : public GetWordsAction {};
static const Registered<Action1275> action1275(ActionType::GetNotice);

class Action1301 : public GameAction {
    void DecodePackage() override { Keep("mailList", DecodeNormalMailList(*reader)); }
};
static const Registered<Action1301> action1301(ActionType::MailInfo);

// Identifies one mail by its type and ID together; both the request for its content and the one
// for its attachment need the pair.
class MailAction : public GameAction {
protected:
    void SendParameter() override {
        SendShort("typeId");
        SendInt("id");
    }
};

class Action1302 : public MailAction {  // what a mail says; most fill a pattern that the tables have
    void DecodePackage() override {
        Keep("delete", reader->getWORD() == 1);
        // Keep returns the value that it stores, so the type can be kept and tested at once. The
        // type decides the format of what follows: a custom mail has one text, any other a list of
        // words.
        if (Keep<int>("typeId", reader->getWORD()) == MailConfig::CustomMail) {
            Text("customContent");
        } else {
            std::vector<std::string> words = reader->RecordList(&NetReader::readString);
            // A mail without words gets no "dynamicContent" at all.
            if (!words.empty()) Keep("dynamicContent", std::move(words));
        }
        // The flag is kept in either case, the attachment only when the flag is 1.
        if (Keep("anyAttachment", reader->getWORD() == 1)) Keep("attachment", DecodeNetItemList(*reader));
    }
};
static const Registered<Action1302> action1302(ActionType::MailDetail);

class Action1303 : public MailAction {
    void DecodePackage() override { Keep("awardList", DecodeNetChangeItemInfos(*reader)); }
};
static const Registered<Action1303> action1303(ActionType::MailGetAttachment);

// Mails of the mine world: their first words are numbers.
class MineMailAction : public GameAction {
protected:
    // The mine type that a mail keeps when its list of words is empty and so names none.
    static constexpr int NoWords = static_cast<int>(MineType::Dimaond_Big);

    // Reads one word and returns it as a number. A word that can't be parsed throws, which
    // abandons the decoding of the whole reply instead of going on with a made-up value.
    int Number() {
        const std::string word = reader->readString();
        const auto number = ParseInt(word);
        if (!number) throw std::runtime_error(Format("\"{0}\" is no number", word));
        return *number;
    }
    // Reads a flag and, if it is 1, the item list behind it. It always sets "any", so callers may
    // pass an uninitialized variable.
    std::vector<NetItemInfo> ItemsIfAny(bool& any) {
        any = reader->getWORD() == 1;
        return any ? DecodeNetItemList(*reader) : std::vector<NetItemInfo>();
    }
};

class Action1304 : public MineMailAction {  // reports of fights
    void DecodePackage() override {
        std::vector<std::shared_ptr<MineBattleMail>> mails;
        reader->Records([&] {
            const int id = reader->getInt();
            const int timeStamp = reader->getInt();
            const int typeId = reader->getWORD();
            int mineType = NoWords;
            std::vector<std::string> words;
            // Tells the first word, which is the mine type, from the rest. It also shows
            // afterwards whether there were any words, which "words" can't: a mail with the mine
            // type alone leaves that list empty too.
            bool first = true;
            reader->Records([&] {
                if (first)
                    mineType = Number();
                else
                    words.push_back(reader->readString());
                first = false;
            });
            // For example, the words "2", "Ann", "50" give mine type 2 and the list "Ann", "50",
            // "". With "2" alone the list is just "", and with no words at all it stays empty.
            if (!first) words.emplace_back();  // the patterns count on one more
            bool anyLost;
            const std::vector<NetItemInfo> lost = ItemsIfAny(anyLost);
            // The packet has a single item list, which is passed last; the list before it is
            // always empty here.
            mails.push_back(std::make_shared<MineBattleMail>(id, typeId, timeStamp, static_cast<MineType>(mineType),
                                                             std::move(words), anyLost, std::vector<NetItemInfo>(),
                                                             lost));
        });
        Keep("mailList", std::move(mails));
    }
};
static const Registered<Action1304> action1304(ActionType::MineBattleMail);

class Action1305 : public GameAction {  // throws the reports away
    void DecodePackage() override { Short("status"); }
};
static const Registered<Action1305> action1305(ActionType::MineBattleMailClear);

class Action1306 : public MineMailAction {  // what the mines have produced, straight into the mine world
    void DecodePackage() override {
        // Nothing is kept under a key here, since each mail is handed to MineWorldInfo as soon as
        // it is read.
        actionResult.reset();
        reader->Records([&] {
            const int id = reader->getInt();
            const int timeStamp = reader->getInt();
            const int typeId = reader->getWORD();
            int mineType = NoWords;
            int hours = 0;
            int position = 0;
            // The words count by position: the first is the mine type, the second the hours. "3"
            // and "8" give mine type 3 and 8 hours, while "3" alone leaves the hours at 0.
            reader->Records([&] {
                if (position == 0) mineType = Number();
                if (position == 1) hours = Number();
                ++position;
            });
            bool anyItems;
            const std::vector<NetItemInfo> items = ItemsIfAny(anyItems);
            // Called inside the loop, so mails are stored in the order in which they arrive.
            MineWorldInfo::Instance().UpdateAwardMail(id, typeId, timeStamp, static_cast<MineType>(mineType), hours, {},
                                                      items);
        });
    }
};
static const Registered<Action1306> action1306(ActionType::MineRewardMail);
