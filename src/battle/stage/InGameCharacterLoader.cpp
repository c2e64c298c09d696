/*
 * Loads a battle character's model, motions, events and cameras in one task that runs over several
 * frames. Load notes the ids and starts DoLoad, which asks for the files that exist, waits, and
 * then reads the motion tables, since these name more event sets to load. After a second wait the
 * event sets are merged, the cameras and the shadow are set up and the effects are asked for. Only
 * after a third wait is the model shown and the callback told. The character then reads the
 * results from the loader's members.
 */
#include "battle/stage/InGameCharacterLoader.h"

#include <algorithm>

#include "assets/load/AssetLoader.h"
#include "battle/stage/CameraBattleLinker.h"
#include "battle/stage/InGameCameraManager.h"
#include "battle/stage/InGameCharacterObject.h"
#include "battle/stage/MotionBattleLinker.h"
#include "core/objects/InstantiateManager.h"
#include "engine/base/Log.h"
#include "engine/draw/Renderer.h"
#include "engine/text/Format.h"
#include "stage/effect/EffectManager.h"
#include "stage/model/BlendShapeData.h"
#include "stage/model/CharaLayer.h"
#include "stage/model/CharaModel.h"
#include "stage/model/QuorinResourceUtility.h"
#include "stage/objects/AnimatorDummyClipBehaviour.h"
#include "stage/objects/ProceduralEventFormat.h"
#include "stage/objects/StageObjectManager.h"
#include "stage/render/InGameQualitySettings.h"
#include "stage/scene/GachaScene.h"

using engine::SceneObject;

namespace {

// A manager that isn't there counts as idle, so a scene without it doesn't hold up the load.
bool IsAnythingLoading() {
  return (InstantiateManager::isValid() && InstantiateManager::instance()->isRequesting()) ||
         (EffectManager::isValid() && EffectManager::instance()->isLoading()) || InGameCameraManager::isLoading();
}

// A null load stands for a file that wasn't there or wasn't wanted. It gives a null asset, so that
// callers have one pointer to test.
template <class T>
T* AssetOf(const engine::Ref<AssetLoadObject>& load) {
  return load ? load->GetAsset<T>() : nullptr;
}

std::string Lower(std::string text) {
  std::ranges::transform(text, text.begin(), [](unsigned char letter) { return char(std::tolower(letter)); });
  return text;
}

const AnimEventData::StateInfo* FindState(const AnimEventData& data, const std::string& name) {
  const auto found = std::ranges::find(data.stateInfos, name, &AnimEventData::StateInfo::name);
  return found == data.stateInfos.end() ? nullptr : &*found;
}

// A wish or a skill of one kind may do with the events of the other kind: "buf_02_01" for "buf_01_01", and back.
const AnimEventData::StateInfo* FindKindredState(const AnimEventData& data, const std::string& name) {
  // Whatever two characters follow the kind, "01" becomes "02" and all others become "01", so
  // "skl_03_02" looks for "skl_01_02". A name that ends before those two characters is passed
  // over.
  for (const std::string_view kind : {"buf_", "skl_"}) {
    const size_t at = name.find(kind);
    if (at == name.npos || at + 6 > name.size()) continue;
    std::string kindred = name;
    kindred.replace(at + 4, 2, name.compare(at + 4, 2, "01") == 0 ? "02" : "01");
    if (const auto* found = FindState(data, kindred)) return found;
  }
  return nullptr;
}

bool IsThere(const std::string& path) {
  AsciiString bundle;
  AssetPath(path).ToAssetBundleName(bundle);
  return AssetLoadManager::isValid() && AssetLoadManager::instance()->CheckBundleExist(bundle);
}

// Events look up their objects in the set that is handed to them, so events copied to another set
// need the objects there too. Where both sets have an object of one name, that of the goal stays.
void AddObjects(AnimEventData& to, const AnimEventData& from) {
  for (const auto& object : from.objectDatas) {
    if (!to.GetObject(object.name)) to.objectDatas.push_back(object);
  }
}

} // namespace

InGameCharacterLoader::InGameCharacterLoader() = default;
InGameCharacterLoader::~InGameCharacterLoader() = default;

InGameCharacterObject& InGameCharacterLoader::CreateInGameCharacter(std::string_view objectName, int32_t modelId,
                                                                    int32_t animId, int32_t eventId, int32_t spEventId,
                                                                    std::string_view spName, bool isSelf,
                                                                    SceneObject* parent, OnLoadComplete onLoadComplete,
                                                                    bool loadCache, LoadFlags loadFlags) {
  if (!parent && StageObjectManager::isValid()) parent = &StageObjectManager::instance()->Object();
  SceneObject& object = SceneObject::Create(objectName, parent);
  // The character comes before its loader: Load looks for a CharacterObject beside itself, and
  // would find none in the other order.
  auto& character = object.Add<InGameCharacterObject>();
  object.Add<InGameCharacterLoader>().Load(modelId, animId, eventId, spEventId, spName, isSelf, -1, loadCache,
                                           std::move(onLoadComplete), loadFlags);
  return character;
}

void InGameCharacterLoader::Load(int32_t newModelId, int32_t newAnimId, int32_t eventId, int32_t spEventId,
                                 std::string_view newSpName, bool isSelfSide, int layer, bool loadCache,
                                 OnLoadComplete onLoadComplete, LoadFlags loadFlags) {
  modelId = newModelId;
  animId = newAnimId;
  spName = newSpName;
  isSelf = isSelfSide;
  target = Get<CharacterObject>();
  if (target) {
    target->SetLoader(this);
    target->OnLoadStart();
  }
  StartTask(DoLoad(eventId, spEventId, layer, loadCache, std::move(onLoadComplete), loadFlags));
}

template <class T>
InGameCharacterLoader::Loaded InGameCharacterLoader::LoadIfThere(const std::string& path, AssetLoadFlag flags) const {
  return IsThere(path) ? loader->Load<T>(AssetPath(path), flags) : nullptr;
}

// It goes on long after Load has returned, so the callback is taken by value and the skill's name
// is read from the member, not from the view that Load was given.
engine::Task<> InGameCharacterLoader::DoLoad(int32_t eventId, int32_t spEventId, int layer, bool loadCache,
                                             OnLoadComplete onLoadComplete, LoadFlags loadFlags) {
  constexpr AssetLoadFlag isNeeded = AssetLoadFlag::None; // the player is asked to try again
  const std::string special = spName.empty() ? "" : "_" + spName;
  const std::string modelPath = ModelPath(modelId);
  const Loaded figure =
      IsThere(modelPath) ? loader->LoadAndInstantiate<SceneObject>(AssetPath(modelPath), hideTransform, layer, isNeeded)
                         : nullptr;
  const Loaded shapes =
      LoadIfThere<BlendShapeData>(modelPath + (Has(loadFlags, LoadFlags::BlendshapeAll) ? "_bs_all" : "_bs_btl"));
  const Loaded data = figure ? QuorinResourceUtility::LoadCharaModelBattleData(*loader, modelId) : nullptr;
  const Loaded states = LoadIfThere<engine::AnimatorController>(controllerPath, isNeeded);
  const Loaded common = LoadIfThere<AnimEventData>(commonEventsPath, isNeeded);
  const Loaded own = eventId > 0 ? LoadIfThere<AnimEventData>(EventPath(eventId)) : nullptr;
  // The path is made of eventId and the skill's name; spEventId only decides whether the file is
  // wanted.
  const bool hasSpecialEvents = eventId > 0 && spEventId > 0 && !special.empty();
  const Loaded ofSpecial = hasSpecialEvents ? LoadIfThere<AnimEventData>(EventPath(eventId, special)) : nullptr;
  std::vector<Part> parts;
  // A part is added even if neither of its files is there. Its loads are null then, and the loops
  // over the parts pass over them.
  const auto add = [&](const std::string& part, bool hasCameras) {
    parts.push_back({LoadIfThere<MotionBattleLinker>(MotionPath(animId, part)),
                     hasCameras ? LoadIfThere<CameraBattleLinker>(CameraPath(animId, part)) : nullptr});
  };
  if (animId > 0) {
    add("", !Has(loadFlags, LoadFlags::NoCommonAnimCamera));
    if (!special.empty()) add(special, true);
    if (!Has(loadFlags, LoadFlags::NoEnemyEnter) && !GachaScene::isShown) add("_ene_ent", true);
  }
  // At least once: whoever has made the character tells it meanwhile whom it shows.
  do co_await engine::NextFrame();
  while (loader->isLoading());

  // The file may be missing, or may have loaded without giving an object. Fail destroys this
  // object, so the task has to end right after it.
  if (!figure || !figure->instantiatedObject) {
    Fail(onLoadComplete);
    co_return;
  }
  model = figure->instantiatedObject;
  if (auto* parts3d = model->GetBelow<CharaModel>(true)) {
    if (const auto* weights = AssetOf<BlendShapeData>(shapes)) weights->Apply(*parts3d);
    parts3d->SetData(AssetOf<engine::Asset>(data));
  }
  // The paths of the state events stand in the motion tables, so they can be asked for only now.
  // The wait below is for these late loads; without it AddStateEvents would find them empty.
  const std::vector<StateEvents> stateEvents =
      ApplyMotions(parts, AssetOf<engine::AnimatorController>(states), loadFlags);
  co_await engine::Until([this] { return !loader->isLoading(); });

  animEventDataCommon = AssetOf<AnimEventData>(common);
  animEventData = AssetOf<AnimEventData>(own);
  animEventDataSp = AssetOf<AnimEventData>(ofSpecial);
  // This set has to exist before the expansion, which writes to it. It isn't expanded itself, as
  // its list of states would grow while being walked through.
  animEventDataInserted = std::make_unique<AnimEventData>();
  AddStateEvents(stateEvents);
  std::vector<const AnimEventData*> underWay;
  for (AnimEventData* events : Events()) {
    if (events != animEventDataInserted.get()) ExpandInsterEvent(events, underWay);
  }
  AddCameras(parts);
  ApplyShadow();
  animator = model->GetBelow<engine::Animator>(true);
  if (animator) animator->SetController(motions_.get());
  // Asked for before the last wait, so that the effects and voices that the character wants are
  // loaded before it is shown.
  if (loadCache && target) target->LoadCache();

  do co_await engine::NextFrame();
  while (loader->isLoading() || IsAnythingLoading());
  ShowModel();
  onLoadComplete(*this);
}

// The callback comes before the destruction, so it can still use the loader it is given.
void InGameCharacterLoader::Fail(const OnLoadComplete& onLoadComplete) {
  engine::LogError("InGameCharacterLoader", "there is no model " + QuorinResourceUtility::ToModelIdName(modelId));
  if (target) target->isLoading = false;
  onLoadComplete(*this);
  engine::Destroy(&Object());
}

void InGameCharacterLoader::ShowModel() {
  model->SetParent(&Object(), engine::KeepPlacement::Local);
  model->SetActive(true);
  if (!target) return;
  // The layer is set once the model hangs below the object, so that it reaches the model's nodes
  // as well.
  target->Object().SetLayerDeep(charaLayer);
  target->OnLoadCompleteBase();
}

// Motions and cameras

// Tables may name further events for single states; these begin to load.
std::vector<InGameCharacterLoader::StateEvents> InGameCharacterLoader::ApplyMotions(
    const std::vector<Part>& parts, engine::AnimatorController* controller, LoadFlags loadFlags) {
  std::vector<StateEvents> events;
  motions_ = std::make_unique<engine::OverrideController>(controller);
  animController = motions_.get();
  for (const Part& part : parts) {
    const auto* table = AssetOf<MotionBattleLinker>(part.motions);
    if (!table) continue;
    table->ApplyOverrideController(*motions_);
    const auto* base = dynamic_cast<const MotionBattleLinkerBase*>(table);
    // The choice yields a copy of the list, which lives as long as the loop. A table of another
    // kind gives an empty one.
    for (const AssetLinkEventDataInfo& info : base ? base->linkEventInfos : std::vector<AssetLinkEventDataInfo>()) {
      for (const std::string& path : info.assetPaths) {
        // With IdleOnly just the paths that contain "_idl" are loaded; the others leave no entry
        // at all.
        if (Has(loadFlags, LoadFlags::IdleOnly) && path.find("_idl") == path.npos) continue;
        events.push_back({info.name, LoadIfThere<AnimEventData>(path)});
      }
    }
  }
  return events;
}

// The controller's original clips are dummies, named by a fixed key and then the motion. The key
// is cut off and the rest compared, and the dummy must have a clip in its place. Before the
// motions are applied the answer is false.
bool InGameCharacterLoader::CheckOverrideClip(std::string_view check_name) const {
  constexpr std::string_view dummy = AnimatorDummyClipBehaviour::dummyClipKey;
  return motions_ && std::ranges::any_of(motions_->replacements, [&](const engine::ClipReplacement& one) {
           const std::string_view name = one.original ? std::string_view(one.original->Name()) : "";
           return one.clip && name.starts_with(dummy) && name.substr(dummy.size()) == check_name;
         });
}

void InGameCharacterLoader::AddCameras(const std::vector<Part>& parts) const {
  const auto camera = StageCameraManager::instance();
  if (!camera) return;
  for (const Part& part : parts) {
    const auto* table = AssetOf<CameraBattleLinker>(part.cameras);
    if (!table) continue;
    for (const auto& info : table->linkInfos) {
      std::string name = info.name;
      // Cameras of special skills are shared under a placeholder: with "sp01", "spX_01" becomes
      // "sp01_01". Only the first "spX" in a name is replaced.
      if (const size_t at = name.find("spX"); at != name.npos) name.replace(at, 3, spName);
      // The id of the motions is part of the key, so that equal names from different motion sets
      // don't collide.
      if (info.data) camera->AddAnimation(engine::Format("camera_battle_{0:D9}_{1}", animId, name), info.data.Get());
    }
  }
}

// Events

std::array<AnimEventData*, 5> InGameCharacterLoader::Events() const {
  // The places are fixed and a missing set leaves a null in its own, so callers test each one. The
  // last two belong to this loader and end with it.
  return {animEventDataCommon.Get(), animEventData.Get(), animEventDataSp.Get(), animEventDataShared.get(),
          animEventDataInserted.get()};
}

void InGameCharacterLoader::AddStateEvents(const std::vector<StateEvents>& found) {
  animEventDataShared = std::make_unique<AnimEventData>();
  for (const StateEvents& one : found) {
    const auto* events = AssetOf<AnimEventData>(one.events);
    if (!events) continue;
    const AnimEventData::StateInfo* state = FindState(*events, one.state);
    if (!state) state = FindKindredState(*events, one.state);
    // A set that has states, but not this one, is left out with its objects. A set without any
    // states still gives its objects.
    if (!state && !events->stateInfos.empty()) continue;
    if (state) {
      animEventDataShared->stateInfos.push_back(*state);
      // The copy takes the name that was asked for: if "buf_02_01" was answered by "buf_01_01", it
      // is kept as "buf_02_01", and a search by the motion's state finds it.
      animEventDataShared->stateInfos.back().name = one.state;
    }
    AddObjects(*animEventDataShared, *events);
  }
}

// An INSERT_EVENT brings the events of another set into a state, from its own time on.
void InGameCharacterLoader::ExpandInsterEvent(AnimEventData* data, std::vector<const AnimEventData*>& underWay) {
  // underWay is the chain of sets from the outermost to this one, and each leaves it when done.
  // Two sets that name each other therefore stop at the second visit instead of going round for
  // ever.
  if (!data || std::ranges::count(underWay, data) > 0) return; // a set may name itself
  underWay.push_back(data);
  data->Initialize();
  for (const AnimEventData::StateInfo& state : data->stateInfos) {
    for (const AnimEventData::EventInfo& event : state.eventInfos) {
      if (event.enumValue != int32_t(ProceduralEventFormat::ID::INSERT_EVENT)) continue;
      auto* other = dynamic_cast<AnimEventData*>(event.GetObjectParamSafe(0, *data));
      if (!other) continue;
      // The inner set goes first. It may add states to animEventDataInserted, so the iterator to
      // the goal is looked for only afterwards; one from before could be invalid.
      ExpandInsterEvent(other, underWay);
      const auto motion = event.GetEnumParamSafe<ProceduralEventFormat::MotionState_Type>(0);
      // The motion's enum name in small letters is searched for anywhere in a state's name: a
      // value Abc fits "x_abc_01". The first state that fits is taken, both as source and as goal.
      const std::string pattern = Lower(std::string(engine::EnumName(motion)));
      const auto fits = [&pattern](const AnimEventData::StateInfo& one) {
        return one.name.find(pattern) != one.name.npos;
      };
      const auto source = std::ranges::find_if(other->stateInfos, fits);
      if (source == other->stateInfos.end()) continue;
      auto& states = animEventDataInserted->stateInfos;
      auto goal = std::ranges::find_if(states, fits);
      if (goal == states.end()) {
        // The insertion may move the whole list, so the iterator is taken anew from its result.
        goal = states.insert(goal, AnimEventData::StateInfo());
        goal->name = pattern;
      }
      // Each event is copied, as its time is changed below and the loaded set must keep its own.
      for (AnimEventData::EventInfo inserted : source->eventInfos) {
        // The two named times are marks and are not added up. At the last frame all inserted
        // events get that mark, at the first they keep their own times, and otherwise they are
        // shifted: an insertion at 0.5 moves an event from 0.2 to 0.7.
        if (event.time == AnimEventData::lastFrameTime) {
          inserted.time = event.time;
        } else if (event.time != AnimEventData::firstFrameTime) {
          inserted.time += event.time;
        }
        goal->eventInfos.push_back(std::move(inserted));
      }
      AddObjects(*animEventDataInserted, *other);
    }
  }
  underWay.pop_back();
}

// The shadow

void InGameCharacterLoader::ApplyShadow() {
  auto* character = dynamic_cast<InGameCharacterObject*>(target.Get());
  if (!character || !model) return;
  const auto quality = InGameQualitySettings::instance();
  if (quality && quality->setting().shadowType == InGameShadowType::Circle && quality->shadowTemplate) {
    if (character->shadowInstance) return;
    // The shadow arrives later, by this callback. During the first load that can be before the
    // character has found its model's settings, so the size is applied again in its
    // OnLoadComplete. After a change of quality this call is the one that sets it.
    const auto show = [character] {
      SceneObject* shadow = InstantiateManager::current->instantiatedSceneObject.Get();
      character->shadowInstance = shadow;
      character->shadowRenderer = shadow ? shadow->GetBelow<engine::Renderer>(true) : nullptr;
      character->ApplyShadow();
    };
    return InstantiateManager::Request(this, quality->shadowTemplate, {character, show}, model);
  }
  // For all other qualities the round shadow goes. The reference is emptied in the same step, so a
  // later return to round shadows asks for a new one.
  engine::Destroy(std::exchange(character->shadowInstance, nullptr).Get());
  character->shadowRenderer = nullptr;
}
