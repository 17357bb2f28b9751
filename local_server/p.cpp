/*
 * Holds an empty file-local vector whose size, 0, Placeholder2 returns.
 */
#include <vector>
static std::vector<int> unused_placeholder; int Placeholder2() { return int(unused_placeholder.size()); }
