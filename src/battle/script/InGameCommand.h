#pragma once

#include "battle/simulator/InGameSimulator.h"
#include "game/story/script/ScriptCommand.h"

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

inline bool Read(std::string_view text, int32_t& value) {
  return ScriptParameters::ReadWhole(text, value);
}
inline bool Read(std::string_view text, bool& value) {
  return ScriptParameters::ReadTruth(text, value);
}
inline bool Read(std::string_view text, std::string& value) {
  return value = text, true;
}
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
template <class Value>
struct InGameParameter : ScriptParameters::Parameter<InGameParameters::kindOf<Value>, Value> {
  static bool Read(std::string_view text, Value& value) { return InGameParameters::Read(text, value); }
};
template <int Least, class... Parameters>
struct InGameCommand : ScriptCommand<Least, InGameParameter<Parameters>...> {
  static InGameSimulator* Simulator() { return FindSimulator(); }
};
