/*
 * Declares the popup that sells rune storage, with one set of buttons before the purchase and
 * another after it.
 */
#pragma once

#include <cstdint>

#include "ui/navigation/Page.h"

// Sells more room for runes.
class RuneStorageExtendPopup : public Page {
 public:
  engine::Ref<engine::Text> txt_Description;
  engine::Ref<engine::Text> txt_StorageBefore;
  engine::Ref<engine::Text> txt_StorageAfter;
  engine::Ref<engine::Text> txt_PaypointBefore;
  engine::Ref<engine::Text> txt_PaypointAfter;
  engine::Ref<ButtonEx> btn_ExtendExecute;
  engine::Ref<engine::SceneObject> go_ExtendExecuteDisable;
  engine::Ref<engine::SceneObject> go_buttons; // until it is bought
  engine::Ref<ButtonEx> btn_Close;             // afterwards

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(RuneStorageExtendPopup, Page)

 private:
  void Buy();
  void ShowBought();

  // Kept from opening until Buy; below 1 nothing is sent.
  int32_t price_ = 0;
};
