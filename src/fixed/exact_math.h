#pragma once

// Single-precision functions that give the same bits on every device. The C library's
// versions differ from one phone to the next, and two players' games would drift apart.
// They use nothing but basic IEEE double arithmetic, then round once.
namespace client::exact {

// Radians. Angles beyond a million keep fewer exact digits, but stay the same everywhere.
float Sin(float angle);
float Cos(float angle);
float Tan(float angle);

// NaN outside [-1, 1].
float Asin(float sine);
float Acos(float cosine);
float Atan2(float y, float x);

float Pow(float base, float exponent);

}  // namespace client::exact
