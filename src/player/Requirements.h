#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <variant>

enum class CurrencyType;

// The requirements of an action in one list, from which its button, its red dot and its refusal follow:
//
//     Requirements FighterSkillInfoItem::UpgradeRequirements() const {
//         return Requirements()
//             .Rule(skill.level < owner.level, TextManger::SkillLvBeyondFighterLv)
//             .Funds(CurrencyType::Gold, cost)
//             .Purchase(UserInfo::skillPoint() > 0, TextManger::NotEnougSkillPoint);
//     }
//     button->SetReady(UpgradeRequirements().AreMet());
//     if (UpgradeRequirements().Check()) SendUpgrade();
//
// Several can be missing at once. The player is told a missing rule first, then a waiting time, and only then what
// money can buy, so that he never pays while something else prevents the action. Within a kind, the first one counts.
//
// If the action asks before it is paid, leave out its own price here: Check before the question, CheckFunds after it.
class Requirements {
public:
    // A text for a toast, or a function that shows a message or offers the purchase.
    using Refusal = std::variant<std::string, std::function<void()>>;

    Requirements& Rule(bool isMet, Refusal refusal) { return Add(Kind::Rule, isMet, std::move(refusal)); }
    Requirements& Time(bool isMet, Refusal refusal) { return Add(Kind::Time, isMet, std::move(refusal)); }
    Requirements& Purchase(bool isMet, Refusal refusal) { return Add(Kind::Purchase, isMet, std::move(refusal)); }
    Requirements& Funds(CurrencyType type, int64_t cost);  // gold or diamonds, a purchase
    Requirements& Strength(int cost);                      // stamina, a purchase

    bool AreMet() const { return m_missing == Kind::None; }
    bool Check() const;  // like AreMet, but tells the player the first reason if it returns false

private:
    enum class Kind { Rule, Time, Purchase, None };  // in the order in which the player is told

    Requirements& Add(Kind kind, bool isMet, Refusal refusal);

    Kind m_missing = Kind::None;
    Refusal m_refusal;
};
