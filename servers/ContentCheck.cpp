/*
 * Checks a folder of JSON samples and CSV tables and gives the faults found as texts. CheckFile
 * looks up the records that a file is read as and walks through its JSON along their described
 * types, with CheckField and CheckValue calling each other down to the plain values. After that
 * the two sample players are searched for double keys, and the tables are converted and compared
 * with each other. Every step adds to faults_, which Run moves out at the end, so a Check is good
 * for one run.
 */
#include "ContentCheck.h"

#include <filesystem>
#include <map>
#include <set>

#include "Content.h"
#include "ContentFiles.h"
#include "SocialTurn.h"
#include "engine/describe/JsonValue.h"
#include "engine/device/Store.h"
#include "records/Envelope.h"
#include "records/methods/Competitions.h"
#include "records/methods/FloodCoop.h"
#include "records/methods/Gacha.h"
#include "records/methods/Home.h"
#include "records/methods/RecaptureBattle.h"
#include "records/methods/Shops.h"
#include "records/player/Kinds.h"
#include "tools/packer/tables/TableSource.h"

namespace servers {
namespace {

using Types = std::vector<const engine::Type*>;

// The records as which each file is read: one field may belong to any of them.
Types RecordsOf(const std::string& file) {
  using engine::typeOf;
  constexpr std::string_view replies = "replies/";
  if (file.starts_with(replies)) return {FindReply(std::string_view(file).substr(replies.size()))};
  const Types player{&typeOf<proto::DiffResultReceiveData>, &typeOf<Besides>};
  const std::map<std::string, Types> records{
      {"carnivals", {&typeOf<EventBoxes>}},
      {"common_result", {&typeOf<proto::CommonResultReceiveData>}},
      {"competitions", {&typeOf<proto::GetTrainingCompetitionTopReceiveData>}},
      {"everybody", {&typeOf<proto::DiffResultReceiveData>}},
      {"floodcoop", {&typeOf<proto::GetEventFloodCoopTopReceiveData>}},
      {"gachas", {&typeOf<proto::GetGachaListReceiveData>}},
      {"grown_player", player},
      {"home", {&typeOf<Banners>, &typeOf<DayNews>}},
      {"loginbonuses", {&typeOf<proto::GetLoginBonusInfoReceiveData>}},
      {"new_player", player},
      {"payments", {&typeOf<engine::Payments>}},
      {"recapture", {&typeOf<proto::GetEventRecaptureBattleTopReceiveData>}},
      {"rentaldecks", {&typeOf<RentalDecks>}},
      {"store", {&typeOf<proto::GetPurchaseShopLineupReceiveData>}},
  };
  const auto found = records.find(file);
  // An empty list means that the file is unknown, which CheckFile reports.
  return found == records.end() ? Types() : found->second;
}

class Check {
 public:
  explicit Check(const std::string& folder) : folder_(folder), content_(folder) {}

  std::vector<std::string> Run() {
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder_)) {
      // The name keeps its subfolder and loses its extension, as RecordsOf and Content expect it:
      // "replies/" and the method for a reply.
      if (file.path().extension() == ".json") CheckFile(file.path().lexically_relative(folder_).replace_extension());
    }
    // Content::Read throws when a file doesn't fit its record, so the players are read only while
    // no fault has been found.
    if (faults_.empty()) CheckBelongings("new_player");
    if (faults_.empty()) CheckBelongings("grown_player");
    CheckTables();
    return std::move(faults_);
  }

 private:
  void Tell(const std::string& place, const std::string& fault) { faults_.push_back(place + ": " + fault); }

  void CheckFile(const std::string& name) {
    const Types records = RecordsOf(name);
    if (records.empty() || !records[0]) return Tell(name, "nobody reads this file");
    const std::string json = engine::ReadFile(folder_ + "/" + name + ".json").value_or("");
    engine::JsonValue all;
    if (const auto result = engine::JsonValue::Parse(json, all); !result) return Tell(name, result.error);
    for (const auto& [key, value] : all.Members()) {
      const engine::Field* field = nullptr;
      // The first record that has the field decides its type; the later ones are asked only for
      // what the earlier ones lack.
      for (const engine::Type* record : records) field = field ? field : record->record().Find(key);
      CheckField(name + ": " + key, field, value);
    }
  }
  void CheckField(const std::string& place, const engine::Field* field, const engine::JsonValue& value) {
    field ? CheckValue(place, *field->type, value) : Tell(place, "the record has no such field");
  }
  void CheckValue(const std::string& place, const engine::Type& type, const engine::JsonValue& value) {
    using engine::Kind;
    // Null passes for every type, in lists and records as well.
    if (value.IsNull()) return;
    switch (type.kind) {
      case Kind::Record:
        if (!value.IsObject()) Tell(place, "a record is expected");
        // Each record adds a name to the place, while the elements of a list share the place of
        // the list.
        for (const auto& [key, inner] : value.Members()) CheckField(place + "." + key, type.record().Find(key), inner);
        break;
      case Kind::List:
        if (!value.IsList()) Tell(place, "a list is expected");
        for (const engine::JsonValue& element : value.Elements()) CheckValue(place, *type.element, element);
        break;
      case Kind::Optional:
      case Kind::Shared:
        // The wrapper has no form of its own in the JSON: the value is checked as what it wraps.
        CheckValue(place, *type.element, value);
        break;
      case Kind::Text:
        if (!value.IsText()) Tell(place, "a text is expected");
        break;
      default: {
        engine::Vector4 any; // what is left is no larger
        // Read only to learn whether it fits; what lands in `any` is thrown away.
        if (const auto result = value.Read(type, &any); !result) Tell(place, result.error);
      }
    }
  }

  // Of what is told apart by a key there is one of each.
  void CheckBelongings(const std::string& player) {
    const auto all = content_.Read<proto::DiffResultReceiveData>(player);
// PLAYER_KINDS uses one of these two for each kind of belonging. ONE expands to nothing, so that
// only the kinds listed with MANY are checked, each of their diffs by itself.
#define ONE(...)
#define MANY(member, Name, ...) \
  for (const auto& diff : all.member) CheckKeys(player + ": " #member, diff.modify);
    PLAYER_KINDS(ONE, MANY)
#undef ONE
#undef MANY
  }
  template <class Record>
  void CheckKeys(const std::string& place, const std::vector<Record>& records) {
    using Kind = proto::PlayerKind<Record>;
    // Only the type of the key is taken here; records[0] isn't evaluated, so an empty list does no
    // harm.
    std::set<decltype(Kind::KeyOf(records[0]))> keys;
    for (const Record& record : records) {
      // Of three records with the same key the second and the third are reported.
      if (!keys.insert(Kind::KeyOf(record)).second) Tell(place, "there are two of " + engine::ToJson(record));
    }
  }

  // Those that only servers read, and what they need of the others.
  void CheckTables() {
    // Both are gathered from all tables before they are compared, since a table may need a name
    // that is defined in one read after it.
    std::set<std::string> definitions;
    std::vector<Need> needs;
    for (const std::string& folder : {folder_ + "/../tables", folder_}) {
      for (const auto& file : std::filesystem::directory_iterator(folder)) {
        if (file.path().extension() != ".csv") continue;
        Conversion table(file.path().filename());
        TableSource(file.path().stem().string(), engine::ReadFile(file.path()).value_or(""), table).Convert();
        definitions.insert(table.definitions.begin(), table.definitions.end());
        // The tables of the other folder only lend their definitions; their complaints and needs
        // aren't reported here.
        if (folder != folder_) continue;
        faults_.insert(faults_.end(), table.complaints.begin(), table.complaints.end());
        needs.insert(needs.end(), table.needs.begin(), table.needs.end());
      }
    }
    for (const Need& need : needs) {
      // Needs of other kinds are passed over.
      if (need.kind != Need::Kind::Defined || definitions.contains(need.name)) continue;
      Tell(TellPlace(need.source, need.line) + need.field, "there is no " + need.name);
    }
  }

  std::string folder_;
  Content content_;
  std::vector<std::string> faults_;
};

} // namespace

std::vector<std::string> CheckContent(const std::string& folder) {
  return Check(folder).Run();
}

} // namespace servers
