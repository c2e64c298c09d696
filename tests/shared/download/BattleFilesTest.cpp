/*
 * Asks for the bundles of stages, cards, enemies and decks, and compares the names that get
 * selected with fixed lists. Collect writes a small bundle list in memory, hands a BattleFiles
 * made on it to the callback of a case, and then walks the same AssetBundleFiles to see what was
 * chosen. The ids come from a card table made for the test.
 */
#include <numeric>
#include <set>

#include <gtest/gtest.h>

#include "assets/files/AssetBundleDataWriter.h"
#include "assets/files/AssetBundleFiles.h"
#include "data/tables/CardTables.h"
#include "records/data/Battle.h"
#include "records/data/Users.h"
#include "shared/download/BattleFiles.h"
#include "tests/data/tables/TableMaker.h"

namespace {

// What there is to fetch; NAME_ene_ent and other extras are missing, as for most characters.
const std::vector<std::string> bundles{
    "off/one/chara_anim_battle/anim_ctrl",
    "off/one/chara_anim_battle/motion_battle_chr_001_001_01",
    "off/one/chara_anim_battle/motion_battle_ene_901_001_01",
    "off/one/chara_event_battle/anim_event_chr_001_001_01",
    "xor/one/chara_model_base/chr_001_001_01",
    "xor/one/chara_model_base/ene_901_001_01",
    "xor/one/stage/bg_12_345_67",
};

std::string Collect(void (*add)(BattleFiles& battle)) {
  AssetBundleDataWriter writer;
  for (const std::string& name : bundles) writer.Add({name, {1, 2, 3, 4}, {5, 6, 7, 8}, 1, {}});
  AssetBundleFiles files(AssetBundleData(writer.Write()), {});
  BattleFiles battle(files);
  add(battle);
  std::set<std::string> names;
  for (auto each = files.iterator(); each.Next();) {
    AsciiString name;
    each.file.GetAssetBundleName(name);
    // "off/one/" and "xor/one/" are both eight characters long, so one cut removes either. The set
    // sorts the names, so the order of adding doesn't matter here, nor would a name met twice
    // show.
    names.insert(name.ToString().substr(8) + "\n");
  }
  return std::accumulate(names.begin(), names.end(), std::string());
}

} // namespace

TEST(BattleFiles, HaveWhatEverybodyWhoFightsNeeds) {
  // The expected names split a model id as 1-001-001-01 for chr_001_001_01 and 2-901-001-01 for
  // ene_901_001_01.
  const TableMaker<BattleCardContainer> cards("battlecard",
                                              "key,modelid,animid\n1,100100101,0\n2,290100101,0\n3,-1,100100101\n");
  EXPECT_EQ(Collect([](BattleFiles& battle) { battle.AddStage(1234567); }), "stage/bg_12_345_67\n");
  EXPECT_EQ(Collect([](BattleFiles& battle) {
              battle.AddStage(0);
              battle.AddBattleCard(0);
              battle.AddBattleCard(3); // has no model of its own
              battle.AddBattleCard(4);
            }),
            "");
  EXPECT_EQ(Collect([](BattleFiles& battle) { battle.CheckAndFilesEnemies({{.battle_cardid = 2}}); }),
            "chara_anim_battle/motion_battle_ene_901_001_01\nchara_model_base/ene_901_001_01\n");

  // The second of two decks; there is no third.
  EXPECT_EQ(Collect([](BattleFiles& battle) {
              // Decks count from one: 2 means decks[1] with card 1, while 0 and 3 must add
              // nothing. The enemy card in decks[0] would show up in the names if the index were
              // off by one.
              cache::BattleUserCache user;
              user.player.decks.resize(2);
              user.player.decks[0].cards.push_back({.battle_card = {.battle_cardid = 2}});
              user.player.decks[1].cards.push_back({.battle_card = {.battle_cardid = 1}});
              for (int deck : {0, 2, 3}) battle.CheckDeckCacheAddFiles(user, deck);
            }),
            "chara_anim_battle/motion_battle_chr_001_001_01\nchara_event_battle/anim_event_chr_001_001_01\n"
            "chara_model_base/chr_001_001_01\n");
}
