/*
 * Stores the fields as a list of pairs in insertion order and searches it from the front for each
 * access. Reads and writes both reach a field through Find, so they follow the same rule for equal
 * keys. A read that can't be served ends in Fail, which names the key and the types involved.
 */
#include "net/ActionParam.h"

#include <cxxabi.h>

#include <algorithm>
#include <cstdlib>
#include <stdexcept>

#include "platform/base/Format.h"

static bool IsSameKey(std::string_view one, std::string_view other) {
    auto toLower = [](char letter) { return letter >= 'A' && letter <= 'Z' ? letter + ('a' - 'A') : letter; };
    return std::equal(one.begin(), one.end(), other.begin(), other.end(),
                      [toLower](char a, char b) { return toLower(a) == toLower(b); });
}

static std::string DemangledName(const std::type_info& type) {
    // The demangler allocates its result with malloc, hence the release by free. It returns null
    // on failure, and the raw name is used then.
    std::unique_ptr<char, decltype(&std::free)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr),
                                                     &std::free);
    return name ? name.get() : type.name();
}

const std::any* ActionParam::Find(std::string_view key) const {
    for (const auto& [name, value] : m_fields) {
        if (IsSameKey(name, key)) return &value;
    }
    return nullptr;
}

std::any& ActionParam::ValueSlot(std::string_view key) {
    // An existing key keeps its position and its first spelling; only the value is replaced.
    if (const std::any* found = Find(key)) return const_cast<std::any&>(*found);
    return m_fields.emplace_back(key, std::any()).second;
}

void ActionParam::Foreach(const std::function<bool(const std::string& key, const std::any& value)>& func) const {
    std::ranges::all_of(m_fields, [&](const auto& pair) { return func(pair.first, pair.second); });
}

void ActionParam::Fail(std::string_view key, const std::any* value, const std::type_info& requestedType) {
    throw std::logic_error(
        value ? Format("\"{0}\" is {1}, not {2}", key, DemangledName(value->type()), DemangledName(requestedType))
              : Format("\"{0}\" is missing ({1})", key, DemangledName(requestedType)));
}
