#pragma once
#include <utility>

// Sorts by insertion: equal elements keep their order, and an order that contradicts itself (a comparison with a
// tolerance) still ends, always with the same result.
template <class List, class Before>
void StableSort(List& list, Before before) {
    for (size_t i = 1; i < list.size(); ++i) {
        auto element = std::move(list[i]);
        size_t place = i;
        for (; place > 0 && before(element, list[place - 1]); --place) list[place] = std::move(list[place - 1]);
        list[place] = std::move(element);
    }
}
