#include "shared/story/AdventureTop.h"

#include "assets/load/AssetLoader.h"
#include "data/tables/AdventureScript.h"
#include "engine/text/Format.h"
#include "engine/text/Numbers.h"
#include "game/tutorials/TutorialManager.h"
#include "ui/navigation/PageManager.h"

using engine::Until;

void AdventureTop::PlayAdventure(int32_t script_id, const Started& on_start, const Ended& on_end) {
  PlayAdventure(engine::Format("adv_script_{0:D9}", script_id), on_start, on_end);
}

void AdventureTop::PlayAdventure(const std::string& script_name, const Started& on_start, const Ended& on_end) {
  on_start();
  auto& player = PageManager::instance()->Object().Add<AdventureTop>();
  player.StartTask(player.Play(script_name, on_end));
}

void AdventureTop::PlayTutorialAdventure(int32_t script_id, const Started& on_start, const Ended& on_end) {
  PlayAdventure(script_id, on_start, on_end);
}

engine::Task<> AdventureTop::Play(std::string script_name, Ended on_end) {
  auto& loader = Object().Add<AssetLoader>();
  const auto load =
      loader.Load<AdventureScript>(AssetPath("xor/one/adv_script/" + script_name), AssetLoadFlag::IgnoreError);
  co_await loader.Wait();
  const auto* script = load ? load->GetAsset<AdventureScript>() : nullptr;
  const bool isThere = script != nullptr;
  for (int32_t i = 0; isThere && i < script->length(); i++) {
    const AdventureScript::Access row = script->At(i);
    AsciiString command;
    row.command(command);
    co_await Run(command.ToString(), row.param1(), row.param2(), row.param3());
  }
  engine::Destroy(&loader);
  DeleteThis();
  on_end(isThere);
}

engine::Task<> AdventureTop::Run(std::string command, std::string param1, std::string param2, std::string param3) {
  PageManager& pages = *PageManager::instance();
  PageContextBase& context = *pages.mainContext;
  const auto isQuiet = [] { return PageManager::instance()->isQuiet(); };
  if (command == "PageChange") {
    co_await Until([&pages] { return !pages.isBusyTotal(); });
    if (context.FindPage(param1)) co_return;
    const PageEvent::Var ev = PageEvent::Make();
    ev->page = "Adventure";
    ev->name = param2;
    ev->id = engine::ParseInt(param3).value_or(0);
    context.Change(param1, ev.obj());
    co_await Until([&context] { return !context.isChanging; });
  } else if (command == "WaitBusy") {
    co_await Until(isQuiet);
  } else if (command == "WaitClosePage") {
    co_await Until([&] { return param1 == "popup" ? !pages.IsOpenPopup() : !context.FindPage(param1); });
  } else if (command == "NextTutorial") {
    TutorialManager::instance()->NextTutorial(
        {this, [](int64_t, const std::string& text) { PageManager::instance()->OpenSystemMessage(text); }});
  } else if (command == "DownloadTutorial") {
    auto isDone = std::make_shared<bool>(false);
    TutorialManager::instance()->DownloadTutorial({this, [isDone] { *isDone = true; }}, {});
    co_await Until([isDone] { return *isDone; });
  }
}
