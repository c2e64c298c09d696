/*
 * Turns kinds of battle change into the entries that clients receive, in the order given, with the
 * key repeated as text at the end.
 */
#include "Changes.h"

namespace servers {
namespace {

const TableClass<ChangeKindContainer> changeKinds("battlechanges");

} // namespace

std::vector<CommonMsgPackGen::SkillCustomFuncCsvInfo> Introduce(const std::vector<ChangeKind>& kinds) {
  std::vector<CommonMsgPackGen::SkillCustomFuncCsvInfo> infos;
  for (const ChangeKind& kind : kinds) {
    infos.push_back({kind.key, kind.name, kind.description, std::to_string(kind.key)});
  }
  return infos;
}

} // namespace servers
