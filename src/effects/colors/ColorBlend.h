#pragma once

namespace skip {

// How one channel of a colour mixes with another: `base` is there, `over` is laid
// upon it. `threshold` parts dark from light. The limits stand where a division
// by zero would be.
namespace ColorBlend {

float Multiply(float base, float over, float threshold);
float Screen(float base, float over, float threshold);
float LinearDodge(float base, float over, float threshold);
float LinearBurn(float base, float over, float threshold);
float ColorDodge(float base, float over, float threshold);
float ColorBurn(float base, float over, float threshold);
float Overlay(float base, float over, float threshold);
float HardLight(float base, float over, float threshold);
float SoftLight(float base, float over, float threshold);
float VividLight(float base, float over, float threshold);

}  // namespace ColorBlend

}  // namespace skip
