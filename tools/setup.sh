# Sourced by ./play, ./test and ./bench: installs missing packages, configures and builds.

say() { printf '%s\n' "$*"; }

# install_packages FILE: installs what the list names and this machine lacks.
install_packages() {
  local missing
  missing=$(grep -v '^#' "$1" | while read -r name; do
    [ -z "$name" ] || dpkg-query -W -f='${Status}' "$name" 2>/dev/null | grep -q 'install ok installed' || echo "$name"
  done)
  [ -n "$missing" ] || return 0
  local sudo=""
  [ "$(id -u)" = 0 ] || sudo="sudo"
  say "Installing packages:" $missing
  $sudo apt-get update -qq &&
    $sudo env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends $missing >/dev/null || {
    say "Some packages could not be installed. The list is in $1."
    return 1
  }
}

# build PRESET [TARGET...]: configures once, then builds what changed.
build() {
  local preset=$1
  shift
  [ -f "build/$preset/build.ninja" ] || cmake --preset "$preset" >"/tmp/client-configure.$$" 2>&1 || {
    cat "/tmp/client-configure.$$"
    return 1
  }
  rm -f "/tmp/client-configure.$$"
  say "Building what changed ..."
  NINJA_STATUS="@%f/%t " cmake --build --preset "$preset" ${*:+--target "$@"} | tell_progress
  return "${PIPESTATUS[0]}"
}

# Lets faults through. Of a long build, it tells how far it is: a line every 5 %, none in the first seconds.
tell_progress() {
  local line done all percent told=0 next=$((SECONDS + 5))
  while IFS= read -r line; do
    [[ $line =~ ^@([0-9]+)/([0-9]+)\  ]] || {
      [[ $line = "-- "* || $line = "ninja: no work to do." ]] || say "$line"
      continue
    }
    done=${BASH_REMATCH[1]} all=${BASH_REMATCH[2]} percent=$((100 * BASH_REMATCH[1] / BASH_REMATCH[2]))
    if ((SECONDS >= next && percent >= told + (told ? 5 : 1) && done < all)); then
      say "  $percent % ($done of $all steps)"
      told=$percent next=$((SECONDS + 5))
    fi
  done
}
