#pragma once

#include <memory>
#include <string>
#include <string_view>

namespace skip {

struct Sprite;

// What the hub shows and lets one feel beside the game itself. Texts are named by their keys.
namespace GameFlow {

// A notice that has to be read: for so many seconds, and so much higher than usual, where
// something else stands in its place.
void ShowToast(std::string_view key, float seconds, float higher);
// A line of advice beside a question, until the question has gone.
void SetTips(std::string_view key);
void HideTips();

// A picture on the stage of a place that has one.
void SetStageImage(const std::shared_ptr<const Sprite>& imageCover);
// For a counter, which shows nothing where something is owed.
std::string ConvertNumber(int number);
void VibrateDelay(int frames);  // a weak pulse, in so many frames

}  // namespace GameFlow

}  // namespace skip
