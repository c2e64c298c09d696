#include "ui/navigation/PageContext.h"

#include "assets/load/AssetLoader.h"
#include "cards/CardManager.h"
#include "core/objects/InstantiateManager.h"
#include "core/objects/SceneObjectPool.h"
#include "data/tables/SceneTables.h"
#include "engine/objects/World.h"
#include "engine/text/Strings.h"
#include "game/quests/AutoManager.h"
#include "game/session/GameManager.h"
#include "shared/download/DownloadManager.h"
#include "shared/download/DownloadTipsScreen.h"
#include "shared/menus/GlobalMenu.h"
#include "shared/menus/Header.h"
#include "sound/SoundManagerEx.h"
#include "stage/effect/EffectManager.h"
#include "stage/effect/TouchEffect.h"
#include "stage/render/InGameQualitySettings.h"
#include "stage/scene/StageGroundManager.h"
#include "ui/effects/Transitions.h"
#include "ui/navigation/PageCommands.h"
#include "ui/navigation/PageData.h"
#include "ui/navigation/PageManager.h"

namespace {

// A template of a page, held by the loader on the page's canvas.
class LoadedTemplate : public PageHierarchy::ILoadObject {
 public:
  std::string name;
  engine::Ref<AssetLoader> loader;
  engine::Ref<AssetLoadObject> load;

  const std::string& GetName() const override { return name; }
  engine::SceneObject* GetTemplate() const override { return load ? load->GetAsset<engine::SceneObject>() : nullptr; }
  engine::SceneObject* Copy() const { return load ? load->instantiatedObject.Get() : nullptr; }
};

LoadedTemplate* FirstTemplate(const PageHierarchy::Data& page) {
  return page.loadObjects.empty() ? nullptr : static_cast<LoadedTemplate*>(page.loadObjects.front().get());
}

bool IsLoadingAnything() {
  return (AssetLoadManager::isValid() && AssetLoadManager::instance()->isLoading()) ||
         (InstantiateManager::isValid() && InstantiateManager::instance()->isRequesting());
}

} // namespace

// Templates.

std::string PageContext::PageTemplatesConvertName(const std::string& name) {
  const auto manager = PageManager::instance();
  return manager && manager->pagesceneSetting ? manager->pagesceneSetting->GetTemplateSwapName(name) : name;
}

void PageContext::LoadPageTemplates(PageHierarchy::Data& hierarchy_data) {
  if (hierarchy_data.pageData->templates.empty()) return;
  auto& loader = hierarchy_data.canvasItem.gameObject->Add<AssetLoader>();
  AssetLoadFlag flags = AssetLoadFlag::UseBundle;
  if (isPreferential) flags = flags | AssetLoadFlag::Preferential;
  for (const PageData::TemplateData& data : hierarchy_data.pageData->templates) {
    auto loaded = std::make_unique<LoadedTemplate>();
    loaded->name = PageTemplatesConvertName(data.name);
    loaded->loader = &loader;
    const AssetPath path("xor/one/ui_prefab/" + engine::ToLower(loaded->name));
    const bool isPage = hierarchy_data.loadObjects.empty();
    loaded->load = isPage ? loader.LoadAndInstantiate<engine::SceneObject>(path, nullptr, -1, flags)
                          : loader.Load<engine::SceneObject>(path, flags);
    hierarchy_data.loadObjects.push_back(std::move(loaded));
  }
}

bool PageContext::IsLoadingPageTemplates(PageHierarchy::Data& hierarchy_data) {
  const LoadedTemplate* first = FirstTemplate(hierarchy_data);
  if (!first) return false;
  return (first->loader && first->loader->isLoading()) || (!isPreferential && IsLoadingAnything());
}

engine::SceneObject* PageContext::GetMainObject(PageHierarchy::Data& hierarchy_data) {
  const LoadedTemplate* first = FirstTemplate(hierarchy_data);
  return first ? first->Copy() : nullptr;
}

// Waiting.

bool PageContext::IsLoadingBusy() {
  return !isPreferential && IsLoadingAnything();
}

bool PageContext::isWait() {
  if ((waitLoadingNext_ && IsLoadingBusy()) || PageContextBase::isWait()) return true;
  if (IsNormal() && Transitions::isWait()) return true;
  // What tells of a load that failed mustn't wait for it.
  if (!isPreferential && EffectManager::isValid() && EffectManager::instance()->isLoading()) return true;
  waitLoadingNext_ = false;
  return false;
}

bool PageContext::isSystemContextActive() {
  const auto manager = PageManager::instance();
  if (!manager || this == manager->systemContext || this == manager->systemTopContext) return false;
  return manager->IsOpenSystemContext();
}

// The beginning of a change.

void PageContext::OnBeforeChangeCancel(PageHierarchy::Data* now_page, int next_page_index,
                                       const PageData* next_page_data, const PageSceneData* next_scene_data) {
  PageManager::instance()->ClearBeforeChangeBlocker();
  if (!IsNormal()) return;
  UpdateHeader(now_page, next_page_index, next_page_data, next_scene_data);
  UpdateGlobalMenu(now_page, next_page_index, next_page_data);
  if (next_page_data && next_page_data->name == "CharacterDetailLevelup_Quorin" && CardManager::isValid()) {
    const auto card = changingEvent ? changingEvent->GetObject(0).GetShared<ICardInfo>() : nullptr;
    CardManager::instance()->OnBeforeChangeCancel(now_page ? now_page->name : "", card.get());
  }
  if (IsHomeReturnDue(now_page, next_page_data, next_scene_data)) {
    Cancel();
    GameManager::instance()->HomeReturnForFlag();
  }
}

bool PageContext::IsHomeReturnDue(const PageHierarchy::Data* now_page, const PageData* next_page_data,
                                  const PageSceneData* next_scene_data) const {
  const PageSceneData* scene = next_scene_data ? next_scene_data : now_page ? now_page->sceneData : nullptr;
  const bool isTitle = scene && scene->name == "Title";
  const bool isHome = next_page_data && next_page_data->name == "HomeTop";
  return !isTitle && !isHome && GameManager::isValid() && GameManager::instance()->IsHomeReturn();
}

// The definition whose commands count for header and menu: that of the new page, or of the one that comes back. Null
// for pages that open above others.
const PageData* PageContext::TargetPage(const PageHierarchy::Data* now_page, int next_page_index,
                                        const PageData* next_page_data) const {
  if (next_page_data) return next_page_data;
  const PageData* now = now_page ? now_page->pageData : nullptr;
  if (hierarchy.last() && now && (now->popup || now->modalOrModeless)) return nullptr;
  const PageHierarchy::Data* next = hierarchy.Get(next_page_index);
  return next ? next->pageData : nullptr;
}

void PageContext::UpdateHeader(const PageHierarchy::Data* now_page, int next_page_index, const PageData* next_page_data,
                               const PageSceneData* next_scene_data) {
  const PageSceneData* scene = next_scene_data ? next_scene_data : currentSceneData;
  const PageData* page = TargetPage(now_page, next_page_index, next_page_data);
  if (!now_page || !scene || !page) return;
  if (next_page_data && hierarchy.last() && (page->popup || page->modalOrModeless)) return;

  // The page's last order counts, else the scene's first one.
  auto find = [&](std::string_view command) {
    const CommandData* found = nullptr;
    for (const CommandData& own : page->commands) {
      if (own.name == command) found = &own;
    }
    return found ? found : scene->FindCommand(command);
  };
  const CommandData* order = find("Header");
  if (!order) return;
  const CommandData* back = find("Back Button");
  const bool hasBack = !back || back->GetBool(0);
  const bool isHome = page->name.find("Home") != std::string::npos;
  auto update = [=, title = order->GetString(0), help = order->GetBool(1), subTutorial = order->GetBool(2),
                 hidesTitle = order->GetBool(3)](Header& header) {
    const auto manager = PageManager::instance();
    const PageBase* top = manager->mainContext->TopPage();
    auto* waiting = top ? const_cast<PageBase*>(top)->As<IWaitUpdateHeader>() : nullptr;
    if (waiting && waiting->IsWaitUpdateHeader()) return;
    header.existBackBtn = hasBack;
    header.BeforeUpdate(title, help, subTutorial, hidesTitle, isHome);
  };
  if (Header* header = PageManager::instance()->GetHeader()) {
    update(*header);
  } else {
    Header::onCreate.push_back({this, update});
  }
}

void PageContext::UpdateGlobalMenu(const PageHierarchy::Data* now_page, int next_page_index,
                                   const PageData* next_page_data) {
  GlobalMenu* menu = PageManager::instance()->GetGlobalMenu();
  const PageData* page = TargetPage(now_page, next_page_index, next_page_data);
  if (!menu || !page) return;
  const CommandData* order = nullptr;
  for (const CommandData& command : page->commands) {
    if (command.name == "ViewGlobalMenu") order = &command;
  }
  menu->existControlMenu = !order || order->GetBool(0);
}

// Along the change.

void PageContext::OnSceneChange(std::unique_ptr<PageSceneBase>&) {
  if (!IsNormal() || !SoundManagerEx::isValid()) return;
  SoundManagerEx::instance()->UpdateVoiceCharaRandom();
  SoundManagerEx::instance()->ClearCache();
}

void PageContext::OnBeforeFadeOut(PageHierarchy::Data* prev_page, const PageSceneData* new_scene_data,
                                  const PageData* new_page_data) {
  if (IsNormal()) Transitions::OnBeforeFadeOut(*this, prev_page, new_scene_data, new_page_data);
}

void PageContext::OnAfterFadeOut(bool is_scene_change, bool) {
  if (!is_scene_change) return;
  if (currentSceneData) PageCommand::RunBefore(*this, currentSceneData->commands, nullptr);
  if (IsNormal()) ClearEffects();
}

void PageContext::ClearEffects() {
  if (EffectManager::isValid()) {
    EffectManager::instance()->Clear();
    EffectManager::instance()->LoadAhead(TouchEffect::name);
  }
  SceneObjectPoolBase::DeleteAllPools();
}

void PageContext::OnPageInitialize(PageHierarchy::Data& new_page) {
  PageCommand::RunBefore(*this, new_page.pageData->commands, new_page.pageData);
}

void PageContext::OnBeforeClearMemory(bool, bool, bool, PageHierarchy::Data*) {
  if (IsNormal()) Transitions::OnBeforeClearMemory();
}

void PageContext::OnAfterClearMemory(bool, bool is_scene_change, bool, PageHierarchy::Data* new_page) {
  const auto manager = PageManager::instance();
  if (IsNormal()) {
    if (Header* header = manager->GetHeader()) {
      header->AfterUpdate();
    } else {
      Header::onCreate.push_back([](Header& created) { created.AfterUpdate(); });
    }
    if (GlobalMenu* menu = manager->GetGlobalMenu()) menu->AfterUpdate();
  }
  if (AutoManager::isValid()) AutoManager::instance()->OnAfterClearMemory();
  if (currentSceneData) PageCommand::RunAfter(*this, currentSceneData->commands, nullptr, is_scene_change);

  const PageHierarchy::Data* page = new_page ? new_page : hierarchy.Get(nextPageIndexInPageHierarchy);
  isDownloadCompletePage_ = page && page->name == "DownloadComplete";
  if (page && page->pageData) {
    PageCommand::RunAfter(*this, page->pageData->commands, page->pageData, new_page != nullptr);
  }
}

void PageContext::OnChangeEnd() {
  if (IsNormal()) TrimHistory();
  const bool hasTips = currentSceneData && currentSceneData->FindCommand("TipsFade");
  if (hasTips && DownloadManager::isValid() && DownloadManager::instance()->downloadTips) {
    DownloadManager::instance()->downloadTips->Hide();
  }
}

// Of the ways that the player came, those through the newest group of scenes and the one before it are kept.
void PageContext::TrimHistory() {
  const PageSceneContainer* container = PageManager::instance()->sceneContainer.get();
  const auto groups = SceneGroupContainer::instance();
  if (!container || !groups) return;
  auto groupOf = [&](const std::string& page) -> std::string {
    const PageSceneData* scene = nullptr;
    if (!container->FindPage(page, scene)) return "";
    const auto row = groups->Get(scene->name);
    return row ? row->group : "";
  };
  std::string group = groupOf(history.last());
  if (group.empty()) return;
  int changes = 0;
  for (int i = history.count() - 2; i >= 0; i--) {
    const std::string older = groupOf(history.Get(i));
    if (older.empty() || older == group) continue;
    if (++changes == 2) return history.GetList().RemoveRange(0, i + 1);
    group = older;
  }
}

// Memory.

engine::Task<> PageContext::DoClearMemory() {
  if (AssetLoadManager::isValid()) AssetLoadManager::instance()->cache().RequestClearCache();
  co_await PageContextBase::DoClearMemory();
  co_await engine::Until(
      [] { return !AssetLoadManager::isValid() || !AssetLoadManager::instance()->cache().isRequestingClearCache(); });
}

engine::Task<> PageContext::DoClearMemoryLight() {
  return PageManager::instance()->DoClearMemoryLight();
}

engine::Task<> PageContext::OnClearMemory() {
  SceneObjectPoolBase::DeleteAllPools();
  if (SoundManagerEx::isValid()) SoundManagerEx::instance()->ClearCache();
  return {};
}

// Commands of definitions.

void PageContext::PlayPageMusic(int32_t bgm_id, float volume, const PageData* page) {
  if (isDownloadCompletePage_ && bgm_id == -1) return;
  lastBGMCommand_ID = bgm_id;
  lastBGMCommand_Volume = volume;
  const PageContextBase* main = PageManager::instance()->mainContext;
  const bool isHome = (page && page->name.starts_with("HomeTop")) || (main && main->FindPage("HomeTop"));
  if (!isHome && SoundManagerEx::isValid()) SoundManagerEx::instance()->ChangeBGM(bgm_id, volume, 1);
}

namespace {

PageContext* ContextToCreate(const CommandData& command, std::string& page) {
  const auto manager = PageManager::instance();
  const std::string what = command.GetString(0);
  page = what == "Menu" ? "GlobalMenu" : "Header";
  return what == "Menu" ? manager->globalContext : what == "Header" ? manager->headerContext : nullptr;
}

engine::Task<> OpenStage(engine::Ref<PageContextBase> context, std::string name) {
  const engine::Hold busy = context->HoldBusy();
  if (StageGroundManager::isValid()) StageGroundManager::instance()->Reset();
  if (!name.starts_with("bg_")) {
    co_await engine::World::Current().LoadAndWait(name.empty() ? "Empty" : name);
  } else if (StageGroundManager::isValid()) {
    if (InGameQualitySettings::isValid()) InGameQualitySettings::instance()->ApplySetting();
    co_await StageGroundManager::instance()->DoLoadStageScene(name);
    if (InGameQualitySettings::isValid()) InGameQualitySettings::instance()->ApplyPostProcess();
  }
}

void PlayMusic(PageContext& context, const CommandData& command, const PageData* page) {
  context.PlayPageMusic(command.GetInt(0), command.GetFloat(1) / 100, page);
}

void PlaySound(PageContext&, const CommandData& command, const PageData*) {
  if (SoundManagerEx::isValid()) SoundManagerEx::instance()->PlaySE(command.GetString(0));
}

using enum PageCommand::When;

const PageCommand create("Create", Before, [](PageContext&, const CommandData& command, const PageData*) {
  std::string page;
  PageContext* context = ContextToCreate(command, page);
  if (context && !context->isActive()) context->Change(page);
});
const PageCommand remove("Delete", Before, [](PageContext&, const CommandData& command, const PageData*) {
  std::string page;
  if (PageContext* context = ContextToCreate(command, page)) context->Change("[BACK_ALL]");
});
const PageCommand stage("Stage", Before, [](PageContext& context, const CommandData& command, const PageData*) {
  PageManager::instance()->StartTask(OpenStage(&context, command.GetString(0)));
});
const PageCommand resetMemory("ResetMemoryLight", AfterNew, [](PageContext&, const CommandData&, const PageData*) {
  PageManager::instance()->ClearMemoryLight();
});
const PageCommand sound("SE", After, PlaySound);
const PageCommand openingSound("SE_OPEN", AfterNew, PlaySound);
const PageCommand music("BGM", After, PlayMusic);
const PageCommand openingMusic("BGM_OPEN", AfterNew, PlayMusic);

} // namespace
