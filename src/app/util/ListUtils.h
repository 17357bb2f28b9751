/*
 * Generic helpers that work on the caller's containers in one pass, without state of their own.
 * Some change a container passed by reference, others return a new value and leave their arguments
 * alone.
 */
#pragma once
#include <algorithm>
#include <string>
#include <vector>

#include "platform/base/Format.h"

struct ListUtils {
    // Removes the first element that matches; returns false if there is none.
    template <class List, class Match>
    static bool RemoveFirstMatch(List& targetList, Match match) {
        const auto found = std::find_if(targetList.begin(), targetList.end(), match);
        if (found == targetList.end()) return false;
        targetList.erase(found);
        return true;
    }
};

struct ArrayUtils {
    template <class T>
    static std::vector<T> Merge(std::vector<T> a1, const std::vector<T>& a2) {
        // a1 is the function's own copy, so the caller's vectors stay unchanged.
        a1.insert(a1.end(), a2.begin(), a2.end());
        return a1;
    }
    template <class T>
    static std::string Join(const std::vector<T>& a, std::string_view splite) {
        std::string text;
        // The first element gets no separator before it: {1, 2, 3} with "," gives "1,2,3", and an
        // empty vector gives an empty text.
        for (size_t i = 0; i < a.size(); ++i) text += Format(i == 0 ? "{1}" : "{0}{1}", splite, a[i]);
        return text;
    }
};

struct TemplateTools {
    template <class T>
    static void CloneList(const std::vector<T>& src, std::vector<T>& dest) {
        dest = src;
    }
    template <class T>
    static void MergeList(const std::vector<T>& src, std::vector<T>& dest) {
        // Unlike CloneList, this keeps the old elements of dest. src must be another vector,
        // because insert doesn't accept iterators into its own vector.
        dest.insert(dest.end(), src.begin(), src.end());
    }
    template <class Map, class Action>
    static void ForEachKeyInDic_Do(const Map& dic, Action action) {
        for (const auto& [key, value] : dic) action(key);
    }
    template <class Map, class Action>
    static void ForEachValueInDic_Do(const Map& dic, Action action) {
        for (const auto& [key, value] : dic) action(value);
    }
    template <class List, class Action>
    static void ForEachValueInList_Do(const List& list, Action action) {
        for (const auto& value : list) action(value);
    }
};
