/*
 * Holds one table of falling revenue steps for three groups, owned by the engine. Callers get a
 * reference, so a change reaches every later reader.
 */
#include "shell/GameConst.h"

#include "engine/core/Engine.h"

namespace skip {
namespace {

struct RevenueMilestones {
  std::map<std::string, std::vector<double>> byGroup{
      {"high", {0.305, 0.193, 0.136, 0.1, 0.073}},
      {"low", {0.049, 0.03, 0.02, 0.015, 0.011}},
      {"middle", {0.053, 0.033, 0.023, 0.017, 0.012}},
  };
};

}  // namespace

std::map<std::string, std::vector<double>>& GameConst::AdLTV_OneDay_Top_Dic() {
  return engine().Own<RevenueMilestones>().byGroup;
}

}  // namespace skip
