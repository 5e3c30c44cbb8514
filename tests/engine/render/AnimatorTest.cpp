/*
 * Plays a small authored animation on a star and its child tip, and checks positions, scales and
 * states after a given time. The fixture instantiates kStar and sets the numbers its conditions
 * read. Pass then runs whole frames, in which the Animator advances its state, writes its tracks
 * and takes a way whose conditions hold. The last test feeds broken animations to Prototype::Read
 * and expects errors that name the mistake.
 */
#include <gmock/gmock.h>

#include "engine/EngineFixture.h"
#include "engine/core/Log.h"
#include "engine/core/Prototype.h"
#include "engine/render/Animator.h"
#include "engine/render/SpriteRenderer.h"

namespace skip {
namespace {

// The animation begins in "wait". "pop" runs at the speed held in "pace" and returns after two of
// its lengths; "gone" needs both "tired" and too few lives.
constexpr const char* kStar = R"({"name": "star", "Animator": {"animation": {
  "states": {
    "wait": {"length": 1, "loop": true,
      "tracks": {"tip.offset": [[0, [0, 0, 0]], [0.5, [0, 2, 0], "linear"], [1, [0, 0, 0], "linear"]]},
      "ways": [{"to": "pop", "when": "hit"}, {"to": "gone", "when": ["tired", "lives < 1"], "fade": 0.5}]},
    "pop": {"length": 0.5, "speedBy": "pace",
      "tracks": {".scale": [[0, 1], [0.5, 3, "linear"]], "tip.alpha": [[0, 0], [0.5, 1, "linear"]],
                 "tip.active": [[0, true], [0.4, false]]},
      "ways": [{"to": "wait", "after": 2}]},
    "gone": {"tracks": {".scale": [[0, 0]]}}}}},
  "children": [{"name": "tip", "at": [5, 1, 0], "SpriteRenderer": {}}]})";

class AnimatorTest : public EngineTest {
 protected:
  AnimatorTest()
      : star(Prototype::Read(kStar, "star")->Instantiate()),
        tip(star.Child(0)),
        animator(*star.Get<Animator>()) {
    animator.Set("pace", 1.0f);
    // Three lives keep the way to "gone" shut until a test lowers them.
    animator.Set("lives", 3);
  }
  // Rounds to whole frames at 60 a second: 0.25 s is 15 frames, 0.1 s is 6.
  void Pass(float seconds) { Frames(static_cast<int>(seconds * 60 + 0.5f)); }

  // References are initialised in this order, and tip and animator are both reached through star.
  Object &star, &tip;
  Animator& animator;
};

TEST_F(AnimatorTest, AStateMovesItsObjectsAndCountsPastItsEnd) {
  EXPECT_TRUE(animator.IsIn("wait"));
  Pass(0.25f);
  // The tip rests at y = 1, and a quarter second is halfway to the offset of 2, so 1 + 1 = 2.
  EXPECT_NEAR(tip.LocalPosition().y, 2, 0.01f);
  Pass(1.25f);
  EXPECT_NEAR(tip.LocalPosition().y, 3, 0.01f);
  EXPECT_NEAR(animator.NormalizedTime(), 1.5f, 0.01f);

  // Starts halfway through: 0.25 s of 0.5 s, where the scale is midway between 1 and 3.
  animator.Play("pop", 0.5f);
  EXPECT_NEAR(star.LocalScale().x, 2, 0.01f);  // at once
  animator.speed = 0;
  Pass(1);
  EXPECT_NEAR(star.LocalScale().x, 2, 0.01f);
  animator.speed = 1;
  // Half a second more makes 0.75 s, or 1.5 lengths. That is short of the 2 that lead back to
  // "wait", so the last keys hold.
  Pass(0.5f);
  EXPECT_EQ(star.LocalScale().x, 3);
  EXPECT_FALSE(tip.ActiveSelf());
  EXPECT_NEAR(animator.NormalizedTime(), 1.5f, 0.01f);

  animator.SetEnabled(false);
  star.SetLocalScale(7);
  Pass(1);
  EXPECT_EQ(star.LocalScale().x, 7);
}

TEST_F(AnimatorTest, WaysOpenByTriggersNumbersAndTime) {
  animator.SetTrigger("tired");
  Pass(0.1f);
  EXPECT_TRUE(animator.IsIn("wait"));  // the trigger waits for the lives
  animator.SetTrigger("hit");
  animator.Set("pace", 2.0f);
  Pass(0.1f);
  EXPECT_TRUE(animator.IsIn("pop"));
  EXPECT_EQ(animator.Get("hit"), 0);
  // Six frames have passed. If five of them count for "pop", it is at 5 / 60 * 2 = 0.167 s, a
  // third of its length.
  EXPECT_NEAR(tip.Get<SpriteRenderer>()->color.a, 0.33f, 0.07f);
  Pass(0.5f);
  EXPECT_TRUE(animator.IsIn("wait"));
  animator.Set("lives", 0);
  Pass(0.25f);
  EXPECT_TRUE(animator.IsIn("gone"));
  // "wait" has no track for the scale, so the 3 left by "pop" is where the fade begins.
  EXPECT_NEAR(star.LocalScale().x, 1.5f, 0.15f);  // half faded from 3 to 0
  Pass(0.5f);
  EXPECT_EQ(star.LocalScale().x, 0);

  star.SetActive(false);
  star.SetActive(true);
  EXPECT_TRUE(animator.IsIn("wait"));
}

TEST_F(AnimatorTest, WhatSwaysIsAtHomeWhenItIsSwitchedOnAgain) {
  Object& arrow = Prototype::Read(R"({"name": "arrow", "at": [0, 1, 0], "Animator": {"animation":
      {"states": {"sway": {"length": 1, "tracks": {".offset": [[0, [0, 0, 0]], [1, [0, 2, 0]]]}}}}}})",
                                  "arrow")
                      ->Instantiate();
  Pass(1);
  EXPECT_EQ(arrow.LocalPosition().y, 3);
  arrow.SetActive(false);
  arrow.SetActive(true);
  EXPECT_EQ(arrow.LocalPosition().y, 1);
  arrow.SetActive(false);
  // Moved while switched off, so 5 is the new home and the offset of 2 ends at 7.
  arrow.SetLocalY(5);
  arrow.SetActive(true);
  Pass(1);
  EXPECT_EQ(arrow.LocalPosition().y, 7) << "somebody has put it elsewhere";
}

TEST_F(AnimatorTest, MistakesAreNamedWithTheirPlace) {
  const struct {
    const char *animation, *message;
  } cases[] = {
      {R"({"states": {}})", "needs one state"},
      {R"({"states": {"a": {"tracks": {"x.size": [[0, 1]]}}}})", "nothing of that name"},
      {R"({"states": {"a": {"tracks": {".scale": [[1, 1], [0, 1]]}}}})", "order"},
      {R"({"states": {"a": {"ways": [{"to": "b", "after": 1}]}}})", "no such state"},
      {R"({"states": {"a": {"ways": [{"to": "a", "when": "x ? 1"}]}}})", "a condition is"},
  };
  for (const auto& entry : cases) {
    const std::string json =
        R"({"name": "o", "Animator": {"animation": )" + std::string(entry.animation) + "}}";
    try {
      // Reading alone must throw; nothing is instantiated here.
      Prototype::Read(json, "o");
      ADD_FAILURE() << "took " << json;
    } catch (const AuthoredError& error) {
      EXPECT_THAT(error.what(), testing::HasSubstr(entry.message));
    }
  }
}

}  // namespace
}  // namespace skip
