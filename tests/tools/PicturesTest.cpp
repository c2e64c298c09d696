/*
 * Checks how Pictures turns rules, SVG definitions and table rows into wanted pictures, and how it
 * draws them. The fixture writes its inputs into a folder of its own, and a test builds Pictures
 * after adding whatever further texts it needs. Find gives a wanted picture, Compose makes a
 * Drawing of it, and DrawPixels yields the pixels and keeps them under the drawing's digest.
 * Faults are gathered as complaints with file and line, which the tests compare word for word.
 */
#include <gtest/gtest.h>

#include "tests/assets/StorageFolder.h"
#include "tools/packer/pictures/Pictures.h"

namespace {

using engine::Color32;

class PicturesTest : public testing::Test {
 protected:
  PicturesTest() : texts_(folder_.path) {
    texts_.Add("look/game.colours.txt", "light #ffffff shade #000000 Red #ff0000 Blue #0000ff");
    texts_.Add("pictures/items.svg", R"(<svg xmlns="http://www.w3.org/2000/svg">
<svg id="plate" width="4" height="4" tint="$Red"><rect id="r" width="4" height="4" fill="$tint"/></svg>
<svg id="sea" like="plate" tint="$Blue"/>
<svg id="pair" atlas="ui" border="1 0 1 0" width="8" height="4">
  <picture id="sea"/><picture id="nosuch|plate" x="4" width="4" height="4"/></svg>
<svg id="bare" atlas="ui" width="4" height="4"><picture id="moon"/><rect fill="$ink"/></svg>
<svg id="wide" like="plate" atlas="ui" width="600"/>
</svg>)");
    // The second row has no image, so a rule with {image|key} has to fall back to its key.
    engine::WriteFile(folder_.path + "/tables/item.csv",
                      "# all items\nkey,image,type,color\n1,11,Ticket,Red\n2,,Gift,Blue\n3,13,Coin,Blue\n");
  }

  static Color32 At(const engine::Picture& picture, int x) { return picture.At(x, 1); }

  // Members are built in the order they stand in, and texts_ takes the path of folder_, so folder_
  // comes first.
  StorageFolder folder_;
  ContentTexts texts_;
};

TEST_F(PicturesTest, EachRowOfATableGetsItsPicture) {
  texts_.Add("pictures/items.pictures.txt", R"(
list shape key n
  Gift 7
values all tint=${{color}} sign={type>shape.n|none}
item xor/one/icon/icon_{image|key:D3} item_{type:lower}|plate +all if type!=Coin
1..2 xor/one/icon/icon_{n+10:D3} sea
item xor/one/icon/late_{key} sea width=
nosuch xor/one/a sea
item xor/one/b
)");
  const Pictures pictures(texts_, folder_.path + "/drawn");
  std::vector<std::string> wanted;
  for (const WantedPicture& picture : pictures.All()) {
    std::string values;
    for (const auto& [name, value] : picture.values) values += " " + name + "=" + value;
    // Pictures with an atlas in the SVG file are wanted as well; their paths begin with xor/one/ui
    // and are left out here.
    if (!picture.path.starts_with("xor/one/ui")) wanted.push_back(picture.path + " " + picture.names + values);
  }
  // An empty value such as width= leaves nothing among the values, and tint still has its ${Red}
  // form at this stage.
  EXPECT_EQ(wanted, (std::vector<std::string>{"xor/one/icon/icon_011 item_ticket|plate sign=none tint=${Red}",
                                              "xor/one/icon/icon_002 item_gift|plate sign=7 tint=${Blue}",
                                              "xor/one/icon/icon_012 sea", // 011 is told before
                                              "xor/one/icon/late_1 sea", "xor/one/icon/late_2 sea",
                                              "xor/one/icon/late_3 sea"}));
  EXPECT_THAT(pictures.complaints,
              testing::ElementsAre("pictures/items.pictures.txt:8: there is no table or list 'nosuch'",
                                   "pictures/items.pictures.txt:9: a picture has a table, a path and what it shows"));
}

TEST_F(PicturesTest, PicturesAreMadeOfOthersAndDrawnOnce) {
  const Pictures pictures(texts_, folder_.path + "/drawn");
  const WantedPicture* pair = pictures.Find("pair");
  ASSERT_TRUE(pair);
  EXPECT_EQ(pair->path, "xor/one/ui_atlas/ui.atlas/pair");
  EXPECT_EQ(pictures.Find("wide")->path, "xor/one/ui_atlas/wide") << "large ones are loaded alone";
  EXPECT_EQ(pictures.FrameOf(*pair).border, engine::Vector4(1, 0, 1, 0));
  const Pictures::Drawing drawing = pictures.Compose(*pair);
  EXPECT_THAT(drawing.complaints, testing::IsEmpty());
  std::string reason;
  const auto drawn = pictures.DrawPixels(drawing, reason);
  ASSERT_TRUE(drawn) << reason;
  EXPECT_EQ(drawn->width, 16) << "two pixels a unit";
  // Four units make 8 pixels. So x 3 lies in sea, a plate with a Blue tint, and x 12 in the other
  // half, where nosuch is unknown and plate steps in with its own Red.
  EXPECT_EQ(At(*drawn, 3), Color32(0, 0, 255));
  EXPECT_EQ(At(*drawn, 12), Color32(255, 0, 0));

  // The next one comes from the folder.
  const std::string kept = folder_.path + "/drawn/" + drawing.Digest();
  ASSERT_TRUE(engine::FileExists(kept));
  // A picture of another size is put under the same digest: a width of 1 instead of 16 shows that
  // the file was read and nothing drawn anew.
  engine::WriteFile(kept, engine::Picture{1, 1, {Color32(1, 2, 3)}}.EncodePng());
  EXPECT_EQ(pictures.DrawPixels(drawing, reason)->width, 1);
}

TEST_F(PicturesTest, FaultsNameThePictureTheyStandIn) {
  const Pictures pictures(texts_, folder_.path + "/drawn");
  EXPECT_THAT(pictures.Compose(*pictures.Find("bare")).complaints,
              testing::UnorderedElementsAre("pictures/items.svg:6: there is no picture 'moon'",
                                            "pictures/items.svg:6: there is no $ink"));
  texts_.Add("pictures/more.svg", "<svg>\n<svg id=\"plate\" width=\"4\" height=\"4\"/>\n</svg>");
  // The complaint about a doubled id stands at the second place and names the first.
  EXPECT_THAT(Pictures(texts_, "").complaints,
              testing::ElementsAre("pictures/more.svg:2: plate is also at pictures/items.svg:2"));
}

} // namespace
