/*
 * Checks that settings apply from their version upward, that the newest applying one names the
 * container, and that template swaps of all applying ones are merged.
 */
#include <gtest/gtest.h>

#include "ui/navigation/PageSceneSettings.h"

TEST(PageSceneSettingsTest, TheNewestThatAppliesNamesThePagesAndSwapsAddUp) {
  PageSceneSettings settings;
  settings.settings = {{"1.2.0", "B", {{"x", "z"}, {"p", "q"}}}, {"1.0.0", "A", {{"x", "y"}}}};
  struct Case {
    const char* version;
    const char* container;
    const char* x;
    const char* p;
  };
  // 1.5.3 and 1.2.0 take both settings, where the newer z wins over y; 1.1.9 takes only A, and p,
  // having no swap there, keeps its own name.
  for (const Case& c : {Case{"1.5.3", "B", "z", "q"}, {"1.2.0", "B", "z", "q"}, {"1.1.9", "A", "y", "p"}}) {
    const auto combined = settings.GetCombineSetting(c.version);
    ASSERT_TRUE(combined) << c.version;
    EXPECT_EQ(combined->useAssetBundleName, c.container) << c.version;
    EXPECT_EQ(combined->GetTemplateSwapName("x"), c.x) << c.version;
    EXPECT_EQ(combined->GetTemplateSwapName("p"), c.p) << c.version;
  }
  EXPECT_FALSE(settings.GetCombineSetting("0.9"));
}
