// Tests the text of requests and the binary format of replies, also of damaged ones.

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "battle/BattleResult.h"
#include "net/ActionParam.h"
#include "net/DESAlgorithmNew.h"
#include "net/NetReader.h"
#include "net/NetWriter.h"
#include "net/Wire.h"
#include "platform/base/Log.h"

using testing::HasSubstr;
using testing::StartsWith;

TEST(Request, RequestBodyIsSignedOnceAndEscapedTwice) {
    // The writer's state is shared by all tests of the program, so address, user and session are
    // set before the text is compared. The message id is taken from the writer instead of being
    // fixed.
    NetWriter::SetUrl("http://127.0.0.1/");
    NetWriter::setUserID(0);
    NetWriter::setSessionID("");
    const std::string start = "MsgId=" + std::to_string(NetWriter::MsgId()) + "&Sid=&Uid=0&St=";
    NetWriter::writeInt32("actionId", 1631);
    NetWriter::writeString("name", "刘 &=%*");
    NetWriter::writeString("none", "");
    NetWriter::writeWord("word", -1);
    const std::string text = start + "&actionId=1631&name=%e5%88%98+%26%3d%25*&none=&word=-1";
    const std::string sent = NetWriter::PostData();
    EXPECT_THAT(sent, StartsWith("d=MsgId%3d"));
    // The first escaping turns the space into + and & into %26. The second turns these into %2b
    // and %2526, while * stays as it is both times.
    EXPECT_THAT(sent, HasSubstr("name%3d%25e5%2588%2598%2b%2526%253d%2525*%26none"));
    EXPECT_THAT(Wire::Unescape(sent), StartsWith("d=" + text + "&sign="));
    // The 8 counts the characters of "d=" and "&sign=", the 32 those of the signature.
    EXPECT_EQ(Wire::Unescape(sent).size(), text.size() + 8 + 32);

    NetWriter::resetData();
    NetWriter::SetUrl("10.0.0.1:9001");  // an address without "http" uses TCP, where a request begins with its length
    const std::string frame = NetWriter::PostData();
    EXPECT_EQ(frame.substr(0, 4), Wire::Number(static_cast<int64_t>(frame.size()) - 4, 4));
    EXPECT_EQ(frame.substr(4, 3), "?d=");
    NetWriter::SetUrl("");
    // An empty address doesn't begin with "http" either and therefore counts as TCP.
    EXPECT_TRUE(NetWriter::IsSocket());
}

TEST(Request, PasswordsAreEncryptedWithTheKeyOfTheServer) {
    EXPECT_EQ(DESAlgorithmNew::EncodePwd("", "LordKey1"), "");
    const std::string one = DESAlgorithmNew::EncodePwd("abcd", "LordKey1");
    const std::string two = DESAlgorithmNew::EncodePwd("abcde", "LordKey1");
    EXPECT_EQ(one, "%AE%CA%1E%8A%10%F7%5C%81");
    // Four characters fill one block of eight bytes and the fifth starts another. The first block
    // stays the same, so the longer result begins with the shorter one.
    EXPECT_EQ(two, one + "q%B0%3C%7E%EA%90%B9%C1");
    EXPECT_EQ(DESAlgorithmNew::EncodePwd("abcd", "ab"),
              "%C8%D8%E0%1B%C1%0D%9D%A6");  // a key of less than 8 bytes is padded
    for (const char* password : {"abcd", "abcde", "密码 123"})
        EXPECT_EQ(DESAlgorithmNew::DecodePwd(DESAlgorithmNew::EncodePwd(password, "LordKey1"), "LordKey1"), password);
}

TEST(Parameters, RequestParametersKeepTheirTypes) {
    const ActionParam bag = ActionParam().Short("Status", 5).Set("result", BattleResult::Lose);
    // Names are compared without regard to case: "Status" is found as "status".
    EXPECT_EQ(bag.Short("status"), 5);
    // A value is read back only as the type it was set with: a Short isn't widened to an Int. An
    // enum is the exception and can also be read as its number.
    EXPECT_THROW(bag.Int("status"), std::logic_error);
    EXPECT_EQ(bag.Int("result"), 1);
    EXPECT_EQ(bag.Get<BattleResult>("result"), BattleResult::Lose);
    EXPECT_THROW(bag.Int("nothing"), std::logic_error);
    // A missing text is empty, whereas a missing number throws.
    EXPECT_EQ(bag.Text("nothing"), "");

    ActionParam single(std::vector<int>{7});
    // A bag made from a single value ignores named fields, so this call has no effect.
    single.Int("status", 1);
    EXPECT_FALSE(single.Has("status"));
    EXPECT_EQ(single.GetValue<std::vector<int>>(), std::vector<int>{7});
}

TEST(Reply, ReplyWithAnInvalidHeaderIsRejected) {
    NetReader reader;
    const std::string reply = Wire::Reply(7, 3, "金币不足", 1114, "body");
    ASSERT_TRUE(reader.pushNetStream(reply));
    EXPECT_FALSE(reader.Success());
    EXPECT_EQ(reader.StatusCode(), 7);
    EXPECT_EQ(reader.RmId(), 3);
    EXPECT_EQ(reader.Description(), "金币不足");
    EXPECT_EQ(reader.ActionId(), 1114);
    EXPECT_EQ(reader.StrTime(), "12:00");
    // The lowest byte comes first: 'b' is 0x62 and ends up last in the number.
    EXPECT_EQ(reader.getInt(), 0x79646F62);

    std::string tooLong = reply;
    // Three numbers of four bytes come before the length of the description, which puts it at
    // offset 12.
    tooLong[12] = 100;  // the length of the reply's description is too large
    for (const std::string& broken : {std::string(), std::string("abc"), reply + "x", reply.substr(0, 20), tooLong}) {
        EXPECT_FALSE(reader.pushNetStream(broken));
        EXPECT_FALSE(reader.Success());
        // The same reader has just accepted a good reply, so the code 10000 also shows that its
        // old status 7 doesn't survive a rejected one.
        EXPECT_EQ(reader.StatusCode(), 10000);
    }
}

TEST(Reply, ReadingStopsAtTheEndOfAReplyRecord) {
    NetReader reader;
    const auto read = [&](const std::string& body) { reader.SetBuffer(body); };
    const auto number = [](int value) { return Wire::Number(value, 4); };

    // A record's length includes its own four bytes: 8 covers the length and the 5, and the 6 lies
    // outside.
    read(number(8) + number(5) + number(6));
    EXPECT_TRUE(reader.recordBegin());
    EXPECT_EQ(reader.getInt(), 5);
    EXPECT_EQ(reader.getInt(), 0);  // the record has ended: the 6 after it must not be read
    EXPECT_EQ(reader.getByte(), 0);
    reader.recordEnd();
    EXPECT_EQ(reader.getInt(), 6);

    // An inner record whose length exceeds the outer record.
    read(number(12) + number(1000) + number(5) + number(6));
    // The outer 12 bytes hold two lengths and the 5. The inner record claims 1000 bytes but is cut
    // off at the end of the outer one, so the 6 can't be read until both are closed.
    reader.recordBegin();
    reader.recordBegin();
    EXPECT_EQ(reader.getInt(), 5);
    EXPECT_EQ(reader.getInt(), 0);
    reader.recordEnd();
    reader.recordEnd();
    EXPECT_EQ(reader.getInt(), 6);

    // A record too short for the length of an inner record: the first recordEnd must close the inner one, not the outer
    // one.
    read(number(10) + number(5) + "xx" + number(6));
    // The 10 bytes are the length, the 5 and "xx". Two bytes can't hold another length, so the
    // inner recordBegin returns false, yet it still needs its own recordEnd.
    reader.recordBegin();
    EXPECT_EQ(reader.getInt(), 5);
    EXPECT_FALSE(reader.recordBegin());
    reader.recordEnd();
    EXPECT_EQ(reader.getInt(), 0);
    reader.recordEnd();
    EXPECT_EQ(reader.getInt(), 6);

    // A negative length opens an empty record, and reading goes on right behind the length.
    read(number(-5) + number(6));
    EXPECT_FALSE(reader.recordBegin());
    reader.recordEnd();
    EXPECT_EQ(reader.getInt(), 6);

    read("abc");
    // A number that doesn't fit gives 0 and consumes nothing, so the next getByte still finds the
    // 'a'.
    EXPECT_EQ(reader.getInt(), 0);
    EXPECT_TRUE(Log::Contains("长度越界 NetReader: getInt"));
    EXPECT_EQ(reader.getByte(), 'a');
    EXPECT_FALSE(reader.getDateTime().IsSet());
    for (const int length : {1000, -1}) {
        read(number(length) + "text");
        EXPECT_EQ(reader.readString(), "");
    }

    int items = 0;
    // The count promises two billion items, so the loop must stop at the end of the data and not
    // at the count.
    read(number(2'000'000'000) + number(5) + number(6) + "x");
    reader.Items([&] {
        reader.getInt();
        ++items;
    });
    EXPECT_EQ(items, 3);  // reading stops at the third item, which has only one byte left
}
