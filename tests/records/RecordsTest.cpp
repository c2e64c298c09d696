#include <cstring>
#include <set>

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

// A message of every kind.
struct SocialMessages {
#define MEMBERS(Name)            \
  Name##SendData Name##_request; \
  Name##ReceiveData Name##_reply;
#define NOTHING()
  SOCIAL_METHODS(MEMBERS, MEMBERS, NOTHING)
};

struct LoginMessages {
  GetBackupTokenSendData getBackupToken;
  IsBackupRegistSendData isBackupRegist;
  GateinSendData gatein;
  LoginSendData login;
  RegisterSendData register_;
  GetTitleMenuSendData getTitleMenu;
  GetRefundInfoSendData getRefundInfo;
  NativeSessionCreateSendData nativeSessionCreate;
  GetBackupTokenReceiveData getBackupTokenReply;
  IsBackupRegistReceiveData isBackupRegistReply;
  GateinReceiveData gateinReply;
  LoginReceiveData loginReply;
  RegisterReceiveData registerReply;
  GetTitleMenuReceiveData getTitleMenuReply;
  GetRefundInfoReceiveData getRefundInfoReply;
  NativeSessionCreateReceiveData nativeSessionCreateReply;
  DESCRIBE(LoginMessages, getBackupToken, isBackupRegist, gatein, login, register_, getTitleMenu, getRefundInfo,
           nativeSessionCreate, getBackupTokenReply, isBackupRegistReply, gateinReply, loginReply, registerReply,
           getTitleMenuReply, getRefundInfoReply, nativeSessionCreateReply)
};

// Records that no message carries.
struct LooseRecords {
  RewardInfo a;
  RewardScheduleSimple b;
  ReplaySkillCustomFuncInfo c;
  RoomEnemyInfo d;
  StatusupInfo e;
  QuestInfo f;
  QuestHistoryInfo g;
  QuestRewardInfo h;
  UserDungeonInfo i;
  UserDungeonInfoList j;
  UserLegionInfo k;
  UserLegionInfoList l;
  UserPlayDungeonInfo m;
  UserPlayQuestInfo n;
  UserSpotInfo o;
  UserSpotInfoList p;
  AppStorePurchaseReceiptVerify q;
  DeviceInfo r;
  WebRequestParam s;
  VoteCharaInfo t;
  VoteRankingCategoryInfo u;
  rocache::ReadOnlyUserDeck v;
  cache::BattleDeckCacheList w;
  cache::BattleRecordCache x;
  cache::CardDeckCacheList y;
  cache::CardTrinityDeckSimpleCache z;
  cache::RentalDeckCacheList aa;
  cache::EventTopCache bb;
  cache::EventDungeonCache cc;
  cache::UserGachaHistory dd;
  cache::ContentMaintenanceCache ee;
  cache::MissionPassCache ff;
  DESCRIBE(LooseRecords, a, b, c, d, e, f, g, h, i, j, k, l, m, n, o, p, q, r, s, t, u, v, w, x, y, z, aa, bb, cc, dd,
           ee, ff)
};

const std::vector<engine::Field>& SocialFields() {
  static const std::vector<engine::Field> fields{
#define FIELD(member) {#member, offsetof(SocialMessages, member), &engine::typeOf<decltype(SocialMessages::member)>},
#define FIELDS(Name) FIELD(Name##_request) FIELD(Name##_reply)
      SOCIAL_METHODS(FIELDS, FIELDS, NOTHING)};
  return fields;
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

template <class Records>
void ExpectSurvivesJson(std::span<const engine::Field> fields) {
  auto original = std::make_unique<Records>(), copy = std::make_unique<Records>();
  for (bool filled : {false, true}) {
    for (const engine::Field& field : fields) {
      if (filled) Fill(*field.type, field.In(original.get()));
      std::string sent, received;
      engine::AppendJson(sent, *field.type, field.In(original.get()));
      auto result = engine::ReadJson(sent, *field.type, field.In(copy.get()));
      ASSERT_TRUE(result) << field.name << ": " << result.error;
      engine::AppendJson(received, *field.type, field.In(copy.get()));
      EXPECT_EQ(sent, received);
    }
  }
}

TEST(Records, SurviveJson) {
  ExpectSurvivesJson<SocialMessages>(SocialFields());
  ExpectSurvivesJson<LoginMessages>(LoginMessages::Describe().fields);
  ExpectSurvivesJson<LooseRecords>(LooseRecords::Describe().fields);
}

struct Census {
  std::set<const engine::Description*> records;
  std::set<const engine::Enumeration*> enumerations;
  size_t fields = 0;

  void Take(std::span<const engine::Field> some) {
    for (const engine::Field& field : some) Take(*field.type);
  }

  void Take(const Type& type) {
    if (type.kind == Kind::Record) {
      if (!records.insert(&type.record()).second) return;
      fields += type.record().fields.size();
      Take(type.record().fields);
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
  constexpr size_t envelope = 11, envelopeFields = 3 + 2 + 2 + 4 + 8 + 7 + 3 + 49;

  Census census;
  census.Take(SocialFields());
  census.Take(LooseRecords::Describe().fields);
  EXPECT_EQ(census.records.size(), 2 * methods + nested + player + diffs + envelope);
  EXPECT_EQ(census.fields, methodFields + nestedFields + playerFields + diffFields + envelopeFields);
  EXPECT_EQ(census.enumerations.size(), 108);
}

TEST(Records, MethodsKnowTheirPlace) {
  constexpr int none = -1;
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
  EXPECT_EQ(engine::ToJson(session), R"({"UUID":"U","deviceType":2,"nativeToken":"T","nativeSessionId":null})");

  LoginReceiveData login;
  ASSERT_TRUE(engine::FromJson(R"({"res_code":1,"resource_url":""})", login));
  EXPECT_EQ(login.resource_url, "");
  EXPECT_EQ(login.native_tag_name, std::nullopt);

  EXPECT_EQ(engine::EnumValue<SvErr>("RoomRematchTimeOverWarn"), SvErr(-1050010)); // one digit less than its neighbours
}

} // namespace
} // namespace proto
