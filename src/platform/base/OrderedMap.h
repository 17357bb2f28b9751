#pragma once
#include <functional>
#include <list>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <utility>

// A map that keeps the order of insertion. Values have stable addresses: a pointer returned by Find is valid until its
// key is removed. Iterators return pairs of key and value. Removing takes linear time.
template <class Key, class Value>
class OrderedMap {
    using Entries = std::list<std::pair<const Key, Value>>;
    // String keys can be looked up by string_view without a copy.
    using LookupKey = std::conditional_t<std::is_same_v<Key, std::string>, std::string_view, Key>;

public:
    using value_type = typename Entries::value_type;
    using iterator = typename Entries::iterator;
    using const_iterator = typename Entries::const_iterator;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<std::pair<const Key, Value>> entries) {
        for (const auto& [key, value] : entries) Add(key, value);
    }
    OrderedMap(const OrderedMap& other) {
        for (const auto& [key, value] : other) Add(key, value);
    }
    OrderedMap(OrderedMap&& other) noexcept { Swap(other); }
    OrderedMap& operator=(OrderedMap other) noexcept {
        Swap(other);
        return *this;
    }

    // Adds the value unless the key exists; returns whether it was added.
    bool Add(Key key, Value value) {
        if (m_index.contains(key)) return false;
        Append(std::move(key), std::move(value));
        return true;
    }

    // Replaces the value at its position, or appends a new one.
    void Set(Key key, Value value) {
        if (Value* old = Find(key))
            *old = std::move(value);
        else
            Append(std::move(key), std::move(value));
    }

    // Returns the value, after appending an empty one if the key is missing.
    Value& operator[](const Key& key) {
        Value* found = Find(key);
        return found ? *found : Append(key, Value());
    }

    Value* Find(const LookupKey& key) {
        auto found = m_index.find(key);
        return found == m_index.end() ? nullptr : &static_cast<value_type*>(found->second)->second;
    }
    const Value* Find(const LookupKey& key) const { return const_cast<OrderedMap*>(this)->Find(key); }
    bool Contains(const LookupKey& key) const { return m_index.contains(key); }

    bool Remove(const LookupKey& key) {
        const auto* value = Find(key);
        if (!value) return false;
        m_index.erase(key);
        auto entry = m_entries.begin();
        while (&entry->second != value) ++entry;
        m_entries.erase(entry);
        return true;
    }

    void Clear() {
        m_index.clear();
        m_entries.clear();
    }

    size_t size() const { return m_entries.size(); }
    bool empty() const { return m_entries.empty(); }
    iterator begin() { return m_entries.begin(); }
    iterator end() { return m_entries.end(); }
    const_iterator begin() const { return m_entries.begin(); }
    const_iterator end() const { return m_entries.end(); }

private:
    Value& Append(Key key, Value value) {
        m_entries.emplace_back(std::move(key), std::move(value));
        value_type& entry = m_entries.back();
        m_index.emplace(entry.first, &entry);
        return entry.second;
    }

    void Swap(OrderedMap& other) noexcept {
        m_entries.swap(other.m_entries);
        m_index.swap(other.m_index);
    }

    Entries m_entries;
    std::unordered_map<LookupKey, void*> m_index;  // the entry of each key; untyped, which reduces the compile time
};
