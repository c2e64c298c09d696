/*
 * Turns the ids of a card into the names of the bundles its character needs in battle and adds
 * them to a list of files. The names are made of a fixed folder and prefix, the id as text and an
 * optional part for a variant. What belongs to no single card is added by CheckAddFiles, the rest
 * by CheckAddFilesCard for one card at a time.
 */
#include "stage/model/BattleCharacterFiles.h"

#include "assets/files/AssetBundleFiles.h"
#include "data/tables/CardTables.h"
#include "data/tables/SkillTables.h"
#include "stage/model/QuorinResourceUtility.h"

namespace {

// What the manifest doesn't have adds nothing.
void AddFile(AssetBundleFiles& files, const std::string& name) {
  files.Add(name);
}

} // namespace

std::string BattleCharacterFiles::ModelPath(int32_t modelId) {
  return "xor/one/chara_model_base/" + QuorinResourceUtility::ToModelIdName(modelId);
}

std::string BattleCharacterFiles::MotionPath(int32_t animId, const std::string& part) {
  return "off/one/chara_anim_battle/motion_battle_" + QuorinResourceUtility::ToModelIdName(animId) + part;
}

std::string BattleCharacterFiles::CameraPath(int32_t animId, const std::string& part) {
  return "off/one/chara_anim_battle/camera_battle_" + QuorinResourceUtility::ToModelIdName(animId) + part;
}

std::string BattleCharacterFiles::EventPath(int32_t eventId, const std::string& part) {
  return "off/one/chara_event_battle/anim_event_" + QuorinResourceUtility::ToModelIdName(eventId) + part;
}

void BattleCharacterFiles::CheckAddFiles(AssetBundleFiles& files) {
  AddFile(files, controllerPath);
  AddFile(files, commonEventsPath);
}

void BattleCharacterFiles::CheckAddFilesCard(AssetBundleFiles& files, const BattleCardRow* card_item) {
  // Without a model of its own a card adds nothing at all, not even motions.
  if (!card_item || card_item->modelid == SkipLoadModelId) return;
  // An id of 0 means that none is set: an eventid of 0 beside a motion id of 12 gives event 12.
  const auto orElse = [](int32_t id, int32_t other) { return id != 0 ? id : other; };
  const int32_t anim = card_item->MotionId();
  const int32_t event = orElse(card_item->eventid, anim);
  std::vector<std::string> spNames;
  SkillContainerEx::GetSkillSpNames(SkillContainer::instance(), *card_item, spNames);
  const std::string sp = spNames.empty() ? "" : "_" + spNames.front();

  const std::string model = ModelPath(card_item->modelid);
  AddFile(files, model);
  if (anim > 0) {
    // Each motion has a camera of the same id and part, so a card with the skill part "_sp01" asks
    // for six files here.
    for (const std::string& part : {std::string(), sp, std::string("_ene_ent")}) {
      AddFile(files, MotionPath(anim, part));
      AddFile(files, CameraPath(anim, part));
    }
  }
  if (event > 0) AddFile(files, EventPath(event));
  if (!sp.empty() && orElse(card_item->spEventid, event) > 0) AddFile(files, EventPath(event, sp));
  // These two hang on the model alone and are asked for even when there is no motion or event.
  AddFile(files, model + "_data_btl");
  AddFile(files, model + "_bs_btl");
}
