#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include <gtest/gtest.h>

#include "battle/net/MatchingManager.h"
#include "engine/text/Strings.h"
#include "game/story/script/AdvCommand.h"

// A script that decides a battle, row by row: "InGameActionSkill A1 Attack".
class BattleScript {
 public:
  // Null for a row that the player of scripts would leave out.
  static std::unique_ptr<AdvCommand> Read(std::string_view row) {
    std::vector<std::string> words;
    for (std::string_view word : engine::Split(row, ' ')) words.emplace_back(word);
    auto command = AdvCommand::Create(words.front());
    EXPECT_TRUE(command) << row;
    words.erase(words.begin());
    EXPECT_GE(int(words.size()), command->paramNum()) << row;
    words.resize(AdvCommand::ParameterCount);
    return command->SetParams(words) ? std::move(command) : nullptr;
  }

  // One row after the other; each gets so many frames.
  void Play(const std::vector<std::string_view>& rows, int frames, const std::function<void()>& frame) {
    for (std::string_view row : rows) {
      commands_.push_back(Read(row));
      ASSERT_TRUE(commands_.back()) << row;
      AdvCommand& command = *commands_.back();
      MatchingManager::instance()->StartTask(command.DoCommand(nullptr, nullptr, nullptr));
      for (int i = 0; i < frames && !command.IsEnd; i++) frame();
      EXPECT_TRUE(command.IsEnd) << row;
    }
  }

 private:
  std::vector<std::unique_ptr<AdvCommand>> commands_; // they live as long as their tasks
};
