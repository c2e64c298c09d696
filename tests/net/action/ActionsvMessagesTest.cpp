/*
 * Checks the catalogue of action server messages against their wire form. One test creates a
 * record for each index in a range and looks at its line and attribute, one compares packed bytes
 * with MessagePack written by hand, and one packs, unpacks and packs again.
 */
#include <gtest/gtest.h>

#include "net/action/messages/ActionsvMessages.h"
#include "net/action/messages/ActionsvPlayerMsgPackGen.h"
#include "net/action/messages/ActionsvReproduceMsgPackGen.h"

using namespace std::literals;

namespace {

std::string Bytes(const Pelmo::IPacketData& data) {
  std::string bytes;
  engine::MessagePackWriter writer(bytes);
  data.PackToMessage(writer);
  return bytes;
}

} // namespace

TEST(ActionsvMessages, HaveTheirIndices) {
  int count = 0;
  // Walks the gaps as well: an index without a message gives null and is skipped, so the count
  // below notices a message that was added or lost.
  for (uint32_t index = 0; index <= 13001; index++) {
    const Pelmo::PacketDataPtr data = AllActionsvMessages().CreateData(index);
    if (!data) continue;
    EXPECT_EQ(data->Index(), index);
    // 7110 is the one index from 7100 on that is not a battle message.
    const bool isBattle = index >= 7100 && index != 7110;
    EXPECT_EQ(data->packetLine() == PacketLine::Battle, isBattle) << index;
    EXPECT_EQ(data->packetAttr() == PacketAttr::Instant, isBattle) << index;
    count++;
  }
  EXPECT_EQ(count, 150);
  for (uint32_t unknown : {6, 14, 107, 10005, 11004, 12031}) {
    EXPECT_EQ(AllActionsvMessages().CreateData(unknown), nullptr);
  }
}

TEST(ActionsvMessages, AreArraysOfTheirFields) {
  EXPECT_EQ(engine::ToMessagePack(CommonMsgPackGen::Header{12, PacketOwnerType::Server, 1}), "\x93\x0C\x00\x01"s);
  EXPECT_EQ(engine::ToMessagePack(CommonMsgPackGen::Replay()), "\x93\x90\x90\x90");
  EXPECT_EQ(Bytes(ActionsvPlayerMsgPackGen::FinishComeback()), "\x90");
  const std::string assistCard = engine::ToMessagePack(ActionsvAssistCardMsgPackGen::AssistCard());
  EXPECT_EQ(assistCard.substr(assistCard.size() - 2), "\x91\x90");

  // Flags are whole numbers in some messages and truth values in others.
  ActionsvCardMsgPackGen::ActionConditionErase erase;
  erase.battle_condition = {BattleConditionType::Paralysis, 2};
  erase.is_trigger = true;
  // An array of two: the pair 92 CD 27 11 02, where CD announces 16 bits and 0x2711 is 10001, the
  // value of Paralysis, and then C3 for true.
  EXPECT_EQ(Bytes(erase), "\x92\x92\xCD\x27\x11\x02\xC3"s);
  ActionsvCardMsgPackGen::UseSkillRes res;
  res.is_tension = 1;
  // Here the flag ends the array as the number 01, not as C3.
  EXPECT_EQ(Bytes(res), "\x93\x92\x00\xA0\x00\x01"s);
}

TEST(ActionsvMessages, ComeBackAsTheyWere) {
  ActionsvPlayerMsgPackGen::Pop pop;
  pop.player.name = "Mira";
  ActionsvCardMsgPackGen::Card& card = pop.player.cards.emplace_back();
  card.side = GameSide(9); // what the client doesn't know stays as it is
  card.assist_cards.resize(2);
  card.param.battle_params = {{BattleParamType::Atk, -5, 1, {1, 2, 3, 4}}};
  card.region_main_objid = 200003;
  const std::string bytes = Bytes(pop);

  ActionsvPlayerMsgPackGen::Pop read;
  engine::MessagePackReader reader(bytes);
  EXPECT_TRUE(read.UnpackFromMessage(reader));
  // Comparing the bytes covers the fields that the lines below don't name.
  EXPECT_EQ(Bytes(read), bytes);
  EXPECT_EQ(read.player.cards[0].param.battle_params[0].info.use_count, 4);
  EXPECT_EQ(read.player.cards[0].region_main_objid, 200003);

  ActionsvReproduceMsgPackGen::ReproduceGame game, again;
  const std::vector flags{ReproduceFlag::Yes, ReproduceFlag::No};
  game.players.emplace_back().cards.emplace_back().battle_status.skill_status.active.is_use = flags;
  EXPECT_TRUE(engine::FromMessagePack(engine::ToMessagePack(game), again));
  EXPECT_EQ(again.players[0].cards[0].battle_status.skill_status.active.is_use, flags);
}
