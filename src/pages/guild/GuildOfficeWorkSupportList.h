#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

namespace proto {
struct GuildOfficeWorkSupportInfo;
struct GuildOfficeWorkSupportRequestInfo;
} // namespace proto

// The office work of other members, which the player can help with: of one, or of as many as still bring them something
// today. The money shortcut for office work asks for the price and does it.
class GuildOfficeWorkSupportList : public Page {
 public:
  struct SupportData {
    std::shared_ptr<const proto::GuildOfficeWorkSupportRequestInfo> info;
    size_t index = 0; // of its order

    int64_t orderId() const;
    int32_t completeTime() const;
  };

  engine::Ref<DynamicList> lst_MemberList;
  engine::Ref<ButtonEx> btn_AllRecv;
  engine::Ref<engine::SceneObject> go_AllRecv;
  engine::Ref<engine::SceneObject> go_DisableAllRecv;
  engine::Ref<engine::SceneObject> go_EmptyMessage;
  engine::Ref<engine::Text> txt_RecvCount; // thanks that are left today

  engine::Task<> OnPretreat(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;
  void OnFrame() override;

  COMPONENT_CLASS(GuildOfficeWorkSupportList, Page)

 private:
  using Supports = std::vector<proto::GuildOfficeWorkSupportInfo>;

  void UpdateList();
  bool isAllTimeOutRequest() const;
  bool SupportOne(PageEvent& ev);
  bool SupportAll(PageEvent& ev);
  bool Back(PageEvent& ev);
  bool ToShortcut(PageEvent& ev, const std::vector<SupportData>& chosen);
  void RemoveSupported();

  std::vector<SupportData> requests_;           // what is over first comes first
  std::shared_ptr<Supports> selectSupportList_; // for which the shortcut was opened
  bool isSendSupport_ = false;
};

class GuildOfficeWorkSupportListItem : public FilledListItem {
 public:
  engine::Ref<SplitAlphaImage> img_CharacterIcon;
  engine::Ref<engine::Text> txt_UserName;
  engine::Ref<engine::Text> txt_OrderName;
  engine::Ref<ButtonEx> btn_Base;
  engine::Ref<engine::Text> txt_PlayTime; // until the work is done
  engine::Ref<engine::SceneObject> go_Disable;

  void Setup(const GuildOfficeWorkSupportList::SupportData& data, int32_t index);
  void OnFrame() override { UpdateTime(); }

  COMPONENT_CLASS(GuildOfficeWorkSupportListItem, FilledListItem)

 private:
  void UpdateTime();

  int32_t completeTime_ = 0;
};
