/*
 * Placeholder returns the size of a vector that nothing here fills, which is 0.
 */
#include <vector>
static std::vector<int> unused_placeholder; int Placeholder() { return int(unused_placeholder.size()); }
