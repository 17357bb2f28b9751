/*
 * Copies a randomly drawn reply, applies one to four random edits to its body and hands it to the
 * callback, again and again until the time is over. Without NET_FUZZ_SECONDS the seed is 1, so the
 * edits come in the same order on each run; otherwise the printed seed tells the runs apart.
 * `replies` must not be empty, because an index into it is drawn in each round.
 */
#include "net/CorruptedReplies.h"

#include <gtest/gtest.h>

#include <chrono>
#include <cstdlib>
#include <iostream>
#include <random>

#include "net/Wire.h"
#include "platform/base/Log.h"

void CorruptReplies(const std::vector<CorruptedReply>& replies,
                    const std::function<void(const CorruptedReply&, bool)>& take) {
    const char* seconds = std::getenv("NET_FUZZ_SECONDS");
    const auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(seconds ? std::stod(seconds) : 1);
    const unsigned seed = seconds ? std::random_device()() : 1;
    std::cout << "seed " << seed << std::endl;
    std::mt19937 random(seed);
    // Gives 0 for a count of 0, so a body that was cut to nothing still gets the valid offset 0.
    const auto below = [&](size_t count) { return random() % std::max<size_t>(count, 1); };

    Log::SetPrintsToTerminal(false);
    size_t count = 0;
    for (; std::chrono::steady_clock::now() < end; ++count) {
        CorruptedReply reply = replies[below(replies.size())];
        std::string& body = reply.body;
        for (size_t changes = 1 + below(4); changes > 0; --changes) {
            const size_t offset = below(body.size());
            switch (below(4)) {
                case 0: body.resize(offset); break;
                case 1: body.insert(offset, body.substr(below(body.size()), below(40))); break;
                case 2: body.erase(offset, below(8)); break;
                default: {
                    static constexpr int telling[] = {0, 1, 2, 5, 21, 111, 1000, 0x7FFFFFFF, -1, -0x7FFFFFFF - 1};
                    const int value = below(2) ? telling[below(std::size(telling))] : static_cast<int>(random());
                    const std::string bytes = Wire::Number(value, 1 << below(3));
                    // Near the end this lengthens the body, as replace() limits what it removes
                    // but inserts all the bytes.
                    body.replace(offset, bytes.size(), bytes);
                }
            }
        }
        take(reply, !below(8));
    }
    Log::SetPrintsToTerminal(true);
    EXPECT_GT(count, replies.size());
}
