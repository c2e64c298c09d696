#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/describe/Description.h"
#include "engine/objects/Asset.h"

namespace Kavik::BehaviorTree {

// The fields of a task's record, in their order.
enum class TaskUniqParamType : int32_t {
  NodeUID, // of the task in its tree; never 0
  GroupId,
  TypeId, // what kind of task it is: see TaskInfo
  IntVariableNum,
  IntArrayIndex,
  FloatVariableNum,
  FloatArrayIndex,
  StringVariableNum,
  StringArrayIndex,
  ChildTaskNum,
  ChildTaskIndex,
  TransitionTaskNum,
  TransitionTaskIndex,
  OptionFlag,
  Sizeof,
};

enum class VariableType : int32_t { Int, Float, String, Bool };
ENUM_NAMES(VariableType, Int, Float, String, Bool)

// A variable of a tree, by which its designers choose ways. The value is told as text; a truth value is "1" or "0".
struct VariableParaemter {
  int32_t groupId = 0;
  VariableType type = VariableType::Int;
  std::string variableName;
  std::string valueStr;

  DESCRIBE(VariableParaemter, groupId, type, variableName, valueStr)
};

// A tree of tasks as its editor writes it, flat:
// - intArray[0] is the number of tasks; their records follow, the root's first, each with the fields of
//   TaskUniqParamType. ArrayIndex fields tell where the task's own parameters begin in the array of that type.
// - ChildTaskIndex leads to the places of the children's records, TransitionTaskIndex to the task's transitions: see
//   TransitionData.
// Whatever lies outside of the arrays reads as 0 or as an empty text.
class BehaviorTreeData final : public engine::Asset {
 public:
  std::vector<int32_t> intArray;
  std::vector<float> floatArray;
  std::vector<std::string> stringArray;
  std::vector<VariableParaemter> variables;

  static constexpr int rootRecord = 1;

  int GetInt(int64_t index) const { return Has(intArray, index) ? intArray[index] : 0; }
  float GetFloat(int64_t index) const { return Has(floatArray, index) ? floatArray[index] : 0; }
  std::string_view GetString(int64_t index) const {
    return Has(stringArray, index) ? std::string_view(stringArray[index]) : std::string_view();
  }
  int GetField(int record, TaskUniqParamType field) const { return GetInt(int64_t{record} + int(field)); }

  DESCRIBE(BehaviorTreeData, intArray, floatArray, stringArray, variables)

 private:
  static bool Has(const auto& array, int64_t index) { return index >= 0 && size_t(index) < array.size(); }
};

enum class TransitionConditionType : int32_t { Equal, NotEqual, Over, Under };

// One way from a task to a child of its: taken when the condition holds.
struct TransitionData {
  int targetUID = 0;
  bool hasCondition = false;
  VariableType variableType = VariableType::Int;
  std::string_view variableName;
  TransitionConditionType type = TransitionConditionType::Equal;
  int valueIndex = 0; // in the array of the variable's type

  // The transition at the place in intArray, which moves on to the next one. Records differ in length.
  static TransitionData Read(const BehaviorTreeData& data, int64_t& place);
};

} // namespace Kavik::BehaviorTree
