/*
 * Checks the list of tables that the game expects, both against the tables held at the moment and
 * against the CSV sources on disk.
 */
#include <filesystem>

#include "TableMaker.h"
#include "data/tables/ContainerLoader.h"
#include "data/tables/UserTables.h"
#include "tests/LogCapture.h"

TEST(ContainerLoader, NamesTheTablesThatAreMissing) {
  const TableMaker<UserRankContainer> ranks("userrank", "key\n1\n");
  const engine::LogCapture log;
  const std::vector<std::string_view> missing = ContainerLoader::MissingTables();
  // The held userrank table is the one that counts as loaded, hence one less than the whole list.
  EXPECT_EQ(missing.size(), ContainerLoader::Tables().size() - 1);
  EXPECT_EQ(std::ranges::count(missing, "userrank"), 0);
  EXPECT_TRUE(log.Has("these are missing: string storybook ")) << log.entries;
}

TEST(ContainerLoader, LoadsTablesThatHaveASource) {
  // The path is relative, so the test has to run in the directory that contains content.
  const std::filesystem::path sources = "content/tables";
  for (std::string_view table : ContainerLoader::Tables()) {
    EXPECT_TRUE(exists(sources / (std::string(table) + ".csv"))) << table;
  }
}
