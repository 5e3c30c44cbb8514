/*
 * Turns one list of names into two things that cannot drift apart: the enumerators, numbered from
 * 0 in list order, and a single text holding the same names in the same order. The preprocessor
 * replaces the group comments with blanks before it splits or quotes the list, so the text reads
 * "None, qv_initgame, qv_sound" with a comma and one space between names, even across line ends.
 * Entries must stay bare names: an explicit "= 5" would land in the text and break the match
 * between number and place. A name added in the middle renumbers all that follow.
 */
#pragma once

#include <string_view>

namespace skip {

// What the game reports, by the very name under which it is sent. Evaluations
// out there know these names, so misspelt ones stay as they are, and so do those
// that nothing sends at present.
#define SKIP_DEFINE_EVENTS(...)                \
  enum class AnalyticsEventId { __VA_ARGS__ }; \
  inline constexpr std::string_view kAnalyticsEventNames = #__VA_ARGS__

// clang-format off
SKIP_DEFINE_EVENTS(
    None,
    // the start
    qv_initgame, qv_sound, qv_language, qv_StartUp, qv_BeginInie, qv_WaitFor, qv_while,
    qv_waitTimer, qv_DownLoadFinish, qv_Star, qv_LoadConfig, qv_InitUIRoot, qv_InitAds, qv_HomeStar,
    qv_enterguild, qv_entergame, qv_HomeEnd, qv_HomeMid, qv_OpenWnd, gt_open, qv_AnalyticHelper,
    RAM, get_open_2nd, user_homevisit_2nd, user_homevisit_3rd, user_homevisit_7th,
    system_memory_size, show_loading, qv_One, qv_onInitLocal, qv_onInitLocal2, qv_onInitEmbed,
    qv_InitEmbedVer, qv_Assets, qv_onLoadAll, qv_onLoadAll2, qv_onhash, qv_InitGroupOne,
    qv_groupcount, qv_onInitRemote, qv_onInitRemote2, qv_checkRemote, qv_Exception,
    qv_MergeLocalVer, qv_SaveLocalVer, qv_SaveLocalVer2, qv_ResLoadGame, qv_onRes, qv_OpenPlaygame,
    qv_MainScript,
    // resources
    network_err, download_song_failed, download_points_failed, request_song, request_points,
    download_pic_failed,
    // home
    btn_main_play, btn_main_adunlock, btn_newsong_unlock, btn_newsong_unlock_success, btn_hot,
    btn_topmain, btn_favorite, btn_festival, btn_profile, btn_topdiamond, btn_listen,
    btn_listen_stop, btn_tab_setting, btn_tab_shop, btn_main_adtry, btn_main_shop, PLAY, AD,
    btn_back, btn_tutorial_taptoplay, show_main, btn_main_diamondunlock, btn_main_addtofavorite,
    btn_main_cancelfavorite, btn_main_rank, show_hot, show_favorite, btn_toprevivecoin,
    btn_tab_main,
    // settings
    btn_setting_tutorial, btn_setting_adjustment, btn_setting_adjustment_ok, btn_setting_vibrate,
    btn_setting_background, btn_setting_soundeffect, btn_setting_policy, btn_setting_termofservice,
    btn_setting_rating, btn_setting_visualeffect, show_poptip_visualeffect_open,
    show_poptip_visualeffect_close, btn_poptip_visualeffect_open_1, btn_poptip_visualeffect_open_0,
    btn_poptip_visualeffect_colse_1, btn_poptip_visualeffect_colse_0, show_setting, shakesetting,
    // before and in a song
    btn_gamebegin_taptoplay, btn_pause, btn_pause_continue, REVIVE, btn_revive_adrevive,
    btn_revive_revivecoin, btn_revive_adrevive_success, btn_revive_revivecoin_success,
    show_revive_extra, btn_revive_extra, btn_Custom_song_adv, btn_Custom_song_adv_success,
    Custom_song_start, Custom_song_play, first_PLAY, Miss, btn_revive_back, btn_pause_tutorial_back,
    btn_pause_back, btn_gamebegin_normal, btn_gamebegin_hard1, btn_taptoplay_hard,
    show_revivewnd_hard, show_firstsong_taptostart, show_firstsong_revive, btn_firstsong_adrevive,
    btn_firstsong_adrevive_success, btn_firstsong_revivecoin, btn_firstsong_revivecoin_success,
    miss_firstsong, btn_gamebegin_future, show_SongListWnd, show_PrepareWnd, show_IngameWnd,
    show_ReviveWnd, gt_button_play, gt_button_adunlock, gt_button_goldunlock,
    btn_gameready_taptoplay, gt_start_play, gt_guide, btn_guide_go, btn_guide_go1, btn_guide_go2,
    show_revive_guide, gt_revivesuccess_guide, guide_back, btn_Custom_image, show_profile,
    show_tutorial_replay, show_tutorial, show_firstsong, show_tutorial_gamebegin, btn_tutorial_quit,
    btn_tutorial_replay, btn_firstsong_play, show_gamebegin, show_pause, show_revive,
    btn_revive_taptoplay, btn_revive_extra_success, btn_gamebegin_equip,
    btn_gamebegin_diamondunlock, btn_gamebegin_adunlock, miss_endless, show_gamebagin_difficulty,
    btn_gamebegin_hard0, gt_start_play_endless, btn_revive_adrevive_hard,
    btn_revive_adrevive_success_hard, btn_taptoplay_endless, show_revivewnd_endless,
    btn_revive_adrevive_endless, btn_revive_adrevive_success_endless, show_PauseWnd, gt_revive,
    show_guide, btn_gameready_taptoplay_guide, offset_song1, offset_song2, offset_song3,
    // result
    btn_result_triple, btn_result_favorite, btn_result_replay, btn_result_share, finish,
    show_settlement_Custom_song, btn_originalreward_equip, btn_originalreward_play, btn_result_back,
    show_settlement_hard, show_firstsong_result, show_settlementwnd_new,
    show_settlementwnd_first_new, show_SettlementWnd, show_settlement_guide, btn_triple_reward,
    btn_triple_reward_success, show_coinslevl_X3, show_coinslevl_Close, show_coinslevl_Lost,
    btn_coinslevel_X3, btn_coinslevel_X3_success, show_result, btn_result_next, result_rec_show,
    result_rec_click, show_settlement_unlock, btn_settlement_unlock_play,
    show_settlement_unlock_try, btn_settlement_unlock_play_try, show_settlement_endless,
    // shop and pebbles
    btn_shop_back, show_diamondsword, unlock_diamondsword, btn_shop_diamondsword,
    btn_diamondsword_try, btn_diamondsword_try_success, show_ShopWnd, btn_main_weapon,
    btn_shop_weapontab_left, btn_shop_weapontab_right, Btn_shop_Promotion, btn_shop_freecoins,
    btn_shop_random, btn_shop_adunlock, btn_shop_adunlock_success, show_gameplay_weapon, coinslevel,
    btn_coinsonglist_unlock, btn_MainWeapon_adunlock, btn_MainWeapon_adunlock_success,
    btn_weapon_lvup, btn_weapon_lvup_success, btn_gamebegin_weapon, show_shop, btn_shop_equip,
    btn_shop_diamondunlock, btn_shop_addiamond, btn_shop_adrevivecoin, btn_shop_weapon_TAB,
    btn_shop_skin_TAB, btn_shop_Accessories_TAB, btn_shop_money_TAB, btn_main_diamondsword,
    btn_taptostart_diamondsword, skin_diamondunlock, skin_adunlock, btn_shop_freecoins_success,
    btn_gameplay_weapon, btn_gameplay_adunlock, btn_gameplay_adunlock_success, btn_gameplay_random,
    btn_gameplay_weapontab_left, btn_gameplay_weapontab_right, adv_settlement_weapon_success,
    show_settlement_weaponreceive, btn_settlement_weaponreceive,
    // gifts, levels and offers
    show_welldonereward, show_newbiesreward, Level_up2, show_levelup, btn_levelup_play,
    show_nodiamond, btn_nodiamond_ad, cost_item_gem, cost_item_rescoin, btn_main_freediamond,
    btn_ad_originalreward_all, btn_ad_originalreward_all_success, btn_originalreward_pick,
    show_songrecommend, btn_ad_songrecommend, btn_ad_songrecommend_success, btn_rate_ok,
    btn_rate_no, show_firstsong_originalreward, btn_firstsong_originalreward_pick,
    show_firstsong_levelup, show_hardunlockpopup_try, btn_hardunlockpopup_challenge_try,
    main_future_complete, btn_main_future, btn_levelup_future, show_levelup_unlocksong,
    btn_levelup_unlocksong_play, show_coinsonglist, show_newbies_reward, show_reward_cube,
    btn_newbies_reward, btn_newbies_reward_success, btn_reward_cube, show_nuskin_1, btn_nuskin_1,
    show_nuskin_2, btn_nuskin_2,
    // own songs
    Click_tab_mf, click_btn_diyfreetry, click_btn_diyok, click_btn_diyplay, click_btn_diystart,
    click_btn_diygo, show_diyresult, show_diyselect, btn_Custom_image_success,
    // songs with a film
    btn_Youtube_tap, show_Youtbe_neterror, Youtube_taptoplay, show_Youtube_revive,
    btn_Youtube_ad_revive, btn_Youtube_ad_revive_success, btn_Youtube_revivecoin,
    btn_Youtube_revivecoin_success, show_Youtube_result, show_Youtube_adi_success,
    show_Youtube_adv_success, youtube_play, btn_youtube_adunlock, btn_youtube_diamondunlock,
    show_youtube_neterror_gamebegin,
    // the season
    xmas_click_popup1_receive, xmas_click_topicon, xmas_click_description, xmas_click_gift,
    xmas_click_ranking, xmas_click_request, xmax_snowflakes_count, xmas_btn_gift_,
    xmas_btn_gift_press, xmas_finish_share, xmas_finish_5videos, xmas_finish_3songs,
    xmas_click_gift_watch, xmas_click_gift_share, xmas_click_giftbox, xmas_click_ranking_gamecenter,
    xmas_click__snowflakes_double,
    // adverts
    ad_sdk_initialize, request_adv, request_adv_success, load_adv, load_adv_success, load_adv_fail,
    load_adv_fail_new, show_adv, show_adi, show_adv_success, call_adv_success, click_adv,
    show_adv_fail, request_adi, request_adi_success, load_adi_fail_new_test, load_adi,
    load_adi_fail, shouldshow_adi, show_adi_success, click_adi, show_adi_fail, ADV_shouldshow,
    ADV_load_success, ADV_load_failed, ADV_show_success, ADV_given_success, ADV_close, ADV_click,
    ADI_shouldshow, ADI_load_success, ADI_load_failed, ADI_show_success, ADI_click,
    first_show_adi_success, first_show_adv_success, gt_ad_request, gt_ad_send, gt_ad_button_show,
    gt_ad_button_click, gt_ad_show, adi_show_success, adi_shouldshow, adi_adclick, adv_adclick,
    adi_should_show, adi_request, adi_request_success, adi_request_fail, adi_click, bannerOff,
    bannerOn, adi_show_1, adi_show_3, adi_show_6, adi_show_9, adi_show_15, open_ads_shouldshow,
    open_ads_Loaded, open_ads_Loaded2, open_ads_Loaded3, open_ads_Loaded4, open_ads_Loaded5,
    open_ads_Loaded6, open_ads_Loaded7, open_ads_show_success, ADV_btn, gt_ad_show_end,
    adv_button_click, adv_show_success, adv_request, adv_request_success, adv_request_fail,
    adv_show_call, adv_showcall_fail, adv_show_fail, adv_click, adv_show_open, adv_show_1,
    adv_show_2, adv_show_4, adv_show_6, adv_show_10,
    // permissions
    btn_allow_success, btn_allow_failed, get_idfa, show_attwnd,
    // milestones
    miss_1001, miss_1002, miss_1003, miss_1004, miss_1005, miss_1006, miss_1007, miss_1008,
    miss_1009, miss_1010, show_settlement_3, show_settlement_6, show_settlement_11,
    show_settlement_15, show_settlement_20, star_5, star_10, star_15, star_20, star_30, star_40,
    star_50);
// clang-format on
#undef SKIP_DEFINE_EVENTS

// An id's number equals the count of commas ahead of its name in kAnalyticsEventNames: qv_sound is
// 2, and "None, qv_initgame, " stands before it. A number cast to the enum from outside the list
// has no name in that text. Inside it a name is followed by a comma and not by a zero, so use the
// size of the returned view and don't pass its data() on as a C string. Short names such as AD,
// PLAY or RAM need care: a macro of the same name defined earlier would change the enumerator,
// while the quoted text would keep the spelling of the list.
std::string_view NameOf(AnalyticsEventId id);

}  // namespace skip
