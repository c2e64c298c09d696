// Clips, controllers, and which clips each character has in battles.
#include "MotionKind.h"

#include "ClipWriter.h"
#include "Controller.h"
#include "engine/describe/Json.h"
#include "stage/objects/ProceduralEventFormat.h"
#include "tools/packer/Digest.h"
#include "tools/packer/TextKind.h"
#include "tools/packer/cameras/CameraText.h"
#include "tools/packer/people/Character.h"
#include "tools/packer/texts/TextError.h"

using figures::Motion;

namespace {

// Each clip's asset path starts with this, in the assets and in the links alike, so both sides
// have to build it the same way: the motion "run" of battle.motions.txt becomes
// "off/dir/c_anim/battle/run".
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

// A special skill, or how an enemy enters: motions with what happens on the stage and the ways of the camera. Each text
// ".special.txt" tells one, and whose it is.
struct Special {
  // The name makes the folder of the clips below clipFolder. The path serves as the source of the
  // tables and in errors.
  std::string file, place;
  std::string name;                // "sp01"; "ene_ent" for an entrance; "own" for what somebody does otherwise
  std::vector<std::string> models; // empty: of everybody who has none of that name
  std::vector<Motion> motions;

  // An entrance gets linkers and camera events of other classes and names than a skill, and its
  // stage events go to those that the character always has.
  bool IsEntrance() const { return name == "ene_ent"; }
  bool IsOwn() const { return name == "own"; }
};

// The poses of battles are known here too.
Special ReadSpecial(const ContentTexts::File& file, const std::vector<TextLine>& poses, const figures::Rig& rig,
                    const Faces& faces) {
  // The name and models stay empty until the heading is read. An empty name never leaves this
  // function by way of a missing heading, as that throws.
  Special special{file.name, file.path, "", {}, {}};
  std::vector<TextLine> lines = ReadTextLines(file.text, file.path);
  if (lines.empty() || !lines[0].Skips("special")) throw TextError(file.path, "it should begin with: special sp01");
  special.name = lines[0].TakeWord();
  // "special sp01 of a b" belongs to the models a and b. Without "of" the list stays empty, which
  // FindSpecial takes as everybody's.
  if (lines[0].Skips("of")) special.models = lines[0].TakeRest();
  lines.erase(lines.begin());
  // The heading is gone by now, since ReadMotions gets only poses and motions. The battle's poses
  // go in front, so that they come before the motions that use them, and they are copied because
  // each special text needs them anew.
  lines.insert(lines.begin(), poses.begin(), poses.end());
  special.motions = figures::ReadMotions(std::move(lines), rig, faces);
  return special;
}

// The clips of special skills. Whoever looks whether one plays finds "spl_" in their names.
std::string ClipOf(const Special& special, const Motion& motion) {
  // The motion "start" of a text "kick" becomes "off/dir/c_anim/kick/spl_start", or
  // ".../own_start" where it replaces a common motion and shouldn't be taken for a special skill.
  return std::string(clipFolder) + special.file + (special.IsOwn() ? "/own_" : "/spl_") + motion.name;
}
// The number runs on through all motions of the special. If it began anew with each motion, the
// first cuts of two motions would get the same path.
std::string CameraOf(const Special& special, size_t cut) {
  return std::string(clipFolder) + special.file + "/cam_" + std::to_string(cut);
}

// Everything read from the texts, held once and shared as const. The writer is given pointers to
// the motions in here, and the conversions of clips refer to them too, so neither the maps nor the
// specials may change after construction. A TextError from any text leaves no object at all.
struct MotionTexts {
  explicit MotionTexts(const ContentTexts& texts) : rig(texts), faces(texts) {
    // Poses are gathered before any special text is read, because ReadSpecial puts them in front
    // of each. Only lines of the battle text that begin with "pose" are taken; its motions stay
    // out of the specials.
    std::vector<TextLine> poses;
    for (const ContentTexts::File& file : texts.Find(".motions.txt")) {
      if (file.name != battleMotions) continue;
      for (TextLine& line : ReadTextLines(file.text, file.path)) {
        if (line.Peek().text == "pose") poses.push_back(std::move(line));
      }
    }
    for (const ContentTexts::File& file : texts.Find(".special.txt")) {
      specials.push_back(ReadSpecial(file, poses, rig, faces));
    }
    for (const ContentTexts::File& file : texts.Find(".motions.txt")) {
      paths[file.name] = file.path;
      all[file.name] = figures::ReadMotions(ReadTextLines(file.text, file.path), rig, faces);
    }
    // The pointers are taken only when both `all` and `specials` are complete. The writer gets the
    // motions of both at once, so it can't be made earlier.
    std::vector<const Motion*> motions;
    for (const auto& [_, own] : all) {
      for (const Motion& motion : own) motions.push_back(&motion);
    }
    for (const Special& special : specials) {
      for (const Motion& motion : special.motions) motions.push_back(&motion);
    }
    writer = std::make_unique<figures::ClipWriter>(rig, faces, motions);
  }

  // Its own, else everybody's.
  const Special* FindSpecial(std::string_view name, const std::string& model) const {
    // A special that names the model wins wherever it stands in the list, so the search can't stop
    // at a common one. With "sp01" for everybody and "sp01 of a", the model a gets the second and
    // b the first. Among several common ones the last counts, and without any the result is null.
    const Special* common = nullptr;
    for (const Special& special : specials) {
      if (special.name != name) continue;
      if (std::ranges::count(special.models, model) > 0) return &special;
      if (special.models.empty()) common = &special;
    }
    return common;
  }

  const Motion* Find(std::string_view text, std::string_view name) const {
    const auto own = all.find(text);
    // An unknown text gives null just as an unknown motion does, so callers may ask with the empty
    // `moves` of a character who has none. What is returned points into `all` and lives as long as
    // this object.
    if (own == all.end()) return nullptr;
    const auto motion = std::ranges::find(own->second, name, &Motion::name);
    return motion == own->second.end() ? nullptr : &*motion;
  }

  figures::Rig rig;
  Faces faces;
  std::map<std::string, std::vector<Motion>, std::less<>> all; // by their texts
  // By the same names as `all`, so a text found there has its path here.
  std::map<std::string, std::string, std::less<>> paths;
  // A pointer, because the writer can only be made in the body of the constructor, after the
  // motions are read.
  std::unique_ptr<figures::ClipWriter> writer;
  std::vector<Special> specials;
};

void AddSettings(Conversion& conversion, std::string_view name, std::string_view className, std::string_view json) {
  // The data is the name of the class on a line of its own, then the JSON: "AnimationClip", a line
  // break, and the clip.
  conversion.Add(AssetType::Settings, name, std::string(className) + "\n" + std::string(json));
}

void ConvertClip(const MotionTexts& texts, const Motion& motion, bool hasEffects, Conversion& conversion) {
  for (const engine::ClipEvent& event : motion.events) {
    // The text of an event names an effect: "dust" asks for "off/one/effect/dust". Where there are
    // no texts of effects at all, nothing is asked for.
    if (hasEffects) conversion.Ask(Need::Kind::AtHand, "off/one/effect/" + event.text, 0);
  }
  if (motion.loops && !motion.number.empty()) conversion.Define("motion/" + motion.number); // once for all its steps
  AddSettings(conversion, motion.name, "AnimationClip", texts.writer->Write(motion));
}

void ListClips(const std::shared_ptr<const MotionTexts>& motions, TextAssets& assets) {
  const bool hasEffects = !assets.texts->Find(".effects.txt").empty();
  // What can change any clip, whichever text it stands in: the rig, the faces and the writer's own
  // digest. Together with the text of one file it makes the digest for all clips of that file, so
  // a change to one motion renews its neighbours there too.
  const std::string common = assets.texts->DigestOf({".rig.txt", ".faces.txt"}) + motions->writer->Digest();
  for (const ContentTexts::File& file : assets.texts->Find(".motions.txt")) {
    Digest digest;
    digest.Add(common);
    digest.Add(file.text);
    const std::string own = digest.Text();
    for (const Motion& motion : motions->all.at(file.name)) {
      // The clip is written only when the conversion runs, after this function has returned. The
      // captured shared pointer keeps alive the motion that is captured by reference; without it
      // the reference would dangle.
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
        // Told as a complaint and passed over, so the other motions are still listed.
        assets.complaints.push_back(motion.place + ": only in " + std::string(battleMotions) +
                                    ".motions.txt can something happen on the stage");
        continue;
      }
      EventFields::State& state = fields.stateInfos.emplace_back();
      state.name = motion.name;
      state.eventInfos = motion.happenings;
      // Events may be told in any order but are stored by time. The sort is stable, so those of
      // the same moment keep the order of the text: a at 0.5, b at 0.2, c at 0.5 become b, a, c.
      std::ranges::stable_sort(state.eventInfos, {}, &ProceduralEventData::EventInfo::time);
    }
  }
  // Without events there is no table. This also guards the lookup of the path below: states come
  // only from the battle text, so if there is one, that text has a path.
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
      // Such a character gets no table at all, rather than one with everybody's clips.
      assets.complaints.push_back(text + ": there is no " + person.moves + ".motions.txt to move by");
      continue;
    }
    LinkFields links;
    const auto add = [&](std::string_view from, const Motion& motion) {
      links.linkInfos.push_back({motion.name, std::string(clipFolder) + std::string(from) + "/" + motion.name});
    };
    const Special* otherwise = motions.FindSpecial("own", model);
    // For each common motion the clip comes from the character's "own" special if that has the
    // name, else from the text of `moves`, else from the common text. If all three tell "run", the
    // link "run" leads to ".../own_run". The name of the link stays the same in each case; only
    // the path differs.
    for (const Motion& motion : common->second) {
      const Motion* own = motions.Find(person.moves, motion.name);
      if (otherwise && std::ranges::count(otherwise->motions, motion.name, &Motion::name) > 0) {
        links.linkInfos.push_back({motion.name, ClipOf(*otherwise, motion)});
        continue;
      }
      add(own ? person.moves : battleMotions, own ? *own : motion);
    }
    // Motions that only the text of `moves` has are added after the common ones. Names that the
    // common text has too were handled above and would otherwise stand twice, also when `moves` is
    // the battle text itself.
    if (const auto own = motions.all.find(person.moves); own != motions.all.end()) {
      for (const Motion& motion : own->second) {
        if (!motions.Find(battleMotions, motion.name)) add(person.moves, motion);
      }
    }
    const std::string name = "motion_battle_" + model, json = engine::ToJson(links);
    // The JSON serves as the digest too: the table needs renewing just when its contents differ.
    // The conversion owns copies of all it uses, so it doesn't need the texts any more.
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

void AddTable(TextAssets& assets, const std::string& path, const std::string& source, std::string_view className,
              const LinkFields& links) {
  // The name is the last part of the path. Without a slash, rfind gives npos, and adding 1 wraps
  // to 0, which takes the whole path.
  const std::string name = path.substr(path.rfind('/') + 1), json = engine::ToJson(links);
  // The class name is captured as a view, not copied, so it must outlive the conversion. The
  // callers pass string literals, which do; a temporary string would not.
  assets.assets.push_back({path, source, json,
                           [name, json, links, className](Conversion& conversion) {
                             for (const LinkFields::Info& info : links.linkInfos) {
                               conversion.Ask(Need::Kind::Loaded, info.data, 0);
                             }
                             AddSettings(conversion, name, className, json);
                           },
                           true});
}

void ListSpecialClips(const std::shared_ptr<const MotionTexts>& motions, const cameras::Texts& ways,
                      TextAssets& assets) {
  const std::string common =
      assets.texts->DigestOf({".rig.txt", ".faces.txt", ".cameras.txt"}) + motions->writer->Digest();
  for (const Special& special : motions->specials) {
    // Covers all special texts together, so a change in one of them renews the clips of every
    // special. The camera clips below go by their own JSON instead.
    const std::string digest = common + assets.texts->DigestOf({".special.txt"});
    // Begins at 0 for each special and isn't reset between its motions, as CameraOf needs.
    size_t number = 0;
    for (const Motion& motion : special.motions) {
      const std::string path = ClipOf(special, motion);
      assets.assets.push_back({path, motion.place, digest,
                               [motions, &motion, path](Conversion& conversion) {
                                 AddSettings(conversion, path.substr(path.rfind('/') + 1), "AnimationClip",
                                             motions->writer->Write(motion));
                               },
                               true});
      for (const Motion::Cut& cut : motion.cuts) {
        const cameras::Clip* way = ways.Find(cut.camera);
        if (!way) {
          assets.complaints.push_back(cut.place + ": no *.cameras.txt tells the way '" + cut.camera + "'");
          continue;
        }
        const std::string path = CameraOf(special, number++);
        // The clip lasts at least as long as the motion, and longer if the way of the camera ends
        // later. For a motion of 2 seconds, a way of 1 second from 0.5 on gives max(2, 1.5) = 2,
        // and from 1.5 on max(2, 2.5) = 2.5.
        const std::string json = cameras::ClipJson(*way, cut.time, std::max(motion.length, cut.time + way->length));
        assets.assets.push_back({path, cut.place, json,
                                 [json, name = path.substr(path.rfind('/') + 1)](Conversion& conversion) {
                                   AddSettings(conversion, name, "AnimationClip", json);
                                 },
                                 true});
      }
    }
  }
}

void AddEvents(const std::string& name, const std::string& source, const EventFields& events, TextAssets& assets) {
  const std::string json = engine::ToJson(events);
  // A set, so an effect that several events play is asked for once.
  std::set<std::string> effects;
  for (const EventFields::State& state : events.stateInfos) {
    for (const auto& event : state.eventInfos) {
      // The effect's name must be the first string of the event; at() throws if there is none.
      if (event.name == "PLAY_EFFECT") effects.insert(event.stringParams.at(0));
    }
  }
  assets.assets.push_back({"off/one/chara_event_battle/" + name, source, json,
                           [name, json, effects](Conversion& conversion) {
                             for (const std::string& effect : effects) {
                               conversion.Ask(Need::Kind::AtHand, "off/one/effect/" + effect, 0);
                             }
                             AddSettings(conversion, name, "AnimEventData", json);
                           },
                           true});
}

// Events, motions and cameras of somebody's special skill or entrance. What isn't of a special skill goes to the events
// that the character always has.
void AddSpecial(const Special& special, const std::string& model, EventFields& always, TextAssets& assets) {
  // The special is shared by all who use it, but links and events are made anew for each model,
  // with the same clips behind them.
  LinkFields motions, cameras;
  EventFields events;
  int number = 0;
  for (const Motion& motion : special.motions) {
    motions.linkInfos.push_back({motion.name, ClipOf(special, motion)});
    EventFields::State& state = events.stateInfos.emplace_back();
    state.name = motion.name;
    // A copy, since more events are added for this table while the motion itself stays as it was
    // read.
    state.eventInfos = motion.happenings;
    // What everybody's motion of that name lets happen is left out.
    ProceduralEventData::EventInfo& alone = state.eventInfos.emplace_back();
    // The event is filled in before the next one is added, because emplace_back may move the
    // vector's contents and leave this reference dangling.
    alone.name = "DISABLE_BASE_EVENT";
    alone.time = ProceduralEventData::firstFrameTime;
    alone.intParams = {int(ProceduralEventFormat::DisableBaseEvent::All)};
    for (const Motion::Cut& cut : motion.cuts) {
      constexpr int targetPoint = int(CameraPointType::Target);
      ProceduralEventData::EventInfo& event = state.eventInfos.emplace_back();
      event.time = cut.time;
      // The same number ends the name of the link and the path of the camera clip, which ties the
      // event to its camera.
      event.intParams = {number};
      event.name = special.IsEntrance() ? "PLAY_CAMERA_ENEMY_ENTRY"
                   : cut.isOfTarget     ? "PLAY_CAMERA_SKILLSP_POINT_TYPE"
                                        : "PLAY_CAMERA_SKILLSP";
      if (cut.isOfTarget) event.intParams.push_back(targetPoint);
      const std::string link = (special.IsEntrance() ? "enemy_entry_" : "skill_spX_") + std::to_string(number);
      cameras.linkInfos.push_back({link, CameraOf(special, size_t(number))});
      // A skill's cut gets two links to one clip: number 0 gives "skill_spX_0" and
      // "skill_spX_0_e". An entrance has only "enemy_entry_0".
      if (!special.IsEntrance()) cameras.linkInfos.push_back({link + "_e", CameraOf(special, size_t(number))});
      number++;
    }
    // Sorted only now that all are in. At equal times the motion's happenings stay first, then the
    // event that disables the common ones, then the cuts.
    std::ranges::stable_sort(state.eventInfos, {}, &ProceduralEventData::EventInfo::time);
  }
  if (special.IsEntrance() || special.IsOwn()) {
    // After this the states in `events` are moved from and mustn't be used. The code below keeps
    // to that: "own" returns at once, and an entrance skips the last AddEvents.
    std::ranges::move(events.stateInfos, std::back_inserter(always.stateInfos));
    if (special.IsOwn()) return; // its clips stand among the common ones
  }
  const std::string battle = "off/one/chara_anim_battle/", end = model + "_" + special.name;
  // For the model "a" and the skill "sp01" this is ".../motion_battle_a_sp01", and the tables of
  // cameras and events end alike.
  AddTable(assets, battle + "motion_battle_" + end, special.place,
           special.IsEntrance() ? "MotionBattleLinkerEnemyEntry" : "MotionBattleLinkerSp", motions);
  AddTable(assets, battle + "camera_battle_" + end, special.place,
           special.IsEntrance() ? "CameraBattleLinkerEnemyEntry" : "CameraBattleLinkerSp", cameras);
  if (!special.IsEntrance()) AddEvents("anim_event_" + end, special.place, events, assets);
}

void ListSpecials(const std::shared_ptr<const MotionTexts>& motions, TextAssets& assets) {
  if (motions->specials.empty()) return;
  const cameras::Texts ways = cameras::ReadCameras(assets.texts->Lines(".cameras.txt"));
  ListSpecialClips(motions, ways, assets);
  Look look;
  look.Read(assets.texts->Lines(".colours.txt"));
  std::vector<std::string> told;
  // Several specials may share a name, one for everybody and others for certain models. The set
  // makes each name come up once per character, and FindSpecial then picks the one that applies.
  std::set<std::string> names;
  for (const Special& special : motions->specials) names.insert(special.name);
  for (const auto& [model, person] : ReadCharacters(*assets.texts, look, told)) {
    // One per character, filled by both the entrance and the "own" special, so it can be written
    // only after all names are done.
    EventFields always;
    for (const std::string& name : names) {
      if (const Special* special = motions->FindSpecial(name, model)) AddSpecial(*special, model, always, assets);
    }
    if (!always.stateInfos.empty()) {
      AddEvents("anim_event_" + model, "characters/" + model + ".character.txt", always, assets);
    }
  }
}

// Clips that the game or the controller itself asks for.
void CheckClips(const MotionTexts& motions, const figures::Controller& controller, TextAssets& assets) {
  // A controller that names no motions is checked against the battle text. Both branches are
  // views, so no temporary string is made; the view holds as long as the controller does.
  const std::string_view text = controller.motions.empty() ? battleMotions : std::string_view(controller.motions);
  const auto check = [&](const std::string& clip, const std::string& place) {
    if (motions.Find(text, clip)) return;
    assets.complaints.push_back(place + ": there is no motion '" + clip + "' in " + std::string(text) + ".motions.txt");
  };
  for (const std::string& clip : controller.asked) check(clip, controller.place);
  // Without motions of its own, only the clips it asks for are checked, not those of its states.
  if (controller.motions.empty()) return;
  for (const figures::Controller::State& state : controller.states) check(state.clip, state.place);
}

void ListControllers(const MotionTexts& motions, TextAssets& assets) {
  for (const ContentTexts::File& file : assets.texts->Find(".controller.txt")) {
    const figures::Controller controller(ReadTextLines(file.text, file.path));
    // The asset's name is also its path below, so without one there is nothing to add, and the
    // next controller follows.
    if (controller.asset.empty()) {
      assets.complaints.push_back(file.path + ": it should say under which name the game asks for it: asset PATH");
      continue;
    }
    // Faults and missing clips are only told; the controller is listed all the same.
    std::ranges::move(controller.FindFaults(), std::back_inserter(assets.complaints));
    CheckClips(motions, controller, assets);
    const std::string json = controller.Write(std::string(clipFolder) + controller.motions + "/");
    // Several states may play the same clip, and the set asks for it once. It stays empty for a
    // controller without motions.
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

// Nothing here uses this object by its name; its construction is what hands ListMotions over.
const TextKind motionKind(ListMotions);

} // namespace

// Reads all motions first, then lists what is made of them. Texts without any ".motions.txt" give
// nothing, even if there are specials or controllers.
void ListMotions(TextAssets& assets) {
  if (assets.texts->Find(".motions.txt").empty()) return;
  try {
    // Shared, because the conversions of clips run after this function and hold on to it. The
    // functions that take a plain reference leave only copies in their conversions.
    const auto motions = std::make_shared<const MotionTexts>(*assets.texts);
    ListClips(motions, assets);
    ListLinks(*motions, assets);
    ListHappenings(*motions, assets);
    ListControllers(*motions, assets);
    ListSpecials(motions, assets);
  } catch (const TextError& error) {
    // An error while reading motions, rig or faces comes before anything is listed. One thrown
    // later, as by the texts of cameras, ends the listing there, and what was already added stays.
    assets.complaints.emplace_back(error.what());
  }
}
