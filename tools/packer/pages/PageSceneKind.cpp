// The definitions of all pages that the game has classes for, as the page system loads them.
#include "PageBuilder.h"
#include "PageLine.h"
#include "PageScenes.h"
#include "PageTouches.h"
#include "engine/describe/Json.h"
#include "engine/text/Strings.h"
#include "tools/packer/Digest.h"
#include "tools/packer/TextKind.h"
#include "tools/packer/texts/TextError.h"
#include "ui/navigation/PageEvent.h"
#include "ui/navigation/PageSceneSettings.h"
#include "ui/navigation/PageSystemManager.h"

namespace {

constexpr std::string_view containerPath = "xor/all/resident_settings/pagescene_quorin";
constexpr std::string_view settingsPath = "xor/all/resident_settings/pagescenesettings";

// Special pages are known by their position in the list, so the third has x = 2; others by a
// digest of the name. PageOf and AddRoute both come here, so a route must spell its target just as
// the page is named.
Int4 GuidOf(std::string_view page) {
  const auto& special = PageSystemManager::specialNames;
  if (const auto found = std::ranges::find(special, page); found != special.end()) {
    return {.x = int(found - special.begin())};
  }
  Digest digest;
  digest.Add(page);
  return digest.First();
}

// Builds the container from the scenes and looks into the pages' texts for what these add:
// strings, header commands and ways back. Complaints gather while Write runs, so they are complete
// only after it. It keeps a reference to the scenes, which must outlive it.
class SceneWriter {
 public:
  SceneWriter(const TextAssets& assets, const PageScenes& scenes) : scenes_(scenes), kinds_(*assets.texts) {
    for (const ContentTexts::File& file : assets.texts->Find(".page.txt")) texts_.emplace(file.name, file);
  }

  PageSceneContainer Write() {
    PageSceneContainer container;
    for (const PageScenes::Context& context : scenes_.contexts) {
      container.contexts.push_back({context.name, context.sortId});
    }
    for (const PageScenes::Scene& scene : scenes_.scenes) {
      PageSceneData& data = container.scenes.emplace_back();
      data.name = scene.name;
      data.contextName = scene.context;
      data.commands = CommandsOf(scene.commands);
      for (const PageScenes::Page& page : scene.pages) {
        // Pages without a class are left out here, and AddRoute drops the routes to them.
        if (page.FindClass()) data.pages.push_back(PageOf(page));
      }
      // What its pages show in the header asks for one.
      const auto hasTitle = [](const PageData& page) { return page.FindCommand("Header") != nullptr; };
      // A "Create" that the scene already has is left as it is.
      if (std::ranges::any_of(data.pages, hasTitle) && !data.FindCommand("Create")) {
        data.commands.push_back({"Create", {"Header"}});
      }
    }
    return container;
  }

  std::vector<std::string> complaints;

 private:
  static std::vector<CommandData> CommandsOf(const std::vector<PageScenes::Command>& commands) {
    std::vector<CommandData> datas;
    for (const PageScenes::Command& command : commands) datas.push_back({command.name, command.args});
    return datas;
  }

  PageData PageOf(const PageScenes::Page& page) {
    PageData data;
    data.guid = GuidOf(page.name);
    data.name = page.name;
    data.className = page.className;
    for (const std::string& flag : page.flags) {
      const engine::Field* field = PageData::Describe().Find(flag);
      // Flags are the described bool fields of PageData by name, so a new one there can be used in
      // texts at once. The check of the kind is what allows the cast to bool.
      if (field && field->type->kind == engine::Kind::Bool) {
        *static_cast<bool*>(field->In(&data)) = true;
      } else {
        complaints.push_back(page.place + ": pages have no flag '" + flag + "'");
      }
    }
    data.commands = CommandsOf(page.commands);
    data.templates.push_back({page.name});
    // For a page without a class of its own, ListPages passes over such templates, so they aren't
    // named here either.
    if (page.FindOwnClass()) {
      for (const std::string& name : page.templates) data.templates.push_back({name});
    }
    for (const PageScenes::Route& route : page.routes) AddRoute(route, data);
    // Comes after the flags, commands and routes, because ReadText decides by popup and by the
    // header command, and may add a route itself.
    if (const auto text = texts_.find(engine::ToLower(page.name)); text != texts_.end())
      ReadText(text->second, page, data);
    return data;
  }

  void AddRoute(const PageScenes::Route& route, PageData& data) {
    const PageScenes::Page* target = scenes_.FindPage(route.target);
    // A target that FindPage doesn't know isn't held back, only one that is known and has no
    // class.
    if (target && !target->FindClass()) return; // it comes later
    PageData::TransitionData transition{.nextPage = GuidOf(route.target)};
    for (const std::string& flag : route.flags) {
      // Only the part before "=" names the type. The value is "0" for a flag that ends with "=0",
      // and "1" for all others, also without a value.
      const size_t equals = std::min(flag.find('='), flag.size());
      const auto type = engine::EnumValue<PageEvent::ChangeControlType>(flag.substr(0, equals));
      if (!type) {
        complaints.push_back(route.place + ": changes have no flag '" + flag + "'");
        // Only this flag is lost; the transition still comes.
        continue;
      }
      const std::string value = flag.ends_with("=0") ? "0" : "1";
      transition.commands.push_back(
          {std::string(PageEvent::ChangeCtrlCommandName), {std::to_string(int(*type)), value}});
    }
    // Each event gets its own copy with the same target and commands. A route without events adds
    // nothing.
    for (const std::string& event : route.events) {
      transition.eventName = event;
      data.transitions.push_back(transition);
    }
  }

  // A page's own text has its strings, and says what the header above it shows.
  void ReadText(const ContentTexts::File& file, const PageScenes::Page& page, PageData& data) {
    try {
      const std::vector<PageLine> lines = ReadPageLines(ReadTextLines(file.text, file.path));
      // Must come first: a topbar in the text adds the header command that the checks below ask
      // for.
      for (const PageLine& line : lines) FindStrings(line, false, data);
      if (page.needsWayBack && !data.FindCommand("Header") && !HasWayBack(lines)) {
        complaints.push_back(page.place + ": " + page.name +
                             " has neither topbar nor header nor a button for [BACK]: no way leads back");
      }
      // The page is only built for popups with a header, as the cheaper checks come first.
      if (data.popup && data.FindCommand("Header") && !HasOwnWayBack(lines)) {
        complaints.push_back(page.place + ": " + page.name +
                             " shuts off the header, and has no button for [BACK]: no finger finds out");
      }
      if (!page.FindOwnClass()) LeadBack(lines, data);
    } catch (const TextError&) { // told by the page itself
    }
  }

  static bool HasWayBack(const std::vector<PageLine>& lines) {
    return std::ranges::any_of(lines, [](const PageLine& line) {
      return line.kind == "header" || std::ranges::count(line.words, "[BACK]", &PageLine::Word::text) > 0 ||
             HasWayBack(line.children);
    });
  }

  // The kinds that it is made of may have the button.
  bool HasOwnWayBack(const std::vector<PageLine>& lines) const {
    const std::unique_ptr<PageObject> page = PageBuilder(kinds_).Build(lines);
    // A page that can't be built counts as having no button.
    return page && HasButtonBack(*page);
  }

  // Nobody acts on the events of a page without a class. Where it has no other way out, each of them is one: popups
  // close, the others lead home, as what was below them may be over.
  void LeadBack(const std::vector<PageLine>& lines, PageData& data) {
    // Without a HomeTop among the scenes, other pages go back as popups do.
    PageScenes::Route back{.target = data.popup || !scenes_.FindPage("HomeTop") ? "[BACK]" : "HomeTop"};
    const bool hasOther = FindEvents(lines, back.events) || data.FindCommand("Header");
    // A page with "->Start" and "->Skip" and no other way out gets two transitions to the same
    // target.
    if (!hasOther) AddRoute(back, data);
  }

  // Those that lead nowhere yet. Tells whether another one closes the page.
  static bool FindEvents(const std::vector<PageLine>& lines, std::vector<std::string>& events) {
    bool closes = false;
    for (const PageLine& line : lines) {
      closes |= line.kind == "popup" || line.kind == "header"; // they have a button for it
      for (const PageLine::Word& word : line.words) {
        // An event in brackets, such as "[BACK]", isn't gathered but counts as a way out.
        if (word.key == "event" && !word.text.starts_with('[')) events.push_back(word.text);
        closes |= word.text.starts_with('[');
      }
      // The call stands on the right of |=, so it runs even when closes is already true, and no
      // event below is missed.
      closes |= FindEvents(line.children, events);
    }
    return closes;
  }

  // isString says that the line lies directly below "strings", where each line is a string
  // whatever its name. Elsewhere only names with STR_ count.
  static void FindStrings(const PageLine& line, bool isString, PageData& data) {
    std::string name, text, help = "1";
    bool hasBack = true;
    for (const PageLine::Word& word : line.words) {
      // The first plain word is the name, while of several quoted texts the last one stays.
      if (word.key.empty() && name.empty()) name = word.text;
      if (word.key == "text") text = word.text;
      // Help and the back button are there unless switched off by an empty value: topbar "Shop"
      // help= back= gives the header "Shop" and "0", and the back button "0".
      if (word.key == "help" && word.text.empty()) help = "0";
      if (word.key == "back" && word.text.empty()) hasBack = false;
    }
    if (isString || name.starts_with("STR_")) data.strings.push_back({name, text});
    // A header command from the scenes or from an earlier topbar wins, and then no back button is
    // added either.
    if (line.kind == "topbar" && !data.FindCommand("Header")) {
      data.commands.push_back({"Header", {text, help}});
      data.commands.push_back({"Back Button", {hasBack ? "1" : "0"}});
    }
    // Only the direct children of "strings" are told so; what lies deeper is judged by its own
    // parent.
    for (const PageLine& child : line.children) FindStrings(child, line.kind == "strings", data);
  }

  const PageScenes& scenes_;
  // Its complaints aren't passed on here, since ListPages reports those of its own PageKinds.
  const PageKinds kinds_;
  // Found by the page's name in lower case, so a template's text such as "hometop.badge" is never
  // taken for the page.
  std::map<std::string, ContentTexts::File, std::less<>> texts_;
};

void Add(TextAssets& assets, std::string_view path, const std::string& className, const std::string& json) {
  // The asset is the class name on the first line, then the JSON. The digest covers just this
  // text, so it changes only with the result.
  const std::string name(path.substr(path.rfind('/') + 1)), text = className + "\n" + json;
  Digest digest;
  digest.Add(text);
  assets.assets.push_back({std::string(path), name, digest.Text(),
                           [name, text](Conversion& conversion) { conversion.Add(AssetType::Settings, name, text); }});
}

void ListScenes(TextAssets& assets) {
  const PageScenes scenes(*assets.texts);
  if (scenes.scenes.empty()) return;
  SceneWriter writer(assets, scenes);
  // Written while listing, unlike the pages, whose JSON is made only in their conversions.
  Add(assets, containerPath, "PageSceneContainer", engine::ToJson(writer.Write()));
  PageSceneSettings settings; // for all versions
  // Names the container by the path that it was added under, so both must stay the same.
  settings.settings.push_back({.useAssetBundleName = std::string(containerPath)});
  Add(assets, settingsPath, "PageSceneSettings", engine::ToJson(settings));
  assets.complaints.insert(assets.complaints.end(), scenes.complaints.begin(), scenes.complaints.end());
  // Must stay after Write, which fills these complaints.
  std::ranges::move(writer.complaints, std::back_inserter(assets.complaints));
}

// ListScenes is reached only through this object.
const TextKind sceneKind(ListScenes);

} // namespace
