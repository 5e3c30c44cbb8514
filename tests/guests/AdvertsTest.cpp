#include <gtest/gtest.h>

#include "engine/EngineFixture.h"
#include "engine/audio/Audio.h"
#include "guests/adverts/AdMax.h"

namespace skip {
namespace {

// Does what each case says, and keeps what it was asked for.
struct Service : AdvertService {
  bool Start(std::function<void(AdEvent)> listener) override {
    tell = std::move(listener);
    return true;
  }
  void Load(AdFormat, const std::string& unit) override { loads.push_back(unit); }
  void Show(AdFormat, const std::string& unit) override {
    for (const AdEvent::Kind kind : answers) tell({.kind = kind, .unit = unit});
  }
  static inline std::function<void(AdEvent)> tell;
  static inline std::vector<std::string> loads;
  static inline std::vector<AdEvent::Kind> answers;
};

class AdvertsTest : public EngineTest {
 protected:
  AdvertsTest() {
    before = Door<AdvertService>::Put(
        []() -> std::unique_ptr<AdvertService> { return std::make_unique<Service>(); });
    Service::loads.clear();
    Restart();
  }
  ~AdvertsTest() override { Door<AdvertService>::Put(before); }
  static void Tell(AdEvent::Kind kind) { Service::tell({.kind = kind, .unit = AdUnits::Rewarded}); }

  Door<AdvertService>::Maker before;
};

TEST_F(AdvertsTest, ARequestEndsOnceWhateverTheServiceDoes) {
  using enum AdEvent::Kind;
  const struct {
    const char* what;
    std::vector<AdEvent::Kind> answers;
    bool earned;
  } cases[] = {{"as it should", {Shown, Earned, Closed}, true},
               {"left early", {Shown, Closed}, false},
               {"breaks", {ShowFailed}, false},
               {"breaks, then goes on", {ShowFailed, Shown, Earned, Closed}, false},
               {"answers twice", {Shown, Earned, Earned, Closed, Closed}, true},
               {"pays too late", {Shown, Closed, Earned}, false},
               {"forgets to close", {Shown, Earned}, true},
               {"never answers", {}, false}};
  for (const auto& [what, answers, earned] : cases) {
    SCOPED_TRACE(what);
    AdMax& adverts = AdMax::Instance();
    Tell(Loaded);
    Frames(2);
    Service::answers = answers;
    std::vector<bool> ends;
    adverts.Show(AdUnits::Rewarded, [&](bool paid) { ends.push_back(paid); });
    adverts.Show(AdUnits::Rewarded, [&](bool paid) { EXPECT_FALSE(paid); });  // one at a time
    Frames(130, 1);
    EXPECT_EQ(ends, std::vector<bool>{earned});
    EXPECT_FALSE(adverts.OnScreen());
    EXPECT_EQ(Service::loads.back(), AdUnits::Rewarded);  // the next one
  }
}

TEST_F(AdvertsTest, AUnitThatDoesNotLoadIsAskedForLessAndLessOften) {
  AdMax::Instance();
  std::vector<int> pauses;
  for (int failure = 0; failure < 9; ++failure) {
    Service::loads.clear();
    Tell(AdEvent::LoadFailed);
    Tell(AdEvent::LoadFailed);  // while one is due already
    Frames(1, 0);
    int seconds = 0;
    while (Service::loads.empty() && seconds < 200) {
      Frames(1, 0.5), Frames(1, 0.5);
      ++seconds;
    }
    pauses.push_back(seconds);
    EXPECT_EQ(Service::loads.size(), 1u);
  }
  EXPECT_EQ(pauses, (std::vector<int>{1, 2, 4, 8, 16, 32, 64, 0, 1}));
}

}  // namespace
}  // namespace skip
