#pragma once

#include <string_view>

namespace skip {

// What the game reports, by the very name under which it is sent. Evaluations
// out there know these names, so misspelt ones stay as they are.
#define SKIP_DEFINE_EVENTS(...)                \
  enum class AnalyticsEventId { __VA_ARGS__ }; \
  inline constexpr std::string_view kAnalyticsEventNames = #__VA_ARGS__

// clang-format off
SKIP_DEFINE_EVENTS(
    // the start
    qv_initgame, qv_sound, qv_language, qv_StartUp, qv_BeginInie, qv_WaitFor, qv_while,
    qv_waitTimer, qv_DownLoadFinish, qv_Star, qv_LoadConfig, qv_InitUIRoot, qv_InitAds,
    qv_HomeStar, qv_enterguild, qv_entergame, qv_HomeEnd, qv_HomeMid, qv_OpenWnd, gt_open,
    qv_AnalyticHelper, RAM, get_open_2nd, user_homevisit_2nd, user_homevisit_3rd,
    user_homevisit_7th,
    // resources
    network_err, download_song_failed, download_points_failed, request_song, request_points,
    // home
    btn_main_play, btn_main_adunlock, btn_newsong_unlock, btn_newsong_unlock_success, btn_hot,
    btn_topmain, btn_favorite, btn_festival, btn_profile, btn_topdiamond, btn_listen, btn_listen_stop,
    btn_tab_setting, btn_tab_shop, btn_main_adtry, btn_main_shop, PLAY, AD, btn_back,
    btn_tutorial_taptoplay,
    // settings
    btn_setting_tutorial, btn_setting_adjustment, btn_setting_adjustment_ok, btn_setting_vibrate,
    btn_setting_background, btn_setting_soundeffect, btn_setting_policy,
    btn_setting_termofservice, btn_setting_rating, btn_setting_visualeffect,
    show_poptip_visualeffect_open, show_poptip_visualeffect_close, btn_poptip_visualeffect_open_1,
    btn_poptip_visualeffect_open_0, btn_poptip_visualeffect_colse_1,
    btn_poptip_visualeffect_colse_0,
    // before and in a song
    btn_gamebegin_taptoplay, btn_pause, btn_pause_continue, REVIVE, btn_revive_adrevive,
    btn_revive_revivecoin, btn_revive_adrevive_success, btn_revive_revivecoin_success,
    show_revive_extra, btn_revive_extra, btn_Custom_song_adv, btn_Custom_song_adv_success,
    Custom_song_start, Custom_song_play, first_PLAY, Miss, btn_revive_back,
    btn_pause_tutorial_back, btn_pause_back, btn_gamebegin_normal, btn_gamebegin_hard1,
    btn_taptoplay_hard, show_revivewnd_hard, show_firstsong_taptostart, show_firstsong_revive,
    btn_firstsong_adrevive, btn_firstsong_adrevive_success, btn_firstsong_revivecoin,
    btn_firstsong_revivecoin_success, miss_firstsong, btn_gamebegin_future, show_SongListWnd,
    show_PrepareWnd, show_IngameWnd, show_ReviveWnd, gt_button_play, gt_button_adunlock,
    gt_button_goldunlock, btn_gameready_taptoplay, gt_start_play, gt_guide, btn_guide_go,
    btn_guide_go1, btn_guide_go2, show_revive_guide, gt_revivesuccess_guide, guide_back,
    btn_Custom_image,
    // result
    btn_result_triple, btn_result_favorite, btn_result_replay, btn_result_share, finish,
    show_settlement_Custom_song, btn_originalreward_equip, btn_originalreward_play,
    btn_result_back, show_settlement_hard, show_firstsong_result, show_settlementwnd_new,
    show_settlementwnd_first_new, show_SettlementWnd, show_settlement_guide, btn_triple_reward,
    btn_triple_reward_success, show_coinslevl_X3, btn_coinslevel_X3_success,
    // shop and pebbles
    btn_shop_back, show_diamondsword, unlock_diamondsword, btn_shop_diamondsword,
    btn_diamondsword_try, btn_diamondsword_try_success, show_ShopWnd, btn_main_weapon,
    btn_shop_weapontab_left, btn_shop_weapontab_right, btn_shop_freecoins, btn_shop_random,
    btn_shop_adunlock, btn_shop_adunlock_success, show_gameplay_weapon, coinslevel, btn_coinsonglist_unlock,
    btn_MainWeapon_adunlock, btn_MainWeapon_adunlock_success, btn_weapon_lvup,
    btn_weapon_lvup_success,
    // rewarded pauses
    ADV_btn, gt_ad_show_end, adv_button_click, adv_show_success, adv_request, adv_request_success,
    adv_request_fail, adv_show_call, adv_showcall_fail, adv_show_fail, adv_click, adv_show_open,
    adv_show_1, adv_show_2, adv_show_4, adv_show_6, adv_show_10,
    // milestones
    miss_1001, miss_1002, miss_1003, miss_1004, miss_1005, miss_1006, miss_1007, miss_1008,
    miss_1009, miss_1010, show_settlement_3, show_settlement_6, show_settlement_11,
    show_settlement_15, show_settlement_20, star_5, star_10, star_15, star_20, star_30, star_40,
    star_50);
// clang-format on
#undef SKIP_DEFINE_EVENTS

std::string_view NameOf(AnalyticsEventId id);

}  // namespace skip
