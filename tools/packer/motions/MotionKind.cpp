// Clips, controllers, and which clips each character has in battles.
#include "MotionKind.h"

#include "ClipWriter.h"
#include "Controller.h"
#include "engine/describe/Json.h"
#include "tools/packer/Digest.h"
#include "tools/packer/TextKind.h"
#include "tools/packer/people/Character.h"
#include "tools/packer/texts/TextError.h"

using figures::Motion;

namespace {

constexpr std::string_view clipFolder = "off/dir/c_anim/"; // then the name of the text, and of the clip
constexpr std::string_view battleMotions = "battle";       // what everybody does who has nothing of their own

// As in MotionBattleLinkerBase.
struct LinkFields {
  struct Info {
    std::string name, data;
    DESCRIBE(Info, name, data)
  };
  std::vector<Info> linkInfos;
  DESCRIBE(LinkFields, linkInfos)
};

// As in AnimEventData.
struct EventFields {
  using State = ProceduralEventData::ProceduralInfo;
  std::vector<State> stateInfos;
  DESCRIBE(EventFields, stateInfos)
};

struct MotionTexts {
  explicit MotionTexts(const ContentTexts& texts) : rig(texts), faces(texts) {
    for (const ContentTexts::File& file : texts.Find(".motions.txt")) {
      paths[file.name] = file.path;
      all[file.name] = figures::ReadMotions(ReadTextLines(file.text, file.path), rig, faces);
    }
    std::vector<const Motion*> motions;
    for (const auto& [_, own] : all) {
      for (const Motion& motion : own) motions.push_back(&motion);
    }
    writer = std::make_unique<figures::ClipWriter>(rig, faces, motions);
  }

  const Motion* Find(std::string_view text, std::string_view name) const {
    const auto own = all.find(text);
    if (own == all.end()) return nullptr;
    const auto motion = std::ranges::find(own->second, name, &Motion::name);
    return motion == own->second.end() ? nullptr : &*motion;
  }

  figures::Rig rig;
  Faces faces;
  std::map<std::string, std::vector<Motion>, std::less<>> all; // by their texts
  std::map<std::string, std::string, std::less<>> paths;
  std::unique_ptr<figures::ClipWriter> writer;
};

void AddSettings(Conversion& conversion, std::string_view name, std::string_view className, std::string_view json) {
  conversion.Add(AssetType::Settings, name, std::string(className) + "\n" + std::string(json));
}

void ConvertClip(const MotionTexts& texts, const Motion& motion, bool hasEffects, Conversion& conversion) {
  for (const engine::ClipEvent& event : motion.events) {
    if (hasEffects) conversion.Ask(Need::Kind::AtHand, "off/one/effect/" + event.text, 0);
  }
  if (motion.loops && !motion.number.empty()) conversion.Define("motion/" + motion.number); // once for all its steps
  AddSettings(conversion, motion.name, "AnimationClip", texts.writer->Write(motion));
}

void ListClips(const std::shared_ptr<const MotionTexts>& motions, TextAssets& assets) {
  const bool hasEffects = !assets.texts->Find(".effects.txt").empty();
  const std::string common = assets.texts->DigestOf({".rig.txt", ".faces.txt"}) + motions->writer->Digest();
  for (const ContentTexts::File& file : assets.texts->Find(".motions.txt")) {
    Digest digest;
    digest.Add(common);
    digest.Add(file.text);
    const std::string own = digest.Text();
    for (const Motion& motion : motions->all.at(file.name)) {
      assets.assets.push_back({std::string(clipFolder) + file.name + "/" + motion.name, motion.place, own,
                               [motions, &motion, hasEffects](Conversion& conversion) {
                                 ConvertClip(*motions, motion, hasEffects, conversion);
                               },
                               true});
    }
  }
}

// What happens on the stage during the battle's motions.
void ListHappenings(const MotionTexts& motions, TextAssets& assets) {
  EventFields fields;
  for (const auto& [text, own] : motions.all) {
    for (const Motion& motion : own) {
      if (motion.happenings.empty()) continue;
      if (text != battleMotions) {
        assets.complaints.push_back(motion.place + ": only in " + std::string(battleMotions) +
                                    ".motions.txt can something happen on the stage");
        continue;
      }
      EventFields::State& state = fields.stateInfos.emplace_back();
      state.name = motion.name;
      state.eventInfos = motion.happenings;
      std::ranges::stable_sort(state.eventInfos, {}, &ProceduralEventData::EventInfo::time);
    }
  }
  if (fields.stateInfos.empty()) return;
  const std::string name = "anim_event", json = engine::ToJson(fields);
  assets.assets.push_back(
      {"off/one/chara_anim_battle/" + name, motions.paths.find(battleMotions)->second, json,
       [name, json](Conversion& conversion) { AddSettings(conversion, name, "AnimEventData", json); }, true});
}

// Everybody's clips, and in their place those of the text that a character's `moves` names.
void ListLinks(const MotionTexts& motions, TextAssets& assets) {
  const auto common = motions.all.find(battleMotions);
  if (common == motions.all.end()) return;
  Look look;
  look.Read(assets.texts->Lines(".colours.txt"));
  std::vector<std::string> told; // what is wrong with people is told by those who draw them
  for (const auto& [model, person] : ReadCharacters(*assets.texts, look, told)) {
    const std::string text = "characters/" + model + ".character.txt";
    if (!person.moves.empty() && !motions.all.contains(person.moves)) {
      assets.complaints.push_back(text + ": there is no " + person.moves + ".motions.txt to move by");
      continue;
    }
    LinkFields links;
    const auto add = [&](std::string_view from, const Motion& motion) {
      links.linkInfos.push_back({motion.name, std::string(clipFolder) + std::string(from) + "/" + motion.name});
    };
    for (const Motion& motion : common->second) {
      const Motion* own = motions.Find(person.moves, motion.name);
      add(own ? person.moves : battleMotions, own ? *own : motion);
    }
    if (const auto own = motions.all.find(person.moves); own != motions.all.end()) {
      for (const Motion& motion : own->second) {
        if (!motions.Find(battleMotions, motion.name)) add(person.moves, motion);
      }
    }
    const std::string name = "motion_battle_" + model, json = engine::ToJson(links);
    assets.assets.push_back({"off/one/chara_anim_battle/" + name, text, json,
                             [name, json, links](Conversion& conversion) {
                               for (const LinkFields::Info& info : links.linkInfos) {
                                 conversion.Ask(Need::Kind::Loaded, info.data, 0);
                               }
                               AddSettings(conversion, name, "MotionBattleLinkerBase", json);
                             },
                             true});
  }
}

// Clips that the game or the controller itself asks for.
void CheckClips(const MotionTexts& motions, const figures::Controller& controller, TextAssets& assets) {
  const std::string_view text = controller.motions.empty() ? battleMotions : std::string_view(controller.motions);
  const auto check = [&](const std::string& clip, const std::string& place) {
    if (motions.Find(text, clip)) return;
    assets.complaints.push_back(place + ": there is no motion '" + clip + "' in " + std::string(text) + ".motions.txt");
  };
  for (const std::string& clip : controller.asked) check(clip, controller.place);
  if (controller.motions.empty()) return;
  for (const figures::Controller::State& state : controller.states) check(state.clip, state.place);
}

void ListControllers(const MotionTexts& motions, TextAssets& assets) {
  for (const ContentTexts::File& file : assets.texts->Find(".controller.txt")) {
    const figures::Controller controller(ReadTextLines(file.text, file.path));
    if (controller.asset.empty()) {
      assets.complaints.push_back(file.path + ": it should say under which name the game asks for it: asset PATH");
      continue;
    }
    std::ranges::move(controller.FindFaults(), std::back_inserter(assets.complaints));
    CheckClips(motions, controller, assets);
    const std::string json = controller.Write(std::string(clipFolder) + controller.motions + "/");
    std::set<std::string> clips;
    if (!controller.motions.empty()) {
      for (const auto& state : controller.states)
        clips.insert(std::string(clipFolder) + controller.motions + "/" + state.clip);
    }
    assets.assets.push_back(
        {controller.asset, file.path, json,
         [json, clips, name = controller.asset.substr(controller.asset.rfind('/') + 1)](Conversion& conversion) {
           for (const std::string& clip : clips) conversion.Ask(Need::Kind::Loaded, clip, 0);
           AddSettings(conversion, name, "StateMachine", json);
         },
         true});
  }
}

const TextKind motionKind(ListMotions);

} // namespace

void ListMotions(TextAssets& assets) {
  if (assets.texts->Find(".motions.txt").empty()) return;
  try {
    const auto motions = std::make_shared<const MotionTexts>(*assets.texts);
    ListClips(motions, assets);
    ListLinks(*motions, assets);
    ListHappenings(*motions, assets);
    ListControllers(*motions, assets);
  } catch (const TextError& error) {
    assets.complaints.emplace_back(error.what());
  }
}
