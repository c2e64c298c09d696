#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include <gtest/gtest.h>

#include "app/start/Visitor.h"
#include "tests/Quietness.h"
#include "tests/pages/RunningGame.h"
#include "ui/navigation/PageEvent.h"

class PageBase;

// A page with its real text, in the whole game, for a player who is logged in at the local servers: the one who has
// played for months, or a new one. Until the first Open the title is in front; on a test's first day that page opens
// above home, as in the game. Who wants to tap something at home begins with Open<HomeTop>().
//
//   struct UserProfileTitleTest : PageTest {};
//
//   TEST_F(UserProfileTitleTest, TheFirstTitleIsExchanged) {
//     auto& page = Open<UserProfileTitle>();
//     Tap("lst_Items/btn_Button", 4); // the fifth in the list
//     Refuse("SetUserTitle");
//     Tap("btn_Change");
//     EXPECT_EQ(Front(), "SystemMessage");
//   }
//
// PICTURES=folder ./test UserProfileTitle saves what each Picture("chosen") of a test saw, with everything drawn;
// WIDTH=1386 before it on a wider screen.
class PageTest : public testing::Test {
 protected:
  using Player = RunningGame::Player;
  explicit PageTest(Player player = Player::Grown);

  // Opens the page of that class, by its first name among the definitions, and waits until nothing moves any more.
  template <class T>
  T& Open(PageEvent* ev = nullptr) {
    return dynamic_cast<T&>(OpenPageOf(T::StaticClass().name, ev));
  }
  // The same for a function that opens it: Open<CardSelect>([] { CardSelect::Open({.deck = 101}); }).
  template <class T>
  T& Open(const std::function<void()>& open) {
    open();
    Settle();
    return On<T>();
  }
  // The open page of that class.
  template <class T>
  T& On() const {
    return dynamic_cast<T&>(PageOf(T::StaticClass().name));
  }
  // The day's login bonuses, which come before home, have been given, and its events announced.
  void HaveBeenHome();
  void HaveHeardOfEvents(); // home announces none of today's
  // The name of the page or dialog in front.
  std::string Front() const;

  // As a finger does it, where it reaches a button of that name; of several the one with that index, as one reads. See
  // Visitor::PlacesOf.
  void Tap(std::string_view button, size_t index = 0);
  // The button that sends this event, whatever it is called; with an id only the one that sends it, too. Lists are
  // scrolled to it, and one that sends it when it is held is held.
  void TapFor(std::string_view event, std::optional<int> id = {});
  void Type(std::string_view text);
  void GoBack(); // the device's key
  // As often as it takes to come to that page; the test ends where no way back leads there.
  void BackTo(std::string_view page);
  // Answers that dialog as often as it comes, if it comes at all; the test ends where it never leaves.
  void Dismiss(std::string_view dialog, std::string_view button = "btn_Button1");
  // Waits until everybody has answered and nothing moves.
  void Settle();
  // For what takes its time, as battles do: a stage is drawn slowly where there is no graphics card.
  void WaitUntil(const std::function<bool()>& condition, double mostSeconds = 300);
  void PassSeconds(double seconds); // of the game
  // The client is started anew, in the middle of whatever it does; see RunningGame.
  void Restart(const std::function<void()>& meanwhile = {}) { game_.Restart(meanwhile); }
  // The next reply to that method never comes, though what it asked for is done.
  void KeepSilent(const std::string& method);
  // From now on the servers' clock shows a later day.
  void PassDays(int32_t days) { PassMinutes(days * 24 * 60); }
  void PassMinutes(int32_t minutes); // the client learns of it by the next reply
  const servers::Addresses& Servers() const { return game_.servers.Where(); }
  // The next request of that method gets a warning, and nothing is done.
  void Refuse(const std::string& method, int32_t code = -1);
  void RefuseEvery(int32_t nth, bool ofEachMethod = false); // from now on
  // The line is lost when the next replies to that method are on their way.
  void HangUp(const std::string& method, int32_t times);
  void SlowDown(); // from now on every answer takes as long as players wait for it
  // What was asked of the social server since the last time: "SetUserTitle CheckUserTitle".
  std::string Requests();
  // Nothing on the screen is a sample. The picture itself is saved only where somebody wants to see it.
  void Picture(const std::string& name);

 private:
  PageBase& OpenPageOf(std::string_view className, PageEvent* ev);
  PageBase& PageOf(std::string_view className) const;
  void GoHome();
  // Turns the wheel above each list in sight, from its start on.
  void ScrollUntil(const std::function<bool()>& condition);
  // As soon as a finger reaches that many buttons.
  void TapOne(const std::function<std::vector<Visitor::Button>()>& buttons, size_t index, const std::string& name,
              const std::function<bool(const Visitor::Button& one)>& isHeld = {});

  const Quietness quietness_; // who expects errors hears them in an engine::LogCapture
  RunningGame game_;
  int64_t clock_ = 0;
  std::string requests_;
  engine::Connection asked_, askedQuietly_;
};
