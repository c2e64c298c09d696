#pragma once

#include <algorithm>
#include <vector>

#include "Common.h"
#include "Method.h"
#include "records/player/DiffResult.h"
#include "records/player/Kinds.h"

namespace servers {

// One request to the social server while it is carried out.
struct SocialTurn {
  Common& common;
  Player* player;                                 // null only for CreateAccount, which finds it
  std::vector<proto::DiffResultReceiveData> diff; // what the reply tells of the player's data

  // Gives the player this record, in place of the one with the same key, and tells the client.
  template <class Record>
  void Put(const Record& record) {
    if (diff.empty()) diff.emplace_back();
    for (proto::DiffResultReceiveData* all : {&player->belongings, &diff[0]}) PutInto(*all, record);
  }

 private:
  template <class Record>
  static void PutInto(proto::DiffResultReceiveData& all, const Record& record) {
    using Kind = proto::PlayerKind<Record>;
    const engine::Field& field = *engine::DescriptionOf<proto::DiffResultReceiveData>().Find(Kind::Member);
    auto& diffs = *static_cast<std::vector<typename Kind::Diff>*>(field.In(&all));
    if (diffs.empty()) diffs.emplace_back();
    typename Kind::Diff& diff = diffs[0];
    if constexpr (Kind::IsList) {
      auto isSame = [&](const auto& entry) { return Kind::KeyOf(entry) == Kind::KeyOf(record); };
      std::erase_if(diff.del, isSame);
      const auto old = std::ranges::find_if(diff.modify, isSame);
      old == diff.modify.end() ? void(diff.modify.push_back(record)) : void(*old = record);
    } else {
      diff.modify = {record};
    }
  }
};

using SocialMethod = Method<SocialTurn>;

// The methods that have a function of their own, in SocialMethods.cpp.
const SocialMethod* FindOwnMethod(int id);
// All others: success when the reply has no fields, else its sample. Null for ids that nobody sends.
const SocialMethod* FindSampledMethod(int id);

} // namespace servers
