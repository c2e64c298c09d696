#include "stage/model/BattleCharacterFiles.h"

#include "assets/files/AssetBundleFiles.h"
#include "data/tables/CardTables.h"
#include "data/tables/SkillTables.h"
#include "stage/model/QuorinResourceUtility.h"

namespace {

constexpr const char* animations = "off/one/chara_anim_battle/";
constexpr const char* events = "off/one/chara_event_battle/anim_event_";

// What the manifest doesn't have adds nothing.
void AddFile(AssetBundleFiles& files, const std::string& name) {
  files.Add(name, true, true, true);
}

} // namespace

void BattleCharacterFiles::CheckAddFiles(AssetBundleFiles& files) {
  AddFile(files, std::string(animations) + "anim_ctrl");
  AddFile(files, std::string(animations) + "anim_event");
}

void BattleCharacterFiles::CheckAddFilesCard(AssetBundleFiles& files, const BattleCardRow* card_item) {
  if (!card_item || card_item->modelid == SkipLoadModelId) return;
  const auto orElse = [](int32_t id, int32_t other) { return id != 0 ? id : other; };
  const int32_t anim = orElse(card_item->animid, card_item->modelid);
  const int32_t event = orElse(card_item->eventid, anim);
  std::vector<std::string> spNames;
  SkillContainerEx::GetSkillSpNames(SkillContainer::instance(), *card_item, spNames);
  const std::string sp = spNames.empty() ? "" : "_" + spNames.front();

  const std::string model = "xor/one/chara_model_base/" + QuorinResourceUtility::ToModelIdName(card_item->modelid);
  AddFile(files, model);
  if (anim > 0) {
    const std::string name = QuorinResourceUtility::ToModelIdName(anim);
    const std::string motion = std::string(animations) + "motion_battle_" + name;
    const std::string camera = std::string(animations) + "camera_battle_" + name;
    AddFile(files, motion);
    AddFile(files, camera);
    if (!sp.empty()) {
      AddFile(files, motion + sp);
      AddFile(files, camera + sp);
    }
    AddFile(files, motion + "_ene_ent");
    AddFile(files, camera + "_ene_ent");
  }
  if (event > 0) AddFile(files, events + QuorinResourceUtility::ToModelIdName(event));
  if (!sp.empty() && orElse(card_item->spEventid, event) > 0) {
    AddFile(files, events + QuorinResourceUtility::ToModelIdName(event) + sp);
  }
  AddFile(files, model + "_data_btl");
  AddFile(files, model + "_bs_btl");
}
