/*
 * Turns scene texts into contexts, scenes, pages and the routes between pages, and gathers
 * complaints on the way. The constructor reads all files first and checks route targets only
 * afterwards, since a route may lead to a page that a later file declares. Indentation decides
 * which reader gets a line, while `scene_` tells the readers where to add. A failing line ends the
 * reading of its file, but what was read before it stays and the next file is still read.
 */
#include "PageScenes.h"

#include <set>

#include "engine/text/Strings.h"
#include "tools/packer/texts/TextError.h"

PageScenes::PageScenes(const ContentTexts& texts) {
  for (const ContentTexts::File& file : texts.Find(".scenes.txt")) {
    try {
      ReadFile(file);
    } catch (const TextError& error) {
      complaints.emplace_back(error.what());
    }
  }
  std::set<std::string> written;
  for (const ContentTexts::File& file : texts.Find(".page.txt")) written.insert(file.name);
  for (Scene& scene : scenes) {
    for (Page& page : scene.pages) {
      // The page's name is lowered before the search, so HomeTop has a text when a file is named
      // "hometop".
      page.hasText = written.contains(engine::ToLower(page.name));
      for (const Route& route : page.routes) {
        // Targets that begin with '[' name no page and are not looked up; others must match a
        // page's name exactly, with its case.
        if (!route.target.starts_with('[') && !places_.contains(route.target)) {
          complaints.push_back(route.place + ": there is no page '" + route.target + "'");
        }
      }
    }
  }
}

const engine::ComponentClass* PageScenes::Page::FindOwnClass() const {
  const auto* found = engine::ComponentClass::Find(className.empty() ? name : className);
  // A class that cannot be created counts as none.
  return found && found->create ? found : nullptr;
}

const engine::ComponentClass* PageScenes::Page::FindClass() const {
  const engine::ComponentClass* own = FindOwnClass();
  return own || !hasText ? own : engine::ComponentClass::Find("Page");
}

const PageScenes::Page* PageScenes::FindPage(std::string_view name) const {
  for (const Scene& scene : scenes) {
    const auto found = std::ranges::find(scene.pages, name, &Page::name);
    // Points into the vectors of `scenes`, so it holds only until pages or scenes are added.
    if (found != scene.pages.end()) return &*found;
  }
  return nullptr;
}

void PageScenes::ReadFile(const ContentTexts::File& file) {
  scene_ = 0;
  size_t pageIndent = 0;
  for (TextLine& line : ReadTextLines(file.text, file.path)) {
    if (line.indent == 0) {
      ReadTop(line);
      pageIndent = 0;
    } else if (scene_ == 0) {
      line.Fail("it stands in no scene");
    } else if (pageIndent == 0 || line.indent <= pageIndent) {
      Scene& scene = scenes[scene_ - 1];
      if (line.Skips("+")) {
        std::string name = line.TakeWord();
        scene.commands.push_back({std::move(name), line.TakeRest()});
      } else {
        pageIndent = line.indent;
        ReadPage(line);
      }
    } else {
      ReadBelowPage(line);
    }
  }
}

void PageScenes::ReadTop(TextLine& line) {
  if (line.Skips("context")) {
    std::string name = line.TakeWord();
    contexts.push_back({std::move(name), int(line.TakeNumber())});
    return;
  }
  if (!line.Skips("scene")) line.Fail("it begins with neither context nor scene");
  const std::string name = line.TakeWord();
  if (!line.Skips("in")) line.Fail("a scene is 'in' a context");
  const std::string context = line.TakeWord();
  const auto known = std::ranges::find(scenes, name, &Scene::name);
  if (known != scenes.end() && known->context != context) line.Fail("the scene " + name + " is in " + known->context);
  // For an unknown scene `known` is the end, so with two scenes this gives 3, the place that the
  // new one takes below. It must be computed before push_back, which invalidates `known`.
  scene_ = size_t(known - scenes.begin()) + 1;
  if (known == scenes.end()) scenes.push_back({name, context, {}, {}});
}

void PageScenes::ReadPage(TextLine& line) {
  Page page{.place = line.place};
  if (line.Skips("popup")) {
    page.flags = {"popup", "noHistory"};
  } else if (line.Skips("system")) {
    page.flags = {"popup", "modalOrModeless", "noHistory"};
  } else if (!line.Skips("page")) {
    line.Fail("it is none of page, popup and system");
  }
  // Taken before further flags are read, so that only the kind of page and noWayBack decide it.
  page.needsWayBack = page.flags.empty();
  page.name = line.TakeWord();
  // On a duplicate emplace keeps the first place, which the complaint then names.
  const auto [known, isNew] = places_.emplace(page.name, line.place);
  if (!isNew) line.Fail(page.name + " is also at " + known->second);
  while (line.HasMore()) {
    std::string word = line.TakeWord();
    if (word.starts_with("class=")) {
      page.className = word.substr(6);
    } else if (word == "noWayBack") {
      page.needsWayBack = false;
    } else if (word == "inHistory") {
      std::erase(page.flags, "noHistory");
    } else {
      page.flags.push_back(std::move(word));
    }
  }
  scenes[scene_ - 1].pages.push_back(std::move(page));
}

void PageScenes::ReadBelowPage(TextLine& line) {
  // There is a page here, because ReadFile calls this only after ReadPage has added one to the
  // current scene.
  Page& page = scenes[scene_ - 1].pages.back();
  if (line.Skips("+")) {
    std::string name = line.TakeWord();
    page.commands.push_back({std::move(name), line.TakeRest()});
    return;
  }
  if (line.Skips("brings")) {
    for (std::string& name : line.TakeRest()) page.templates.push_back(std::move(name));
    return;
  }
  Route route{.place = line.place};
  // "ToMission -> MissionTop FadeOut" gives one event, the target MissionTop and one flag. Several
  // words before the arrow share one route.
  while (!line.Skips("->")) {
    if (!line.HasMore()) line.Fail("an event leads '->' to a page");
    route.events.push_back(line.TakeWord());
  }
  route.target = line.TakeWord();
  route.flags = line.TakeRest();
  page.routes.push_back(std::move(route));
}
