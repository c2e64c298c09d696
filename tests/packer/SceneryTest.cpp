#include <filesystem>

#include <gtest/gtest.h>

#include "engine/files/Files.h"
#include "tools/packer/scenery/Scenery.h"

namespace fs = std::filesystem;

namespace {

struct SceneryTest : testing::Test {
  SceneryTest() {
    // An earlier run may have left the folder. remove_all takes away the link to the shaders but
    // doesn't follow it.
    fs::remove_all(content);
    for (const char* folder : {"/stages", "/pictures", "/kept"}) fs::create_directories(content + folder);
    // The target has to be absolute, since a relative one would be looked up from the folder of
    // the link.
    fs::create_directory_symlink(fs::absolute("content/shaders"), content + "/shaders");
    fs::copy_file("content/stages/day.hours.txt", content + "/stages/day.hours.txt");
    Write("pictures/soft.svg", R"(<svg xmlns="http://www.w3.org/2000/svg">
<svg id="soft_day" width="1500" height="700"><image width="1500" height="700" xlink:href="$photo"/></svg>
<svg id="soft_night" like="soft_day"/>
</svg>)");
    Write("stages/hill.stage.txt", "hours day\nground 20 #86a45c\n");
  }
  void Write(const std::string& path, std::string_view text) const {
    engine::WriteFile(content + "/" + path, text, {.durable = false});
  }
  Scenery Read() const { return Scenery(ContentTexts::Read(content)); }

  // `kept` is made from `content`, so it has to be declared after it.
  const std::string content = testing::TempDir() + "scenery", kept = content + "/kept";
};

TEST_F(SceneryTest, APlaceIsTakenAtEachOfItsHoursUntilItChanges) {
  Write("pictures/hill.scenery.txt", "photo day night  0 2 -6  0 40\nstage hill\nhours night\n");
  EXPECT_EQ(Scenery::TakeAll(content, kept), std::vector<std::string>());
  const auto pictures = Read().Pictures(kept);
  const std::string day = pictures.at("scenery_hill_day").body, night = pictures.at("scenery_hill_night").body;
  EXPECT_EQ(day.substr(0, 7), "<image ");
  EXPECT_NE(day, night);

  Write("stages/hill.stage.txt", "hours day\nground 20 #cc4444\n");
  EXPECT_EQ(Read().Pictures(kept).at("scenery_hill_day").body.substr(0, 6), "<rect ") << "it has to be taken anew";
}

TEST_F(SceneryTest, AStageThatIsNotThereIsNamed) {
  Write("pictures/sea.scenery.txt", "photo day  0 2 -6  0 40\nstage sea\n");
  const std::vector<std::string> complaints = Read().complaints;
  ASSERT_EQ(complaints.size(), 1u);
  EXPECT_NE(complaints[0].find("there is no stage 'sea'"), std::string::npos) << complaints[0];
}

} // namespace
