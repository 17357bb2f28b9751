#pragma once
#include "app/ui/AwardObj.h"

struct ArenaAwardConfig;

// What a range of ranks earns.
class AwardRoleItem : public Component {
public:
    Label* rank = nullptr;
    std::vector<AwardObj*> awardItemList;

    void Show(const std::string& title, const AwardViewModel::List& awardList);
    void SetData(int idx);  // the daily reward of this rank in the arena
    static std::string GetRankDesc(const ArenaAwardConfig& config);
};
