#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/collections/List.h"
#include "core/objects/ObjectPool.h"
#include "ui/root/CanvasItem.h"

class PageBase;
class PageContextBase;
struct PageData;
struct PageSceneData;

// The pages of one context that exist now, the bottom one first. A page change adds and removes them.
class PageHierarchy {
 public:
  // An object template that was loaded for a page.
  struct ILoadObject : engine::Polymorphic {
    virtual const std::string& GetName() const = 0;
    virtual engine::SceneObject* GetTemplate() const = 0; // null while it isn't there
  };

  // One page's place in the stack. It goes back to its pool when the page is removed: whoever remembers it holds a Ref,
  // which then reads null.
  struct Data : PoolableObject<Data> {
    std::string name;
    int uiSortID = 0; // the sort group of its canvas
    PageContextBase* context = nullptr;
    engine::Ref<PageBase> page;
    const PageData* pageData = nullptr;
    const PageSceneData* sceneData = nullptr;
    CanvasItem canvasItem;
    std::vector<std::unique_ptr<ILoadObject>> loadObjects; // one for each template of the definition

    // By the whole name of the template, or by what stands behind its last "/".
    ILoadObject* GetLoadObject(std::string_view find_name) const;
    void OnPool() override;
  };

  ~PageHierarchy();

  Kavik::Collections::List<Data*> dataList;

  int count() const { return dataList.Count(); }
  Data* Get(int index) const { return index >= 0 && index < count() ? dataList.datas[index] : nullptr; }
  Data* last() const { return dataList.Back(); }
  void Add(Data* data);
  Data* Pop() { return dataList.PopBack(); }
  // The topmost page of that name, -1 when there is none.
  int GetIndex(std::string_view name) const;

  // Counted: the canvases show again when every Hide has had its Show.
  void Hide();
  void Show();
  void UpdateHide();

 private:
  int hideCount_ = 0;
};
