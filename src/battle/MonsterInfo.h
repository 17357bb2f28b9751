#pragma once

// An enemy as his id alone tells: who he is, and how far he has grown.
struct MonsterInfo {
    int id = 0;
    int typeID = 1;  // of the hero's row
    int star = 1;
    int level = 1;
    int skillLv = 1;
    int stage = 1;

    static const MonsterInfo& GetMonsterInfo(int monsterId);  // for any id; one that tells nothing is at the beginning
};
