#pragma once
#include <utility>

// Insertion sort. It is stable, and terminates with a deterministic result even if the comparison isn't a strict weak
// ordering, for example one with a tolerance.
template <class List, class Before>
void StableSort(List& list, Before comesBefore) {
    for (size_t i = 1; i < list.size(); ++i) {
        auto element = std::move(list[i]);
        size_t index = i;
        for (; index > 0 && comesBefore(element, list[index - 1]); --index) list[index] = std::move(list[index - 1]);
        list[index] = std::move(element);
    }
}
