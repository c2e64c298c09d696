/*
 * Holds the descriptions of the network records against JSON and against the tables of methods and
 * player data. Macro tables and type lists are expanded into sets of records with their types; one
 * test fills these, writes them and reads them back, another walks their types and counts what it
 * meets. The rest ties method ids, request and reply types and the keys of deletions together,
 * partly at compile time, and spells out a few texts exactly.
 */
#include <cstring>
#include <set>
#include <tuple>

#include <gtest/gtest.h>

#include "engine/describe/Json.h"
#include "records/Gavrin.h"
#include "records/Login.h"
#include "records/SvErr.h"
#include "records/methods/AllMethods.h"
#include "records/methods/SocialMethods.h"
#include "records/player/Kinds.h"

namespace proto {
namespace {

using engine::Kind;
using engine::Type;

// Points to a record without owning it; the set it was made from must outlive any use of the
// pointer.
struct Item {
  const Type* type;
  void* record;
};

// A request and a reply of every method of the social server.
struct SocialMessages {
// For an entry Foo this declares FooSendData Foo_request and FooReceiveData Foo_reply. The first
// two kinds of entry get both, the third gets nothing.
#define MEMBERS(Name)            \
  Name##SendData Name##_request; \
  Name##ReceiveData Name##_reply;
#define NOTHING()
  SOCIAL_METHODS(MEMBERS, MEMBERS, NOTHING)

  std::vector<Item> Items() {
    return {
#define ITEM(member) {&engine::typeOf<decltype(member)>, &member},
#define ITEMS(Name) ITEM(Name##_request) ITEM(Name##_reply)
        SOCIAL_METHODS(ITEMS, ITEMS, NOTHING)};
  }
};

template <class... Records>
struct OneOfEach {
  // std::get by type compiles only if the type occurs once, so a record listed twice is an error
  // of the build.
  std::tuple<Records...> records;

  std::vector<Item> Items() { return {{&engine::typeOf<Records>, &std::get<Records>(records)}...}; }
};

using LoginMessages =
    OneOfEach<GetBackupTokenSendData, GetBackupTokenReceiveData, IsBackupRegistSendData, IsBackupRegistReceiveData,
              GateinSendData, GateinReceiveData, LoginSendData, LoginReceiveData, RegisterSendData, RegisterReceiveData,
              GetTitleMenuSendData, GetTitleMenuReceiveData, GetRefundInfoSendData, GetRefundInfoReceiveData,
              NativeSessionCreateSendData, NativeSessionCreateReceiveData>;

// No message carries these.
using LooseRecords =
    OneOfEach<RewardInfo, RewardScheduleSimple, ReplaySkillCustomFuncInfo, RoomEnemyInfo, StatusupInfo, QuestInfo,
              QuestHistoryInfo, QuestRewardInfo, UserDungeonInfo, UserDungeonInfoList, UserLegionInfo,
              UserLegionInfoList, UserPlayDungeonInfo, UserPlayQuestInfo, UserSpotInfo, UserSpotInfoList,
              AppStorePurchaseReceiptVerify, DeviceInfo, WebRequestParam, VoteCharaInfo, VoteRankingCategoryInfo,
              rocache::ReadOnlyUserDeck, cache::BattleDeckCacheList, cache::BattleRecordCache, cache::CardDeckCacheList,
              cache::CardTrinityDeckSimpleCache, cache::RentalDeckCacheList, cache::EventTopCache,
              cache::EventDungeonCache, cache::UserGachaHistory, cache::ContentMaintenanceCache,
              cache::MissionPassCache>;

// Gives every field another value than a new record has, and every list an element.
void Fill(const Type& type, void* field) {
  // Goes on counting from field to field and record to record, so neighbours differ; after 255 it
  // starts at 0 again.
  static uint8_t next = 0;
  switch (type.kind) {
    case Kind::Text:
      *static_cast<std::string*>(field) = "\"ゆ\"\n" + std::to_string(next++);
      break;
    case Kind::Record:
      for (const engine::Field& inner : type.record().fields) Fill(*inner.type, inner.In(field));
      break;
    case Kind::List:
    case Kind::Optional:
    case Kind::Shared:
      // Makes exactly one element, or a value where there was none, and fills it. The recursion
      // ends only for types that don't contain themselves.
      Fill(*type.element, type.resize(field, 1));
      break;
    default:
      // Gives all bytes of the field one value from 1 to 255, never 0: a count of 0 gives 1, 254
      // gives 255 and 255 gives 1 again. A 32-bit number filled with 1 is 0x01010101.
      std::memset(field, 1 + next++ % 255, type.size);
  }
}

// Compares texts, not records: what is written from the original must be written alike from the
// copy that was read.
template <class Records>
void ExpectSurvivesJson() {
  auto originals = std::make_unique<Records>(), copies = std::make_unique<Records>();
  auto sources = originals->Items(), targets = copies->Items();
  // New records go first, since filling isn't undone; in the second round the copies still hold
  // the first round's values and must be overwritten.
  for (bool filled : {false, true}) {
    for (size_t i = 0; i < sources.size(); i++) {
      const Type& type = *sources[i].type;
      if (filled) Fill(type, sources[i].record);
      std::string sent, received;
      engine::AppendJson(sent, type, sources[i].record);
      auto result = engine::ReadJson(sent, type, targets[i].record);
      ASSERT_TRUE(result) << type.record().name << ": " << result.error;
      engine::AppendJson(received, type, targets[i].record);
      EXPECT_EQ(sent, received);
    }
  }
}

TEST(Records, SurviveJson) {
  ExpectSurvivesJson<SocialMessages>();
  ExpectSurvivesJson<LoginMessages>();
  ExpectSurvivesJson<LooseRecords>();
}

struct Census {
  std::set<const engine::Description*> records;
  std::set<const engine::Enumeration*> enumerations;
  size_t fields = 0;

  void Take(const std::vector<Item>& items) {
    for (const Item& item : items) Take(*item.type);
  }

  void Take(const Type& type) {
    if (type.kind == Kind::Record) {
      // Stops at a record already met, which keeps shared ones from being counted twice and would
      // end the walk for a type that contains itself.
      if (!records.insert(&type.record()).second) return;
      fields += type.record().fields.size();
      for (const engine::Field& field : type.record().fields) Take(*field.type);
    } else if (type.kind == Kind::Enum) {
      ASSERT_TRUE(type.names);
      enumerations.insert(&type.names());
    } else if (type.element) {
      Take(*type.element);
    }
  }
};

TEST(Records, NoneIsMissing) {
  constexpr size_t methods = 279, methodFields = 368 + 435;
  constexpr size_t nested = 364, nestedFields = 1570;
  constexpr size_t player = 57, playerFields = 537;
  constexpr size_t diffs = 49, diffFields = 49 + 37;
  constexpr size_t shared = 12, sharedFields = 35; // the arena of three teams answers with the other one's records
  constexpr size_t envelope = 11, envelopeFields = 3 + 2 + 2 + 4 + 8 + 7 + 3 + 49;

  Census census;
  census.Take(std::make_unique<SocialMessages>()->Items());
  census.Take(LooseRecords().Items());
  // 2 * 279 + 364 + 57 + 49 + 11 - 12 = 1027 records. The 12 are subtracted because the sums hold
  // them twice but the set only once. LoginMessages isn't taken into the census.
  EXPECT_EQ(census.records.size(), 2 * methods + nested + player + diffs + envelope - shared);
  EXPECT_EQ(census.fields, methodFields + nestedFields + playerFields + diffFields + envelopeFields - sharedFields);
  EXPECT_EQ(census.enumerations.size(), 108);
}

TEST(Records, MethodsKnowTheirPlace) {
  constexpr int none = -1;
  // The place in this array is the place in the table; entries of the other two kinds stand as -1
  // and their ids are not compared.
  const int ids[] = {
#define ID(Name) Name##SendData::Method,
#define NONE(...) none,
      SOCIAL_METHODS(ID, NONE, NONE)};
  ASSERT_EQ(std::size(ids), socialMethods.size());
  for (int id = 0; id < int(std::size(ids)); id++) EXPECT_TRUE(ids[id] == id || ids[id] == none) << id;
  EXPECT_EQ(std::ranges::count(ids, none), 8);

#define PAIR(Name) static_assert(std::is_same_v<Name##SendData::Reply, Name##ReceiveData>);
#define NO_PAIR(...)
  SOCIAL_METHODS(PAIR, NO_PAIR, NO_PAIR)

  EXPECT_EQ(socialMethods[286].name, "WebRequest");
  EXPECT_FALSE(socialMethods[204].hasRequestFields);
  EXPECT_TRUE(socialMethods[204].hasReplyFields);
  for (int unused : {151, 251, 252}) EXPECT_EQ(socialMethods[unused].name, "");
}

// The store finds what a diff replaces or deletes by the same key.
TEST(Records, KindsAgreeWithTheDiff) {
  int kinds = 0, lists = 0;
#define ONE(member, Name)                                                                          \
  static_assert(std::is_same_v<decltype(DiffResultReceiveData::member), std::vector<Diff##Name>>); \
  kinds++;
// Counts in both numbers, since it uses ONE as well: 49 kinds, 37 of them lists. The front() of an
// empty list stays inside decltype and is never run.
#define MANY(member, Name, ...)                                                                     \
  ONE(member, Name)                                                                                 \
  static_assert(std::is_same_v<decltype(PlayerKind<Name##Info>::KeyOf(Name##Info())),               \
                               decltype(PlayerKind<Name##Info>::KeyOf(Diff##Name().del.front()))>); \
  lists++;
  PLAYER_KINDS(ONE, MANY)
  EXPECT_EQ(kinds, 49);
  EXPECT_EQ(lists, 37);

  auto members = DiffResultReceiveData::Describe().fields;
  EXPECT_TRUE(std::ranges::is_sorted(members, {}, &engine::Field::name)); // the order in which they are applied
}

// What peers see, letter by letter.
TEST(Records, OnTheWire) {
  BodyHeaderSendData header{.sv = {{.cv = "a", .rc = 1}}};
  EXPECT_EQ(engine::ToJson(header), R"({"sv":[{"cv":"a","rc":1,"rf":0}],"cmn":[]})");

  NativeSessionCreateSendData session{.UUID = "U", .nativeToken = "T"};
  // An empty optional is written as null and not left out; deviceType comes from the record's
  // default.
  EXPECT_EQ(engine::ToJson(session), R"({"UUID":"U","deviceType":2,"nativeToken":"T","nativeSessionId":null})");

  LoginReceiveData login;
  ASSERT_TRUE(engine::FromJson(R"({"res_code":1,"resource_url":""})", login));
  EXPECT_EQ(login.resource_url, "");
  // A missing field stays without a value, while an empty text counts as given.
  EXPECT_EQ(login.native_tag_name, std::nullopt);

  EXPECT_EQ(engine::EnumValue<SvErr>("RoomRematchTimeOverWarn"), SvErr(-1050010)); // one digit less than its neighbours
}

} // namespace
} // namespace proto
