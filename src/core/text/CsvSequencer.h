#pragma once

#include <string>
#include <string_view>

#include "core/text/CsvReader.h"
#include "engine/base/Signal.h"
#include "engine/objects/Component.h"

// Plays a table as a script: each line is a command with its parameters. Lines run back to back in one frame until a
// "wait" holds them; the sequence stops by itself at its end. Derived classes add commands in OnCommandLine.
class CsvSequencer : public engine::Component {
 public:
  bool isPlaying = false;
  engine::Signal<void()> onUpdateCommand; // at the start of every frame step

  void OnCreated() override { isPlaying = false; }
  void OnFrame() override;

  virtual void Initialize(std::string csvText);
  virtual void Play() { isPlaying = true; }

 protected:
  // Runs the command of the line, popping its parameters; false when it is unknown or lacks them.
  virtual bool OnCommandLine();
  virtual bool IsWait() const { return waitTime > 0; }
  virtual bool IsSkip(std::string_view /*command*/) const { return false; }
  virtual bool IsCommand(std::string_view command) const { return nowCommand == command; }
  virtual bool Pop(std::string& value) { return reader.Pop(value); }
  virtual bool Pop(int& value) { return reader.Pop(value); }
  virtual bool Pop(float& value) { return reader.Pop(value); }
  virtual bool OnWaitCommand();

  CsvReader reader;
  float waitTime = 0; // seconds left
  std::string nowCommand;

 private:
  void CountDown();

  engine::Connection countdown_;
};
