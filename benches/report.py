#!/usr/bin/env python3
"""Runs all benchmark programs and prints one table: figure, baseline or peer of the same run, ratio.

A benchmark named "X/peer" is the baseline of the benchmark "X".
"""
import json
import pathlib
import subprocess
import sys


def run(program, pattern):
    command = [str(program), "--benchmark_format=json", f"--benchmark_filter={pattern}", "--benchmark_min_time=0.2"]
    result = subprocess.run(command, capture_output=True, text=True)
    if result.returncode != 0:
        sys.exit(f"{program.name} failed:\n{result.stderr}")
    return json.loads(result.stdout)["benchmarks"] if result.stdout.strip() else []


def plain(name):
    """Without the settings that the library writes behind a name."""
    parts = name.split("/")
    return "/".join([parts[0]] + ["peer"] * ("peer" in parts))


def duration(nanoseconds):
    for unit, size in (("s", 1e9), ("ms", 1e6), ("us", 1e3)):
        if nanoseconds >= size:
            return f"{nanoseconds / size:.2f} {unit}"
    return f"{nanoseconds:.2f} ns"


def in_memory(row):
    peer = f", peer {row['peer_MB']:.1f} MB" if "peer_MB" in row else ""
    return f"{row['MB']:.1f} MB{peer}"


def drawn(row):
    triangles = f" of {row['triangles'] / 1000:.0f}k triangles" if "triangles" in row else ""
    return f"{row['calls']:.0f} drawing steps{triangles}"


def main():
    folder, pattern = pathlib.Path(sys.argv[1]), (sys.argv[2] if len(sys.argv) > 2 else ".")
    scale = {"ns": 1, "us": 1e3, "ms": 1e6, "s": 1e9}
    print(f"{'benchmark':<58}{'time':>12}{'peer':>12}{'ratio':>8}")
    for program in sorted(path for path in folder.iterdir() if path.is_file()):
        rows = run(program, pattern)
        times = {plain(row["name"]): row["real_time"] * scale[row["time_unit"]] for row in rows}
        memory = {plain(row["name"]): in_memory(row) for row in rows if "MB" in row}
        calls = {plain(row["name"]): drawn(row) for row in rows if "calls" in row}
        for name, time in times.items():
            if name.endswith("/peer"):
                continue
            peer = times.get(name + "/peer")
            notes = memory.get(name, "")
            if name in calls:
                notes = f"{calls[name]}, peer {calls.get(name + '/peer', '-')}"
            columns = (duration(peer), f"{time / peer:.2f}") if peer else ("-", "-")
            print(f"{name:<58}{duration(time):>12}{columns[0]:>12}{columns[1]:>8}  {notes}".rstrip(), flush=True)


if __name__ == "__main__":
    main()
