#pragma once

#include <array>
#include <functional>
#include <tuple>

#include "engine/base/Hold.h"
#include "game/story/script/ScriptParameters.h"

// A command with the table of its parameters, at least so many of which must be there:
//
//   struct CharaSpikeCmd final : ScriptCommand<2, Text<Kind::Actor>, Whole<Kind::Spike>> {
//     engine::Task<> Do(std::string key, int32_t spike) override { ... }
//   };
//   const AdvCommandClass<CharaSpikeCmd> charaSpike;
template <int Least, class... Parameters>
class ScriptCommand : public AdvCommand {
 public:
  std::span<const ParamType> paramTypes() const final {
    static constexpr std::array<ParamType, sizeof...(Parameters)> types{Parameters::kind...};
    return types;
  }
  int paramNum() const final { return Least; }
  bool SetParams(std::span<const std::string> texts) final {
    const bool reads = ReadAll(texts, std::index_sequence_for<Parameters...>());
    if (reads) std::apply([this](const auto&... value) { OnRead(value...); }, values_);
    return reads;
  }
  engine::Task<> DoCommand(AdventurePlayer* _player, IAdventureFacade* _stage, IAdventureUIFacade* _screen) final {
    player = _player;
    stage = _stage;
    screen = _screen;
    const int run = ++run_;
    co_await std::apply([this](const auto&... value) { return Do(value...); }, values_);
    if (run == run_) IsEnd = true;
  }

 protected:
  // The command is over when the task is, or when it sets IsEnd: then the story goes on meanwhile.
  virtual engine::Task<> Do(typename Parameters::Value... values) = 0;
  // While the script is read, long before it runs.
  virtual void OnRead(const typename Parameters::Value&...) {}

  AdventurePlayer* player = nullptr;
  IAdventureFacade* stage = nullptr;
  IAdventureUIFacade* screen = nullptr;

 private:
  template <size_t... At>
  bool ReadAll(std::span<const std::string> texts, std::index_sequence<At...>) {
    const auto textAt = [texts](size_t at) { return at < texts.size() ? std::string_view(texts[at]) : ""; };
    return (Parameters::Read(textAt(At), std::get<At>(values_)) && ...);
  }

  std::tuple<typename Parameters::Value...> values_;
  int run_ = 0; // after a jump it may run again while what it did the last time still goes on
};

// Moves something evenly: tells how far it is, up to 1, in this frame and in each that follows. At once for no time.
engine::Task<> MoveEvenly(float seconds, std::function<void(float share)> move);
// Lets the player use the pages below the story for as long as it lives.
engine::Hold LetTouchesThrough(const AdvCommand& command, IAdventureUIFacade* screen);
