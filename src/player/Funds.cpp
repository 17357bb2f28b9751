/*
 * Checks a cost against the player's balance; an equal balance is enough, and a shortfall in any
 * currency but gold is reported as missing diamonds.
 */
#include "player/Funds.h"

#include "app/ui/TipPool.h"
#include "config/items/ItemConfig.h"
#include "config/texts/TextConfig.h"
#include "player/UserInfo.h"

bool CheckFunds(CurrencyType type, int64_t cost) {
    if (UserInfo::GetCurrencyNum(type) >= cost) return true;
    MessageBox::ShowTypeMessage(type == CurrencyType::Gold ? TextConfigType::NotEnoughGold
                                                           : TextConfigType::NotEnoughDiamond);
    return false;
}
