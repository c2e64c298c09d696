/*
 * Checks how the player's id and settings are kept in the preferences, and what happens when they
 * can't be written or read. An id is first made by InitUUID or BeginTakeover and becomes the
 * player's own with RegistUUID. The store and AccountTakeover::uuid outlive a single test, so the
 * tests clear what they have used. The last test stands apart: it puts one store of preferences in
 * front of another, both held in memory.
 */
#include <gtest/gtest.h>

#include "data/player/AccountTakeover.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "data/time/SvTime.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "engine/objects/World.h"
#include "net/crypt/AES2.h"
#include "settings/GlobalSettings.h"
#include "settings/NestedPreferences.h"
#include "settings/SaveCacheSelectDeck.h"
#include "tests/LogCapture.h"
#include "tests/engine/files/FullDisk.h"

// An id that isn't stored would be another player at the server with each start.
TEST(PlayerPrefsWrapper, MakesNoPlayerThatItCannotRemember) {
  const engine::LogCapture log;
  engine::Preferences::Current().DeleteAll();
  // The first round starts with nobody, the second with the id registered by the first.
  for (const bool wasSomebody : {false, true}) {
    const std::string former = PlayerPrefsWrapper::GetUuid();
    EXPECT_EQ(former.empty(), !wasSomebody);
    {
      // Writing fails until the end of this block. Reading still works, so the store counts as
      // readable, but no id may be handed out.
      const FullDisk disk;
      EXPECT_TRUE(PlayerPrefsWrapper::IsReadable());
      EXPECT_EQ(PlayerPrefsWrapper::InitUUID(), "");
    }
    EXPECT_EQ(PlayerPrefsWrapper::GetUuid(), former);
    // In the second round this also requires that the pending id of the first is gone.
    EXPECT_EQ(PlayerPrefsWrapper::GetPreUuid(), "");

    const std::string next = PlayerPrefsWrapper::InitUUID();
    // 32 hexadecimal digits and 4 hyphens.
    EXPECT_EQ(next.size(), 36u);
    // Until it is registered, the new id is only the pending one.
    EXPECT_EQ(PlayerPrefsWrapper::GetPreUuid(), next);
    PlayerPrefsWrapper::RegistUUID();
    EXPECT_EQ(PlayerPrefsWrapper::GetUuid(), next);
  }
  engine::Preferences::Current().DeleteAll();
}

// A new one would take the place of a player who is only out of reach.
TEST(PlayerPrefsWrapper, WhatCannotBeReadIsNobodyNewsPlace) {
  engine::Preferences& store = engine::Preferences::Current();
  store.DeleteAll();
  ASSERT_TRUE(PlayerPrefsWrapper::IsReadable());
  ASSERT_NE(PlayerPrefsWrapper::InitUUID(), "");
  // A text that can't be deciphered takes the place of the stored one, so whoever was here can't
  // be known.
  store.SetText("account/key", "enciphered with a key that is gone");
  EXPECT_FALSE(PlayerPrefsWrapper::IsReadable());
  ASSERT_TRUE(PlayerPrefsWrapper::BeginTakeover());
  EXPECT_FALSE(PlayerPrefsWrapper::IsReadable()) << "no other account was taken over";
  // During a takeover the id from BeginTakeover is registered, not the pending one made above by
  // InitUUID.
  EXPECT_TRUE(PlayerPrefsWrapper::RegistUUID());
  EXPECT_EQ(PlayerPrefsWrapper::GetUuid(), std::exchange(AccountTakeover::uuid, ""));
  EXPECT_TRUE(PlayerPrefsWrapper::IsReadable());

  store.DeleteAll();
  // The mark alone makes an otherwise empty store unreadable. Without it, an empty store would
  // look like a first start.
  store.SetInt(engine::Preferences::lossMark, 1);
  EXPECT_FALSE(PlayerPrefsWrapper::IsReadable());
  PlayerPrefsWrapper::ForceUpdateUUID("taken over");
  EXPECT_TRUE(PlayerPrefsWrapper::IsReadable());
  store.DeleteAll();
}

TEST(PlayerPrefsWrapper, ARecordOutOfReachStaysUntilAnotherAccountIsTakenOver) {
  const engine::LogCapture log;
  engine::Preferences::Current().DeleteAll();
  // Writes the record, so that there are files to delete below.
  ASSERT_TRUE(PlayerPrefsWrapper::Save());
  const std::string record = engine::Preferences::Current().Folder() + "/preferences.json";
  // A folder in the record's place can't be read as a file, and without the copy there is nothing
  // to fall back on.
  ASSERT_TRUE(engine::DeleteFile(record + ".copy") && engine::DeleteFile(record) && engine::MakeFolder(record));
  {
    const FullDisk disk;
    // The takeover must not begin if its id can't be stored.
    EXPECT_FALSE(PlayerPrefsWrapper::BeginTakeover());
  }
  EXPECT_TRUE(PlayerPrefsWrapper::BeginTakeover());
  // The folder has been moved out of the way, but that alone doesn't make the store readable.
  EXPECT_FALSE(PlayerPrefsWrapper::IsReadable() || engine::FileExists(record));
  // Forgets the id in memory, as a restart would. The next call has to find it in the store.
  const std::string id = std::exchange(AccountTakeover::uuid, "");
  EXPECT_TRUE(PlayerPrefsWrapper::BeginTakeover());
  EXPECT_EQ(AccountTakeover::uuid, id) << "the account may belong to it, though the answer was lost";

  EXPECT_TRUE(PlayerPrefsWrapper::RegistUUID());
  AccountTakeover::uuid.clear();
  EXPECT_TRUE(PlayerPrefsWrapper::IsReadable() && engine::FileExists(record));
  EXPECT_TRUE(PlayerPrefsWrapper::BeginTakeover());
  EXPECT_NE(std::exchange(AccountTakeover::uuid, ""), id) << "that one has its account";
  engine::Preferences::Current().DeleteAll();
  // This is where the folder was put aside. It would stay on the disk otherwise.
  EXPECT_TRUE(engine::DeleteFolder(record + ".damaged"));
}

TEST(PlayerPrefsWrapper, RemembersUnderEncipheredNames) {
  using namespace PlayerPrefsWrapper;
  DeleteAll();
  SetEncryptedInt("number", 42);
  EXPECT_EQ(GetDecryptedInt("number", 7), 42);
  // The plain name is unknown because the entry lies under its enciphered form.
  EXPECT_FALSE(PlayerPrefsWrapper::HasKey("number"));
  SetEncryptedString("number", "x");
  // The text has replaced the number and can't be read as one, so the fallback 7 is returned.
  EXPECT_EQ(GetDecryptedInt("number", 7), 7);
  // Writes plain text under the enciphered name. This works because enciphering the same name
  // gives the same result each time.
  SetString(AES2::EncryptRJ256("number"), "altered by hand");
  EXPECT_EQ(GetDecryptedString("number", "nothing"), "nothing");
  SetEncryptedString("", "x");
  EXPECT_EQ(GetDecryptedString("", "nothing"), "nothing");

  // Nothing is stored yet, so these are the defaults.
  EXPECT_TRUE(GetIsFirstTutorial() && GetIsRuneLockEffect() && GetDeckEditSortReverse() && !GetIsAgreed());
  EXPECT_EQ(GetDeckEditSort() + GetItemExchangeSort() + GetItemExchangeSortReverse() + GetUserID(), 17);

  SetIsShopTabLock(33, true);
  // 33 and 1 share a bit, as 33 - 32 = 1, while 2 has its own. The decks keep their marks apart
  // from the shop's tabs.
  EXPECT_TRUE(GetIsShopTabLock(1) && !GetIsShopTabLock(2) && !GetIsDeck(1)) << "one bit of 32 each";
  SetIsShopTabLock(1, false);
  EXPECT_FALSE(GetIsShopTabLock(33));

  for (int32_t event : {5, 9}) SetRecaptureBattleStart(event);
  EXPECT_EQ(GetDecryptedString(recapturebattlestartwarnKey), "5,9");
  EXPECT_TRUE(GetRecaptureBattleStart(9) && !GetRecaptureBattleStart(59) && !GetLimitedPvpStartEventEffect(5));

  SetDeckEditFilterWords({"sword", "", "shield"});
  // The list has 21 places however many words were set, and the empty word keeps its place, so
  // "shield" stays at 2.
  EXPECT_EQ(GetDeckEditFilterWords().size(), 21u);
  EXPECT_EQ(GetDeckEditFilterWord(2), "shield");

  EXPECT_FALSE(GetEditLimitedPvpDeck());
  SetEditLimitedPvpDeck({.battle_idx = 2, .day = 1, .useridDeckidList = {{31245, 203}}});
  EXPECT_EQ(GetEditLimitedPvpDeck()->useridDeckidList.at(0).deckid, 203);
  DeleteAll();
}

TEST(PlayerPrefsWrapper, AMarkLastsUntilTheNextGameDay) {
  using namespace PlayerPrefsWrapper;
  engine::World world;
  engine::SceneObject::Create("settings").Add<GlobalSettings>();
  // Midnight UTC less four hours is 20:00 UTC, which makes the game's zone nine hours ahead.
  constexpr int64_t start = 1'700'000'000 / 86'400 * 86'400 - 4 * 3600; // five o'clock in the game's time zone
  // Sets the mark at one time and asks for it at another.
  const auto checkedAt = [](int64_t marked, int64_t now) {
    SvTime::Setup(marked);
    SetCheckDaily("mark", true);
    SvTime::Setup(now);
    return GetCheckDaily("mark");
  };
  EXPECT_TRUE(checkedAt(start + 1, start + 86'000));
  // The first second still belongs to the day before: a mark must be later than the start to count
  // for the new day.
  EXPECT_FALSE(checkedAt(start, start + 10));
  EXPECT_FALSE(checkedAt(start - 1, start + 10));
  EXPECT_TRUE(checkedAt(start + 5000, start + 10)) << "somebody has set the clock";
  SetCheckDaily("mark", false);
  EXPECT_FALSE(GetCheckDaily("mark"));
  DeleteAll();
}

TEST(NestedPreferences, TakesOverWhatItReads) {
  // Keeps texts only. Numbers are dropped, and asking for one returns the fallback.
  struct Memory final : Quorin::IPreferences {
    std::map<std::string, std::string, std::less<>> texts;
    void SetString(std::string_view key, std::string_view value) override { texts[std::string(key)] = value; }
    void SetInt(std::string_view, int32_t) override {}
    void SetFloat(std::string_view, float) override {}
    std::string GetString(std::string_view key, std::string_view otherwise) override {
      return HasKey(key) ? texts.find(key)->second : std::string(otherwise);
    }
    int32_t GetInt(std::string_view, int32_t otherwise) override { return otherwise; }
    float GetFloat(std::string_view, float otherwise) override { return otherwise; }
    bool HasKey(std::string_view key) override { return texts.contains(key); }
    bool Save() override { return true; }
    void DeleteAll() override { texts.clear(); }
    void DeleteKey(std::string_view key) override { texts.erase(std::string(key)); }
  };
  Memory first, second;
  Quorin::NestedPreferences nested(first, second);
  second.SetString("name", "old");
  EXPECT_EQ(nested.GetString("name"), "old");
  // Reading through the nested store has copied the value into the first.
  EXPECT_EQ(first.GetString("name", ""), "old");
  EXPECT_EQ(nested.GetString("other", "none"), "none");
  // A fallback is not a stored value and must not be copied.
  EXPECT_FALSE(first.HasKey("other"));
  nested.SetString("name", "new");
  // Writing changes the first store alone; the second still has "old".
  EXPECT_EQ(nested.GetString("name") + second.GetString("name", ""), "newold");
  nested.DeleteKey("name");
  // The "old" in the second store must not show through once the name is deleted.
  EXPECT_FALSE(nested.HasKey("name"));
}
