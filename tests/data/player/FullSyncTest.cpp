/*
 * Plays the server's side of fetching a player's whole data in pages. Each reply names the index
 * to ask for next, and -1 ends the run; only then does the data count as complete. The tests
 * answer the waiting request, look at the one that follows, and read the callbacks from a list of
 * what was heard.
 */
#include "PlayerDataTest.h"
#include "records/player/Story.h"

using testing::ElementsAre;

namespace {

struct FullSyncTest : PlayerDataTest {
  void Sync() {
    DiffResultDataManager::EnableDiff(
        {&listener, [this](auto data) { heard.push_back("done " + std::to_string(data->next_idx)); }},
        {&listener, [this](int64_t code, const std::string& text) {
           heard.push_back("warning " + std::to_string(code) + " " + text);
           // The flag is cleared before the new start, so a second warning doesn't start yet
           // another run. The call comes from inside the warning itself, while the failed run is
           // still being ended.
           if (std::exchange(triesAgain, false)) Sync();
         }});
  }
  void Page(int next, const std::string& header = "") { Answer(header, "{\"next_idx\":" + std::to_string(next) + "}"); }
  static std::string Stories(const std::string& diff) { return Diff("\"user_story\":[{" + diff + "}]"); }

  engine::Tracked listener;
  std::vector<std::string> heard;
  bool triesAgain = false;
};

} // namespace

// The index needn't rise by one: it is whatever the last reply said, here 0, 1, then 7. Later
// pages can delete what earlier ones brought, so of the stories 1, 2 and 3 only 2 is left.
TEST_F(FullSyncTest, PageAfterPage) {
  Sync();
  Sync(); // under way: nothing happens
  EXPECT_EQ(requests.at(0).json, "{\"idx\":0}");
  Page(1, Stories(R"("modify":[{"storyid":1},{"storyid":2}])"));
  EXPECT_EQ(requests.at(0).json, "{\"idx\":1}");
  Page(7, Stories(R"("modify":[{"storyid":3}],"del":[1])"));
  EXPECT_EQ(requests.at(0).json, "{\"idx\":7}");
  EXPECT_FALSE(Player().IsComplete());
  EXPECT_THAT(heard, ElementsAre());
  Page(-1, Stories(R"("del":[3])"));
  EXPECT_THAT(heard, ElementsAre("done -1"));
  EXPECT_TRUE(Player().IsComplete());
  ASSERT_EQ(Player().user_story().Count(), 1);
  EXPECT_EQ(Player().user_story()[0]->storyid, 2);

  // Complete data is not fetched again: no request goes out and no callback comes.
  Sync();
  EXPECT_TRUE(requests.empty());
  Network::isoc()->DiffMgr->SendGetOnceDiffResultAll(
      {}, {&listener, [this](int64_t, const std::string& text) { heard.push_back(text); }});
  EXPECT_THAT(heard, ElementsAre("done -1", "get once executed!"));
}

TEST_F(FullSyncTest, HalfOfTheDataNeverPassesForAllOfIt) {
  log.Allow("a reply can't be read");
  log.Allow("The player's data doesn't end.");
  // A page is refused; trying again at once starts afresh.
  triesAgain = true;
  Sync();
  Page(1, Stories(R"("modify":[{"storyid":1}])"));
  Page(2, Warning(-5));
  EXPECT_THAT(heard, ElementsAre("warning -5 no"));
  ASSERT_EQ(requests.size(), 1u);
  // The new run begins at 0 and story 1 of the refused run is gone, so old and new pages can't
  // mix.
  EXPECT_EQ(requests[0].json, "{\"idx\":0}");
  EXPECT_EQ(Player().user_story().Count(), 0);

  // A page can't be read, which the social client shows.
  Answer("", "{\"next_idx\":");
  // The run is dropped without calling either callback, so nothing is added to what was heard.
  EXPECT_FALSE(DiffResultDataManagerGen::isValid());
  EXPECT_EQ(heard.size(), 1u);

  // The server never ends.
  Sync();
  // The limit only keeps the test from hanging; the run must give up by itself, after more than
  // 100 pages, with code -1.
  int pages = 0;
  for (; !requests.empty() && pages < 100'000; pages++) Page(1);
  EXPECT_GT(pages, 100);
  EXPECT_THAT(heard, ElementsAre("warning -5 no", "warning -1 The player's data doesn't end."));
  EXPECT_FALSE(DiffResultDataManagerGen::isValid());

  // The session ends meanwhile.
  Sync();
  requests.clear();
  // A new handshake ends the run under way, and a later Sync can still complete.
  network->HandshakeSocialsv(nullptr, {});
  EXPECT_FALSE(DiffResultDataManagerGen::isValid());

  requests.clear();
  Sync();
  Page(-1);
  EXPECT_TRUE(Player().IsComplete());
}
