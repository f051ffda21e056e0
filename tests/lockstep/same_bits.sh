#!/usr/bin/env bash
# Builds the golden tables with every compiler at hand, with and without optimisation, and runs
# them: two devices whose clients were built differently must still play the same game.
# The library of the engine's core is given: nothing in it decides a game.
set -eu
core=$(realpath "$1")
cd "$(dirname "$0")/../.."
folder=$(mktemp -d)
trap 'rm -rf "$folder"' EXIT

check() {
  local program="$folder/$1$2"
  "$1" "$2" -std=c++20 -ffp-contract=off -Isrc -I. -o "$program" tests/lockstep/golden*_test.cpp \
    src/fixed/*.cpp src/lockstep/*.cpp "$core" -licuuc -lgtest -lgtest_main &&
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
