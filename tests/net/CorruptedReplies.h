#pragma once
#include <functional>
#include <string>
#include <vector>

// Damaged replies for fuzz tests: truncated, with wrong counts, or with parts in the wrong place. A message must
// survive reading them. The environment variable NET_FUZZ_SECONDS sets how long a test runs, and makes it use another
// random seed each time.
struct CorruptedReply {
    int id = 0;
    std::string body;
};
// Damages randomly chosen replies and passes them to `take` until the time is over. The flag passed with a reply is
// random: true for one in eight.
void CorruptReplies(const std::vector<CorruptedReply>& replies,
                    const std::function<void(const CorruptedReply&, bool)>& take);
