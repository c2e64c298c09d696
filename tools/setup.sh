# Read by ./run, ./test and ./bench: installs what is missing on Debian and builds.

# Debian 12 has clang 16 beside an older one; what later ones call clang is newer.
clang=
! grep -qx 'VERSION_ID="12"' /etc/os-release || clang=-16

packages=(
  clang$clang lld$clang llvm$clang libclang-rt$clang-dev cmake ninja-build ccache pkg-config
  libgtest-dev libgmock-dev libbenchmark-dev
  libsdl2-dev libdecor-0-plugin-1-cairo libepoxy-dev libegl-dev libgles-dev libegl1 libgl1-mesa-dri libglm-dev
  libfreetype-dev libpng-dev libjpeg-dev fonts-ipaexfont fonts-vlgothic
  libcurl4-openssl-dev ca-certificates libsimdjson-dev libmsgpack-cxx-dev
  zlib1g-dev libzip-dev libssl-dev libicu-dev libvorbis-dev libtheora-dev
  librsvg2-dev fonts-dejavu-core python3 libnotify-bin
)
[ -z "$clang" ] || packages+=(clang-format-16) # other versions break lines elsewhere

install_missing() {
  local missing=()
  for package in "${packages[@]}"; do
    dpkg-query -W -f='${Status}' "$package" 2>/dev/null | grep -q '^install ok installed' || missing+=("$package")
  done
  [ ${#missing[@]} -gt 0 ] || return 0
  local root=()
  [ "$(id -u)" = 0 ] || root=(sudo)
  if [ ${#root[@]} -gt 0 ] && ! command -v sudo >/dev/null; then
    echo "As root: apt-get install --no-install-recommends ${missing[*]}" >&2
    exit 1
  fi
  echo "Installing ${missing[*]}"
  "${root[@]}" apt-get update -qq
  "${root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${missing[@]}" >/dev/null
}

# end_as_foreign FILE FOLDER: after a start as root, say, the file there can't be used.
end_as_foreign() {
  echo "$1 belongs to $(stat -c %U "$1"). To take all there back: sudo chown -R $(id -un) ${2@Q}" >&2
  exit 1
}

# build KIND FOLDER [TARGET...]
build() {
  local kind=$1 folder=$2
  shift 2
  # CMake's files hold the project's place: after a move they are made anew, and the compiler's cache has the rest.
  [ ! -e "$folder/CMakeCache.txt" ] ||
    [ "$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "$folder/CMakeCache.txt")" -ef . ] || rm -rf "$folder"
  if [ ! -f "$folder/build.ninja" ]; then
    cmake -G Ninja -DCMAKE_CXX_COMPILER=clang++$clang -DKIND="$kind" -DBATCHES="${BATCHES-1}" -S . -B "$folder" >/dev/null
  fi
  # Each compiler takes up to 0.9 GB: no more at once than the free memory holds, or a container's share of it.
  local jobs
  jobs=$(awk -v most=$(($(nproc) + 2)) -v limit="$(cat /sys/fs/cgroup/memory.max 2>/dev/null)" '
    /^MemAvailable/ { kb = limit + 0 > 0 && limit / 1024 < $2 ? limit / 1024 : $2; n = int(kb / 900000); print n < 1 ? 1 : n < most ? n : most }' /proc/meminfo)
  # Ninja's progress only where somebody watches; elsewhere what went wrong.
  if [ -t 1 ]; then
    ninja -j "$jobs" -C "$folder" "$@"
  else
    ninja -j "$jobs" -C "$folder" --quiet "$@" | { grep -vE '^(-- |ninja: no work)' || true; }
  fi
}

foreign=$(find build ! -type l ! -uid "$(id -u)" ! -writable -print -quit 2>/dev/null || true)
[ -z "$foreign" ] || end_as_foreign "$foreign" "$PWD/build"
