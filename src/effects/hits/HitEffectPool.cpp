/*
 * Keeps a template for each listed kind of hit effect and spawns copies of it from the engine's
 * pool. Init fills the map from the table below and has copies made ahead; PlayEffect calls it by
 * itself as long as the map is empty.
 */
#include "effects/hits/HitEffectPool.h"

#include "engine/core/Engine.h"
#include "engine/core/Pool.h"
#include "shell/core/Door.h"

namespace skip {

static const Behind<HitEffects, HitEffectPool> door;

namespace {

constexpr const char* kFolder = "song/effects/";

struct Kind {
  HitEffectType type;
  const char* name;
  int prewarm;  // so many may be seen at a time
};
using enum HitEffectType;
constexpr Kind kKinds[] = {{SE_death, "SE_death", 1},
                           {SE_ck_putong_blue, "SE_ck_putong_blue", 6},
                           {SE_ck_putong_yellow, "SE_ck_putong_yellow", 6},
                           {SE_ck_zhongy_bule, "SE_ck_zhongy_bule", 2},
                           {SE_ck_zhongy_yellow, "SE_ck_zhongy_yellow", 2},
                           {SE_putong_by_blue, "SE_putong_by_blue", 6},
                           {SE_xuli_baofa_blue, "SE_xuli_baofa_blue", 1},
                           {SE_putong_by_yellow, "SE_putong_by_yellow", 6},
                           {SE_xuli_baofa_yellow, "SE_xuli_baofa_yellow", 1},
                           {SE_ck_lzy_bule, "SE_ck_lzy_bule", 2},
                           {SE_ck_lzy_yellow, "SE_ck_lzy_yellow", 2},
                           {ChangeSkin, "ChangeSkin", 0},
                           {SE_trail_qiehuan, "SE_trail_qiehuan", 1},
                           {SE_star, "SE_star", 1},
                           {PerfectHitEffect, "PerfectHitEffect", 2},
                           {kind13HitEffect, "kind13HitEffect", 1}};

}  // namespace

void HitEffectPool::Init() {
  for (const Kind& kind : kKinds) {
    // An entry that exists is not loaded again, even one whose load came back empty; its copies,
    // though, are prepared again with each further Init.
    const auto [entry, isNew] = m_Templates.try_emplace(kind.type);
    if (isNew) entry->second = engine().templates->Load(std::string(kFolder) + kind.name);
    if (entry->second && kind.prewarm > 0) engine().pool->Prepare(entry->second, kind.prewarm);
  }
}

Object* HitEffectPool::PlayEffect(HitEffectType type, Object* parent, const Vec3& position) {
  if (m_Templates.empty()) Init();
  // A kind that the map lacks gets an empty entry here. Without a template nothing is played and
  // null comes back, so callers must check.
  const Template& original = m_Templates[type];
  return original ? engine().pool->Spawn(original, parent, position) : nullptr;
}

}  // namespace skip
