#pragma once

// An enemy whose type and level are coded into his id.
struct MonsterInfo {
    int id = 0;
    int typeID = 1;  // type id of the hero that the enemy is a copy of
    int star = 1;
    int level = 1;
    int skillLv = 1;
    int stage = 1;

    static const MonsterInfo& GetMonsterInfo(int monsterId);  // returns the default values for an invalid id
};
