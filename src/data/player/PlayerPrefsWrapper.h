#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "settings/IPreferences.h"

struct SaveCacheSelectDeck;
namespace proto {
struct UserInfo;
struct UserNameInfo;
} // namespace proto

// What the client's screens remember on this device, through every reset and update of the game.
//
// Whoever needs a value of its own uses the plain accessors with a key that nobody else has. The keys below that begin
// with "account/" are stored under enciphered names.
namespace PlayerPrefsWrapper {

Quorin::IPreferences& prefs();

// By plain keys

inline void SetString(std::string_view key, std::string_view value) {
  prefs().SetString(key, value);
}
inline std::string GetString(std::string_view key, std::string_view defaultValue = "") {
  return prefs().GetString(key, defaultValue);
}
inline void SetInt(std::string_view key, int32_t value) {
  prefs().SetInt(key, value);
}
inline int32_t GetInt(std::string_view key, int32_t defaultValue = 0) {
  return prefs().GetInt(key, defaultValue);
}
inline void SetFloat(std::string_view key, float value) {
  prefs().SetFloat(key, value);
}
inline float GetFloat(std::string_view key, float defaultValue = 0) {
  return prefs().GetFloat(key, defaultValue);
}
inline void SetBool(std::string_view key, bool v) {
  SetInt(key, v);
}
inline bool GetBool(std::string_view key, bool def) {
  return GetInt(key, def) != 0;
}
inline bool HasKey(std::string_view key) {
  return prefs().HasKey(key);
}
inline void DeleteKey(std::string_view key) {
  prefs().DeleteKey(key);
}
inline void DeleteBool(std::string_view key) {
  DeleteKey(key);
}
// Changes are also stored by themselves: every few seconds, and when the application is paused or ends. False when that
// is not possible.
inline bool Save() {
  return prefs().Save();
}
inline void DeleteAll() {
  prefs().DeleteAll();
}

// Name and value enciphered. An empty key has no value; what can't be deciphered counts as absent.
void SetEncryptedString(std::string_view key, std::string_view value);
std::string GetDecryptedString(std::string_view key, std::string_view def = "");
void SetEncryptedInt(std::string_view key, int32_t value);
int32_t GetDecryptedInt(std::string_view key, int32_t def = 0);

// A mark that is gone when the next game day begins.
void SetCheckDaily(std::string_view key, bool isChecked);
bool GetCheckDaily(std::string_view key);

// The values of the client's own screens

inline constexpr std::string_view uuidKey = "account/uuid";
inline constexpr std::string_view preUuidKey = "account/pre_uuid";
inline constexpr std::string_view usernameKey = "account/user_name";
inline constexpr std::string_view useridKey = "account/user_id";
inline constexpr std::string_view isLoggedinKey = "account/is_loggedin";
inline constexpr std::string_view isAgreedKey = "account/is_agreed";
inline constexpr std::string_view IsFirstTutorial = "account/is_firs_tutorial";
inline constexpr std::string_view IsUserExpansionLock = "account/user_expansion";
inline constexpr std::string_view IsRoomEffectLock = "account/is_roomEffect";
inline constexpr std::string_view IsShopTabEffectLock = "account/is_shopEffect";
inline constexpr std::string_view IsRuneLockEffectKey = "account/is_runeLockEffect";
inline constexpr std::string_view IsDeckEffectLock = "account/is_DeckGroupEffect";
inline constexpr std::string_view deckEditSortKey = "account/deckEditSort";
inline constexpr std::string_view deckEditSortReverseKey = "account/deckEditSortReverse";
inline constexpr std::string_view deckEditFilterKey = "account/deckEditFilter";
inline constexpr std::string_view itemExchangeSortKey = "account/itemExchangeSort";
inline constexpr std::string_view itemExchangeSortReverseKey = "account/itemExchangeSortReverse";
inline constexpr std::string_view expConvertMoneyRank = "account/expConvertMoneyRank";
inline constexpr std::string_view recapturebattlestartwarnKey = "account/recaptureBattleStartWarnKey";
inline constexpr std::string_view limitedPvpStartEventEffectKey = "account/limitedPvpStartEventEffectKey";
inline constexpr std::string_view limitedPvpSelectDeckKey = "account/limitedPvpSelectDeckKey";
std::string IsRoomCharaProfileEffectLock(int32_t chara_id);
std::string IsEditCoopDeck(int32_t coop_id);
std::string IsDeckEditFilterWordKey(int32_t filterType);
std::string ToAutoCodeKey(std::string_view serverName);

// Under the enciphered name of the key.
int32_t ReadNumber(std::string_view key, int32_t otherwise);
void WriteNumber(std::string_view key, int32_t value);
void Forget(std::string_view key);
// One bit of 32 for each thing, which an enumeration or a number names.
bool ReadBit(std::string_view key, int32_t thing);
void WriteBit(std::string_view key, int32_t thing, bool flag);

// Each row makes three functions: GetX, SetX and DeleteX.
//   FLAG    bool GetX(), SetX(bool flag)
//   NUMBER  int32_t GetX(), SetX(int32_t value)
//   BITS    bool GetX(thing), SetX(thing, bool flag)
#define PLAYER_PREFS(FLAG, NUMBER, BITS)                                                    \
  FLAG(IsLoggedin, isLoggedinKey, false)            /* a login has succeeded */             \
  FLAG(IsAgreed, isAgreedKey, false)                /* to the terms of use */               \
  FLAG(IsFirstTutorial, IsFirstTutorial, true)      /* its download has yet to come */      \
  FLAG(IsRuneLockEffect, IsRuneLockEffectKey, true) /* has yet to be shown */               \
  BITS(IsUserExpansionLock, IsUserExpansionLock)    /* what follows has been shown */       \
  BITS(IsRoomEffectLock, IsRoomEffectLock)                                                  \
  BITS(IsShopTabLock, IsShopTabEffectLock)                                                  \
  BITS(IsDeck, IsDeckEffectLock)                                                            \
  NUMBER(NoticeExpConvertMoneyRank, expConvertMoneyRank, 0) /* the player's rank by then */ \
  NUMBER(DeckEditSort, deckEditSortKey, 8)                                                  \
  FLAG(DeckEditSortReverse, deckEditSortReverseKey, true)                                   \
  NUMBER(DeckEditFilter, deckEditFilterKey, 0)                                              \
  NUMBER(ItemExchangeSort, itemExchangeSortKey, 8)                                          \
  NUMBER(ItemExchangeSortReverse, itemExchangeSortReverseKey, 1)

#define PREFS_DELETE(Name, key) \
  inline void Delete##Name() {  \
    Forget(key);                \
  }
#define PREFS_FLAG(Name, key, otherwise)    \
  inline bool Get##Name() {                 \
    return ReadNumber(key, otherwise) != 0; \
  }                                         \
  inline void Set##Name(bool flag) {        \
    WriteNumber(key, flag);                 \
  }                                         \
  PREFS_DELETE(Name, key)
#define PREFS_NUMBER(Name, key, otherwise) \
  inline int32_t Get##Name() {             \
    return ReadNumber(key, otherwise);     \
  }                                        \
  inline void Set##Name(int32_t value) {   \
    WriteNumber(key, value);               \
  }                                        \
  PREFS_DELETE(Name, key)
#define PREFS_BITS(Name, key)                    \
  inline bool Get##Name(auto thing) {            \
    return ReadBit(key, int32_t(thing));         \
  }                                              \
  inline void Set##Name(auto thing, bool flag) { \
    WriteBit(key, int32_t(thing), flag);         \
  }                                              \
  PREFS_DELETE(Name, key)
PLAYER_PREFS(PREFS_FLAG, PREFS_NUMBER, PREFS_BITS)
#undef PREFS_DELETE
#undef PREFS_FLAG
#undef PREFS_NUMBER
#undef PREFS_BITS

// Secrets of a character whose unlocking was shown. Only for those of the character table.
bool GetIsRoomCharaProfileEffectLock(int32_t chara_id, int32_t profile_index);
void SetIsRoomCharaProfileEffectLock(int32_t chara_id, int32_t profile_index, bool flag);
void DeleteIsRoomCharaProfileEffectLock(int32_t chara_id);
void DeleteAllIsRoomCharaProfileEffectLock();

// The deck last used for a co-op quest.
int32_t GetEditCoopDeckID(int32_t coop_id);
void SetIsEditCoopDeck(int32_t coop_id, int32_t deck_id);
void DeleteIsEditCoopDeck(int32_t coop_id);
void DeleteAllIsEditCoopDeck();

// The words by which the cards for a deck are filtered, one for each filter.
inline constexpr int32_t FilterWordCount = 21;
std::vector<std::string> GetDeckEditFilterWords();
void SetDeckEditFilterWords(const std::vector<std::string>& filterWords);
std::string GetDeckEditFilterWord(int32_t filterType);
void SetIsDeckEditFilterWord(int32_t filterType, std::string_view filterWord);
void DeleteIsDeckEditFilterWordKey(int32_t filterType);
void DeleteAllIsDeckEditFilterWordKey();

// Events whose start was shown.
bool GetRecaptureBattleStart(int32_t recaptureBattleID);
void SetRecaptureBattleStart(int32_t recaptureBattleID);
void DeleteIsRecaptureBattleStartKey();
bool GetLimitedPvpStartEventEffect(int32_t limitedPvpID);
void SetLimitedPvpStartEventEffect(int32_t limitedPvpID);
void DeleteLimitedPvpStartEventEffect();

std::shared_ptr<SaveCacheSelectDeck> GetEditLimitedPvpDeck(); // null when there is none
void SetEditLimitedPvpDeck(const SaveCacheSelectDeck& saveDeckData);
void DeleteEditLimitedPvpDeck();

// Who plays here

// False while it can't be read who plays on this device: nobody new may take the place. Each call tries again, and
// takes over what another client has stored.
bool IsReadable();
// For a player who goes on with another account: RegistUUID will leave behind what can't be read, and until then it
// stays as it is. The id for that account stays the same until then: the account may belong to it, though the answer
// was lost. False when nothing can be stored.
bool BeginTakeover();

// The id of this device at the login server. A new one is kept apart until the server has registered it.
std::string GetUuid();    // empty until then
std::string GetPreUuid(); // the one that is not registered yet
std::string InitUUID();   // makes a new one; empty, and all as before, when it can't be stored
bool RegistUUID();        // false when there is none to register, or when one is registered already
void ForceUpdateUUID(std::string_view uuid);
void DeletePreUuid();
void DeleteUUID();

// For the menus of the title.
void SetUserInfo(const proto::UserInfo& user_info);
void SetUserNameInfo(const proto::UserNameInfo& user_name_info);
std::string GetUserName();
int32_t GetUserID(); // 0 when it isn't known
void DeleteUserInfo();

// The id by which other players know this one.
inline constexpr std::string_view UserIdKey = "UserID";
void SetInviteID(std::string_view inviteid);
std::string GetInviteID(std::string_view defaultValue);

// The entry of the server list that was chosen, and the codes of single entries.
inline constexpr std::string_view KeyServerName = "KeyServerName";
void SetServerName(std::string_view name);
std::string GetServerName(std::string_view defaultValue);
bool HasServerName();
void SetAuthCode(std::string_view serverName, std::string_view authCode);
std::string GetAuthCode(std::string_view serverName, std::string_view defaultValue);
bool HasAuthCode(std::string_view serverName);

} // namespace PlayerPrefsWrapper
