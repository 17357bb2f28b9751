/*
 * Checks that a value put into a ProtoObject is equal after it is written to bytes and read back,
 * and that large messages are compressed on the way. The second test uses Packed to build messages
 * of an exact size on both sides of the limit.
 */
#include <gtest/gtest.h>

#include "instruct_net/serialization/ProtoBufUtils.h"
#include "instruct_net/serialization/ProtoObject.h"

namespace {

enum class Colour { Red = 7 };

std::string Packed(size_t length) {  // serializes an object whose message has this size in bytes
    ProtoObject object;
    // The three bytes left out are the field's one-byte tag and its two-byte length, so this holds
    // for texts of 128 to 16383 bytes: a length of 10241 gives a text of 10238.
    object.SetValue(std::string(length - 3, 'x'));
    EXPECT_EQ(object.slots.ByteSizeLong(), length);
    return ProtoBufUtils::ProtobufSerialize(object.slots);
}

}  // namespace

TEST(ProtoObjectTest, EveryValueTypeSurvivesSerialization) {
    const ProtoObject::Any values[] = {std::monostate(),
                                       uint8_t{200},
                                       true,
                                       int16_t{-3},
                                       -70000,
                                       int64_t{1} << 40,
                                       1.5f,
                                       Decimal{"0.10"},
                                       2.25,
                                       u'字',
                                       std::string("刘备"),
                                       DateTime{86400},
                                       ProtoObject::Bytes{0, 255},
                                       std::u32string(U"曹操")};
    for (const ProtoObject::Any& value : values) {
        const std::string bytes = ProtoBufUtils::ProtobufSerialize(ProtoObject(value).slots);
        ProtoObject read;
        read.slots = ProtoBufUtils::ProtobufDeserialize<ProtoObjectSlots>(bytes);
        EXPECT_TRUE(read.Value() == value) << "kind " << value.index();
    }
    ProtoObject several;
    several.SetValue(5);
    several.SetValue(std::string("abc"));
    EXPECT_TRUE(several.Value() == ProtoObject::Any(5));  // a number takes precedence over a string set later
    ProtoObject colour;
    colour.SetValue(Colour::Red);
    EXPECT_EQ(colour.ToString(), "7");
}

TEST(ProtoBufUtilsTest, MessagesAboveTenKilobytesAreCompressed) {
    EXPECT_FALSE(ProtoBufUtils::IsCompressed(Packed(10240)));
    const std::string packed = Packed(10241);
    // The view needs an explicit length because the literal begins with a zero byte, which would
    // otherwise end it at once.
    EXPECT_TRUE(packed.starts_with(std::string_view("\0\0\0\0\x1F\x8B", 6)));
    EXPECT_TRUE(ProtoBufUtils::IsCompressed(packed));
    EXPECT_EQ(ProtoBufUtils::ProtobufDeserialize<ProtoObjectSlots>(packed).text_value().size(), 10238u);
    // A compressed message cut to 13 bytes no longer counts as compressed, and reading one cut to
    // 20 bytes throws.
    EXPECT_FALSE(ProtoBufUtils::IsCompressed(packed.substr(0, 13)));
    EXPECT_ANY_THROW(ProtoBufUtils::ProtobufDeserialize<ProtoObjectSlots>(packed.substr(0, 20)));
    // The low three bits of this byte are 7, a wire type that protobuf doesn't define.
    EXPECT_ANY_THROW(ProtoBufUtils::ProtobufDeserialize<ProtoObjectSlots>("\x07"));
}
