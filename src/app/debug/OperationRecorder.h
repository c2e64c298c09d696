#pragma once

#include <cstdint>
#include <string>

#include "core/collections/List.h"
#include "engine/math/Vectors.h"
#include "engine/objects/Component.h"
#include "engine/text/DateTime.h"

namespace engine {
struct Touch;
}

// Writes down what somebody taps and swipes, and the pages that come between, as a script for test tools. All recorders
// share one record; a new recording goes on with it.
class OperationRecorder : public engine::Component {
 public:
  enum class CommandType : int32_t { Tap, Swipe, Wait };

  struct OperationRecordData {
    std::string pageName;
    CommandType commandType = CommandType::Tap;
    std::string command; // the finished line
    engine::DateTime actionTime;
  };

  static constexpr int defaultTimeOutNum = 3; // seconds
  static constexpr float initPos = -1000;     // stands for no touch
  static constexpr std::string_view logFileName = "yyyy_MM_dd_HH_mm_ss";
  static constexpr std::string_view logFilePath = "/StreamingAssets/ActionLog/ActionLog_{0}.csv";
  static constexpr std::string_view logHeaderComment = "#,StartTime,{0},EndTime,{1}";

  static inline Kavik::Collections::List<OperationRecordData> recorderDataList;
  static inline engine::DateTime recordStartTime;

  // Positions are shares of the screen, from its upper left corner.
  engine::Vector2 swipeMinRange{0.01f, 0.01f}; // a touch that moved further is a swipe
  engine::Vector2 tapPos{initPos, initPos};
  engine::Vector2 swipePos{initPos, initPos};

  static bool isRecording() { return isRecording_; }
  static void SetIsRecording(bool value); // writes the file when it ends
  static void StartRecording();
  static void StopRecording() { ExportLogCsvFile(); }
  static void ExportLogCsvFile();

  // How long a script may wait for the page that was recorded last.
  static void SetWaitTimeOutTime(engine::DateTime time);
  static void SetWaitTimeOutTime();

  static engine::Vector2 GetTouchPosition(const engine::Touch& touch);
  static engine::Vector2 GetMousePosition();

  void OnFrame() override;
  void OnTeardown() override;

  COMPONENT(OperationRecorder, Component, swipeMinRange)

 private:
  void Record();

  static inline bool isRecording_ = false;
};
