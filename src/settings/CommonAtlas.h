/*
 * Gathers shared pictures into one flat record, with a member for each picture or list of
 * pictures, and names them all in DESCRIBE. Pictures come in three forms: a single sprite, a list
 * of sprites picked by index, and a bare texture for transparency. Colours and types are separate
 * members told apart by their names, so a choice between them is a choice of member and not of
 * index. There is no logic here, so whoever reads the record checks for null references and for
 * the length of a list.
 */
#pragma once

#include <vector>

#include "engine/base/Ref.h"
#include "engine/describe/Description.h"
#include "engine/draw/Sprite.h"

// Small pictures that many screens show, linked once. Any of them may be missing.
struct CommonAtlas {
  using Image = engine::Ref<engine::Sprite>;
  using Images = std::vector<Image>;
  using Transparency = engine::Ref<engine::Texture>;

  // Elements.
  Image common_tmb_label_element_red, common_tmb_label_element_blue, common_tmb_label_element_green;
  Image common_tmb_label_element_white, common_tmb_label_element_gray, common_tmb_label_element_black;
  Image common_element_back_img_red, common_element_back_img_blue, common_element_back_img_green;
  Image common_element_back_img_white, common_element_back_img_gray, common_element_back_img_black;
  // The plain backs have a seventh picture, for no element. The deck backs that start on this line
  // have only the six colours, so a lookup that turns an element into a deck back needs its own
  // answer for none.
  Image common_element_back_img_none, common_element_back_deck_img_red, common_element_back_deck_img_blue;
  Image common_element_back_deck_img_green, common_element_back_deck_img_white;
  Image common_element_back_deck_img_gray, common_element_back_deck_img_black;
  // The effects use the same six colours as the labels. A new element therefore needs a member in
  // four sets, label, back, deck back and effect, and each of them again in DESCRIBE.
  Image common_tmb_effect_element_red, common_tmb_effect_element_blue, common_tmb_effect_element_green;
  Image common_tmb_effect_element_white, common_tmb_effect_element_gray, common_tmb_effect_element_black;

  // Statuses, for dark and for light ground.
  Image common_white_chara_level_status_icon, common_white_chara_power_lv_status_icon;
  Image common_white_chara_total_power_status_icon, common_white_chara_hp_status_icon;
  Image common_white_chara_atk_status_icon, common_white_chara_def_status_icon;
  Image common_white_chara_support_status_icon, common_white_chara_agi_status_icon;
  // The white set ends and the black set begins on this line. Both have the same nine statuses,
  // from level to cost, so a status added to one needs its twin in the other.
  Image common_white_chara_cost_status_icon, common_black_chara_level_status_icon;
  Image common_black_chara_power_lv_status_icon, common_black_chara_total_power_status_icon;
  Image common_black_chara_hp_status_icon, common_black_chara_atk_status_icon;
  Image common_black_chara_def_status_icon, common_black_chara_support_status_icon;
  Image common_black_chara_agi_status_icon, common_black_chara_cost_status_icon;

  // Cards and gachas.
  Image common_gacha_pay_free_base, common_gacha_pay_base, common_tmb_label_battle_type_assault;
  Image common_tmb_label_battle_type_tactic, common_tmb_label_battle_type_tank;
  // Frame or base, battle or assist, plain or fes: 2 x 2 x 2 gives eight limit break members. The
  // two rarity frames after them aren't split into battle and assist.
  Image common_tmb_label_battle_type_support, common_limitbreak_icon_frame_battle;
  Image common_limitbreak_icon_frame_assist, common_limitbreak_icon_base_battle;
  Image common_limitbreak_icon_base_assist, common_limitbreak_icon_fes_frame_battle;
  Image common_limitbreak_icon_fes_frame_assist, common_limitbreak_icon_fes_base_battle;
  Image common_limitbreak_icon_fes_base_assist, common_limitbreak_icon_rarity_frame;
  Image common_limitbreak_icon_rarity_event_frame, common_icon_clear_false, common_icon_clear_true;
  Image common_tmb_detail_assist, common_tmb_detail_battle;
  Images common_tmb_obtain;
  Image common_tmb_icon_rarity_on, common_tmb_icon_rarity_pink, common_tmb_icon_rarity_off;
  // The gacha pair has no off picture, unlike the three above.
  Image common_tmb_gacha_icon_rarity_on, common_tmb_gacha_icon_rarity_pink;

  // Runes: by rarity, and by shape less one.
  Images SubEffectIcon, RuneShapeDefaultIcon, RuneShapeOpenIcon;
  // Less one means that shape 1 is at index 0 and shape 3 at index 2. A shape of 0 would become
  // -1, so it has to be caught before the lookup, as must a shape beyond the end of the list.
  Images RuneShapeNotOpenIcon;

  // Characters and their room.
  Images common_character_element_type, common_character_favorite_place;
  // This is a single sprite, though the similar name above is a list. The dispatch types are
  // single members too, so code picks them by name and not by index.
  Image common_effect_character_favorite_place, common_room_dispatch_type_Search;
  Image common_room_dispatch_type_Security, common_room_dispatch_type_Slay, common_room_dispatch_work_skill;

  // What the pass gives.
  Image quorinpass_add_grow_play_count, quorinpass_add_coop_play_count, quorinpass_add_office_work_slot;
  Image quorinpass_add_room_stamina;
  // Each texture belongs to the sprite of the same name without the _a. The two are set
  // separately, so one can be present while the other is missing.
  Transparency quorinpass_add_grow_play_count_a, quorinpass_add_coop_play_count_a;
  Transparency quorinpass_add_office_work_slot_a, quorinpass_add_room_stamina_a;

  // Skill tags, by the kind of their effect.
  Images common_passive_skill_tag, common_place_passive_skill_tag, common_battle_start_passive_skill_tag;
  Images common_battle_passive_skill_tag, common_officework_skill_tag, common_none_skill_tag;
  Images officework_success_rate, home_chara_mode_icon;

  // The transparency of whole atlases.
  Transparency common_a, common_character_a, common_item_a;
  Transparency common_rune_a, common_master_a;

  // This list is written by hand in the order of the members. The compiler doesn't compare the
  // two, so a new member that is left out here still compiles but isn't part of the description.
  DESCRIBE(CommonAtlas, common_tmb_label_element_red, common_tmb_label_element_blue, common_tmb_label_element_green,
           common_tmb_label_element_white, common_tmb_label_element_gray, common_tmb_label_element_black,
           common_element_back_img_red, common_element_back_img_blue, common_element_back_img_green,
           common_element_back_img_white, common_element_back_img_gray, common_element_back_img_black,
           common_element_back_img_none, common_element_back_deck_img_red, common_element_back_deck_img_blue,
           common_element_back_deck_img_green, common_element_back_deck_img_white, common_element_back_deck_img_gray,
           common_element_back_deck_img_black, common_tmb_effect_element_red, common_tmb_effect_element_blue,
           common_tmb_effect_element_green, common_tmb_effect_element_white, common_tmb_effect_element_gray,
           common_tmb_effect_element_black, common_white_chara_level_status_icon,
           common_white_chara_power_lv_status_icon, common_white_chara_total_power_status_icon,
           common_white_chara_hp_status_icon, common_white_chara_atk_status_icon, common_white_chara_def_status_icon,
           common_white_chara_support_status_icon, common_white_chara_agi_status_icon,
           common_white_chara_cost_status_icon, common_black_chara_level_status_icon,
           common_black_chara_power_lv_status_icon, common_black_chara_total_power_status_icon,
           common_black_chara_hp_status_icon, common_black_chara_atk_status_icon, common_black_chara_def_status_icon,
           common_black_chara_support_status_icon, common_black_chara_agi_status_icon,
           common_black_chara_cost_status_icon, common_gacha_pay_free_base, common_gacha_pay_base,
           common_tmb_label_battle_type_assault, common_tmb_label_battle_type_tactic, common_tmb_label_battle_type_tank,
           common_tmb_label_battle_type_support, common_limitbreak_icon_frame_battle,
           common_limitbreak_icon_frame_assist, common_limitbreak_icon_base_battle, common_limitbreak_icon_base_assist,
           common_limitbreak_icon_fes_frame_battle, common_limitbreak_icon_fes_frame_assist,
           common_limitbreak_icon_fes_base_battle, common_limitbreak_icon_fes_base_assist,
           common_limitbreak_icon_rarity_frame, common_limitbreak_icon_rarity_event_frame, common_icon_clear_false,
           common_icon_clear_true, common_tmb_detail_assist, common_tmb_detail_battle, common_tmb_obtain,
           common_tmb_icon_rarity_on, common_tmb_icon_rarity_pink, common_tmb_icon_rarity_off,
           common_tmb_gacha_icon_rarity_on, common_tmb_gacha_icon_rarity_pink, SubEffectIcon, RuneShapeDefaultIcon,
           RuneShapeOpenIcon, RuneShapeNotOpenIcon, common_character_element_type, common_character_favorite_place,
           common_effect_character_favorite_place, common_room_dispatch_type_Search, common_room_dispatch_type_Security,
           common_room_dispatch_type_Slay, common_room_dispatch_work_skill, quorinpass_add_grow_play_count,
           quorinpass_add_coop_play_count, quorinpass_add_office_work_slot, quorinpass_add_room_stamina,
           quorinpass_add_grow_play_count_a, quorinpass_add_coop_play_count_a, quorinpass_add_office_work_slot_a,
           quorinpass_add_room_stamina_a, common_passive_skill_tag, common_place_passive_skill_tag,
           common_battle_start_passive_skill_tag, common_battle_passive_skill_tag, common_officework_skill_tag,
           common_none_skill_tag, officework_success_rate, home_chara_mode_icon, common_a, common_character_a,
           common_item_a, common_rune_a, common_master_a)
};
