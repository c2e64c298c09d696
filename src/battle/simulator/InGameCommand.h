#pragma once

#include <array>
#include <tuple>

#include "game/story/script/AdvCommand.h"
#include "battle/simulator/InGameSimulator.h"

// Null when no script plays a battle, or when it has gone.
InGameSimulator* FindSimulator();

// What the rows of battle scripts may have as parameters. A text that is none of that kind leaves out its row.

struct IGPosition { // "A1" to "B4"
  GameSide side{};
  int32_t number = 0;

  InGameCard* card() const; // who stands there; null for nobody
};
struct IGSkill { // a command, or "Tension"
  GameCardSelectSkill command{};
  bool isTension = false;
};
struct BattleCardId { // that the game has
  int32_t id = 0;
};
struct AssistCardId { // 0 for none
  int32_t id = 0;
};
struct CustomFuncEffect { // "Atk_200"
  BattleParamType type{};
  int32_t value = 0;
};
struct OfferType { // "Normal", "Emergency" or a number
  int32_t value = 0;
};

namespace InGameParameters {

bool Read(std::string_view text, int32_t& value);
bool Read(std::string_view text, bool& value);
bool Read(std::string_view text, std::string& value);
bool Read(std::string_view text, IGPosition& value);
bool Read(std::string_view text, IGSkill& value);
bool Read(std::string_view text, BattleCardId& value);
bool Read(std::string_view text, AssistCardId& value);
bool Read(std::string_view text, CustomFuncEffect& value);
bool Read(std::string_view text, OfferType& value);
template <class Enum>
  requires std::is_enum_v<Enum>
bool Read(std::string_view text, Enum& value) {
  return AdvCommand::TryStringToEnum(text, value);
}

template <class Value>
inline constexpr AdvParamType kindOf = AdvParamType::String;
template <>
inline constexpr AdvParamType kindOf<int32_t> = AdvParamType::Int;
template <>
inline constexpr AdvParamType kindOf<BattleCardId> = AdvParamType::Int;
template <>
inline constexpr AdvParamType kindOf<AssistCardId> = AdvParamType::Int;
template <>
inline constexpr AdvParamType kindOf<bool> = AdvParamType::Bool;
template <>
inline constexpr AdvParamType kindOf<IGPosition> = AdvParamType::IGPosition;
template <>
inline constexpr AdvParamType kindOf<IGSkill> = AdvParamType::IGSkill;

} // namespace InGameParameters

// A command of battle scripts with its parameters, at least so many of which must be there:
//
//   struct InGameActionTpCmd final : InGameCommand<1, int32_t> {
//     engine::Task<> Do(int32_t tp) override { ... }
//   };
//   const AdvCommandClass<InGameActionTpCmd> actionTp;
template <int Least, class... Parameters>
class InGameCommand : public AdvCommand {
 public:
  std::span<const ParamType> paramTypes() const final {
    static constexpr std::array<ParamType, sizeof...(Parameters)> types{InGameParameters::kindOf<Parameters>...};
    return types;
  }
  int paramNum() const final { return Least; }
  bool SetParams(std::span<const std::string> texts) final {
    size_t next = 0;
    const auto read = [&](auto& parameter) {
      const std::string_view text = next < texts.size() ? std::string_view(texts[next]) : std::string_view();
      next++;
      return InGameParameters::Read(text, parameter);
    };
    return std::apply([&](Parameters&... parameter) { return (read(parameter) && ...); }, parameters_);
  }
  engine::Task<> DoCommand(AdventurePlayer*, IAdventureFacade*, IAdventureUIFacade*) final {
    co_await std::apply([this](const Parameters&... parameter) { return Do(parameter...); }, parameters_);
    IsEnd = true;
  }

 protected:
  // The command is over when the task is.
  virtual engine::Task<> Do(Parameters... parameters) = 0;

  static InGameSimulator* Simulator() { return FindSimulator(); }

 private:
  std::tuple<Parameters...> parameters_;
};
