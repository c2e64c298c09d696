#pragma once

#include <functional>

#include "benchmarks/ui/FrameWork.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/widgets/ScrollRect.h"
#include "tests/pages/PageTest.h"

// Pages as players have them, with their real texts and pictures, in the whole game. What counts is the longest of all
// frames: there a page would jerk.
class PageBench : public PageTest {
 public:
  using PageTest::Front;
  using PageTest::GoBack;
  using PageTest::HaveBeenHome;
  using PageTest::On;
  using PageTest::Open;
  using PageTest::Settle;
  using PageTest::Tap;
  using PageTest::WaitUntil;

  // Of all frames until everything is quiet again, in milliseconds.
  double Longest(const std::function<void()>& act) {
    work_.TakeLongest();
    act();
    return work_.TakeLongest() * 1000;
  }
  // Of so many frames in which nobody does anything, in milliseconds.
  double Mean(int frames) {
    double sum = 0;
    int passed = -1;
    WaitUntil([&] {
      if (passed >= 0) sum += work_.Last();
      return ++passed == frames;
    });
    return sum * 1000 / frames;
  }
  // One frame, in seconds.
  double Frame() {
    bool hasPassed = false;
    work_.TakeLongest();
    WaitUntil([&hasPassed] { return std::exchange(hasPassed, true); });
    return work_.TakeLongest();
  }
  // Of all these frames together.
  double Total(const std::function<void()>& act) {
    work_.TakeTotal();
    act();
    return work_.TakeTotal() * 1000;
  }
  // Scrolls to the end, a third of a row a frame.
  double Scroll(engine::ScrollRect& list, float step = 40) {
    float place = 0;
    const float end = list.content->Size().y - list.viewport->Size().y;
    list.content->SetAnchoredPosition({0, 0});
    Settle(); // the pictures at the beginning
    return Longest([&] {
      WaitUntil([&] {
        list.content->SetAnchoredPosition({0, place = std::min(place + step, end)});
        return place >= end;
      });
    });
  }

  void TestBody() override {}

 private:
  FrameWork work_{engine::World::Current()};
};
