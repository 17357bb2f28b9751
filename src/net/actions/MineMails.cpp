// Messages 1304 to 1306: the mails of the mine world.
#include "modes/mine/MineMails.h"
#include "modes/mine/MineWorldInfo.h"
#include "net/ActionGeneralTranslate.h"
#include "net/GameAction.h"
#include "net/PlayerTexts.h"
#include "platform/base/Numbers.h"

using namespace ActionGeneralTranslate;

// Base for mails about mines. Their texts begin with numbers, such as the mine type; if the type is missing, the
// richest one is assumed.
class MineMailAction : public GameAction {
protected:
    static constexpr MineType NoMineType = MineType::Dimaond_Big;

    int ReadNumber(int defaultValue) { return ParseInt(reader->readString()).value_or(defaultValue); }
    MineType ReadMineType() { return static_cast<MineType>(ReadNumber(static_cast<int>(NoMineType))); }
    std::vector<NetItemInfo> ReadOptionalItems(bool& hasItems) {
        hasItems = reader->getWORD() == 1;
        return hasItems ? DecodeNetItemList(*reader) : std::vector<NetItemInfo>();
    }
};

class Action1304 : public MineMailAction {  // gets the reports of battles for mines
    void DecodePackage() override {
        std::vector<std::shared_ptr<MineBattleMail>> mails;
        reader->Records([&] {
            const int id = reader->getInt();
            const int timeStamp = reader->getInt();
            const int typeId = reader->getWORD();
            MineType mineType = NoMineType;
            std::vector<std::string> textArguments;
            bool isFirstText = true;
            reader->Records([&] {
                if (isFirstText)
                    mineType = ReadMineType();
                else
                    textArguments.push_back(PlayerTexts::ReadName(*reader));
                isFirstText = false;
            });
            if (!isFirstText) textArguments.emplace_back();  // an empty name, in case the report has no enemy's name
            bool hasLostItems;
            const std::vector<NetItemInfo> lostItems = ReadOptionalItems(hasLostItems);
            mails.push_back(std::make_shared<MineBattleMail>(id, typeId, timeStamp, mineType, std::move(textArguments),
                                                             hasLostItems, std::vector<NetItemInfo>(), lostItems));
        });
        StoreValue("mailList", std::move(mails));
    }
    void Apply() override {
        MineWorldInfo::Instance().SetBattleMails(actionResult->List<std::shared_ptr<MineBattleMail>>("mailList"));
    }
};
static const Registered<Action1304> mineBattleMail(ActionType::MineBattleMail);

class Action1305 : public GameAction {  // deletes all reports of battles for mines
    void DecodePackage() override { ReadShort("status"); }
    void Apply() override {
        if (actionResult->Short("status") == 0) MineWorldInfo::Instance().battleMailMap.Clear();
    }
};
static const Registered<Action1305> mineBattleMailClear(ActionType::MineBattleMailClear);

class Action1306 : public MineMailAction {  // gets the reports on mine yields
    void DecodePackage() override {
        actionResult.reset();
        reader->Records([&] {
            RewardMail& mail = mails.emplace_back();
            mail.id = reader->getInt();
            mail.timeStamp = reader->getInt();
            mail.typeId = reader->getWORD();
            int textIndex = 0;
            reader->Records([&] {
                if (textIndex == 0)
                    mail.mineType = ReadMineType();
                else if (textIndex == 1)
                    mail.hours = ReadNumber(0);
                else
                    reader->readString();
                ++textIndex;
            });
            bool hasItems;
            mail.items = ReadOptionalItems(hasItems);
        });
    }
    // Removes mails that the server doesn't list any more, such as that of a yield that was robbed. The others keep
    // their objects, since a window may show them.
    void Apply() override {
        auto& awardMails = MineWorldInfo::Instance().awardMailMap;
        const auto previousMails = std::exchange(awardMails, {});
        for (const RewardMail& mail : mails) {
            if (const auto* previousMail = previousMails.Find(mail.id)) awardMails.Add(mail.id, *previousMail);
            MineWorldInfo::Instance().UpdateAwardMail(mail.id, mail.typeId, mail.timeStamp, mail.mineType, mail.hours,
                                                      {}, mail.items);
        }
    }
    struct RewardMail {
        int id = 0;
        int timeStamp = 0;
        int typeId = 0;
        MineType mineType = NoMineType;
        int hours = 0;
        std::vector<NetItemInfo> items;
    };
    std::vector<RewardMail> mails;
};
static const Registered<Action1306> mineRewardMail(ActionType::MineRewardMail);
