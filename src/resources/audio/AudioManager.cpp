/*
 * Plays music on two sources that take turns as the current one, and effects on a third. PlayMusic
 * decides whether a piece fades in, begins again, replaces one that has just begun or cross-fades
 * with the one playing. Three tweens move the volumes: two for the current source, which must not
 * run together, and one for the source being given up. PlaySound drops repeats, lets chance choose
 * within a group and prefers the version tuned to the song.
 */
#include "resources/audio/AudioManager.h"

#include <algorithm>
#include <utility>

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/tables/WeaponTable.h"
#include "engine/audio/Audio.h"
#include "engine/files/Files.h"
#include "resources/audio/AudioClipLoader.h"
#include "shell/core/GameLog.h"
#include "shell/debug/Commands.h"
#include "shell/debug/DebugSettings.h"

namespace skip {

static void ReadAuthored(const Authored& from, AudioManager::SoundGroup& to) {
  ReadAuthored(from.Member("name"), to.Name);
  ReadAuthored(from.Member("sounds"), to.Sounds);
}
static const Registered<AudioManager> registered{
    "AudioManager", {Field("soundGroups", &AudioManager::soundGroups)}};

static const RegisteredCommand hear{
    87, "chime", [](const std::string& sound) { AudioManager::Instance().PlaySound(sound); }};

void AudioManager::OnInstance() {
  for (Ref<AudioSource>* source : {&musicSourceB, &musicSourceA}) {
    *source = &object().Add<AudioSource>();
    (*source)->music = true;
    (*source)->volume = HeardMusicVolume();
  }
  currentMusicSource = musicSourceA;
}

// --- volumes

float AudioManager::HeardMusicVolume() const {
  const bool on = gameState().IsMusicOn == 1 || gameState().Gamestate != GamePhase::INHOME ||
                  gameState().HasAudition();
  return on ? MusicVolume.Get() : 0;
}

void AudioManager::SetMusic() { currentMusicSource->volume = HeardMusicVolume(); }

void AudioManager::SetSound(bool on) {
  engine().audio->SetEffectsVolume(on ? SoundVolume.Get() : 0);
}

// --- music

AudioSource& AudioManager::OtherMusicSource() const {
  return currentMusicSource == musicSourceA ? *musicSourceB : *musicSourceA;
}

void AudioManager::PlayMusic(const std::string& name, bool loop, float startTime) {
  PlayMusic(AudioClipLoader::Instance().Load(name), loop, startTime);
}

void AudioManager::PlayMusicDIY(bool loop, float startTime) {
  PlayMusic(AudioClipLoader::Instance().LoadDIY(), loop, startTime);
}

void AudioManager::PlayMusic(const ClipRef& clip, bool loop, float startTime) {
  // Without a clip, the music that plays is left as it is.
  if (!clip) return GameLog::Debug("There is no such music");
  GameLog::Debug("Music: {0} from {1}", clip->name, startTime);
  TuneSounds(clip->name);
  AudioSource& current = *currentMusicSource;
  musicSourceA->loop = musicSourceB->loop = loop;
  if (!current.IsPlaying()) {
    FadeInCurrent(clip, startTime, 0);
  } else if (current.clip->name == clip->name) {
    // The lower of the two avoids a jump upwards: faded down to 0.2 with 0.8 set, it rises from
    // 0.2; at 1 with 0.8 set, it begins at 0.8.
    FadeInCurrent(clip, startTime, std::min(current.volume, HeardMusicVolume()));
  } else if (fadeInTweener.Running()) {
    // It has hardly been heard yet: the new piece takes its place.
    if (retiring.Running())
      Retire(OtherMusicSource());
    else
      OtherMusicSource().Stop();
    // Goes on from the volume reached so far: if the replaced piece had come to 0.4, the new one
    // starts at 0.4.
    FadeInCurrent(clip, startTime, current.volume);
  } else {
    CrossFadeTo(clip, startTime);
  }
}

void AudioManager::FadeInCurrent(const ClipRef& clip, float startTime, float startVolume) {
  // Both fades write the volume of this source, so neither may go on beside the new one. The
  // retiring tween belongs to the other source and is left running.
  StopFadeOutTweener();
  AudioSource& source = *currentMusicSource;
  source.clip = clip;
  source.volume = startVolume;
  source.PlayInTime(startTime);
  // At its end it asks anew, because the player may have changed the volume meanwhile.
  fadeInTweener = Animate(source, source.volume, HeardMusicVolume(), fadeTime)
                      .In(Ease::InCubic)
                      .OnComplete([this] { SetMusic(); });
}

void AudioManager::CrossFadeTo(const ClipRef& clip, float startTime) {
  // Held before the switch, because FadeInCurrent works on whichever source is current, and the
  // old one is still needed for Retire.
  AudioSource& before = *currentMusicSource;
  currentMusicSource = &OtherMusicSource();
  FadeInCurrent(clip, startTime, 0);
  // Replaces the slow start of InCubic, which suits a piece that comes in out of silence.
  fadeInTweener.In(Ease::Default);
  Retire(before);
}

// Out of hearing, then out of memory: a song takes up a lot of it.
void AudioManager::Retire(AudioSource& source) {
  // An earlier fade may still be running on the source that has just been given the new piece. Its
  // end would stop that piece and take away its clip.
  retiring.Kill();
  retiring = Animate(source, source.volume, 0, fadeTime).OnComplete([&source] {
    source.Stop();
    source.clip = nullptr;
    // SetMusicSpeed changes the current source alone, so a changed speed would otherwise wait here
    // for the next piece.
    source.pitch = 1;
  });
}

// A piece that is retiring on the other source is not touched; it ends with its own fade.
void AudioManager::StopMusic() { currentMusicSource->Stop(); }

void AudioManager::ClearCurrentMusicAudioSource() {
  StopMusic();
  currentMusicSource->clip = nullptr;
}

void AudioManager::FadeOutMusic(float duration) {
  AudioSource& source = *currentMusicSource;
  if (!source.clip) return;
  StopFadeOutTweener();
  fadeOutTweener = Animate(source, source.volume, 0, duration);
}

void AudioManager::FadeInMusic(float fromVolume, float duration) {
  AudioSource& source = *currentMusicSource;
  if (!source.clip) return;
  StopFadeOutTweener();
  source.volume = fromVolume;
  // Not kept in fadeInTweener, although it rises: while that one runs, PlayMusic takes the piece
  // for one that has just begun and replaces it without a cross-fade.
  fadeOutTweener = Animate(source, source.volume, HeardMusicVolume(), duration);
}

void AudioManager::StopFadeOutTweener() {
  fadeInTweener.Kill();
  fadeOutTweener.Kill();
}

void AudioManager::SetMusicSpeed(float speed) { currentMusicSource->pitch = speed; }

float AudioManager::GetMusicTime() const { return currentMusicSource->Position(); }

const std::vector<float>& AudioManager::GetSpectrumData() const {
  return engine().audio->Spectrum(*currentMusicSource);
}

// --- effects

AudioSource* AudioManager::CurrentAudioSource() {
  // The source sits on the listener's object, so the search is repeated for as long as there is
  // none.
  if (!sfxSource)
    if (auto* ear = engine().world->FindComponent<AudioListener>())
      sfxSource = &ear->object().Add<AudioSource>();
  return sfxSource.Get();
}

static bool AnswersLanding(const std::string& name) {
  // These two count even without an account; other names must be among the hit sounds of the
  // weapon worn.
  if (name == "hitZs" || name == DebugSettings::Instance().hitSoundName) return true;
  const PlayerAccount* account = gameState().mAccount.Get();
  if (!account) return false;
  const WeaponRef worn = WeaponTable::Instance().GetItem(account->SelectedWeaponId);
  return worn && std::ranges::count(worn->GetHitSounds(), name) > 0;
}

std::vector<std::string> AudioManager::SoundsOf(const std::string& name) const {
  const auto group = std::ranges::find(soundGroups, name, &SoundGroup::Name);
  return group == soundGroups.end() ? std::vector{name} : group->Sounds;
}

void AudioManager::PlaySound(const std::string& name, float volume, float wait) {
  // A button and what it leads to may both answer a touch. At once that is only louder.
  const std::pair now(engine().clock.FrameNumber(), wait);
  const auto [last, isNew] = lastHeard.try_emplace(name, now);
  // Dropped only if both frame and wait equal those of the last request for this name. Two calls
  // in one frame with a wait of 0 sound once; with 0 and 0.25 both are heard. The name is compared
  // before chance picks from a group, so a group counts as one sound.
  if (!isNew && std::exchange(last->second, now) == now) return;
  const std::vector<std::string> sounds = SoundsOf(name);
  const int count = static_cast<int>(sounds.size());
  const std::string& sound = sounds.at(count > 1 ? engine().random.Below(count) : 0);
  // Looked up after the choice, so each sound of a group can have its own tuned version.
  const auto tuned = tunedSounds.find(sound);
  const ClipRef clip =
      tuned == tunedSounds.end() ? AudioClipLoader::Instance().Load(sound) : tuned->second;
  AudioSource* source = CurrentAudioSource();
  if (!clip || !source) return;
  // The two volumes multiply: 0.5 asked for and a hitSoundVolume of 0.5 give 0.25.
  source->PlayOnce(clip, AnswersLanding(sound) ? volume * hitSoundVolume : volume, wait);
}

void AudioManager::TuneSounds(const std::string& song) {
  // The same song again changes nothing, so PlayMusic can call this each time without another walk
  // through the package.
  if (std::exchange(tunedTo, song) == song) return;
  tunedSounds.clear();
  if (song.empty()) return;
  // For a song "Tune", the packaged "hit_Tune" is kept as "hit", the name PlaySound looks for.
  const std::string ending = "_" + song;
  for (const std::string& name : engine().package->List("sounds"))
    if (name.ends_with(ending))
      tunedSounds[name.substr(0, name.size() - ending.size())] =
          engine().audio->Packaged("sounds/" + name);
}

}  // namespace skip
