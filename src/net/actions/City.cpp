// What the city shows at once, and the player's icon: 1601, 1829, 1830.
#include "city/guide/GuideManager.h"
#include "modes/mine/MineWorldInfo.h"
#include "net/ActionGeneralTranslate.h"
#include "net/actions/SharedReplies.h"

using namespace ActionGeneralTranslate;

class Action1829 : public GameAction {
    void DecodePackage() override { ReadText("icon"); }
};
static const Registered<Action1829> action1829(ActionType::GetUserIconInfo);

class Action1830 : public GameAction {
    void SendParameter() override { SendText("icon"); }
    void DecodePackage() override { ReadByteFlag("success"); }
};
static const Registered<Action1830> action1830(ActionType::SetUserIcon);

// Most of what the player has.
class Action1601 : public LotteryInfoAction {
    void DecodePackage() override {
        ReadShort("lordTypeId");
        ReadShort("lordLv");
        ReadInt("lordExp");
        ReadList("Children_1", [&] {
            ReadShort("beastTypeId");
            ReadShort("beastLv");
            ReadShort("beastLucky");
        });
        ReadByte("isTodaySighed");
        ReadInt("monthSighTotal");
        ReadInt("nextGiftBagIndex");
        Keep("commonBattleProgress", DecodeBattleProgress(*reader));
        Keep("eliteBattleProgress", DecodeBattleProgress(*reader));
        LotteryInfo();
        Keep("mailList", DecodeNormalMailList(*reader));
        mineCities = DecodeMineCityList(*reader);
        Keep("mainTask", reader->RecordList(&NetReader::getInt));
        guides = reader->RecordList(&NetReader::getInt);
    }
    void Apply() override {
        MineWorldInfo::Instance().AddCities(mineCities);
        GuideManager::instance().Init(guides);
    }
    std::vector<NetMineCity> mineCities;
    std::vector<int> guides;
};
static const Registered<Action1601> action1601(ActionType::UserTotalInfo);
