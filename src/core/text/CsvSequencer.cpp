/*
 * Each frame first emits the update signal, through which a running wait counts down, then runs
 * lines until a wait holds them or the table ends.
 */
#include "core/text/CsvSequencer.h"

#include "engine/device/Clock.h"

void CsvSequencer::Initialize(std::string csvText) {
  reader = CsvReader(std::move(csvText));
  isPlaying = false;
}

void CsvSequencer::OnFrame() {
  if (!isPlaying) return;
  onUpdateCommand.Emit();
  while (!reader.isAllEnd()) {
    if (IsWait()) return;
    Pop(nowCommand);
    if (!IsSkip(nowCommand)) OnCommandLine();
    reader.NextLine();
  }
  // A wait on the last line keeps the sequence playing until its time has run out.
  isPlaying = IsWait();
}

bool CsvSequencer::OnCommandLine() {
  return IsCommand("wait") && OnWaitCommand();
}

bool CsvSequencer::OnWaitCommand() {
  countdown_ = onUpdateCommand.Connect({this, &CsvSequencer::CountDown});
  return Pop(waitTime);
}

void CsvSequencer::CountDown() {
  waitTime -= engine::Clock::Current().FrameTime();
  if (waitTime <= 0) countdown_.Disconnect();
}
