/*
 * Records taps and swipes as lines of comma-separated commands and writes them to a file. OnFrame
 * keeps where a touch began and calls Record when it ends; Record tells tap from swipe and adds to
 * recorderDataList. When the page has changed since the last record, a command that waits for the
 * new page goes in first. ExportLogCsvFile writes the collected lines, at the latest on teardown.
 */
#include "app/debug/OperationRecorder.h"

#include <algorithm>
#include <cmath>

#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/text/Format.h"
#include "ui/navigation/PageManager.h"

using engine::DateTime;
using engine::Vector2;

namespace {

// Empty when there is no page manager, context or page. Record compares that empty name like any
// other.
std::string CurrentPageName() {
  const auto pages = PageManager::instance();
  const PageHierarchy::Data* page = pages && pages->mainContext ? pages->mainContext->hierarchy.last() : nullptr;
  return page && page->pageData ? page->pageData->name : std::string();
}

// Positions as shares don't depend on the resolution, and y is turned over: on a screen of 1000 x
// 2000 the point (250, 500) becomes (0.25, 0.75).
Vector2 ShareOfScreen(const Vector2& position) {
  const Vector2 size = engine::Screen::Current().Size();
  return {position.x / size.x, (size.y - position.y) / size.y};
}

} // namespace

// Acts only on a change, so setting the same value twice doesn't restart anything. The flag
// changes last: during StopRecording it is still true, which ExportLogCsvFile requires.
void OperationRecorder::SetIsRecording(bool value) {
  if (value && !isRecording_) StartRecording();
  if (!value && isRecording_) StopRecording();
  isRecording_ = value;
}

void OperationRecorder::StartRecording() {
  recordStartTime = DateTime::Now();
}

void OperationRecorder::ExportLogCsvFile() {
  if (recorderDataList.Count() == 0 || !isRecording_) return;
  const DateTime end = DateTime::Now();
  std::string lines = engine::Format(logHeaderComment, recordStartTime.ToText(), end.ToText()) + "\n";
  for (const OperationRecordData& record : recorderDataList) lines += record.command + "\n";
  const std::string path = engine::DataFolder() + engine::Format(logFilePath, end.ToText(logFileName));
  engine::WriteFile(path, engine::ReadFile(path).value_or("") + lines); // a second one in the same second goes on
}

// Completes a Wait command, which ends in a comma, with its time-out in whole seconds, no less
// than defaultTimeOutNum. It appends, so it may run only once for each Wait. Any other kind of
// last record is left alone.
void OperationRecorder::SetWaitTimeOutTime(DateTime time) {
  if (recorderDataList.Count() == 0) return;
  OperationRecordData& last = recorderDataList.datas.back();
  if (last.commandType != CommandType::Wait) return;
  const int waited = static_cast<int>((time - last.actionTime).TotalSeconds());
  last.command += std::to_string(std::max(defaultTimeOutNum, waited));
}

// Measures from the record's own time, so the elapsed part is 0.
void OperationRecorder::SetWaitTimeOutTime() {
  if (recorderDataList.Count() > 0) SetWaitTimeOutTime(recorderDataList.datas.back().actionTime);
}

Vector2 OperationRecorder::GetTouchPosition(const engine::Touch& touch) {
  return ShareOfScreen(touch.position);
}

Vector2 OperationRecorder::GetMousePosition() {
  return ShareOfScreen(engine::Input::Current().Pointer());
}

void OperationRecorder::OnFrame() {
  if (!isRecording_) return;
  for (const engine::Touch& touch : engine::Input::Current().Touches()) {
    if (touch.phase == engine::TouchPhase::Began) {
      tapPos = GetTouchPosition(touch);
    } else if (touch.phase == engine::TouchPhase::Ended) {
      // initPos means that no beginning was seen since the last Record, for instance because the
      // finger was already down when recording started.
      if (tapPos.x == initPos) return;
      swipePos = GetTouchPosition(touch);
      Record();
    }
  }
}

void OperationRecorder::Record() {
  const std::string page = CurrentPageName();
  const DateTime now = DateTime::Now();
  // The very first record has no predecessor and so gets no wait before it.
  if (recorderDataList.Count() > 0 && recorderDataList.datas.back().pageName != page) {
    recorderDataList.Add({.pageName = page,
                          .commandType = CommandType::Wait,
                          .command = engine::Format("WaitExistsPage,{0}のページが表示するまで待機,{0},", page),
                          .actionTime = now});
  }
  // Has to run before the tap or swipe is added, because it looks only at the last record.
  SetWaitTimeOutTime(now);
  // Measured in shares of the screen. One axis is enough: from (0.5, 0.5) to (0.52, 0.8) the
  // movement is 0.02 and 0.3, a swipe if 0.3 exceeds swipeMinRange.y. A movement exactly at the
  // limit is still a tap.
  const Vector2 moved = glm::abs(tapPos - swipePos);
  const bool isSwipe = moved.x > swipeMinRange.x || moved.y > swipeMinRange.y;
  const std::string command =
      isSwipe ? engine::Format("Swipe,{0}でスワイプ,{1},{2},{3},{4}", page, tapPos.x, tapPos.y, swipePos.x, swipePos.y)
              : engine::Format("Tap,{0}でタップ,{1},{2}", page, tapPos.x, tapPos.y);
  recorderDataList.Add({.pageName = page,
                        .commandType = isSwipe ? CommandType::Swipe : CommandType::Tap,
                        .command = command,
                        .actionTime = now});
  // Marks the touch as used, so that another end without a new beginning is ignored in OnFrame.
  tapPos = {initPos, initPos};
  if (isSwipe) swipePos = {initPos, initPos};
}

// Saves what a recording still running has collected; with recording off, the export returns
// without writing.
void OperationRecorder::OnTeardown() {
  Component::OnTeardown();
  ExportLogCsvFile();
}
