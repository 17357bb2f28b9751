#pragma once
#include "app/ui/AwardObj.h"

struct ArenaAwardConfig;

// An entry in a list of rewards: a range of ranks and the reward for them.
class AwardRoleItem : public Component {
public:
    Label* rank = nullptr;
    std::vector<AwardObj*> awardItemList;

    void Show(const std::string& title, const AwardViewModel::List& awardList);
    void SetData(int idx);  // idx is a rank in the arena: shows its daily reward
    static std::string GetRankDesc(const ArenaAwardConfig& config);
};
