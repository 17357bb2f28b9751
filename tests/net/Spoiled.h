#pragma once
#include <functional>
#include <string>
#include <vector>

// Replies as no sound server sends them: cut short, with wrong counts, with pieces in the wrong place. Whatever comes,
// a message must get through it. NET_FUZZ_SECONDS lets this go on for longer, each time with other replies.
struct Spoiled {
    int id = 0;
    std::string body;
};
// Takes one of the replies again and again and spoils it. The flag is chance's, for what can be done in two ways.
void Spoil(const std::vector<Spoiled>& replies, const std::function<void(const Spoiled&, bool)>& take);
