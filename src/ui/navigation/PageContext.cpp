#include "ui/navigation/PageContext.h"

#include "assets/load/AssetLoader.h"
#include "core/objects/InstantiateManager.h"
#include "core/objects/SceneObjectPool.h"
#include "data/tables/SceneTables.h"
#include "engine/text/Strings.h"
#include "settings/GlobalSettings.h"
#include "sound/SoundManagerEx.h"
#include "ui/effects/Transitions.h"
#include "ui/navigation/PageCommands.h"
#include "ui/navigation/PageData.h"
#include "ui/navigation/PageGate.h"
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

// However much of the way is forgotten, it begins at home. Whoever sees the header has one; it may come late.
void BeginAtHome(PageHistory& history) {
  const PageContext* header = PageManager::instance()->headerContext;
  const bool isComing = header && header->isChanging && header->changingWish == "Header";
  const bool hasHome = isComing || (header && header->FindPage("Header"));
  if (!hasHome || history.Get(0) == "HomeTop") return;
  std::vector<std::string> names = history.GetList().datas;
  names.insert(names.begin(), "HomeTop");
  history.Replace(std::move(names));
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
  // Other loads wait while a failure is told, and that waits for the dialog before.
  const bool tellsOfFailures = this == PageManager::instance()->downloadContext;
  if (isPreferential || tellsOfFailures) flags = flags | AssetLoadFlag::Preferential;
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
  return !isPreferential && (IsLoadingAnything() || PageSurroundings::Current().IsLoadingModels());
}

bool PageContext::isWait() {
  if ((waitLoadingNext_ && IsLoadingBusy()) || PageContextBase::isWait()) return true;
  if (IsNormal() && Transitions::isWait()) return true;
  // What tells of a load that failed mustn't wait for it.
  if (!isPreferential && PageSurroundings::Current().IsLoadingEffects()) return true;
  waitLoadingNext_ = false;
  return false;
}

bool PageContext::isSystemContextActive() {
  const auto manager = PageManager::instance();
  if (!manager || this == manager->systemContext || this == manager->systemTopContext) return false;
  return manager->IsOpenSystemContext();
}

bool PageContext::IsLowMemoryDevice() {
  return GlobalSettings::Current().IsLowMemoryDevice();
}

// The beginning of a change.

void PageContext::OnBeforeChangeCancel(PageHierarchy::Data* now_page, int next_page_index,
                                       const PageData* next_page_data, const PageSceneData* next_scene_data) {
  PageManager::instance()->ClearBeforeChangeBlocker();
  if (!IsNormal()) return;
  PageGate::Ask({*this, now_page, hierarchy.Get(next_page_index), next_page_data, next_scene_data});
}

void PageContext::OnChangeCancel() {
  if (IsNormal()) PageSurroundings::Current().OnChangeCancel();
}

// Along the change.

void PageContext::OnNewWay() {
  if (IsNormal()) PageSurroundings::Current().OnNewWay();
}

void PageContext::OnSceneChange(std::unique_ptr<PageSceneBase>&) {
  if (!IsNormal() || !SoundManagerEx::isValid()) return;
  SoundManagerEx::instance()->UpdateVoiceCharaRandom();
  SoundManagerEx::instance()->ClearCache();
}

void PageContext::OnBeforeFadeOut(PageHierarchy::Data* prev_page, const PageSceneData* new_scene_data,
                                  const PageData* new_page_data) {
  if (!IsNormal()) return;
  PageHierarchy::Data* back = hierarchy.Get(nextPageIndexInPageHierarchy);
  PageSurroundings::Current().OnBeforeChange({*this, prev_page, back, new_page_data, new_scene_data});
  Transitions::OnBeforeFadeOut(*this, prev_page, new_scene_data, new_page_data);
}

void PageContext::OnAfterFadeOut(bool is_scene_change, bool) {
  if (!is_scene_change) return;
  if (currentSceneData) PageCommand::RunBefore(*this, currentSceneData->commands, nullptr);
  if (IsNormal()) ClearEffects();
}

void PageContext::ClearEffects() {
  PageSurroundings::Current().ClearEffects();
  SceneObjectPoolBase::DeleteAllPools();
}

void PageContext::OnPageInitialize(PageHierarchy::Data& new_page) {
  PageCommand::RunBefore(*this, new_page.pageData->commands, new_page.pageData);
}

void PageContext::OnBeforeClearMemory(bool, bool, bool, PageHierarchy::Data*) {
  if (IsNormal()) Transitions::OnBeforeClearMemory();
}

void PageContext::OnAfterClearMemory(bool, bool is_scene_change, bool, PageHierarchy::Data* new_page) {
  PageSurroundings::Current().OnAfterClearMemory(*this);
  if (currentSceneData) PageCommand::RunAfter(*this, currentSceneData->commands, nullptr, is_scene_change);

  const PageHierarchy::Data* page = new_page ? new_page : hierarchy.Get(nextPageIndexInPageHierarchy);
  isDownloadCompletePage_ = page && page->name == "DownloadComplete";
  if (page && page->pageData) {
    PageCommand::RunAfter(*this, page->pageData->commands, page->pageData, new_page != nullptr);
  }
}

void PageContext::OnChangeEnd() {
  if (IsNormal()) {
    TrimHistory();
    BeginAtHome(history);
  }
  if (currentSceneData) PageCommand::RunChangeEnd(*this, currentSceneData->commands);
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
    if (++changes == 2) {
      const auto& names = history.GetList().datas;
      return history.Replace({names.begin() + i + 1, names.end()});
    }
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

// Home chooses its music itself, and what opens above it leaves that alone.
void PageContext::DoBGMCommand(int32_t bgm_id, float volume, const PageData* target_page) {
  if (isDownloadCompletePage_ && bgm_id == -1) return;
  lastBGMCommand_ID = bgm_id;
  lastBGMCommand_Volume = volume;
  const PageContextBase* main = PageManager::instance()->mainContext;
  const bool isAtHome =
      (target_page && target_page->name.starts_with("HomeTop")) || (main && main->FindPage("HomeTop"));
  if (!isAtHome && SoundManagerEx::isValid()) SoundManagerEx::instance()->ChangeBGM(bgm_id, volume, 1);
}

namespace {

void PlayMusic(PageContext& context, const CommandData& command, const PageData* page) {
  context.DoBGMCommand(command.GetInt(0), command.GetFloat(1) / 100, page);
}

void PlaySound(PageContext&, const CommandData& command, const PageData*) {
  if (SoundManagerEx::isValid()) SoundManagerEx::instance()->PlaySE(command.GetString(0));
}

using enum PageCommand::When;

const PageCommand resetMemory("ResetMemoryLight", AfterNew, [](PageContext&, const CommandData&, const PageData*) {
  PageManager::instance()->ClearMemoryLight();
});
const PageCommand sound("SE", After, PlaySound);
const PageCommand openingSound("SE_OPEN", AfterNew, PlaySound);
const PageCommand music("BGM", After, PlayMusic);
const PageCommand openingMusic("BGM_OPEN", AfterNew, PlayMusic);

} // namespace
