/*
 * Feeds LinkCommonAtlas a small settings JSON and a list of picture names, then builds the result
 * with TemplateFromJson, so that the links show as sprites in the fields of CommonAtlas.
 */
#include <gtest/gtest.h>

#include "engine/objects/Template.h"
#include "settings/OutGameSettings.h"
#include "tools/packer/AtlasLinks.h"

TEST(AtlasLinks, PicturesAreLinkedThatAreNamedLikeFieldsOfTheCommonAtlas) {
  const std::string json = LinkCommonAtlas(
      R"({"components": [{"class": "OutGameSettings", "fields": {
            "linkResources": {"commonAtlas": {"common_icon_clear_true": "own"}}}}]})",
      "common_icon_clear_false\ncommon_icon_clear_true\nRuneShapeOpenIcon_0\nRuneShapeOpenIcon_1\nSubEffectIcon_1\n");
  std::vector<std::string> asked, errors;
  engine::Texture texture(1, 1);
  engine::Sprite sprite(&texture);
  const auto made = engine::TemplateFromJson(
      json,
      [&](std::string_view name, const engine::Type&) {
        // Each lookup returns the same sprite, so only the names recorded here tell which link was
        // followed.
        asked.emplace_back(name);
        return &sprite;
      },
      &errors);
  const CommonAtlas& atlas = made->Get<OutGameSettings>()->linkResources.commonAtlas;
  EXPECT_TRUE(atlas.common_icon_clear_false);
  EXPECT_FALSE(atlas.common_tmb_icon_rarity_on) << "there is no such picture";
  EXPECT_EQ(atlas.RuneShapeOpenIcon.size(), 2);
  // The only such picture ends in _1, so the list reaches index 1 and element 0 stays empty.
  ASSERT_EQ(atlas.SubEffectIcon.size(), 2);
  EXPECT_FALSE(atlas.SubEffectIcon[0]) << "it begins with 1";
  EXPECT_EQ(asked.back(), "own") << "what the source says goes before that";
}
