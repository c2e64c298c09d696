#pragma once

#include <algorithm>
#include <optional>
#include <string>
#include <tuple>
#include <vector>

#include "Common.h"
#include "Method.h"
#include "records/Results.h"
#include "records/player/DiffResult.h"
#include "records/player/Kinds.h"

namespace servers {

// One request to the social server while it is carried out. A refusal takes back all that was changed.
//
//   auto card = turn.Find<proto::UserBattleCardInfo>(request.uniqid);
//   if (!card) Refuse(SvErr::Generic, "そのカードは持っていません。");
//   card->card_grow_skill_rank1++;
//   turn.Put(*card);
class SocialTurn {
 public:
  explicit SocialTurn(Common& all) : common(all) {}

  Common& common;
  Player* player = nullptr;                       // null only for CreateAccount, which finds it
  std::vector<proto::DiffResultReceiveData> diff; // what the reply tells of the player's data
  std::optional<proto::CommonResultInfo> notes;   // what its common result says besides
  double late = 0;                                // so many seconds the reply is held back

  // The player's record with this key, by the fields that PLAYER_KINDS names: Find<proto::UserMoneyInfo>(type, param).
  template <class Record, class... Keys>
  std::optional<Record> Find(Keys... keys) const {
    for (const Record& record : All<Record>()) {
      if constexpr (proto::PlayerKind<Record>::IsList) {
        if (proto::PlayerKind<Record>::KeyOf(record) == KeyType<Record>(keys...)) return record;
      } else {
        static_assert(sizeof...(Keys) == 0, "players have only one of these");
        return record;
      }
    }
    return std::nullopt;
  }

  template <class Record>
  const std::vector<Record>& All() const {
    static const std::vector<Record> none;
    const auto& diffs = DiffsOf<Record>(player->belongings);
    return diffs.empty() ? none : diffs[0].modify;
  }

  // Gives the player this record, in place of the one with the same key, and tells the client.
  template <class Record>
  void Put(const Record& record) {
    using Kind = proto::PlayerKind<Record>;
    for (proto::DiffResultReceiveData* all : {&player->belongings, &Told()}) {
      auto& kind = DiffOf<Record>(*all);
      if constexpr (Kind::IsList) {
        const auto isSame = [&](const auto& entry) { return Kind::KeyOf(entry) == Kind::KeyOf(record); };
        std::erase_if(kind.del, isSame);
        const auto old = std::ranges::find_if(kind.modify, isSame);
        old == kind.modify.end() ? void(kind.modify.push_back(record)) : void(*old = record);
      } else {
        kind.modify = {record};
      }
    }
  }

  template <class Record, class... Keys>
  void Remove(Keys... keys) {
    const KeyType<Record> key(keys...);
    for (proto::DiffResultReceiveData* all : {&player->belongings, &Told()}) {
      std::erase_if(DiffOf<Record>(*all).modify,
                    [&](const Record& record) { return proto::PlayerKind<Record>::KeyOf(record) == key; });
    }
    auto& removed = DiffOf<Record>(Told()).del;
    using Entry = typename std::remove_reference_t<decltype(removed)>::value_type;
    removed.push_back(std::apply([](auto... fields) { return Entry{fields...}; }, key));
  }

  // A table that the client has too, or one that only servers have: Table<UserRankContainer>().
  template <class T>
  const T& Table() const {
    return common.tables.Get<T>();
  }
  // What is the same for all players, as its file has it.
  const proto::DiffResultReceiveData& Everybody() const;
  const proto::ServerConstInfo& Constants() const { return Everybody().server_const.at(0).modify.at(0); }

  // What the client hears of its data. It reads only the first record.
  proto::DiffResultReceiveData& Told() { return diff.empty() ? diff.emplace_back() : diff[0]; }
  proto::CommonResultInfo& Notes() { return notes ? *notes : notes.emplace(); }

  // Seconds since 1970.
  int64_t Now() const;
  // For a new card, rune or present of the player.
  int64_t NewId() { return ++player->last_uniqid; }

 private:
  template <class Record>
  using KeyType = decltype(proto::PlayerKind<Record>::KeyOf(std::declval<const Record&>()));

  template <class Record>
  static auto& DiffsOf(proto::DiffResultReceiveData& all) {
    using Kind = proto::PlayerKind<Record>;
    const engine::Field& field = *engine::DescriptionOf<proto::DiffResultReceiveData>().Find(Kind::Member);
    return *static_cast<std::vector<typename Kind::Diff>*>(field.In(&all));
  }
  template <class Record>
  static auto& DiffOf(proto::DiffResultReceiveData& all) {
    auto& diffs = DiffsOf<Record>(all);
    return diffs.empty() ? diffs.emplace_back() : diffs[0];
  }

  mutable std::optional<proto::DiffResultReceiveData> everybody_;
};

// Ends the turn with a warning for the player. Without a text it is that of the code in content/server/warnings.csv.
[[noreturn]] void Refuse(SvErr code, const std::string& text = "");

using SocialMethod = Method<SocialTurn>;

// The methods of one subject, in a file of servers/methods/:
//
//   const SocialMethods cards{answers<RankupCard>, answers<PowerupCard>};
class SocialMethods {
 public:
  SocialMethods(std::initializer_list<SocialMethod> methods);

  // Null when the method has no function yet.
  static const SocialMethod* Find(int id);
};

// For all others: the sample of the reply, or a refusal. Null for ids that nobody sends.
const SocialMethod* FindSampledMethod(int id);
// The record of a method's reply; null when there is no such method.
const engine::Type* FindReply(std::string_view method);

} // namespace servers
