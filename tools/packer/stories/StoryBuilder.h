#pragma once

#include <set>
#include <string>
#include <vector>

#include "StageCraft.h"
#include "StoryCast.h"
#include "StoryScript.h"

// Makes the script of a story out of what people wrote, line by line. Throws a TextError for what it doesn't
// understand.
class StoryBuilder {
 public:
  // Of the voices above pages and in battles each is an asset of its own, numbered across all stories.
  using CommonVoices = std::map<StoryScript::Said, int>;

  StoryBuilder(const StoryCast& cast, WrittenStory text, CommonVoices& commonVoices);
  StoryScript Build();

 private:
  struct Branches {
    int number = 0, branch = 0, count = 0;
    std::set<std::string> movingBefore, movedInAny;
    StageCraft::Branches stage;
  };
  using Word = void (StoryBuilder::*)(const std::string& rest);
  static Word FindWord(const std::string& word);

  void Begin();
  void ReadLine(const WrittenStory::Line& line);
  void ReadOrder(const std::string& rest);
  void Say(const std::string& head, std::string text);
  void SayAbovePage(const std::string& speaker, const std::string& displayName, const std::string& text,
                    const std::string& face);
  [[noreturn]] void Fail(const std::string& problem) const;

  // The words of stories, in the order of content/README.md.
  void ReadCast(const std::string& rest);
  void ReadEnter(const std::string& rest);
  void ReadLeave(const std::string& rest);
  void ReadRemove(const std::string& rest);
  void ReadNearer(const std::string& rest);
  void ReadTo(const std::string& rest);
  void ReadStart(const std::string& rest);
  void ReadBackground(const std::string& rest);
  void ReadDissolve(const std::string& rest);
  void ReadMemory(const std::string& rest);
  void ReadNow(const std::string& rest);
  void ReadAir(const std::string& rest);
  void ReadGlow(const std::string& rest);
  void ReadLamps(const std::string& rest);
  void ReadFlash(const std::string& rest);
  void ReadShake(const std::string& rest);
  void ReadOpen(const std::string& rest);
  void ReadClose(const std::string& rest);
  void ReadCamera(const std::string& rest);
  void ReadTilt(const std::string& rest);
  void ReadMusic(const std::string& rest);
  void ReadSound(const std::string& rest);
  void ReadWait(const std::string& rest);
  void ReadFull(const std::string& rest);
  void ReadFullEnd(const std::string& rest);
  void ReadChoice(const std::string& rest);
  void ReadBranch(const std::string& rest);
  void ReadBranchEnd(const std::string& rest);
  void ReadFocus(const std::string& rest);
  void ReadPress(const std::string& rest);
  void ReadCard(const std::string& rest);
  void ReadTurn(const std::string& rest);

  template <class... Orders>
  void Step(Orders... orders) {
    AddStep({std::move(orders)...});
  }
  void AddStep(StoryOrders orders);
  void Show(StoryOrders orders); // with the window
  void HideWindow();
  StoryOrders Load(const std::vector<std::string>& names);
  void LoadWhoEnters();
  void Blow(const std::string& effect);
  void EndFocus();
  std::string BackgroundOf(const std::string& scene) const;
  std::string Hear(const std::string& speaker, const std::string& face, const std::string& text);
  std::string TellReadings(std::string text);

  const StoryCast& cast_;
  CommonVoices& commonVoices_;
  StoryScript script_;
  size_t at_ = 0; // the line being read
  StageCraft stage_;

  bool isAbovePage_ = false;
  bool isWindowHidden_ = false;
  bool isOpened_ = false;
  bool isFocused_ = false;
  bool isAirFull_ = false; // something drifts in the scene
  int questions_ = 0;
  std::string speaker_; // of the last line; "choice" after an answer
  StoryOrders also_;    // what goes on while the next line is read
  std::set<std::string> loaded_, moving_, read_;
  std::vector<Branches> branches_; // the innermost one last
};
