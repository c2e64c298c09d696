/*
 * Builds tables stored by column from small CSV sources and reads them back through row and group
 * cursors. One test looks into the arrays that a column is packed in, one at rows gathered in
 * groups with scrambled texts, and one at what the reader does when single bits of the stored
 * bytes are flipped. A cursor from a failed lookup can still be used, and isValid() tells it from
 * a real row.
 */
#include "TableMaker.h"
#include "data/tables/CharaOneWordList.h"
#include "data/tables/DesignerTables.h"

namespace {

std::string TextOf(const auto& append) {
  AsciiString text;
  append(text);
  return text.ToString();
}

} // namespace

TEST(ColumnTables, KeepRepeatedCellsOnce) {
  std::string source = "key,physique,advOffsetY\n";
  for (int row = 0; row < 10; row++) {
    // Rows 0 to 2 are f16, rows 3 to 5 are m17, m18 and m19, and rows 6 to 9 are f15, so there is
    // a run of equal cells at both ends.
    const char* physiques[] = {"f16", "m17", "m18", "m19", "f15"};
    source +=
        std::to_string(100 + row) + "," + physiques[std::clamp(row - 2, 0, 4)] + "," + (row < 9 ? "1.5" : "-2") + "\n";
  }
  const TableMaker<ModelSettings> models("modelsettings", source);
  // Of ten cells, two drop out of the first run and three out of the last: 10 - 2 - 3 = 5.
  EXPECT_EQ(models->intArray.size(), 5);
  EXPECT_EQ(models->constantArray[5], 2); // left out at the start, and at the end
  EXPECT_EQ(models->constantArray[8], 3);
  EXPECT_EQ(models->floatArray.size(), 3); // 1.5, -2 and the 0 of the empty column

  int row = 0;
  for (auto model = models->GetTop(); model.isValid(); model.Next(), row++) {
    const ModelPhysique expected[] = {ModelPhysique::f16, ModelPhysique::m17, ModelPhysique::m18, ModelPhysique::m19,
                                      ModelPhysique::f15};
    EXPECT_EQ(model.container_key(), 100 + row);
    EXPECT_EQ(model.physique(), expected[std::clamp(row - 2, 0, 4)]);
    EXPECT_EQ(model.advOffsetY(), row < 9 ? 1.5f : -2.0f);
    EXPECT_EQ(model.advOffsetZ(), 0);
  }
  EXPECT_EQ(row, 10);
  EXPECT_EQ(models->Get(109).advOffsetY(), -2);
  EXPECT_FALSE(models->Get(110).isValid());
  EXPECT_EQ(models->Get(110).physique(), ModelPhysique::f16); // clamped, not outside
}

TEST(ColumnTables, GatherRowsInGroupsAndScrambleThem) {
  const std::string longText(70, 'x');
  const TableMaker<CharaOneWordList> words("charaonewordlist", R"(group,key,motionID,faceType,emotion,text,voice
12,2,-5,Smile,happy,おはよう,v_2
-70,1,7,Cry,sad,)" + longText + R"(,v_1
12,1,300,Normal,happy,Hello,v_1
)");
  EXPECT_NE(words->encryptionKey, 0);
  EXPECT_EQ(words->length(), 2);
  EXPECT_EQ(words->GetTop().container_key(), -70);
  EXPECT_EQ(words->GetTop().GetTop().text(), longText);
  // Nine text cells hold seven different texts, as "happy" and "v_1" occur twice; the array has
  // one entry more than that.
  EXPECT_EQ(words->stringOffsets.size(), 8u); // each text once

  const auto group = words->Get(12);
  ASSERT_TRUE(group.isValid());
  EXPECT_EQ(group.length(), 2);
  const auto word = group.Get(2);
  EXPECT_EQ(word.key(), 2);
  EXPECT_EQ(word.motionID(), -5);
  EXPECT_EQ(word.faceType(), FaceType::Smile);
  EXPECT_EQ(word.text(), "おはよう");
  EXPECT_EQ(&word.text(), &group.Get(2).text()); // decoded once
  EXPECT_EQ(TextOf([&](AsciiString& text) { word.emotion(text), word.voice(text); }), "happyv_2");
  std::string all = "> ";
  group.GetTop().textSB(all);
  EXPECT_EQ(all, "> Hello");

  // A miss is passed on: looking into a group that doesn't exist gives another invalid cursor, so
  // lookups can be chained.
  for (const auto& missing : {group.Get(3), words->Get(13).Get(1), words->Get(13).GetTop()}) {
    EXPECT_FALSE(missing.isValid());
  }
}

TEST(ColumnTables, ReadNothingOutsideWhenTheyAreDamaged) {
  Conversion conversion("test.csv");
  const std::string source = "group,key,motionID,text\n1,1,3,one\n1,2,4,two\n2,1,5,日本\n";
  const std::string bytes = TableSource("charaonewordlist", source, conversion).Convert();
  int walked = 0;
  for (size_t bit = 0; bit < bytes.size() * 8; bit++) {
    std::string damaged = bytes;
    damaged[bit / 8] ^= 1 << bit % 8;
    std::unique_ptr<TableAsset> table;
    try {
      TableFromBytes(damaged, table);
    } catch (const std::runtime_error&) {
      // Refusing the bytes this way is fine; an exception of another kind would fail the test.
      continue;
    }
    const auto* words = dynamic_cast<const CharaOneWordList*>(table.get());
    for (auto group = words->GetTop(); group.isValid(); group.Next()) {
      for (auto word = group.GetTop(); word.isValid(); word.Next()) {
        walked += word.motionID() != 0 && !word.text().empty() && group.Get(word.key()).isValid();
      }
    }
  }
  // Some damaged tables must still have been accepted and walked, or the loops above would prove
  // nothing about reading.
  EXPECT_GT(walked, 0);
}
