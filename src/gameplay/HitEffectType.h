#pragma once

namespace skip {

// Short bursts on the road: of a landing, a fall, a combo.
enum class HitEffectType {
  SE_death,
  SE_ck_putong_blue,
  SE_ck_putong_yellow,
  SE_ck_zhongy_bule,
  SE_ck_zhongy_yellow,
  SE_putong_by_blue,
  SE_xuli_baofa_blue,
  SE_putong_by_yellow,
  SE_xuli_baofa_yellow,
  SE_ck_lzy_bule,
  SE_ck_lzy_yellow,
  ChangeSkin,
  SE_trail_qiehuan,
  SE_star,
  PerfectHitEffect,
  kind13HitEffect,
};

}  // namespace skip
