/*
 * Reads a task's transitions out of intArray one after another: each Read leaves the place at the
 * start of the next.
 */
#include "stage/behavior/BehaviorTreeData.h"

#include "core/objects/SettingsClass.h"

namespace Kavik::BehaviorTree {

static const SettingsClass<BehaviorTreeData> registeredBehaviorTreeData;

TransitionData TransitionData::Read(const BehaviorTreeData& data, int64_t& place) {
  const auto next = [&] { return data.GetInt(place++); };
  TransitionData transition;
  transition.targetUID = next();
  transition.hasCondition = next() != 0;
  // Without a condition a record has two entries, with one it has six, or seven for an Int.
  if (!transition.hasCondition) return transition;
  transition.variableType = VariableType(next());
  transition.variableName = data.GetString(next());
  transition.type = TransitionConditionType(next());
  transition.valueIndex = next();
  if (transition.variableType == VariableType::Int) place++; // an entry that means nothing
  return transition;
}

} // namespace Kavik::BehaviorTree
