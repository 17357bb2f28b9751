#pragma once
#include "app/ui/AwardObj.h"

struct ArenaAwardConfig;

// The reward for a band of ranks.
class AwardRoleItem : public Component {
public:
    Label* rank = nullptr;
    std::vector<AwardObj*> awardItemList;

    void Show(const std::string& title, const AwardViewModel::List& awardList);
    void SetData(int idx);  // shows the daily arena reward of this rank
    static std::string GetRankDesc(const ArenaAwardConfig& config);
};
