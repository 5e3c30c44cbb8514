#pragma once

#include <string_view>

namespace skip {

// Keys of the texts in content/texts that the code asks for; templates and tables name
// their own. The content build stops at a key that has no text there.
namespace TextKeys {
// --- start and loading
inline constexpr std::string_view Loading = "loading";
inline constexpr std::string_view SongLoadFailed = "song_load_failed";
inline constexpr std::string_view OwnSongLoadFailed = "own_song_load_failed";
inline constexpr std::string_view ChartWithoutStars = "chart_without_stars";
inline constexpr std::string_view ContentMissing = "content_missing";
inline constexpr std::string_view SavedSetAside = "saved_set_aside";
inline constexpr std::string_view SavedBarred = "saved_barred";
inline constexpr std::string_view SavedMended = "saved_mended";
inline constexpr std::string_view SavedNotKept = "saved_not_kept";
inline constexpr std::string_view SavedInUse = "saved_in_use";
inline constexpr std::string_view NoSoundDevice = "no_sound_device";
inline constexpr std::string_view DownloadNotSaved = "download_not_saved";

// --- boxes and common words
inline constexpr std::string_view Percent = "percent";
inline constexpr std::string_view Cancel = "cancel";
// Whenever a rewarded pause is refused.
inline constexpr std::string_view AdvertNotAvailable = "advert_not_available";
inline constexpr std::string_view AdvertDailyLimit = "advert_daily_limit";
inline constexpr std::string_view HouseCard = "house_card";
inline constexpr std::string_view HouseCards = "house_cards";  // so many of them
inline constexpr std::string_view NotEnoughGems = "not_enough_gems";

// --- the song
inline constexpr std::string_view BestScore = "best_score";
inline constexpr std::string_view NewBest = "new_best";
inline constexpr std::string_view ShareText = "share_text";
inline constexpr std::string_view ShareCopied = "share_copied";
inline constexpr std::string_view Round = "round";

// --- the game among other programs
inline constexpr std::string_view ShortcutMade = "shortcut_made";
inline constexpr std::string_view ShortcutFailed = "shortcut_failed";

// --- rankings that cannot be seen now
inline constexpr std::string_view RankingAway = "ranking_away";
inline constexpr std::string_view RankingTooOld = "ranking_too_old";
inline constexpr std::string_view RankingSignIn = "ranking_sign_in";

// --- song cards and lists
inline constexpr std::string_view UnlockAtLevel = "unlock_at_level";
inline constexpr std::string_view SongWantsLevel = "locked_level_hint";
inline constexpr std::string_view SongWantsCrowns = "locked_song_hint";
inline constexpr std::string_view OwnSkyHint = "own_sky_hint";
inline constexpr std::string_view CardTypes[] = {"card_gentle", "card_lively", "card_wild"};
inline constexpr std::string_view ListFooter = "list_footer";
inline constexpr std::string_view NoFavourites = "no_favourites";
inline constexpr std::string_view SongHeadline = "song_headline";  // not enough gems for it
inline constexpr std::string_view ItemHeadline = "item_headline";
inline constexpr std::string_view PopularSongs = "popular_songs";
inline constexpr std::string_view NothingFound = "nothing_found";

// --- tabs
inline constexpr std::string_view MenuSongs = "menu_songs";

// --- settings
inline constexpr std::string_view Version = "version";
inline constexpr std::string_view EffectsTitle = "effects_title";
inline constexpr std::string_view EffectsTurnOn = "effects_turn_on";
inline constexpr std::string_view EffectsTurnOff = "effects_turn_off";
inline constexpr std::string_view Confirm = "confirm";
inline constexpr std::string_view LanguageName = "language_name";  // as it calls itself
inline constexpr std::string_view TimingSteady = "timing_steady";
inline constexpr std::string_view TimingLoose = "timing_loose";
inline constexpr std::string_view SensitivityLow = "sensitivity_low";
inline constexpr std::string_view SensitivityMiddle = "sensitivity_middle";
inline constexpr std::string_view SensitivityHigh = "sensitivity_high";
inline constexpr std::string_view SensitivityCustom = "sensitivity_custom";

// --- shop
inline constexpr std::string_view NoBonus = "no_bonus";
inline constexpr std::string_view BonusGems = "bonus_gems";      // per cent
inline constexpr std::string_view BonusPoints = "bonus_points";  // per cent
inline constexpr std::string_view MaxLevel = "max_level";
inline constexpr std::string_view TryTips = "try_tips";
inline constexpr std::string_view Minutes = "minutes";
inline constexpr std::string_view PoolEmpty = "pool_empty";
inline constexpr std::string_view Surprise = "surprise";
inline constexpr std::string_view Equip = "equip";
inline constexpr std::string_view Claim = "claim";

// --- the player's own songs
inline constexpr std::string_view SongGone = "song_gone";
inline constexpr std::string_view SongUnreadable = "song_unreadable";
inline constexpr std::string_view SongClosed = "song_closed";    // no permission to read it
inline constexpr std::string_view SongForeign = "song_foreign";  // of no kind that is played
inline constexpr std::string_view SongTooShort = "song_too_short";
inline constexpr std::string_view SongTooLong = "song_too_long";
inline constexpr std::string_view SongTooQuiet = "song_too_quiet";  // no road can be laid
inline constexpr std::string_view SongWaits = "song_waits";         // until the player is at home
inline constexpr std::string_view PreviewFailed = "preview_failed";
inline constexpr std::string_view AddOwnSong = "add_own_song";
inline constexpr std::string_view NoOwnMusic = "no_own_music";
inline constexpr std::string_view RemoveOwnSong = "remove_own_song";
inline constexpr std::string_view Remove = "remove";

// --- rewards
inline constexpr std::string_view RewardGems = "gems";  // what an icon stands for
inline constexpr std::string_view RewardCoins = "reward_coins";
inline constexpr std::string_view RewardPebble = "reward_pebble";
inline constexpr std::string_view RewardSong = "reward_song";
inline constexpr std::string_view RewardSnowflakes = "reward_snowflakes";
inline constexpr std::string_view OrnamentsTitle = "ornaments_title";
inline constexpr std::string_view RewardPlay = "reward_play";

}  // namespace TextKeys

}  // namespace skip
