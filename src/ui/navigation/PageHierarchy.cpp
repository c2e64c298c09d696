/*
 * Keeps the stack of pages of a context and the count that hides their canvases. Adding an entry
 * applies the current hide state to the whole stack; OnPool clears an entry for reuse.
 */
#include "ui/navigation/PageHierarchy.h"

#include "ui/navigation/PageBase.h"
#include "ui/navigation/PageContextBase.h"
#include "ui/navigation/PageData.h"
#include "ui/root/UISystemManager.h"

PageHierarchy::ILoadObject* PageHierarchy::Data::GetLoadObject(std::string_view find_name) const {
  if (!pageData) return nullptr;
  const size_t count = std::min(pageData->templates.size(), loadObjects.size());
  for (size_t i = 0; i < count; i++) {
    const std::string& name = pageData->templates[i].name;
    // For "Top" the name "Shop/Top" matches, as '/' stands at index 8 - 3 - 1 = 4; "ShopTop"
    // doesn't.
    const bool isShortName =
        name.ends_with(find_name) && name.size() > find_name.size() && name[name.size() - find_name.size() - 1] == '/';
    if (name == find_name || isShortName) return loadObjects[i].get();
  }
  return nullptr;
}

void PageHierarchy::Data::OnPool() {
  // Comes before the clearing, so that the context still sees the entry's name, page and data.
  if (context) context->OnReleaseHierarchyData(*this);
  name.clear();
  uiSortID = 0;
  context = nullptr;
  page = nullptr;
  pageData = nullptr;
  sceneData = nullptr;
  canvasItem = {};
  loadObjects.clear();
}

PageHierarchy::~PageHierarchy() {
  for (Data* data : dataList.datas) {
    data->context = nullptr; // it ends too
    Data::Release(data);
  }
}

void PageHierarchy::Add(Data* data) {
  dataList.Add(data);
  UpdateHide();
}

int PageHierarchy::GetIndex(std::string_view name) const {
  for (int i = count() - 1; i >= 0; i--) {
    if (dataList.datas[i]->name == name) return i;
  }
  return -1;
}

void PageHierarchy::Hide() {
  if (hideCount_++ == 0) UpdateHide();
}

void PageHierarchy::Show() {
  // A Show without a Hide does nothing, so the count can't fall below zero.
  if (hideCount_ > 0 && --hideCount_ == 0) UpdateHide();
}

void PageHierarchy::UpdateHide() {
  for (Data* data : dataList.datas) data->canvasItem.SetVisible(hideCount_ == 0);
  if (UISystemManager::isValid()) UISystemManager::instance()->UpdateBlockers(false);
}
