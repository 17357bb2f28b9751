/*
 * Turns the player's currency and stamina into purchase requirements and keeps a single refusal
 * for Check to show. The amounts are compared while the list is built, so a later test needs a new
 * list.
 */
#include "player/Requirements.h"

#include "app/ui/TipPool.h"
#include "config/items/ItemConfig.h"
#include "config/texts/TextConfig.h"
#include "player/Funds.h"
#include "player/StrengthInfo.h"
#include "player/UserInfo.h"

Requirements& Requirements::Funds(CurrencyType type, int64_t cost) {
    return Purchase(UserInfo::GetCurrencyNum(type) >= cost, [type, cost] { CheckFunds(type, cost); });
}

Requirements& Requirements::Strength(int cost) {
    return Purchase(UserInfo::strength->Enough(cost),
                    [] { MessageBox::ShowTypeMessage(TextConfigType::NotEnoughStrength); });
}

bool Requirements::Check() const {
    if (AreMet()) return true;
    if (const auto* text = std::get_if<std::string>(&m_refusal))
        SimpleTip::ShowTip(*text);
    else
        std::get<std::function<void()>>(m_refusal)();
    return false;
}

Requirements& Requirements::Add(Kind kind, bool isMet, Refusal refusal) {
    // Kinds compare by enum order, with None last. An equal kind is turned away too: after
    // Purchase, Rule, Rule the first Rule stays.
    if (isMet || kind >= m_missing) return *this;
    m_missing = kind;
    m_refusal = std::move(refusal);
    return *this;
}
