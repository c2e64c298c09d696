/*
 * Checks that an event keeps one value for each type, that a later Give replaces the earlier
 * value, and that Take without a value yields a default-built one.
 */
#include "ui/navigation/PageEvent.h"

namespace {

struct Team {
  int32_t number = 7;
};

TEST(PageEventTest, CarriesOneValueOfEachType) {
  PageEvent::Var ev = PageEvent::Make();
  EXPECT_FALSE(ev->Has<Team>());
  EXPECT_EQ(ev->Take<Team>().number, 7);
  ev->Give(Team{1});
  ev->Give(std::string("Mira"));
  ev->Give(Team{2}); // the last word counts
  EXPECT_EQ(ev->Take<Team>().number, 2);
  EXPECT_EQ(ev->Take<std::string>(), "Mira");
  EXPECT_FALSE(ev->Has<float>());
  ev->Clear(); // and is used again
  EXPECT_FALSE(ev->Has<Team>());
}

} // namespace
