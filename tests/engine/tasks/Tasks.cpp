/*
 * Runs coroutine tasks frame by frame and reads their course from a string. Each task of a Worker
 * appends marks to the log between its waits, so the text shows what ran, in which order and in
 * which frame. StartTask takes a task to its first wait at once; after that Frame moves it on
 * through the scheduler. The log and the worker must outlive what still runs, except where a test
 * destroys a worker on purpose to see what becomes of its tasks.
 */
#include <memory>

#include "engine/device/ManualClock.h"
#include "engine/tasks/Task.h"
#include "engine/tasks/TaskScheduler.h"
#include "tests/LogCapture.h"

using namespace engine;

namespace {

// The order of the phases matters: what waits for the end of the frame goes on after the ordinary
// tasks of the same frame.
void Frame() {
  RunningGuard running;
  TaskScheduler::instance().BeginFrame();
  TaskScheduler::instance().Step(Wait::Phase::Tasks);
  TaskScheduler::instance().Step(Wait::Phase::EndOfFrame);
}

class Worker : public Tracked {
 public:
  explicit Worker(std::string* log) : log(log) {}

  Task<> Count(int to) {
    for (int i = 0; i < to; i++) {
      *log += std::to_string(i);
      co_await NextFrame();
    }
    *log += ".";
  }
  // With 0 it ends without ever waiting, and the one who awaits it goes on in the same step.
  Task<int> Answer(int frames) {
    for (; frames > 0; frames--) co_await NextFrame();
    co_return 42;
  }
  // Nothing is added until both answers are there, so the log stays empty for the one frame that
  // the second needs.
  Task<> AskAtOnce() { *log += std::to_string(co_await Answer(0)) + std::to_string(co_await Answer(1)); }
  Task<> AwaitOther(Worker& other) {
    // Its destructor marks when the locals go, whether the task runs to its end or is destroyed
    // while it waits.
    struct Returned {
      std::string* log;
      ~Returned() { *log += "r"; }
    } returned{log};
    try {
      co_await other.Count(5);
    } catch (const NullReference&) {
      *log += "gone";
    }
    co_await NextFrame();
    *log += "!";
  }
  Task<> StopItself() {
    // Stopping does not cut off the running code: a is written, Answer(0) ends without a wait, b
    // is written, and only the wait for the next frame is never left.
    handle.Stop();
    *log += "a";
    co_await Answer(0);
    *log += "b";
    co_await NextFrame();
    *log += "never";
  }
  Task<> StartLater() {
    co_await NextFrame();
    // StartTask returns, and handle is set, only after the new task has reached its first wait.
    // That task therefore waits a frame before it uses handle to stop itself.
    handle = StartTask(StopItselfLater());
  }
  Task<> StopItselfLater() {
    co_await NextFrame();
    co_await StopItself();
  }
  Task<> Fail() {
    co_await NextFrame();
    throw std::runtime_error("broken");
  }
  Task<> WaitInGame(double seconds) {
    co_await Seconds(seconds);
    *log += "g";
  }
  Task<> WaitUnscaled(double seconds) {
    co_await UnscaledSeconds(seconds);
    *log += "u";
  }
  Task<> WaitFor(TaskHandle other) {
    co_await Ended(other);
    *log += "e";
  }
  Task<> WaitInVain() {
    try {
      co_await Until([this] {
        *log += "?";
        // The first question leaves one mark and the second throws. The error comes out of the
        // co_await, where the task can catch it.
        if (*log == "??") throw std::runtime_error("lost");
        return false;
      });
    } catch (const std::runtime_error& error) {
      *log += error.what();
    }
  }
  Task<> StopWhileAsked() {
    std::string own = "?";
    co_await Until([this, &own] {
      // At the first question handle is not yet set, as StartTask has not returned, so only the
      // second one stops the task. The local own is read after that and must still be alive.
      handle.Stop();
      *log += own;
      return *log == "??";
    });
    *log += "never";
  }
  Task<> AtTheEnd() {
    co_await EndOfFrame();
    *log += "E";
  }

  std::string* log;
  TaskHandle handle;
};

} // namespace

TEST(Task, RunsToItsFirstWaitAtOnceAndThenOnceAFrame) {
  std::string log;
  Worker worker(&log);
  // Count(0) never waits, so it is over before StartTask returns and the handle is already false.
  EXPECT_FALSE(worker.StartTask(worker.Count(0)));
  EXPECT_EQ(log, ".");

  log.clear();
  TaskHandle handle = worker.StartTask(worker.Count(2));
  EXPECT_EQ(log, "0");
  Frame();
  EXPECT_EQ(log, "01");
  EXPECT_TRUE(handle.IsRunning());
  Frame();
  EXPECT_EQ(log, "01.");
  EXPECT_FALSE(handle.IsRunning());
}

TEST(Task, GoesOnInTheSameStepWhenWhatItAwaitsEndsAtOnce) {
  std::string log;
  Worker worker(&log);
  worker.StartTask(worker.AskAtOnce());
  EXPECT_EQ(log, "");
  Frame();
  EXPECT_EQ(log, "4242");
}

TEST(Task, EndsWithItsHostAndDestroysItsLocals) {
  std::string log;
  auto host = std::make_unique<Worker>(&log);
  Worker other(&log);
  host->StartTask(host->AwaitOther(other));
  Frame();
  EXPECT_EQ(log, "01");
  // Destroys the waiting task at once, and with it the Count it awaits, though the other worker
  // lives on: no 2 follows.
  host.reset();
  EXPECT_EQ(log, "01r");
  Frame();
  EXPECT_EQ(log, "01r");
}

TEST(Task, OfAnObjectThatIsGoneFailsForWhoAwaitsIt) {
  std::string log;
  Worker host(&log);
  auto other = std::make_unique<Worker>(&log);
  host.StartTask(host.AwaitOther(*other));
  // The awaited Count has written its 0 and cannot go on without its object. The awaiter gets a
  // NullReference in the next frame, catches it and runs to its end a frame later.
  other.reset();
  Frame();
  EXPECT_EQ(log, "0gone");
  Frame();
  EXPECT_EQ(log, "0gone!r");
}

TEST(Task, ThatStopsItselfRunsOnToItsNextWait) {
  std::string log;
  Worker worker(&log);
  worker.StartTask(worker.StartLater());
  for (int i = 0; i < 5; i++) Frame();
  EXPECT_EQ(log, "ab");
  EXPECT_FALSE(worker.handle.IsRunning());
}

TEST(Task, FailureIsLoggedAndEndsOnlyTheTask) {
  LogCapture log;
  std::string text;
  Worker worker(&text);
  worker.StartTask(worker.Fail());
  worker.StartTask(worker.Count(1));
  Frame();
  EXPECT_TRUE(log.Has("broken"));
  EXPECT_EQ(text, "0.");
}

TEST(Task, WaitsForSecondsAndForAnother) {
  ManualClock clock;
  clock.SetTimeScale(0.5f);
  std::string log;
  Worker worker(&log);
  // At half speed a step of 0.25 s is 0.125 s in the game. The unscaled wait is over after two
  // steps, the one in the game after four, and whoever waits for that one goes on in the same
  // frame.
  TaskHandle inGame = worker.StartTask(worker.WaitInGame(0.5));
  worker.StartTask(worker.WaitFor(inGame));
  worker.StartTask(worker.WaitUnscaled(0.5));
  for (int i = 0; i < 5; i++) {
    clock.Step(0.25);
    Frame();
    log += "|";
  }
  EXPECT_EQ(log, "|u||ge||");
}

TEST(Task, ConditionMayFailOrStopItsTask) {
  std::string log;
  Worker worker(&log);
  worker.StartTask(worker.WaitInVain());
  Frame();
  EXPECT_EQ(log, "??lost");

  log.clear();
  // The second frame shows that a stopped task is not asked again, even though its last question
  // was answered with true.
  worker.handle = worker.StartTask(worker.StopWhileAsked());
  Frame();
  Frame();
  EXPECT_EQ(log, "??");
}

TEST(Task, CanWaitForTheEndOfTheFrameAndBeSteppedByHand) {
  std::string log;
  Worker worker(&log);
  worker.StartTask(worker.AtTheEnd());
  worker.StartTask(worker.Count(1));
  Frame();
  EXPECT_EQ(log, "0.E");

  log.clear();
  // A TaskRun is not moved by the scheduler and does nothing until its first Step. That Step runs
  // to the wait and gives true; the next one reaches the end and gives false.
  TaskRun run(worker.Count(1));
  Frame();
  EXPECT_EQ(log, "");
  EXPECT_TRUE(run.Step());
  EXPECT_FALSE(run.Step());
  EXPECT_EQ(log, "0.");
}
