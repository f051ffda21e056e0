/*
 * Pins the exact results of the fixed-point numbers, vectors and rotations against tables of raw
 * values. A raw value is a count of 1/65536, so 65536 stands for 1 and 98304 for 1.5. Each test
 * walks its rows, wraps the raw integers without converting them, calls the function and compares
 * bits, with no tolerance. The expected columns record what the arithmetic gives, rounding and
 * wrapping included, and not the nearest mathematical value. A change that makes a result more
 * accurate therefore fails here too.
 */
#include <gtest/gtest.h>

#include <cstdint>

#include "fixed/ifloat.h"
#include "fixed/iquaternion.h"
#include "fixed/ivector3.h"

// Awkward raw values and the exact bits that every device must make of them, whatever the
// compiler and its settings. same_bits.sh builds this very file in several ways.
namespace client {
namespace {

// At these two ends sums and differences wrap around, as the rows of TwoNumbers show.
constexpr std::int64_t kMin = INT64_MIN;
constexpr std::int64_t kMax = INT64_MAX;

TEST(Golden, OneNumber) {
  // The first four columns are raw values, but floor and round are whole numbers: 98304 is 1.5,
  // with floor 1 and round 2.
  struct Row {
    std::int64_t value, root, sine, cosine, floor, round;
  };
  // Halves round away from zero: 32768 is 0.5 and gives 1, -32768 gives -1. The functions are
  // coarse, and the rows keep that: the root of 1.5 is 81920, which is 1.25, and the sine of raw
  // -1 is -286 while that of raw 1 is 0.
  constexpr Row kRows[] = {
      {0, 0, 0, 65536, 0, 0},
      {1, 256, 0, 65536, 0, 0},
      {-1, 0, -286, 65535, -1, 0},
      {2, 384, 0, 65536, 0, 0},
      {-2, 0, -286, 65535, -1, 0},
      {655, 6716, 572, 65534, 0, 0},
      {-655, 0, -858, 65530, -1, 0},
      {32767, 49151, 31271, 57594, 0, 0},
      {32768, 49152, 31271, 57594, 0, 1},
      {-32768, 0, -31522, 57457, -1, -1},
      {65535, 65536, 55118, 35453, 0, 1},
      {65536, 65536, 55118, 35453, 1, 1},
      {-65536, 0, -55272, 35212, -1, -1},
      {98304, 81920, 65356, 4857, 1, 2},
      {-98304, 0, -65376, 4572, -2, -2},
      {102944, 84240, 65536, 0, 1, 2},
      {205887, 117008, 286, -65535, 3, 3},
      {-205887, 0, 0, -65536, -4, -3},
      {1048577, 262144, -18613, -62837, 16, 16},
      {-9371648, 0, -65534, 572, -143, -143},
      {9371649, 817152, 65530, 858, 143, 143},
      {2147418112, 12582656, 65530, -858, 32767, 32767},
      {-2147483648, 0, -34486, -55729, -32768, -32768},
      {2147483648, 12582912, 34729, -55578, 32768, 32768},
      {4294967297, 16777216, 56612, -33015, 65536, 65536},
      {-281474976710656, 0, 0, 65536, -1, 0},
      {kMax, 824633720832, -286, 65535, -1, 1},
      {kMin, 0, 0, 65536, -1, -1},
  };
  for (const Row& row : kRows) {
    // Names the row in a failure message, as the checks below are the same lines for each row.
    SCOPED_TRACE(row.value);
    const IFloat f{row.value};
    // The root column of negative rows is a mere filler 0 and isn't compared.
    if (row.value >= 0) {  // roots of negative numbers aren't defined
      EXPECT_EQ(IFloat::Sqrt(f).Value, row.root);
    }
    EXPECT_EQ(IFloat::Sin(f).Value, row.sine);
    EXPECT_EQ(IFloat::Cos(f).Value, row.cosine);
    EXPECT_EQ(IFloat::FloorToInt(f), row.floor);
    EXPECT_EQ(IFloat::RoundToInt(f), row.round);
  }
}

TEST(Golden, TwoNumbers) {
  struct Row {
    std::int64_t a, b, product, quotient, sum, difference;
  };
  // Products round down and quotients towards zero. Raw -98304 * 1 is -1.5 units and becomes -2,
  // while -65536 / 196608 is -21845.33 and becomes -21845. Division by zero gives 2147418112,
  // which is 32767, whatever the sign of the dividend. Results too large for 64 bits wrap: the
  // smallest value minus raw 1 is the largest.
  constexpr Row kRows[] = {
      {1, 1, 0, 65536, 2, 0},
      {-98304, 1, -2, -6442450944, -98303, -98305},
      {-1, 65535, -1, -1, 65534, -65536},
      {65536, 196608, 196608, 21845, 262144, -131072},
      {-65536, 196608, -196608, -21845, 131072, -262144},
      {0, 0, 0, 2147418112, 0, 0},
      {-327680, 0, 0, 2147418112, -327680, -327680},
      {kMin, -1, -140737488355328, 0, kMax, -9223372036854775807},
      {kMin, 1, -140737488355328, 0, -9223372036854775807, kMax},
      {kMax, kMax, 0, 0, -2, 0},
      {kMin, kMin, 0, 0, 0, 0},
      {3037000500, 3037000500, -140737488353109, 65536, 6074001000, 0},
      {2147483648, 65536, 2147483648, 2147483648, 2147549184, 2147418112},
      {140737488355328, 3, 6442450944, -3074457345618258602, 140737488355331, 140737488355325},
      {-655, 1311, -14, -32743, 656, -1966},
      {2675342405, 1820923, 74334602632, 96287014, 2677163328, 2673521482},
      {-243281036, -3324351, 12340569386, 4796023, -246605387, -239956685},
      {-21900465605, -2295024, 766938692850, 625382965, -21902760629, -21898170581},
      {61726382463, -57499, -54156574482, -70354270528, 61726324964, 61726439962},
      {-67648609447, -558182, 576175477880, 7942605223, -67649167629, -67648051265},
  };
  for (const Row& row : kRows) {
    SCOPED_TRACE(testing::Message() << row.a << ", " << row.b);
    const IFloat a{row.a}, b{row.b};
    EXPECT_EQ((a * b).Value, row.product);
    EXPECT_EQ((a / b).Value, row.quotient);
    EXPECT_EQ((a + b).Value, row.sum);
    EXPECT_EQ((a - b).Value, row.difference);
  }
}

TEST(Golden, SinglePrecision) {
  struct Row {
    std::int64_t a, b, arcSine, arcCosine, tangent, arcTangent, power;
  };
  // Row one is 0.5 and 1: the arc sine 34315 is 0.5236 radians. Arguments beyond 1, such as 131072
  // for 2, give 0 for both arc functions. Powers cover a negative base, (-2)^3 = -524288 or -8,
  // and zero to the power -1, which gives the largest value.
  constexpr Row kRows[] = {
      {32768, 65536, 34315, 68629, 35802, 30386, 32768}, {-65536, 1, -102944, 205887, -102066, -102943, 0},
      {65535, -3, 102582, 362, 102063, 102947, 65536},   {60000, -60000, 75813, 27131, 85272, 154416, 71051},
      {12345, 678901, 12419, 90525, 12493, 1192, 0},     {0, -65536, 0, 102944, 0, 205887, kMax},
      {131072, 32768, 0, 0, -143199, 86889, 92682},      {196608, 163840, 0, 0, -9342, 57413, 1021605},
      {65537, 655360, 0, 0, 102070, 6532, 65546},        {-131072, 196608, 0, 0, 143199, -38535, -524288},
  };
  for (const Row& row : kRows) {
    SCOPED_TRACE(testing::Message() << row.a << ", " << row.b);
    const IFloat a{row.a}, b{row.b};
    EXPECT_EQ(IFloat::Asin(a).Value, row.arcSine);
    EXPECT_EQ(IFloat::Acos(a).Value, row.arcCosine);
    EXPECT_EQ(IFloat::Tan(a).Value, row.tangent);
    // The first argument is the y side: 0 and -1 give 205887, which is pi.
    EXPECT_EQ(IFloat::Atan2(a, b).Value, row.arcTangent);
    EXPECT_EQ(IFloat::Pow(a, b).Value, row.power);
  }
}

// Plain integers keep the tables constexpr and readable. Get puts each one into a fixed-point
// number as it is, so 65536 becomes 1 and not 65536.
struct RawVector {
  std::int64_t x, y, z;
  IVector3 Get() const { return {{x}, {y}, {z}}; }
};

struct RawRotation {
  std::int64_t x, y, z, w;
  IQuaternion Get() const { return {{x}, {y}, {z}, {w}}; }
};

void ExpectBits(const IQuaternion& actual, const RawRotation& expected) {
  // EXPECT_TRUE by itself would only report false, so the four raw parts are printed, ready to
  // compare with the table.
  EXPECT_TRUE(IQuaternion::EqualWeak(actual, expected.Get()))
      << actual.X.Value << ", " << actual.Y.Value << ", " << actual.Z.Value << ", " << actual.W.Value;
}

void ExpectBits(const IVector3& actual, const RawVector& expected) {
  EXPECT_EQ(actual, expected.Get()) << actual.X.Value << ", " << actual.Y.Value << ", " << actual.Z.Value;
}

TEST(Golden, Euler) {
  struct Row {
    RawVector angles;
    RawRotation rotation;
    RawVector turned, anglesBack;
  };
  // Angles are in degrees: 5898240 is 90 * 65536. A quarter turn about y gives 46341, the sine of
  // 45 degrees, in y and w. Angles needn't come back as they went in: -90 returns as 17694760,
  // about 270, and three half turns make no rotation at all and return as zeros.
  constexpr Row kRows[] = {
      {{0, 0, 0}, {0, 0, 0, 65536}, {65536, -131072, 200001}, {0, 0, 0}},
      {{0, 5898240, 0}, {0, 46341, 0, 46341}, {200001, -131072, -65536}, {0, 5898256, 0}},
      {{5898240, 0, 0}, {46341, 0, 0, 46341}, {65536, -200001, -131072}, {5898199, 0, 0}},
      {{-5898240, 2162688, 458752}, {-43745, 15803, 15895, 43346}, {133486, 201063, 56802}, {17694760, 2603454, 0}},
      {{1966080, 2949120, 3932160},
       {25682, 13144, 23620, 53892},
       {222793, -107605, 15958},
       {1965703, 2948784, 3931636}},
      {{786432, 23527424, -17760256},
       {4509, -5186, 45521, 46644},
       {129083, 19150, 210826},
       {786327, 23527356, 5799822}},
      {{11796480, 11796480, 11796480}, {0, 0, 0, 65536}, {65536, -131072, 200001}, {0, 0, 0}},
      {{65536, 131072, 196608}, {599, 1128, 1707, 65502}, {79167, -130920, 195121}, {65202, 130978, 196753}},
  };
  for (const Row& row : kRows) {
    SCOPED_TRACE(row.angles.Get().ToString());
    const IQuaternion rotation = IQuaternion::Euler(row.angles.Get());
    ExpectBits(rotation, row.rotation);
    // The same vector, about (1, -2, 3.05), is turned in each row. A quarter turn about y moves
    // its z into x and its x, negated, into z.
    ExpectBits(rotation * RawVector{65536, -131072, 200001}.Get(), row.turned);
    ExpectBits(rotation.ToEulerAngles(), row.anglesBack);
  }
}

TEST(Golden, Directions) {
  struct Row {
    RawVector direction, unit;
    RawRotation look;
  };
  // Normalizing is approximate: (1, 1, 1) gives 37449 a side, 0.571 where 0.577 would be exact.
  // The zero vector stays zero, and raw (1, 0, 0) stays as it is. Looking along x gives 43690 and
  // 49152, not the 46341 twice that Euler makes of the same quarter turn, so the two ways aren't
  // interchangeable bit for bit.
  constexpr Row kRows[] = {
      {{0, 0, 65536}, {0, 0, 65536}, {0, 0, 0, 65536}},
      {{0, 0, -65536}, {0, 0, -65536}, {0, 65536, 0, 0}},
      {{65536, 0, 0}, {65536, 0, 0}, {0, 43690, 0, 49152}},
      {{-65536, 0, 0}, {-65536, 0, 0}, {0, -43690, 0, 49152}},
      {{0, 65536, 0}, {0, 65536, 0}, {32768, 0, 0, -32768}},
      {{0, -65536, 0}, {0, -65536, 0}, {32768, 0, 0, 32768}},
      {{0, 0, 0}, {0, 0, 0}, {32768, 0, 0, 0}},
      {{1, 0, 0}, {1, 0, 0}, {0, 0, 0, 32768}},
      {{65536, 65536, 65536}, {37449, 37449, 37449}, {-17961, 23467, 7341, 57777}},
      {{-200000, 31337, -77}, {-62642, 9815, -24}, {-3322, -43366, -3319, 48400}},
      {{500, -400, -90000}, {346, -277, -62369}, {0, 64724, -140, 179}},
      {{-6553600, 1, 6553600}, {-46111, 0, 46111}, {0, -24967, 0, 60667}},
  };
  for (const Row& row : kRows) {
    SCOPED_TRACE(row.direction.Get().ToString());
    // Not const, because it changes during the checks below.
    IVector3 direction = row.direction.Get();
    ExpectBits(direction.Normalized(), row.unit);
    ExpectBits(IQuaternion::LookRotation(direction), row.look);
    // By now direction itself holds the unit vector, though it began as the row's raw direction.
    // Callers that need the original length have to keep a copy.
    ExpectBits(direction, row.unit);
  }
}

}  // namespace
}  // namespace client
