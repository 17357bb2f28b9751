#pragma once

#include <any>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <utility>
#include <vector>

#include "platform/services/Clock.h"

// A dictionary with case-insensitive keys and values of any type. A value must be read with exactly the type that was
// stored; only enumerations can be read as int. Reading a missing number, flag or date throws a std::logic_error; a
// missing text, list, map or record reads as an empty one.
//
//     Net::Send(ActionType::MinePageInfo, {this, &MineCityInfo::OnPage},
//               ActionParam().Short("cityId", id).Short("page", page), true);
class ActionParam {
public:
    ActionParam() = default;
    // Creates a single value without a key, to which no others can be added.
    template <class T>
    requires(!std::is_base_of_v<ActionParam, T>) explicit ActionParam(T value) : m_singleValue(std::move(value)) {}

    // Setters for the fields of a request.
    ActionParam& Int(std::string_view key, int value) { return Set(key, value); }
    ActionParam& Short(std::string_view key, int value) { return Set(key, static_cast<int16_t>(value)); }
    ActionParam& Byte(std::string_view key, int value) { return Set(key, static_cast<uint8_t>(value)); }
    ActionParam& Text(std::string_view key, std::string value) { return Set(key, std::move(value)); }

    // Getters for the fields of a reply.
    int Int(std::string_view key) const { return Get<int>(key); }
    int16_t Short(std::string_view key) const { return Get<int16_t>(key); }
    uint8_t Byte(std::string_view key) const { return Get<uint8_t>(key); }
    bool Bool(std::string_view key) const { return Get<bool>(key); }
    float Float(std::string_view key) const { return Get<float>(key); }
    DateTime Date(std::string_view key) const { return Get<DateTime>(key); }
    const std::string& Text(std::string_view key) const { return Get<std::string>(key); }
    template <class T>
    std::shared_ptr<T> Record(std::string_view key) const {
        return Get<std::shared_ptr<T>>(key);
    }

    // Setter for values of all other types: enumerations, lists, maps, records.
    template <class T>
    ActionParam& Set(std::string_view key, T value) {
        if (HasValue()) return *this;
        if constexpr (std::is_enum_v<T>)
            ValueSlot(key) = static_cast<int>(value);
        else
            ValueSlot(key) = std::move(value);
        return *this;
    }

    template <class T>
    using Read = std::conditional_t<std::is_scalar_v<T>, T, const T&>;

    template <class T>
    Read<T> Get(std::string_view key) const {
        if constexpr (std::is_enum_v<T>) {
            return static_cast<T>(Get<int>(key));
        } else {
            const std::any* value = Find(key);
            if (const T* found = std::any_cast<T>(value)) return *found;
            if constexpr (HasEmptyDefault<T>) {
                static const T none{};
                if (!value) return none;
            }
            Fail(key, value, typeid(T));
        }
    }

    bool Has(std::string_view key) const { return Find(key) != nullptr; }
    // Calls func for each pair in insertion order until it returns false.
    void Foreach(const std::function<bool(const std::string& key, const std::any& value)>& func) const;

    bool HasValue() const { return m_singleValue.has_value(); }
    template <class T>
    const T& GetValue() const {
        if (const T* value = std::any_cast<T>(&m_singleValue)) return *value;
        Fail("", &m_singleValue, typeid(T));
    }
    template <class T>
    void SetValue(T value) {
        m_singleValue = std::move(value);
    }

private:
    template <class T>
    static constexpr bool HasEmptyDefault = requires(const T& value) {
        value.empty();
    }
    || requires(const T& value) { value.use_count(); };

    const std::any* Find(std::string_view key) const;
    std::any& ValueSlot(std::string_view key);
    [[noreturn]] static void Fail(std::string_view key, const std::any* value, const std::type_info& requestedType);

    std::vector<std::pair<std::string, std::any>> m_fields;
    std::any m_singleValue;
};
