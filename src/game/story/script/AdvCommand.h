#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/TypeName.h"
#include "engine/describe/Description.h"
#include "engine/tasks/Task.h"
#include "engine/text/Numbers.h"
#include "records/enums/Adventure.h"

class AdventurePlayer;
class IAdventureFacade;
class IAdventureUIFacade;

// One row of a script: of a story's talk, or of a battle that a story plays. The player of scripts makes it by the name
// in the row, hands it the row's parameters, and later carries out the commands one group after the other.
//
//   class WaitCmd final : public AdvCommand { ... };
//   const AdvCommandClass<WaitCmd> wait; // the command "Wait"
class AdvCommand : public engine::Tracked {
 public:
  using ParamType = AdvParamType;
  static constexpr size_t ParameterCount = 4; // that each row has; the unused ones are empty

  // Null when no command has this key.
  static std::unique_ptr<AdvCommand> Create(std::string_view commandKey);

  bool IsMulti = false; // runs together with the row before
  bool IsEnd = false;   // what it has to do is done; the group after it waits for that

  virtual std::span<const ParamType> paramTypes() const = 0;
  virtual int paramNum() const = 0; // at least so many parameters; 0 for any number
  // False when one of them is none; then the row is left out.
  virtual bool SetParams(std::span<const std::string> parameters) = 0;
  // The task ends with IsEnd set; so does a command without one.
  virtual engine::Task<> DoCommand(AdventurePlayer* player, IAdventureFacade* stage, IAdventureUIFacade* screen) = 0;

  void Reset() {
    IsEnd = false;
    _Reset();
  }
  // By which scripts call it: the name of the class without "Cmd".
  const std::string& commandKey() const { return commandKey_; }

  // What parameters say. By name or number; false when it is no member.
  template <class Enum>
  static bool TryStringToEnum(std::string_view text, Enum& value) {
    const auto number = engine::ParseInt(text);
    const auto named = engine::EnumValue<Enum>(text);
    value = number ? Enum(*number) : named.value_or(Enum());
    return named || (number && !engine::EnumName(value).empty());
  }
  // A text that says nothing is 0 or false.
  static int32_t ToMotionID(std::string_view text);  // "#" before it moves it by 100000
  static float ToMotionParam(std::string_view text); // "*" is the usual one
  static bool ToBool(std::string_view text);

 protected:
  virtual void _Reset() {}

  template <class Command>
  friend class AdvCommandClass;
  struct Entry {
    std::string commandKey;
    std::unique_ptr<AdvCommand> (*make)();
  };
  static void Register(std::string_view className, std::unique_ptr<AdvCommand> (*make)());

 private:
  static std::vector<Entry>& Entries();

  std::string commandKey_;
};

// Makes a class of commands known to scripts.
template <class Command>
class AdvCommandClass {
 public:
  AdvCommandClass() {
    AdvCommand::Register(engine::TypeName<Command>(),
                         []() -> std::unique_ptr<AdvCommand> { return std::make_unique<Command>(); });
  }
};
