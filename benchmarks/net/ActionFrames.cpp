/*
 * Compares the game's whole way of receiving battle messages with bare msgpack decoding. Frames
 * packs the messages into one long string, half of them Update and half Defence. MsgPackAlone
 * walks through that string by hand, while Dispatched passes it in pieces to a client whose hub
 * calls Adder. Both add up the same fields, so both have to read what they decode.
 */
#include <string>
#include <vector>

#include <benchmark/benchmark.h>
#include <msgpack.hpp>

#include "net/action/MessageGroup.h"
#include "net/action/MsgPackProtocolPacketClient.h"

// 100,000 messages, as a battle sends them: decoded and brought to their handler, against the same bytes decoded by
// msgpack-cxx alone.
struct Condition {
  int32_t type = 0;
  int32_t from = 0;
  int32_t turn = 0;
  DESCRIBE(Condition, type, from, turn)
  MSGPACK_DEFINE(type, from, turn)
};

// Read from the same bytes as Update, so the order of the fields in MSGPACK_DEFINE has to match
// the one in MESSAGE below.
struct Card {
  int32_t hp = 0;
  int32_t sp = 0;
  int64_t time = 0;
  int16_t place = 0;
  std::string skill;
  std::vector<Condition> conditions;
  std::vector<int32_t> targets;
  MSGPACK_DEFINE(hp, sp, time, place, skill, conditions, targets)
};

struct BenchMsgPackGen {
  // Takes its fields from Card, so both ways of decoding fill the same members. MESSAGE gives the
  // number 12000, by which MsgPackAlone tells this message from the other.
  struct Update : Pelmo::PoolableMsgPackData<Update>, Card {
    MESSAGE(Update, 12000, Notice, Battle, Normal, hp, sp, time, place, skill, conditions, targets)
  };
  struct Defence : Pelmo::PoolableMsgPackData<Defence> {
    int32_t damage = 0;
    int8_t is_critical = 0;
    MESSAGE(Defence, 12143, Notice, Battle, Instant, damage, is_critical)
  };
};
MESSAGE_GROUP(Bench, Update, Defence)

namespace {

using namespace Pelmo;

constexpr int Count = 100'000;
const MessageCatalogue catalogue{BenchMessages};

struct Adder : BenchMsgPackHandlerGen {
  using BenchMsgPackHandlerGen::BenchMsgPackHandlerGen;
  bool OnRecvUpdate(BenchMsgPackGen::Update& data, bool) override {
    // The same sum as in MsgPackAlone: 12345 and two conditions give 12347 for each Update.
    sum += data.hp + int64_t(data.conditions.size());
    return true;
  }
  bool OnRecvDefence(BenchMsgPackGen::Defence& data, bool) override {
    sum += data.damage;
    return true;
  }
  int64_t sum = 0;
};

// Without a crypt the frames stay readable for msgpack alone; Dispatched passes the one its client
// uses too.
std::string Frames(std::shared_ptr<MsgPackAESCrypt> crypt = nullptr) {
  MessageFrames frames(catalogue);
  frames.crypt = std::move(crypt);
  BenchMsgPackGen::Update update;
  update.hp = 12345;
  update.time = 1'700'000'000'000;
  update.skill = "skill_attack_03";
  update.conditions = {{3, 100001, 2}, {17, 100002, 1}};
  update.targets = {1, 2, 300};
  BenchMsgPackGen::Defence defence;
  defence.damage = 777;
  // Owner type and number are those Adder is registered with in Dispatched.
  const PacketHeader header = {.owner_type = PacketOwnerType::Object, .owner_id = 100001};
  std::string all;
  for (int i = 0; i < Count; i++) {
    // Odd numbers give an Update, even ones a Defence, 50,000 of each. One pass over them adds
    // 50,000 * (12347 + 777) = 656,200,000 to the sum.
    all += i % 2 ? frames.Pack(header, update) : frames.Pack(header, defence);
  }
  return all;
}

void MsgPackAlone(benchmark::State& state) {
  const std::string all = Frames();
  int64_t sum = 0;
  for (auto _ : state) {
    for (size_t at = 0; at < all.size();) {
      uint32_t length;
      // A frame is four bytes of length in the machine's own byte order, then that many bytes of
      // msgpack. Copying avoids reading a number from an address that may not be aligned for it.
      memcpy(&length, &all[at], 4);
      const msgpack::object_handle message = msgpack::unpack(&all[at + 4], length);
      at += 4 + length;
      // Points into memory that the handle owns, so message has to live until both parts are
      // converted. The first part is the header, the second the data.
      const msgpack::object* parts = message->via.array.ptr;
      std::tuple<uint32_t, int32_t, int32_t> header;
      parts[0].convert(header);
      if (std::get<0>(header) == 12000) {
        Card card;
        parts[1].convert(card);
        sum += card.hp + int64_t(card.conditions.size());
      } else {
        // Damage and is_critical, in the order in which Defence lists them.
        std::tuple<int32_t, int8_t> defence;
        parts[1].convert(defence);
        sum += std::get<0>(defence);
      }
    }
  }
  benchmark::DoNotOptimize(sum);
  state.SetItemsProcessed(state.iterations() * Count);
}
BENCHMARK(MsgPackAlone)->Name("action frames/msgpack-cxx alone")->Unit(benchmark::kMillisecond);

void Dispatched(benchmark::State& state, const char* key) {
  // Packing and client share this object, so what the one enciphers the other can decipher.
  auto crypt = std::make_shared<MsgPackAESCrypt>(key);
  const std::string all = Frames(crypt);
  MsgPackProtocolPacketClient client(catalogue, RoomSvType::Action);
  client.SetCrypt(crypt);
  Adder handler(client.Hub(), PacketOwnerType::Object, 100001);
  for (auto _ : state) {
    // A frame of the game reads what came meanwhile, some 20 messages.
    for (size_t at = 0; at < all.size();) {
      const std::string_view part = std::string_view(all).substr(at, 2000);
      // Moves on by what the client reports as taken, so the next piece begins where this reading
      // ended, even in the middle of the 2,000 bytes. A piece from which nothing is taken would be
      // offered again forever.
      at += client.UnpackStream(part, true);
      client.Hub().Poll();
    }
  }
  benchmark::DoNotOptimize(handler.sum);
  state.SetItemsProcessed(state.iterations() * Count);
}
BENCHMARK_CAPTURE(Dispatched, plain, "")->Name("action frames/decoded and dispatched")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Dispatched, enciphered, "key")
    ->Name("action frames/deciphered, decoded and dispatched")
    ->Unit(benchmark::kMillisecond);

} // namespace
