/*
 * Checks how MessageFrames turns messages into frames and back, with and without a cipher. A frame
 * is a four-byte length followed by a MessagePack pair of header and body; recorded messages come
 * without the length. The fixture's Pack and Text use one fixed Battle, so a message that lost its
 * owner or cards on the way is noticed along with a wrong text.
 */
#include <gtest/gtest.h>

#include "TestMessages.h"
#include "net/action/MessageFrames.h"
#include "tests/LogCapture.h"

using namespace Pelmo;
using namespace std::literals;
using Step = MessageFrames::Step;

namespace {

// Puts the length in front, lowest byte first: a body of 6 bytes begins with 06 00 00 00. The body
// itself may be nonsense.
std::string Frame(std::string_view body) {
  std::string frame(4, '\0');
  for (int i = 0; i < 4; i++) frame[i] = char(body.size() >> 8 * i);
  return frame.append(body);
}

struct Frames : testing::Test {
  std::string Pack(MessageFrames& sender, const std::string& text) {
    TestMsgPackGen::Battle battle;
    battle.text = text;
    battle.cards = {1, -2, 300000};
    return std::string(sender.Pack({.owner_type = PacketOwnerType::Object, .owner_id = 70000}, battle));
  }
  // The text of the message; the rest of it must have arrived too.
  std::string Text(const Step& step) {
    EXPECT_EQ(step.outcome, Step::Message);
    // A failed EXPECT_EQ doesn't leave the function, so this return keeps the code below from
    // using data that isn't there.
    if (step.outcome != Step::Message) return "no message";
    EXPECT_EQ(step.header.index, TestMsgPackGen::Battle::INDEX);
    EXPECT_EQ(step.header.owner_type, PacketOwnerType::Object);
    EXPECT_EQ(step.header.owner_id, 70000);
    auto& battle = static_cast<TestMsgPackGen::Battle&>(*step.data);
    EXPECT_EQ(battle.cards, (std::vector<int32_t>{1, -2, 300000}));
    std::string text = battle.text;
    return text;
  }

  MessageFrames frames{testCatalogue};
  engine::LogCapture log;
};

} // namespace

TEST_F(Frames, AreWhatTheServerExpects) {
  const CommonMsgPackGen::Ping ping;
  // 92 opens the pair, 93 0A 00 00 is the header with index 10 and owner 0 of type 0, and 90 is
  // the empty body.
  EXPECT_EQ(frames.Pack({}, ping), "\x06\0\0\0\x92\x93\x0A\0\0\x90"sv);

  frames.crypt = std::make_shared<MsgPackAESCrypt>("key");
  const std::string enciphered(frames.Pack({}, ping)); // 6 + 28 bytes: the 16-bit form
  // DA is followed by its length with the high byte first, 0x0022 = 34. The frame's own length
  // counts these three bytes too: 3 + 34 = 37 = 0x25.
  EXPECT_EQ(enciphered.substr(0, 7), "\x25\0\0\0\xDA\0\x22"sv);
  EXPECT_EQ(enciphered.size(), 4 + 3 + 34u);
}

TEST_F(Frames, BringMessagesAcross) {
  for (const char* key : {"", "room key"}) {
    MessageFrames server(testCatalogue);
    frames.crypt = std::make_shared<MsgPackAESCrypt>(key);
    server.crypt = std::make_shared<MsgPackAESCrypt>(key);
    // Longer than 65535 bytes, so its length needs MessagePack's 32-bit form.
    const std::string long_(100000, 'x');
    const std::string both = Pack(server, "first") + Pack(server, long_);
    Step first = frames.Unpack(both, true);
    EXPECT_EQ(Text(first), "first");
    EXPECT_EQ(Text(frames.Unpack(std::string_view(both).substr(first.length), true)), long_);
    // Any cut before the frame's last byte, even inside the length, must mean waiting for more.
    for (size_t size = 0; size < first.length; size++) {
      EXPECT_EQ(frames.Unpack(std::string_view(both).substr(0, size), true).outcome, Step::Incomplete) << size;
    }

    // Recorded messages have no lengths between them.
    const std::string recorded = both.substr(4, first.length - 4) + both.substr(first.length + 4);
    EXPECT_EQ(Text(frames.Unpack(recorded, false)), "first");
    // Without its four length bytes the first message ends at first.length - 4, where the second
    // begins.
    EXPECT_EQ(Text(frames.Unpack(std::string_view(recorded).substr(first.length - 4), false)), long_);
    EXPECT_EQ(frames.Unpack(std::string_view(recorded).substr(0, 9), false).outcome, Step::Incomplete);
  }
}

TEST_F(Frames, OddOnesNeverShiftTheNext) {
  const std::string ping = "\x92\x93\x0A\0\0\x90"s;
  const std::pair<const char*, std::string> cases[] = {
      {"nothing", ""},
      {"no MessagePack", "\xC1\xC1"},
      {"another value", "\x2A"},
      {"an unknown message", "\x92\x93\x2A\0\0\x90"s},
      {"a message that ends too early", ping.substr(0, 5)},
      {"more than a message", ping + "\x90"},
      {"a text for a record", "\x92\x93\x0A\0\0\xA1x"s},
      {"a list that can't be", "\x92\x93\x66\0\0\x92\xA0\xDD\xFF\xFF\xFF\xFF"s},
      {"a deep nest", "\x92" + std::string(100000, '\x91')},
  };
  for (const auto& [name, body] : cases) {
    // A good Ping follows each bad frame: the step may cover the bad one only, or the Ping would
    // be lost.
    const Step step = frames.Unpack(Frame(body) + Frame(ping), true);
    EXPECT_EQ(step.outcome, Step::Failed) << name;
    EXPECT_EQ(step.length, 4 + body.size()) << name;
  }
  // The bytes mean 0x01000001, over 16 million. Waiting for so many would block the connection, so
  // this fails with only the length there.
  EXPECT_EQ(frames.Unpack("\x01\0\0\x01"sv, true).outcome, Step::Failed) << "more than any message has";
  // Records taken from the pool for a failed message must have gone back.
  EXPECT_EQ(TestMsgPackGen::Battle::GetInfo().useCount, 0);
}

TEST_F(Frames, AreNotWhatAnotherKeyEnciphered) {
  MessageFrames stranger(testCatalogue);
  stranger.crypt = std::make_shared<MsgPackAESCrypt>("other");
  frames.crypt = std::make_shared<MsgPackAESCrypt>("key");
  const std::string frame = Pack(stranger, "secret");
  const Step step = frames.Unpack(frame, true);
  EXPECT_EQ(step.outcome, Step::Failed);
  EXPECT_EQ(step.length, frame.size());

  MessageFrames plain(testCatalogue);
  EXPECT_EQ(frames.Unpack(Pack(plain, "plain"), true).outcome, Step::Failed);
}

TEST(MessageCatalogue, RefusesTwoMessagesWithOneIndex) {
  EXPECT_THROW(MessageCatalogue({CommonMessages, TestMessages, CommonMessages}), std::logic_error);
}
