/*
 * Checks that StoryText reads items from comma-separated text and that a second parse replaces the
 * first.
 */
#include <gtest/gtest.h>

#include "engine/objects/World.h"
#include "game/story/StoryText.h"

TEST(StoryTextTest, LinesAreReadFromATable) {
  engine::World world;
  StoryText& lines = engine::SceneObject::Create("Main").Add<StoryText>();
  lines.ParseStoryText("7,,,from before\n");
  // Key 10 stands twice and its first row wins, so two items remain. A missing charaid or facial
  // becomes -1, and the voice 10000000001 needs more than 32 bits.
  lines.ParseStoryText(
      "key,name,charaid,message,voice,facial,effect\r\n"
      "10,,,hello\r\n"
      "11,Mira,1,\"Yes, you!\",10000000001,3,ef_ui_shine,and a note\r\n"
      "10,Galen,4,twice");
  EXPECT_EQ(lines.items.list.Count(), 2);
  const StoryText::Item* hello = lines.Get(10);
  ASSERT_TRUE(hello);
  EXPECT_EQ(hello->name, "");
  EXPECT_EQ(hello->charaid, -1);
  EXPECT_EQ(hello->message, "hello");
  EXPECT_EQ(hello->facial, -1);
  const StoryText::Item* mira = lines.Get(11);
  ASSERT_TRUE(mira);
  EXPECT_EQ(mira->message, "Yes, you!");
  EXPECT_EQ(mira->voice, 10000000001);
  EXPECT_EQ(mira->effect, "ef_ui_shine");
  EXPECT_FALSE(lines.Get(7));
}
