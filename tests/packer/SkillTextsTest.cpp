/*
 * Packs skill descriptions from CSV files in a temporary folder and reads them back as the game
 * does, with the numbers of the effects filled in. Pack converts one container, loads its bytes
 * and makes the table the instance of its class; the functions that build the texts ask that
 * instance, so Pack has to come before them.
 */
#include <gtest/gtest.h>

#include "data/tables/SkillDescriptions.h"
#include "data/tables/TableBytes.h"
#include "engine/files/Files.h"
#include "tests/assets/StorageFolder.h"
#include "tools/packer/ContentFolder.h"
#include "tools/packer/Conversion.h"

namespace {

struct SkillTextsTest : testing::Test {
  void Write(const std::string& path, const std::string& text) {
    engine::WriteFile(folder.path + "/" + path, text, {.durable = false});
  }
  // The table becomes the instance of its class.
  ContentFolder::Item Pack(const std::string& name) {
    ContentFolder content(folder.path, "");
    const ContentFolder::Item item = content.bundles.at("xor/one/container/" + name).at(0);
    Conversion conversion(item.path);
    item.convert(conversion);
    complaints = conversion.complaints;
    // The fixture owns the table, because the instance is still read after Pack has returned.
    // Complaints, too, are those of the latest Pack.
    TableFromBytes(conversion.assets.at(0).bytes, table);
    table->_SetInstance();
    return item;
  }

  StorageFolder folder;
  std::unique_ptr<TableAsset> table;
  std::vector<std::string> complaints;
};

} // namespace

TEST_F(SkillTextsTest, HaveTheNumbersOfTheEffects) {
  const std::string effects = R"(group,idx,skillRank,repeatNum,keepTurn,customFuncTarget,customFunc
7,1,1,2,0,RivalOne,AttackPhysical 1100 60
7,2,1,1,3,Self,ParamBuffPer Agi 200 15
7,2,5,1,4,Self,ParamBuffPer Agi 300 15
)";
  Write("tables/skilleffect.csv", effects);
  Write("tables/skilldescriptiongen2.csv", R"(group,key,desc
7,0,"{1 hits} blows {1 of % attack|hard}, for {2 turns} turns {2 %|a little} faster"
7,5,{2 %|much} faster for {2 turns} turns
)");
  const ContentFolder::Item before = Pack("skilldescriptiongen2");
  EXPECT_EQ(complaints, std::vector<std::string>());
  const auto text = [](int32_t rank, bool isDetail = true) {
    using namespace SkillDescriptionGen2ContainerEx;
    return CreateSkillDescriptionString(SkillDescriptionGen2Container::instance(), isDetail, 7, rank, 1);
  };
  // Values are in tenths of a percent: 1100 gives 110%. Rank 0 gets the values of rank 1.
  EXPECT_EQ(text(0), "2 blows of 110% attack, for 3 turns 20% faster");
  // One rank above the first adds one step: 1100 + 60 is 116%, and 200 + 15 is 21.5%.
  EXPECT_EQ(text(2), "2 blows of 116% attack, for 3 turns 21.5% faster");
  // Without details, the words behind the bar take the place of the numbers.
  EXPECT_EQ(text(2, false), "2 blows hard, for 3 turns a little faster");
  // From rank 5 on, another text and another row hold. The steps still count from rank 1: 300 + 4
  // * 15 is 36%.
  EXPECT_EQ(text(5), "36% faster for 4 turns");

  // No text uses group 8, yet the digest has to change with the file of the effects.
  Write("tables/skilleffect.csv", effects + "8,1,1,1,0,Self,HealSupport 5\n");
  EXPECT_NE(Pack("skilldescriptiongen2").digest, before.digest) << "it is packed anew with its effects";
}

TEST_F(SkillTextsTest, OfTensionSkillsHaveTheirOwnEffects) {
  Write("server/tensioneffect.csv", R"(group,tensionName,idx,skillRank,repeatNum,keepTurn,customFuncTarget,customFunc
7,vow,1,1,1,2,Self,HealSupport 300 20
7,oath,1,1,1,0,Self,HealSupport 500 20
)");
  Write("tables/skilldescriptiontensiongen2.csv", R"(group,tensionName,skillRank,desc
7,oath,1,{1 %|much}
7,vow,1,{1 %|some} for {1 turns} turns
7,vow,2,{2 %|some}
7,oath,2,for {1 turns} turns
)");
  Pack("skilldescriptiontensiongen2");
  const auto text = [](const char* name) {
    return SkillDescriptionTensionGen2ContainerEx::CreateSkillDescriptionTensionString(
        SkillDescriptionTensionGen2Container::instance(), true, 7, name, 1, 1);
  };
  // Both skills are in group 7, so only the name tells 500 from 300.
  EXPECT_EQ(text("oath"), "50%");
  EXPECT_EQ(text("vow"), "30% for 2 turns");
  const std::string file = "tables/skilldescriptiontensiongen2.csv:";
  EXPECT_EQ(complaints, (std::vector<std::string>{file + "4: no effect of the skill has '2 %|some'",
                                                  file + "5: no effect of the skill has '1 turns'"}));
}
