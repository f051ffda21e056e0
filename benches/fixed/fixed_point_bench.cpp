/*
 * Times fixed-point arithmetic, sines, roots and rotations against libfixmath's Fix16. Both
 * registers a pair of benchmarks through Compare, which feeds the two sides the same raw integers,
 * so they work on equal values. Registration happens while kRegistered is initialized, before the
 * benchmarks are run.
 */
#include <benchmark/benchmark.h>

#include <algorithm>
#include <array>
#include <cstddef>
#include <cstdint>
#include <libfixmath/fix16.hpp>
#include <random>
#include <string>

#include "fixed/ifloat.h"
#include "fixed/iquaternion.h"
#include "fixed/ivector3.h"

using namespace client;

namespace {

constexpr int kCalls = 10'000'000;
constexpr std::size_t kInputs = 4096;

// Numbers from 0.1 to 100: what games count with, and nothing that the peer can't hold.
const std::array<std::int32_t, kInputs> kNumbers = [] {
  std::array<std::int32_t, kInputs> numbers;
  std::mt19937 random(1);
  // One is 65536, so 6554 is about 0.1 and the largest, 6552553, about 99.98. Products stay below
  // 10,000, within the 32,768 that Fix16 can hold, and no divisor is zero. The fixed seed gives
  // the same numbers in each run.
  std::ranges::generate(numbers, [&] { return 6554 + static_cast<std::int32_t>(random() % 6546000); });
  return numbers;
}();

// Calls work with three numbers at a time, made by create.
template <class Create, class Work>
void Compare(const std::string& name, Create create, Work work) {
  // Captures by copy, because the lambda runs long after Compare has returned.
  benchmark::RegisterBenchmark(name.c_str(), [=](benchmark::State& state) {
    // Two more than kInputs, since a call at index 4095 also reads 4096 and 4097; these repeat the
    // first two numbers.
    std::array<decltype(create(0)), kInputs + 2> inputs;
    for (std::size_t i = 0; i < inputs.size(); ++i) inputs[i] = create(kNumbers[i % kInputs]);
    for (auto _ : state) {
      for (std::size_t i = 0; i < kCalls; ++i) {
        const auto* input = &inputs[i % kInputs];
        benchmark::DoNotOptimize(work(input[0], input[1], input[2]));
      }
    }
  })->Unit(benchmark::kMillisecond);
}

// The peer has no rotations of its own, so they are put together from its functions.
struct PeerRotation {
  Fix16 x, y, z, w;
};

PeerRotation PeerEuler(Fix16 x, Fix16 y, Fix16 z) {
  // The int16_t cast matters: Fix16 takes an int16_t as a whole number, but a fix16_t as raw bits,
  // where 2 would mean 2/65536.
  const auto half = [](Fix16 degrees) { return Fix16(fix16_deg_to_rad(degrees)) / Fix16(static_cast<int16_t>(2)); };
  const Fix16 hx = half(x), hy = half(y), hz = half(z);
  const Fix16 sx = hx.sin(), cx = hx.cos(), sy = hy.sin(), cy = hy.cos(), sz = hz.sin(), cz = hz.cos();
  // The turn about y joined with the one about x, as (p, q, -u, r). The return line multiplies the
  // z turn in on the right, so z is applied first, then x, then y. With x = 90 and the rest 0 the
  // result is about (0.707, 0, 0, 0.707).
  const Fix16 p = cy * sx, q = sy * cx, r = cy * cx, u = sy * sx;
  return {q * sz + p * cz, q * cz - p * sz, r * sz - u * cz, u * sz + r * cz};
}

// Turns the vector by the matrix that belongs to q, which must have length one. A quarter turn
// about z has z = w = 0.707, so zz and wz are 1 and (1, 0, 0) becomes (0, 1, 0).
std::array<Fix16, 3> PeerTurn(const PeerRotation& q, Fix16 x, Fix16 y, Fix16 z) {
  const Fix16 one(static_cast<int16_t>(1));
  const Fix16 x2 = q.x + q.x, y2 = q.y + q.y, z2 = q.z + q.z;
  const Fix16 xx = q.x * x2, yy = q.y * y2, zz = q.z * z2, xy = q.x * y2, xz = q.x * z2, yz = q.y * z2;
  const Fix16 wx = q.w * x2, wy = q.w * y2, wz = q.w * z2;
  return {(one - yy - zz) * x + (xy - wz) * y + (xz + wy) * z, (xy + wz) * x + (one - xx - zz) * y + (yz - wx) * z,
          (xz - wy) * x + (yz + wx) * y + (one - xx - yy) * z};
}

template <class Ours, class Peer>
void Both(const std::string& name, Ours ours, Peer peer) {
  Compare(
      name, [](std::int32_t raw) { return IFloat{raw}; }, ours);
  Compare(
      name + "/peer", [](std::int32_t raw) { return Fix16(static_cast<fix16_t>(raw)); }, peer);
}

// The value means nothing; the constant exists so that its initializer runs at startup.
const bool kRegistered = [] {
  using F = IFloat;
  using P = Fix16;
  Both(
      "10M fixed-point products", [](F a, F b, F) { return a * b; }, [](P a, P b, P) { return a * b; });
  Both(
      "10M fixed-point quotients", [](F a, F b, F) { return a / b; }, [](P a, P b, P) { return a / b; });
  Both(
      "10M fixed-point sines", [](F a, F, F) { return F::Sin(a); }, [](P a, P, P) { return a.sin(); });
  Both(
      "10M fixed-point roots", [](F a, F, F) { return F::Sqrt(a); }, [](P a, P, P) { return a.sqrt(); });
  Both(
      "10M fixed-point Euler angles", [](F a, F b, F c) { return IQuaternion::Euler(a, b, c); }, PeerEuler);
  const IQuaternion turn = IQuaternion::Euler(F::i30, F::i45, F::i80);
  const auto part = [](F f) { return P(static_cast<fix16_t>(f.Value)); };
  // Takes over the raw parts of our rotation, so both sides turn by the very same quaternion, made
  // outside the timed loop.
  const PeerRotation peerTurn{part(turn.X), part(turn.Y), part(turn.Z), part(turn.W)};
  Both(
      "10M fixed-point rotations",
      [=](F a, F b, F c) {
        return turn * IVector3{a, b, c};
      },
      [=](P a, P b, P c) { return PeerTurn(peerTurn, a, b, c); });
  return true;
}();

}  // namespace
