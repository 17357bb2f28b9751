#pragma once

#include <string>
#include <vector>

// Plays the game as a player would, without a display, and leaves a picture of what it passes. What it does stands in
// text files, one step a line, played in the order of their names:
//
//     wait 登录                  until this can be seen
//     gone 加载中                 until it can't be seen any more
//     tap 登录                   as soon as it can be tapped
//     type 请输入账号 player     into a text input
//     scene MainCity             until this scene is loaded
//     follow guideLight          taps where it stands, as long as it keeps appearing
//     until 胜利 nextBtn skill    taps whichever of these names can be tapped, again and again, until it is seen
//     hold BattleAwardItem       presses it, until
//     release
//     back                       the back key
//     seconds 2                  lets the game go on
//     picture login              saves NN-login.png
//
// Words are what is read on the screen, or an object's name. A step has 20 seconds; "within 90 wait 胜利" gives it
// more. "maybe tap 跳过" does so only if that can be done within a second, "within 5 maybe tap 跳过" within five. "#"
// begins a remark.
class Tour {
public:
    Tour(std::string steps, std::string pictures);  // two folders
    int Play();                                     // the program's exit code

private:
    bool PlayFile(const std::string& file);
    bool PlayStep(std::string step);
    bool Try(const std::string& what, const std::string& words);
    bool Follow(const std::string& words);
    bool Until(std::string names, float patience);
    void Run(float seconds);
    void SavePicture(const std::string& name);

    std::string m_steps;
    std::string m_pictures;
    int m_count = 0;  // of the pictures
};
