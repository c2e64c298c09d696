#pragma once

#include <string>
#include <vector>

#include "core/events/ProceduralEventData.h"
#include "stage/model/CharaModelADVEffect.h"

// The effects that events of a motion put on a character outside of battles. Owned by its model.
class CharaModelADVEffectCtrl : public engine::Tracked, public EffectSettingsData::IListener {
 public:
  explicit CharaModelADVEffectCtrl(CharaModel& model);

  // What the events of those names do: the effect is their first object; without one, all end.
  static void ADV_PLAY_EFFECT(CharaModel* model, const ProceduralEventData& data,
                              const ProceduralEventData::EventInfo& event_info);
  static void ADV_DELETE_EFFECT(CharaModel* model, const ProceduralEventData& data,
                                const ProceduralEventData::EventInfo& event_info);
  static void EndAction(CharaModel& model);

  void Play(const std::string& name);
  void Stop(const std::string& name = ""); // all of that name; without one, all
  void SetAlpha(float alpha);
  bool IsManaged(const EffectCtrl& effect) const;

  engine::SceneObject* GetEffectTarget(EffectSettingsData::Target target) override;
  engine::Ref<EffectCtrl> CreateEffect(const std::string& name) override;
  void GetAttachInfo(std::string& key, bool& is_mirror) override;

 private:
  CharaModel& charaModel_;
  int32_t modelID_;
  std::vector<CharaModelADVEffect> effects_;
};
