#include <cstring>
#include <set>

#include <gtest/gtest.h>

#include "engine/describe/Json.h"
#include "records/Gavrin.h"
#include "records/Login.h"
#include "records/SvErr.h"
#include "records/data/Account.h"
#include "records/data/EventTops.h"
#include "records/data/Gacha.h"
#include "records/data/Story.h"
#include "records/methods/AllMethods.h"
#include "records/methods/SocialMethods.h"
#include "records/player/Kinds.h"

namespace proto {
namespace {

using engine::Kind;
using engine::Type;

struct Root {
  const Type* type;
  std::shared_ptr<void> (*create)();
};

template <class... Records>
void Add(std::vector<Root>& roots) {
  (roots.push_back({&engine::typeOf<Records>, []() -> std::shared_ptr<void> { return std::make_shared<Records>(); }}),
   ...);
}

std::vector<Root> MethodRoots() {
  std::vector<Root> roots;
#define ADD(Name) Add<Name##SendData, Name##ReceiveData>(roots);
#define SKIP()
  SOCIAL_METHODS(ADD, ADD, SKIP)
#undef ADD
  return roots;
}

std::vector<Root> OtherRoots() {
  std::vector<Root> roots;
  Add<GetBackupTokenSendData, IsBackupRegistSendData, GateinSendData, LoginSendData, RegisterSendData,
      GetTitleMenuSendData, GetRefundInfoSendData, NativeSessionCreateSendData>(roots);
  Add<GetBackupTokenReceiveData, IsBackupRegistReceiveData, GateinReceiveData, LoginReceiveData, RegisterReceiveData,
      GetTitleMenuReceiveData, GetRefundInfoReceiveData, NativeSessionCreateReceiveData>(roots);
  Add<CommonRes, GetQuestListReceiveData, GetQuestLookUpListReceiveData, ReceiveQuestRewardReceiveData,
      ReceiveQuestRewardListReceiveData>(roots);
  return roots;
}

// Records that no message carries.
std::vector<Root> LooseRoots() {
  std::vector<Root> roots;
  Add<RewardInfo, RewardScheduleSimple, ReplaySkillCustomFuncInfo, RoomEnemyInfo, StatusupInfo, QuestInfo,
      QuestHistoryInfo, QuestRewardInfo, UserDungeonInfo, UserDungeonInfoList, UserLegionInfo, UserLegionInfoList,
      UserPlayDungeonInfo, UserPlayQuestInfo, UserSpotInfo, UserSpotInfoList, AppStorePurchaseReceiptVerify, DeviceInfo,
      WebRequestParam, VoteCharaInfo, VoteRankingCategoryInfo>(roots);
  Add<rocache::ReadOnlyUserDeck, cache::BattleDeckCacheList, cache::BattleRecordCache, cache::CardDeckCacheList,
      cache::CardTrinityDeckSimpleCache, cache::RentalDeckCacheList, cache::EventTopCache, cache::EventDungeonCache,
      cache::UserGachaHistory, cache::ContentMaintenanceCache, cache::MissionPassCache>(roots);
  return roots;
}

// Gives every field another value than a new record has, and every list an element.
void Fill(const Type& type, void* field) {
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
      Fill(*type.element, type.resize(field, 1));
      break;
    default:
      std::memset(field, 1 + next++ % 255, type.size);
  }
}

TEST(Records, SurviveJson) {
  for (const auto& roots : {MethodRoots(), OtherRoots(), LooseRoots()}) {
    for (const Root& root : roots) {
      for (bool filled : {false, true}) {
        auto original = root.create(), copy = root.create();
        if (filled) Fill(*root.type, original.get());
        std::string sent, received;
        engine::AppendJson(sent, *root.type, original.get());
        auto result = engine::ReadJson(sent, *root.type, copy.get());
        ASSERT_TRUE(result) << root.type->record().name << ": " << result.error;
        engine::AppendJson(received, *root.type, copy.get());
        EXPECT_EQ(sent, received);
      }
    }
  }
}

struct Census {
  std::set<const engine::Description*> records;
  std::set<const engine::Enumeration*> enumerations;
  size_t fields = 0;

  void Take(const std::vector<Root>& roots) {
    for (const Root& root : roots) Take(*root.type);
  }

  void Take(const Type& type) {
    if (type.kind == Kind::Record) {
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

TEST(Records, AreComplete) {
  constexpr size_t methods = 279, methodFields = 368 + 435;
  constexpr size_t nested = 364, nestedFields = 1570;
  constexpr size_t player = 57, playerFields = 537;
  constexpr size_t diffs = 49, diffFields = 49 + 37;
  constexpr size_t envelope = 11, envelopeFields = 3 + 2 + 2 + 4 + 8 + 7 + 3 + 49;

  Census census;
  census.Take(MethodRoots());
  census.Take(LooseRoots());
  EXPECT_EQ(census.records.size(), 2 * methods + nested + player + diffs + envelope);
  EXPECT_EQ(census.fields, methodFields + nestedFields + playerFields + diffFields + envelopeFields);
  EXPECT_EQ(census.enumerations.size(), 93 + 33 - 14 - 5 + 1);
}

TEST(Records, MethodsKnowTheirPlace) {
  int id = 0, methods = 0;
#define METHOD(Name)                                                       \
  EXPECT_EQ(id, Name##SendData::Method);                                   \
  EXPECT_TRUE((std::is_same_v<Name##SendData::Reply, Name##ReceiveData>)); \
  id++, methods++;
#define OTHER(...) id++;
  SOCIAL_METHODS(METHOD, OTHER, OTHER)
  EXPECT_EQ(id, socialMethods.size());
  EXPECT_EQ(methods, 279);

  EXPECT_EQ(socialMethods[286].name, "WebRequest");
  for (int unused : {151, 251, 252}) EXPECT_EQ(socialMethods[unused].name, "");
  EXPECT_EQ(std::ranges::count(socialMethods, true, &SocialMethod::hasRequestFields), 279 - 70 + 2);
}

// The store finds what a diff replaces or deletes by the same key.
TEST(Records, KindsAgreeWithTheDiff) {
  int kinds = 0, lists = 0;
#define ONE(member, Name)                                                                          \
  EXPECT_TRUE((std::is_same_v<decltype(DiffResultReceiveData::member), std::vector<Diff##Name>>)); \
  kinds++;
#define MANY(member, Name, ...)                                                                     \
  ONE(member, Name)                                                                                 \
  EXPECT_TRUE((std::is_same_v<decltype(PlayerKind<Name##Info>::KeyOf(Name##Info())),                \
                              decltype(PlayerKind<Name##Info>::KeyOf(Diff##Name().del.front()))>)); \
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
  EXPECT_EQ(engine::ToJson(session), R"({"UUID":"U","deviceType":2,"nativeToken":"T","nativeSessionId":null})");

  LoginReceiveData login;
  ASSERT_TRUE(engine::FromJson(R"({"res_code":1,"resource_url":""})", login));
  EXPECT_EQ(login.resource_url, "");
  EXPECT_EQ(login.native_tag_name, std::nullopt);
}

} // namespace
} // namespace proto
