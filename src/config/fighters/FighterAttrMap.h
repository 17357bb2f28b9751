#pragma once
#include <cstddef>
#include <initializer_list>
#include <utility>
#include <vector>

enum class FighterAttrEnum {
    Hp = 1,
    Power_physical = 2,
    Armor_physical = 3,
    Crit_physical = 4,
    Resistance_physical = 5,
    Chuantou_physical = 6,
    Power_magical = 7,
    Armor_magical = 8,
    Crit_magical = 9,
    Resistance_magical = 10,
    Chuantou_magical = 11,
    Dodge = 12,
    Suck_blood = 13,
    HpRecovery_changeStage = 14,
    Skill_CD_Reduce = 15,
    Init_mana = 16,
    Mana_changeStageRecovery = 17,
    HealMulty = 18,
    AttackInterval = 19,
    MaxHp = 20,
};

// A small ordered map of attributes. It has at most twenty entries, for which a linear search is faster than a tree or
// a hash table.
class FighterAttrMap {
    using Entries = std::vector<std::pair<FighterAttrEnum, float>>;

public:
    FighterAttrMap() = default;
    FighterAttrMap(std::initializer_list<std::pair<FighterAttrEnum, float>> entries) : m_entries(entries) {}

    const float* Find(FighterAttrEnum type) const {
        for (const auto& entry : m_entries)
            if (entry.first == type) return &entry.second;
        return nullptr;
    }
    bool Contains(FighterAttrEnum type) const { return Find(type) != nullptr; }
    float Get(FighterAttrEnum type) const {  // 0 if there is no entry
        const float* value = Find(type);
        return value ? *value : 0;
    }
    // Returns the value, after adding the attribute with 0 if there is no entry.
    float& operator[](FighterAttrEnum type) {
        if (const float* value = Find(type)) return const_cast<float&>(*value);
        return m_entries.emplace_back(type, 0.0f).second;
    }

    size_t size() const { return m_entries.size(); }
    bool empty() const { return m_entries.empty(); }
    void Clear() { m_entries.clear(); }
    Entries::const_iterator begin() const { return m_entries.begin(); }
    Entries::const_iterator end() const { return m_entries.end(); }
    bool operator==(const FighterAttrMap&) const = default;

private:
    Entries m_entries;
};
