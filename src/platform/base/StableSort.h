#pragma once
#include <utility>

// Insertion sort. It is stable, and terminates with a deterministic result even if the comparison isn't a strict weak
// ordering, for example one with a tolerance.
template <class List, class Before>
void StableSort(List& list, Before before) {
    for (size_t i = 1; i < list.size(); ++i) {
        auto element = std::move(list[i]);
        size_t place = i;
        for (; place > 0 && before(element, list[place - 1]); --place) list[place] = std::move(list[place - 1]);
        list[place] = std::move(element);
    }
}
