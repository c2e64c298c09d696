#include "data/player/PlayerPrefsWrapper.h"

#include <algorithm>
#include <array>
#include <stdexcept>

#include <openssl/rand.h>

#include "data/player/AccountTakeover.h"
#include "data/tables/BattleTables.h"
#include "data/tables/CharaTables.h"
#include "data/time/SvTime.h"
#include "data/time/UnixTime.h"
#include "engine/base/Statics.h"
#include "engine/describe/Json.h"
#include "engine/files/Preferences.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"
#include "net/crypt/AES2.h"
#include "net/crypt/DeviceSecret.h"
#include "records/player/User.h"
#include "settings/PlayerPreferences.h"
#include "settings/SaveCacheSelectDeck.h"

namespace PlayerPrefsWrapper {
namespace {

using IdBytes = std::array<uint8_t, 16>;

std::string ToUuid(IdBytes bytes) {
  bytes[6] = (bytes[6] & 0x0f) | 0x40; // version 4
  bytes[8] = (bytes[8] & 0x3f) | 0x80;
  std::string text;
  for (int i = 0; i < 16; i++) {
    if (i == 4 || i == 6 || i == 8 || i == 10) text += '-';
    constexpr char digits[] = "0123456789abcdef";
    (text += digits[bytes[i] >> 4]) += digits[bytes[i] & 15];
  }
  return text;
}

// Whoever knows it is this player: it is drawn like a secret.
std::string NewUuid() {
  IdBytes bytes;
  if (RAND_bytes(bytes.data(), int(bytes.size())) != 1) throw std::runtime_error("no random numbers to be had");
  return ToUuid(bytes);
}

// Enciphered once. With another key, which can't read the enciphered entries either, it looks different.
constexpr std::string_view keySample = "account/key";

// Where this entry is, a record was put aside and no other account taken over: nobody new takes its place.
constexpr std::string_view takeoverMark = "account/takeover";
constexpr std::string_view takeoverSecret = "takeover"; // from which the id for the other account is made
const engine::ClearedOnReset takeoverEnded([] { AccountTakeover::uuid.clear(); });

bool HasKeyOfEntries() {
  const std::string now = AES2::EncryptRJ256(keySample);
  if (AES2::FindKey() == SecretState::Kept && !HasKey(keySample)) SetString(keySample, now);
  return GetString(keySample, now) == now;
}

// What can't be read is left behind. False when nothing can be stored in its place.
bool GiveUpUnreadable() {
  engine::Preferences& store = engine::Preferences::Current();
  if (AES2::FindKey() != SecretState::Kept && !AES2::RenewKey()) return false;
  if (!store.Refresh() && !store.SetFileAside()) return false;
  store.Delete(engine::Preferences::lossMark);
  store.Delete(keySample);
  store.Delete(takeoverMark);
  return true;
}

// An empty text deletes it.
void SetOrForget(std::string_view key, std::string_view value) {
  value.empty() ? Forget(key) : SetEncryptedString(key, value);
}

// Numbers with commas, enciphered.
bool IsListed(std::string_view key, int32_t id) {
  const std::string ids = GetDecryptedString(key);
  return std::ranges::any_of(engine::Split(ids, ','), [id](auto part) { return engine::ParseInt(part) == id; });
}

void AddToList(std::string_view key, int32_t id) {
  const std::string ids = GetDecryptedString(key);
  SetEncryptedString(key, ids.empty() ? std::to_string(id) : ids + "," + std::to_string(id));
}

template <class Table>
void ForgetForEach(std::string (*keyOf)(int32_t id)) {
  const auto table = Table::instance();
  if (!table) return;
  for (const auto& row : table->items) Forget(keyOf(row.key));
}

} // namespace

Quorin::IPreferences& prefs() {
  static Quorin::PlayerPreferences store;
  return store;
}

void SetEncryptedString(std::string_view key, std::string_view value) {
  if (!key.empty()) SetString(AES2::EncryptRJ256(key), AES2::EncryptRJ256(value));
}

std::string GetDecryptedString(std::string_view key, std::string_view def) {
  const std::string stored = AES2::EncryptRJ256(key);
  if (key.empty() || !HasKey(stored)) return std::string(def);
  const std::string value = GetString(stored), plain = AES2::DecryptRJ256(value);
  return plain.empty() && !value.empty() ? std::string(def) : plain;
}

void SetEncryptedInt(std::string_view key, int32_t value) {
  SetEncryptedString(key, std::to_string(value));
}

int32_t GetDecryptedInt(std::string_view key, int32_t def) {
  return engine::ParseInt(GetDecryptedString(key)).value_or(def);
}

void SetCheckDaily(std::string_view key, bool isChecked) {
  SetString(key, isChecked ? std::to_string(UnixTime::ToUnixTime(SvTime::Now())) : "");
}

bool GetCheckDaily(std::string_view key) {
  const auto checked = engine::ParseInt<int64_t>(GetString(key));
  if (!checked) return false;
  const engine::DateTime now = SvTime::Now();
  return UnixTime::ToUnixTime(now) < *checked || UnixTime::FromUnixTime(*checked) > SvTime::GetDateStartTime(now);
}

// By keys

std::string IsRoomCharaProfileEffectLock(int32_t chara_id) {
  return "account/is_roomCharaEffect" + std::to_string(chara_id);
}
std::string IsEditCoopDeck(int32_t coop_id) {
  return "account/is_EditCoopDeck" + std::to_string(coop_id);
}
std::string IsDeckEditFilterWordKey(int32_t filterType) {
  return "account/deckEditFilterWord" + std::to_string(filterType);
}
std::string ToAutoCodeKey(std::string_view serverName) {
  return "AuthCode:" + std::string(serverName);
}

int32_t ReadNumber(std::string_view key, int32_t otherwise) {
  return GetInt(AES2::EncryptRJ256(key), otherwise);
}
void WriteNumber(std::string_view key, int32_t value) {
  SetInt(AES2::EncryptRJ256(key), value);
}
void Forget(std::string_view key) {
  DeleteKey(AES2::EncryptRJ256(key));
}

bool ReadBit(std::string_view key, int32_t thing) {
  return uint32_t(ReadNumber(key, 0)) >> (thing & 31) & 1;
}
void WriteBit(std::string_view key, int32_t thing, bool flag) {
  const uint32_t bit = 1u << (thing & 31), bits = uint32_t(ReadNumber(key, 0));
  WriteNumber(key, int32_t(flag ? bits | bit : bits & ~bit));
}

bool GetIsRoomCharaProfileEffectLock(int32_t chara_id, int32_t profile_index) {
  return CharaContainer::Find(chara_id) && ReadBit(IsRoomCharaProfileEffectLock(chara_id), profile_index);
}
void SetIsRoomCharaProfileEffectLock(int32_t chara_id, int32_t profile_index, bool flag) {
  if (CharaContainer::Find(chara_id)) WriteBit(IsRoomCharaProfileEffectLock(chara_id), profile_index, flag);
}
void DeleteIsRoomCharaProfileEffectLock(int32_t chara_id) {
  Forget(IsRoomCharaProfileEffectLock(chara_id));
}
void DeleteAllIsRoomCharaProfileEffectLock() {
  ForgetForEach<CharaContainer>(IsRoomCharaProfileEffectLock);
}

int32_t GetEditCoopDeckID(int32_t coop_id) {
  return ReadNumber(IsEditCoopDeck(coop_id), 0);
}
void SetIsEditCoopDeck(int32_t coop_id, int32_t deck_id) {
  WriteNumber(IsEditCoopDeck(coop_id), deck_id);
}
void DeleteIsEditCoopDeck(int32_t coop_id) {
  Forget(IsEditCoopDeck(coop_id));
}
void DeleteAllIsEditCoopDeck() {
  ForgetForEach<CoopContainer>(IsEditCoopDeck);
}

std::vector<std::string> GetDeckEditFilterWords() {
  std::vector<std::string> words;
  for (int32_t i = 0; i < FilterWordCount; i++) words.push_back(GetDeckEditFilterWord(i));
  return words;
}
void SetDeckEditFilterWords(const std::vector<std::string>& filterWords) {
  for (size_t i = 0; i < filterWords.size(); i++) SetIsDeckEditFilterWord(int32_t(i), filterWords[i]);
}
std::string GetDeckEditFilterWord(int32_t filterType) {
  return GetString(AES2::EncryptRJ256(IsDeckEditFilterWordKey(filterType)));
}
void SetIsDeckEditFilterWord(int32_t filterType, std::string_view filterWord) {
  SetString(AES2::EncryptRJ256(IsDeckEditFilterWordKey(filterType)), filterWord);
}
void DeleteIsDeckEditFilterWordKey(int32_t filterType) {
  Forget(IsDeckEditFilterWordKey(filterType));
}
void DeleteAllIsDeckEditFilterWordKey() {
  for (int32_t i = 0; i < FilterWordCount; i++) DeleteIsDeckEditFilterWordKey(i);
}

bool GetRecaptureBattleStart(int32_t recaptureBattleID) {
  return IsListed(recapturebattlestartwarnKey, recaptureBattleID);
}
void SetRecaptureBattleStart(int32_t recaptureBattleID) {
  AddToList(recapturebattlestartwarnKey, recaptureBattleID);
}
void DeleteIsRecaptureBattleStartKey() {
  Forget(recapturebattlestartwarnKey);
}
bool GetLimitedPvpStartEventEffect(int32_t limitedPvpID) {
  return IsListed(limitedPvpStartEventEffectKey, limitedPvpID);
}
void SetLimitedPvpStartEventEffect(int32_t limitedPvpID) {
  AddToList(limitedPvpStartEventEffectKey, limitedPvpID);
}
void DeleteLimitedPvpStartEventEffect() {
  Forget(limitedPvpStartEventEffectKey);
}

std::shared_ptr<SaveCacheSelectDeck> GetEditLimitedPvpDeck() {
  auto decks = std::make_shared<SaveCacheSelectDeck>();
  return engine::FromJson(GetString(AES2::EncryptRJ256(limitedPvpSelectDeckKey)), *decks) ? decks : nullptr;
}
void SetEditLimitedPvpDeck(const SaveCacheSelectDeck& saveDeckData) {
  SetString(AES2::EncryptRJ256(limitedPvpSelectDeckKey), engine::ToJson(saveDeckData));
}
void DeleteEditLimitedPvpDeck() {
  Forget(limitedPvpSelectDeckKey);
}

// Who plays here

bool IsReadable() {
  engine::Preferences& store = engine::Preferences::Current();
  if (!store.Refresh() || AES2::FindKey() == SecretState::Unreadable) return false;
  if (!HasKeyOfEntries()) return false;
  if (!GetUuid().empty()) return true;
  if (store.Has(takeoverMark)) return false;
  return !store.Has(engine::Preferences::lossMark) || !GetPreUuid().empty();
}

bool BeginTakeover() {
  IdBytes bytes;
  SecretState state;
  std::ranges::copy(DeviceSecret(takeoverSecret, bytes.size(), &state), bytes.begin());
  if (state != SecretState::Kept) return false;
  AccountTakeover::uuid = ToUuid(bytes);
  return true;
}

std::string GetUuid() {
  return GetDecryptedString(uuidKey);
}
std::string GetPreUuid() {
  return GetDecryptedString(preUuidKey);
}

std::string InitUUID() {
  if (AES2::FindKey() != SecretState::Kept) return "";
  const std::string former = GetUuid(), formerPre = GetPreUuid(), uuid = NewUuid();
  Forget(uuidKey);
  SetEncryptedString(preUuidKey, uuid);
  if (Save()) return uuid;
  SetOrForget(uuidKey, former);
  SetOrForget(preUuidKey, formerPre);
  return "";
}

bool RegistUUID() {
  const bool isTakeover = !AccountTakeover::uuid.empty();
  if (isTakeover && !IsReadable() && !GiveUpUnreadable()) return false;
  const std::string uuid = isTakeover ? AccountTakeover::uuid : GetPreUuid();
  if (uuid.empty() || !GetUuid().empty()) return false;
  ForceUpdateUUID(uuid);
  if (Save() && isTakeover) DeleteDeviceSecret(takeoverSecret); // the next one gets another id
  return true;
}

void ForceUpdateUUID(std::string_view uuid) {
  SetEncryptedString(uuidKey, uuid);
  DeletePreUuid();
}
void DeletePreUuid() {
  Forget(preUuidKey);
}
void DeleteUUID() {
  DeletePreUuid();
  Forget(uuidKey);
}

void SetUserInfo(const proto::UserInfo& user_info) {
  SetEncryptedInt(useridKey, user_info.userid);
  Save();
}
void SetUserNameInfo(const proto::UserNameInfo& user_name_info) {
  SetEncryptedString(usernameKey, user_name_info.name);
  Save();
}
std::string GetUserName() {
  return GetDecryptedString(usernameKey);
}
int32_t GetUserID() {
  return GetDecryptedInt(useridKey);
}
void DeleteUserInfo() {
  Forget(usernameKey);
  Forget(useridKey);
}

void SetInviteID(std::string_view inviteid) {
  SetString(UserIdKey, inviteid);
}
std::string GetInviteID(std::string_view defaultValue) {
  return GetString(UserIdKey, defaultValue);
}

void SetServerName(std::string_view name) {
  SetString(KeyServerName, name);
}
std::string GetServerName(std::string_view defaultValue) {
  return GetString(KeyServerName, defaultValue);
}
bool HasServerName() {
  return HasKey(KeyServerName);
}
void SetAuthCode(std::string_view serverName, std::string_view authCode) {
  SetString(ToAutoCodeKey(serverName), authCode);
}
std::string GetAuthCode(std::string_view serverName, std::string_view defaultValue) {
  return GetString(ToAutoCodeKey(serverName), defaultValue);
}
bool HasAuthCode(std::string_view serverName) {
  return HasKey(ToAutoCodeKey(serverName));
}

} // namespace PlayerPrefsWrapper
