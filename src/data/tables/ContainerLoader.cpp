/*
 * Requests a fixed list of tables at creation and can tell afterwards which of them did not
 * arrive. Loading and checking walk the same list, so a name added there is covered by both. The
 * check asks the registered table classes and not the requests, so it belongs after the loading
 * has ended; before that, tables still on their way count as missing too.
 */
#include "data/tables/ContainerLoader.h"

#include "data/tables/TableAsset.h"
#include "engine/base/Log.h"

namespace {

// Each name is used twice, as the end of an asset path and as the name by which a TableClass is
// found, so it has to match both. "guildrank", for example, is loaded from
// xor/one/container/guildrank and found through the class registered in GuildTables.cpp.
constexpr std::string_view tables[] = {
    "string",
    "storybook",
    "storysummary",
    "battlecard",
    "assistcard",
    "skill",
    "skilleffect",
    "skilltension",
    "story",
    "userrank",
    "cardrank",
    "cardrankgrow",
    "tips",
    "ruby",
    "storycharacter",
    "storycharacterattach",
    "item",
    "itemlookup",
    "battleregulation",
    "chara",
    "charaorganization",
    "battlesubgoal",
    "cardstatusgrowrate",
    "cardpoweruprank",
    "cardstatusrankneeditem",
    "cardskillrankcost",
    "cardlimitbreakcost",
    "cardlimitbreakgrow",
    "mission",
    "skillcondition",
    "skillconditionbattleparam",
    "charaprofiledata",
    "costumevoice",
    "chararank",
    "chararankreward",
    "chararankbenefit",
    "gachachanceup",
    "shop",
    "tutorialflow",
    "subtutorial",
    "usertitle",
    "usertitlelookup",
    "enemynamemask",
    "downloadtips",
    "charavoicesettings",
    "openconditiontext",
    "scenegroup",
    "scheduletaglist",
    "charaimageoffset",
    "storyactorprop",
    "guildrank",
    "gachaclient",
    "stamp",
    "guildbattleclient",
    "titlebackground",
    "eventworldpoint",
    "seasonschedule",
    "titlesetting",
    "modelsettings",
    "uicolor",
    "enemyskillcutin",
    "itemrune",
    "itemruneset",
    "itemrunerankcost",
    "itemrunesubeffect",
    "itemrunesublottery",
    "battleoffergroup",
    "battleoffermission",
    "battlewave",
    "cardpowerupobtaintable",
    "cardpoweruprankcost",
    "cardpoweruprankgrow",
    "cardsubstatus",
    "cardskilltag",
    "coop",
    "competitionbattleregulationcondition",
    "competitionbattleregulationconditiontype",
    "competitionbattleregulationconditionelement",
    "guildtitle",
    "charavoiceserif",
    "purchaseitem",
    "purchaseitemeffectgroup",
    "officeworkskill",
    "officeworkprogressevent",
    "officeroomfurniture",
    "recapturebattlemap",
    "recapturebattlemapobject",
    "battlecontent",
    "guildboost",
    "skilldescriptiongen2",
    "skilldescriptiontensiongen2",
    "skilldescriptionchargegen",
    "skilldescriptiontensionchargegen",
    "storyseries",
    "storytowerregulationstring",
    "cardopenruneslot",
};

} // namespace

// The span views a constant array, so it stays valid for the whole run.
std::span<const std::string_view> ContainerLoader::Tables() {
  return tables;
}

void ContainerLoader::OnCreated() {
  AssetLoader::OnCreated();
  for (std::string_view table : tables) Load<TableAsset>(AssetPath("xor/one/container/" + std::string(table)));
}

std::vector<std::string_view> ContainerLoader::MissingTables() {
  std::vector<std::string_view> missing;
  for (std::string_view table : tables) {
    const TableClassBase* tableClass = TableClassBase::Find(table);
    // A table is missing in two cases: no class is registered under its name, or the class has no
    // loaded table.
    if (!tableClass || !tableClass->IsLoaded()) missing.push_back(table);
  }
  if (missing.empty()) return missing;
  std::string names;
  // The space goes before each name, since the message ends in a colon: "these are missing: item
  // shop".
  for (std::string_view table : missing) (names += ' ') += table;
  engine::LogError("tables", "these are missing:" + names);
  return missing;
}
