#include "net/ActionParam.h"

#include <cxxabi.h>

#include <algorithm>
#include <cstdlib>
#include <stdexcept>

#include "platform/base/Format.h"

static bool SameKey(std::string_view one, std::string_view other) {
    auto lower = [](char letter) { return letter >= 'A' && letter <= 'Z' ? letter + ('a' - 'A') : letter; };
    return std::equal(one.begin(), one.end(), other.begin(), other.end(),
                      [lower](char a, char b) { return lower(a) == lower(b); });
}

static std::string Name(const std::type_info& type) {
    std::unique_ptr<char, decltype(&std::free)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr),
                                                     &std::free);
    return name ? name.get() : type.name();
}

const std::any* ActionParam::Find(std::string_view key) const {
    for (const auto& [name, value] : m_values) {
        if (SameKey(name, key)) return &value;
    }
    return nullptr;
}

std::any& ActionParam::Place(std::string_view key) {
    if (const std::any* found = Find(key)) return const_cast<std::any&>(*found);
    return m_values.emplace_back(key, std::any()).second;
}

void ActionParam::Foreach(const std::function<bool(const std::string& key, const std::any& value)>& func) const {
    std::ranges::all_of(m_values, [&](const auto& pair) { return func(pair.first, pair.second); });
}

void ActionParam::Fail(std::string_view key, const std::any* value, const std::type_info& wanted) {
    throw std::runtime_error(value ? Format("\"{0}\" is {1}, not {2}", key, Name(value->type()), Name(wanted))
                                   : Format("\"{0}\" is missing ({1})", key, Name(wanted)));
}
