#!/usr/bin/env bash
# Builds the golden table with every compiler at hand, with and without optimisation, and runs
# it: two devices whose clients were built differently must still play the same game.
set -eu
cd "$(dirname "$0")/../.."
folder=$(mktemp -d)
trap 'rm -rf "$folder"' EXIT

check() {
  local program="$folder/$1$2"
  "$1" "$2" -std=c++20 -ffp-contract=off -Isrc -o "$program" tests/lockstep/golden_test.cpp \
    src/lockstep/{exact_math,ifloat,sine_table,ivector3,iquaternion}.cpp -lgtest -lgtest_main &&
    "$program" --gtest_brief=1 || { echo "Other bits, or none, with $1 $2"; return 1; }
}

jobs=()
for compiler in g++ clang++; do
  command -v "$compiler" >/dev/null || continue
  for level in -O0 -O2; do
    check "$compiler" "$level" &
    jobs+=($!)
  done
done
failed=0
for job in "${jobs[@]}"; do wait "$job" || failed=1; done
exit "$failed"
