/*
 * Turns short texts into battles and checks what a skill did in them. Set reads the parameters and
 * the field from a SkillCase, places the fighters and records their numbers; Cast starts the
 * skill, Happen plays events, and ExpectChanges compares the present numbers with the recorded
 * ones. Play does all of this for one case. The texts share one form, sentences divided by commas
 * and words divided by spaces, and the fighters are found by name through squad. Set has to come
 * first, since the other steps use the field, squad and record that it prepares.
 */
#include "skills/SkillBattle.h"

#include <sstream>

#include "app/GameFactory.h"
#include "battle/lord/Lord.h"
#include "battle/lord/MagicManager.h"
#include "config/ConfigManager.h"
#include "config/lords/LordConfig.h"
#include "config/skills/SkillConfig.h"
#include "platform/base/Random.h"
#include "platform/base/Text.h"
#include "platform/scene/Time.h"
#include "skills/BaseSkill.h"
#include "skills/SkillInfo.h"

// "me hp=500, enemy 3" becomes {me, hp=500} and {enemy, 3}. Parts without words are dropped, so
// callers may read the first word of a sentence without checking, and an empty text gives no
// sentences.
static std::vector<std::vector<std::string>> Sentences(const std::string& text) {
    std::vector<std::vector<std::string>> sentences;
    for (const std::string& part : Text::Split(text, ",")) {
        std::istringstream words(part);
        std::vector<std::string> sentence;
        for (std::string word; words >> word;) sentence.push_back(word);
        if (!sentence.empty()) sentences.push_back(sentence);
    }
    return sentences;
}

// The same names serve for setting an attribute in a field text and for checking it later. An
// attribute that is in neither this table nor the next can't be used in either place. The names
// follow the spelling of the members, except that hp stands for curHp.
static const std::map<std::string, int FighterBattleAttribute::*> WholeNumbers = {
    {"hp", &FighterBattleAttribute::curHp},
    {"maxHp", &FighterBattleAttribute::maxHp},
    {"level", &FighterBattleAttribute::level},
    {"typeID", &FighterBattleAttribute::typeID},
    {"power_physical", &FighterBattleAttribute::power_physical},
    {"armor_physical", &FighterBattleAttribute::armor_physical},
    {"resisitance_physical", &FighterBattleAttribute::resisitance_physical},
    {"crit_physical", &FighterBattleAttribute::crit_physical},
    {"chuantou_physical", &FighterBattleAttribute::chuantou_physical},
    {"power_magical", &FighterBattleAttribute::power_magical},
    {"armor_magical", &FighterBattleAttribute::armor_magical},
    {"resisitance_magical", &FighterBattleAttribute::resisitance_magical},
    {"crit_magical", &FighterBattleAttribute::crit_magical},
    {"chuantou_magical", &FighterBattleAttribute::chuantou_magical},
    {"dodge", &FighterBattleAttribute::dodge},
    {"suck_blood", &FighterBattleAttribute::suck_blood},
    {"skill_cd_reduce", &FighterBattleAttribute::skill_cd_reduce},
    {"projectileTypeID", &FighterBattleAttribute::projectileTypeID},
    {"IsImmunePhysicalHurt", &FighterBattleAttribute::IsImmunePhysicalHurt},
    {"IsImmuneMagicalHurt", &FighterBattleAttribute::IsImmuneMagicalHurt},
    {"IsImmuneStun", &FighterBattleAttribute::IsImmuneStun},
    {"IsImmuneControl", &FighterBattleAttribute::IsImmuneControl},
};
// Kept apart from the table above because a pointer to a float member has another type. Change
// looks in WholeNumbers first, so a name should be in just one of the two.
static const std::map<std::string, float FighterBattleAttribute::*> Fractions = {
    {"healMulty", &FighterBattleAttribute::healMulty},
    {"curAttackInterval", &FighterBattleAttribute::curAttackInterval},
    {"mana_suckPercent", &FighterBattleAttribute::mana_suckPercent},
    {"MinusFrozenTime", &FighterBattleAttribute::MinusFrozenTime},
    {"ImmuneStunProb", &FighterBattleAttribute::ImmuneStunProb},
    {"ImmuneFrozenProb", &FighterBattleAttribute::ImmuneFrozenProb},
    {"ImmuneSilentProb", &FighterBattleAttribute::ImmuneSilentProb},
    {"ImmuneControlProb", &FighterBattleAttribute::ImmuneControlProb},
};

std::map<std::string, double> SkillBattle::NumbersOf(const FighterBattleAttribute& record) {
    std::map<std::string, double> numbers;
    for (const auto& [name, field] : WholeNumbers) numbers[name] = record.*field;
    for (const auto& [name, field] : Fractions) numbers[name] = record.*field;
    return numbers;
}

// Adds what isn't stored in the attributes. Mana belongs to a side's manager, so it is read for
// lords and is 0 for other fighters or without a manager. It goes by initSide, so a lord who has
// been turned still shows his own mana.
std::map<std::string, double> SkillBattle::NumbersOf(const Fighter* fighter) const {
    std::map<std::string, double> numbers = NumbersOf(*fighter->attribute);
    const MagicManager* mana = fighter->IsLord() ? field->GetMagicManager(fighter->initSide) : nullptr;
    numbers["mana"] = mana ? mana->curMana() : 0;
    numbers["z"] = fighter->gameObject->Position().z;
    numbers["wudi"] = fighter->wudi;
    return numbers;
}

static void Change(FighterBattleAttribute& record, const std::string& word) {
    if (word == "ranged") {
        record.attackType = FighterAttackType::Range;
        return;
    }
    if (word == "lord") {
        record.isLord = true;
        return;
    }
    const size_t equals = word.find('=');
    const std::string name = word.substr(0, equals);
    // A word without a value means 1, so "IsImmuneStun" alone switches the immunity on.
    const double value = equals == std::string::npos ? 1 : std::stod(word.substr(equals + 1));
    if (WholeNumbers.contains(name)) {
        // Decimals are cut off for whole numbers: hp=2.9 would give 2.
        record.*WholeNumbers.at(name) = static_cast<int>(value);
    } else if (Fractions.contains(name)) {
        record.*Fractions.at(name) = static_cast<float>(value);
    } else {
        ADD_FAILURE() << "a fighter has no " << word;
    }
}

// Attributes of a fighter of level 10 who does no damage.
std::shared_ptr<FighterBattleAttribute> SkillBattle::Dummy() {
    auto record = Plain();
    record->level = 10;
    record->power_physical = 0;
    return record;
}

Fighter* SkillBattle::PlaceAt(BattleSide side, std::shared_ptr<FighterBattleAttribute> record, float z) {
    // With this range and no speed, fighters have no reason to walk, and the distances in the
    // field text stay as written.
    record->attackRange = 1000;
    record->moveSpeed = 0;
    Fighter* fighter = record->isLord ? PlaceLord(side, *record) : Place(side, record);
    // Set after the fighter has been created, so one described as ranged is created as ranged and
    // still makes no attacks of its own. It goes through the fighter's attribute because a lord
    // has a record other than the one passed in.
    fighter->attribute->attackType = FighterAttackType::None;
    fighter->gameObject->SetPosition({0, 0, z});
    return fighter;
}

Fighter* SkillBattle::PlaceLord(BattleSide side, const FighterBattleAttribute& record) {
    constexpr int beast = 12;  // any beast: its lord's attributes are replaced by record
    const auto own = ConfigManager::lordData.GetLocalLordAttr(1, 10, beast, 3, 1);
    Lord* lord = GameFactory::CreateLord(1, 1, beast);
    lord->Init(own, side, glm::vec3(0), glm::quat(1, 0, 0, 0), nullptr, nullptr, nullptr);
    // Only the part that every fighter has is overwritten. What the lord's own type adds to it
    // keeps the values from the table.
    static_cast<FighterBattleAttribute&>(*own) = record;
    own->curAttackInterval = record.initAttackInterval;
    field->Register(lord);
    // A reference to the pointer in the field, so that the new manager is stored for the right
    // side. NumbersOf finds it there later.
    auto*& mana = side == BattleSide::User ? field->userMagicManager : field->enemyMagicManager;
    mana = GameFactory::CreateMagicManager(field->gameObject, false);
    mana->Init(lord, 8);
    return lord;
}

void SkillBattle::Set(const SkillCase& row) {
    // The old fighters go with the old battle, so the pointers to them in squad must go too. The
    // time scale is reset because the last skill may have left the game slowed or paused.
    Clear();
    squad.clear();
    Time::SetScale(1);
    // The same seed for each case makes chance repeatable.
    Random::Seed(1);

    static std::map<int, SkillConfig> rows;  // static, since skills keep pointers to their rows
    // The size is taken before the new row is added, so the keys are 0, 1, 2 and so on. Each call
    // gets a fresh row, and a map doesn't move its rows when it grows, so older pointers stay
    // valid and their values unchanged.
    SkillConfig& config = rows[static_cast<int>(rows.size())];
    if (const SkillConfig* real = ConfigManager::skillData.GetDataByID(row.skill)) config = *real;
    config.id = row.skill;
    // Values from the table are wiped, so a letter that the case leaves out counts as 0 and tuning
    // the table doesn't change the expected results.
    config.A = config.B = config.C = config.D = config.E = config.F = config.G = config.H = config.I = 0;
    for (const auto& sentence : Sentences(row.parameters)) {
        for (const std::string& word : sentence) {
            // The letter picks the field and the rest is its value: "A20 C2.9" sets A to 20 and C
            // to 2.9. Letters must be from A to I.
            float* const parameters[] = {&config.A, &config.B, &config.C, &config.D, &config.E,
                                         &config.F, &config.G, &config.H, &config.I};
            *parameters[word[0] - 'A'] = std::stof(word.substr(1));
        }
    }
    const auto info = std::make_shared<SkillInfo>(row.skill, SkillSlotType::NormalSkill_1, row.level);
    info->config = &config;

    const auto sentences = Sentences(row.field);
    auto mine = Dummy();
    mine->normalSkillList = {info};
    // The caster's attributes are gathered first, so "me" may stand anywhere in the text. It has
    // no position, and its attributes start at the second word.
    for (const auto& sentence : sentences)
        if (sentence[0] == "me")
            for (size_t i = 1; i < sentence.size(); ++i) Change(*mine, sentence[i]);
    std::map<std::string, int> counts;
    for (const auto& sentence : sentences) {
        if (sentence[0] == "me") continue;
        auto record = Dummy();
        for (size_t i = 2; i < sentence.size(); ++i) Change(*record, sentence[i]);
        // Names are numbered by kind in the order of the text: "friend 2, enemy 3, enemy 5" gives
        // friend1, enemy1 and enemy2. The second word is the position along z and must be there;
        // attributes start at the third.
        squad[sentence[0] + std::to_string(++counts[sentence[0]])] =
            PlaceAt(sentence[0] == "enemy" ? BattleSide::Enemy : BattleSide::User, record, std::stof(sentence[1]));
    }
    // Taken before the caster is created with his skill. A bonus that the skill grants from the
    // start would otherwise be part of the recorded numbers and never show as a change.
    auto bare = NumbersOf(*mine);
    bare["curAttackInterval"] = mine->initAttackInterval;
    me = squad["me"] = PlaceAt(BattleSide::User, mine, 0);
    skill = me->normalSkillMap.Contains(row.skill) ? *me->normalSkillMap.Find(row.skill) : nullptr;
    ASSERT_TRUE(skill);
    SaveState();
    // Only the attributes are replaced. Mana, z and wudi aren't in bare and stay as SaveState
    // recorded them.
    for (const auto& [name, value] : bare) m_before["me"][name] = value;
    StartFight();
    Frames(3);
    // Set last, so that the start of the fight doesn't use up the results meant for the skill.
    if (!row.chance.empty()) Random::SetNextResults(row.chance);
}

bool SkillBattle::Cast() {
    return me->CastSkill(skill);
}

void SkillBattle::SaveState() {
    m_before.clear();
    for (const auto& [name, fighter] : squad) m_before[name] = NumbersOf(fighter);
    m_countBefore["enemies"] = static_cast<int>(field->enemyFighterList.size());
    // The caster is in this list as well, but only differences are compared, so that doesn't
    // matter.
    m_countBefore["friends"] = static_cast<int>(field->userFighterList.size());
}

// An unknown name fails the test but still returns the caster, so callers don't have to handle
// null.
Fighter* SkillBattle::FighterNamed(const std::string& name) {
    const auto found = squad.find(name);
    if (found == squad.end()) ADD_FAILURE() << "nobody is called " << name;
    return found == squad.end() ? me : found->second;
}

MagicManager* SkillBattle::PlaceLord(BattleSide side) {
    const auto record = Dummy();
    record->isLord = true;
    // This lord isn't added to squad, so events can't name him and ExpectChanges doesn't check his
    // health.
    PlaceAt(side, record, side == BattleSide::User ? -40.0f : 40.0f);
    return field->GetMagicManager(side);
}

// Counts real seconds, which also pass while the game is slowed or paused. At a scale of 0.3, 2
// real seconds are just 0.6 seconds of the fight.
void SkillBattle::RealTime(float seconds) {
    const double end = Time::RealNow() + seconds;
    while (Time::RealNow() < end) Frames();
}

void SkillBattle::Happen(const std::string& events) {
    for (const auto& words : Sentences(events)) {
        if (words[0] == "stage") {
            const bool begins = words[1] == "begins";
            for (const CustomEventType type : {CustomEventType::Stage_Start, CustomEventType::Start_Fight})
                if (begins) EventManager::DispatchSimpleEvent(type);
            // The state changes after the two start events but before Stage_Completed, so whoever
            // hears of the end already finds that there is no fight.
            field->curState = begins ? BattleState::Fighting : BattleState::NoFight;
            if (!begins) EventManager::DispatchSimpleEvent(CustomEventType::Stage_Completed);
            continue;
        }
        Fighter* who = FighterNamed(words[0]);
        const std::string& deed = words[1];
        // The amount is the last word: 5 in "enemy1 hits me 5" as well as in "friend1 healed 5".
        // For "enemy1 strikes me" atoi gives 0, where stoi would throw.
        const int amount = words.size() > 2 ? std::atoi(words.back().c_str()) : 0;
        if (deed == "dies") {
            who->BeenSeckill();
        } else if (deed == "healed") {
            who->BeenHealBySkill(who, 0, amount);
        } else if (deed == "casts") {
            EventManager::DispatchEvent(BaseEventBody(CustomEventType::Fighter_start_cast, who));
        } else if (deed == "strikes") {
            // Announces an attack without doing damage. A verb such as "hits" does the damage
            // without the announcement, so a full attack takes both.
            EventManager::DispatchEvent(
                BaseEventBody(CustomEventType::Fighter_normal_attack, who, FighterNamed(words[2])));
        } else {
            // Verbs not named here or above, such as "burns", count as magic damage.
            const HurtType type = deed == "hits"   ? HurtType::NormalAttackHurt
                                  : deed == "cuts" ? HurtType::PhysicalSkillHurt
                                                   : HurtType::MagicSkillHurt;
            FighterNamed(words[2])->BeenHurt(who, amount, false, false, type, "");
        }
        // Gives skills time to react before the next event. The stage events skip this.
        Frames(2);
    }
}

void SkillBattle::ExpectChanges(const std::string& changes) {
    std::map<std::string, double> healths;
    // Each fighter is expected to keep his health unless the text says otherwise, so damage to a
    // bystander fails the test without being mentioned.
    for (const auto& [name, fighter] : squad) healths[name] = 0;
    for (const auto& words : Sentences(changes)) {
        if (m_countBefore.contains(words[0])) {
            const auto now = words[0] == "enemies" ? field->enemyFighterList.size() : field->userFighterList.size();
            // "enemies -1" means one enemy fewer than at the last SaveState.
            EXPECT_EQ(static_cast<int>(now) - m_countBefore[words[0]], std::stoi(words[1])) << words[0];
            continue;
        }
        Fighter* who = FighterNamed(words[0]);
        if (words.size() > 2) {
            if (words[1] == "hp") {
                // Only noted here and compared at the end, together with the fighters that the
                // text leaves out. "enemy1 hp -40" is a difference from the recorded health, not
                // what is left.
                healths[words[0]] = std::stod(words[2]);
                continue;
            }
            const auto now = NumbersOf(who);
            ASSERT_TRUE(now.contains(words[1])) << words[1];
            // Attributes may be fractions and get a small tolerance, while health must match
            // exactly.
            EXPECT_NEAR(now.at(words[1]) - m_before[words[0]][words[1]], std::stod(words[2]), 0.01)
                << words[0] << " " << words[1];
            continue;
        }
        // All states are worked out before one is picked, also for a fighter who is dead. A frozen
        // fighter doesn't count as slowed, and "free" rules out stun, frost, silence, slowing and
        // a change of side together.
        const std::map<std::string, bool> states = {
            {"stunned", StateOf(who) == StateEnum::Stun},
            {"frozen", who->isFrozen},
            {"silenced", !who->canCastSkill()},
            {"slowed", who->view->motionSpeed < 1 && !who->isFrozen},
            {"dead", !who->IsSelfValid()},
            {"turned", who->curSide != who->initSide},
            {"taunted", who->target == me},
            {"free", who->IsSelfValid() && who->canCastSkill() && who->view->motionSpeed == 1 && !who->isFrozen &&
                         StateOf(who) != StateEnum::Stun && who->curSide == who->initSide},
        };
        ASSERT_TRUE(states.contains(words[1])) << words[1];
        EXPECT_TRUE(states.at(words[1])) << words[0] << " " << words[1];
        // A dead fighter has lost exactly the health he had: with hp=250 the expected change is
        // -250, whatever the size of the blow.
        if (words[1] == "dead") healths[words[0]] = -m_before[words[0]]["hp"];
    }
    for (const auto& [name, fighter] : squad)
        EXPECT_EQ(fighter->attribute->curHp - m_before[name]["hp"], healths[name]) << name << "'s health";
}

void SkillBattle::Play(const SkillCase& row) {
    SCOPED_TRACE("skill " + std::to_string(row.skill) + " with " + row.parameters + " on " + row.field);
    Set(row);
    Cast();
    if (!row.events.empty()) {
        // The events wait until the cast is well under way.
        Seconds(1.3f);
        Happen(row.events);
    }
    Seconds(row.seconds);
    ExpectChanges(row.changes);
    if (row.later == 0) return;
    Seconds(row.later);
    // Nothing is recorded again in between, so the later changes also count from the start of the
    // case and not from the first check.
    ExpectChanges(row.finally);
}
