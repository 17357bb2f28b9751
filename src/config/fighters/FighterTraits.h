#pragma once
#include <string>

class Row;

enum class FighterRare { S = 1, A = 2, B = 3, C = 4 };
enum class FighterProfession { WARRIOR = 1, KNIGHT = 2, PRIEST = 3, MAGIC = 4, HUNTER = 5, ROGUE = 6 };
enum class FighterPosition { All = 0, Front = 1, Middle = 2, Behind = 3 };
enum class FighterCountry { Wei = 1, Shu = 2, Wu = 3, Qun = 4 };
enum class FighterSex { MALE = 1, FEMALE = 2 };
enum class FighterAttackType { Melee = 0, Range = 1, None = 2 };

// The model, sounds and projectile of a fighter.
struct FighterViewConfig {
    std::string prefabName;
    std::string iconName;
    std::string attackSound;
    std::string specialSound;
    std::string deadSound;
    std::string normalHitEffectName;
    float projectileFlySpeed = 0;
    int projectileTypeID = 0;

    void Read(const Row& row);
};

// The fields that a hero's or lord's row shares with his battle record, which copies them all:
// `static_cast<FighterTraits&>(record) = *config`.
struct FighterTraits : FighterViewConfig {
    std::string name;
    FighterSex sex{};
    FighterProfession profession{};
    int inFrontLineParam = 0;  // tie-breaker for equal range: the fighter with the higher value stands in front
    FighterAttackType attackType = FighterAttackType::Melee;
    float initAttackInterval = 0;  // seconds between two attacks
    float attackRange = 0;
    float moveSpeed = 0;
    float turnSpeed = 0;

    void Read(const Row& row);
};
