# Read by ./run, ./test and ./bench: installs what is missing on Debian 12 and builds.

packages=(
  clang-16 clang-format-16 lld-16 llvm-16 libclang-rt-16-dev cmake ninja-build ccache pkg-config
  libgtest-dev libgmock-dev libbenchmark-dev
  libsdl2-dev libepoxy-dev libegl-dev libgles-dev libegl1 libgl1-mesa-dri libglm-dev
  libfreetype-dev libpng-dev libjpeg62-turbo-dev fonts-ipaexfont fonts-vlgothic
  libcurl4-openssl-dev ca-certificates libsimdjson-dev libmsgpack-cxx-dev
  zlib1g-dev libzip-dev libssl-dev libicu-dev libvorbis-dev libtheora-dev
  librsvg2-dev fonts-dejavu-core python3 libnotify-bin
)

install_missing() {
  local missing=()
  for package in "${packages[@]}"; do
    dpkg-query -W -f='${Status}' "$package" 2>/dev/null | grep -q '^install ok installed' || missing+=("$package")
  done
  [ ${#missing[@]} -gt 0 ] || return 0
  echo "Installing ${missing[*]}"
  local root=()
  [ "$(id -u)" = 0 ] || root=(sudo)
  "${root[@]}" apt-get update -qq
  "${root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${missing[@]}" >/dev/null
}

# build KIND FOLDER [TARGET...]
build() {
  local kind=$1 folder=$2
  shift 2
  # CMake's files hold the project's place: after a move they are made anew, and the compiler's cache has the rest.
  [ "$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "$folder/CMakeCache.txt" 2>/dev/null)" -ef . ] || rm -rf "$folder"
  if [ ! -f "$folder/build.ninja" ]; then
    cmake -G Ninja -DCMAKE_CXX_COMPILER=clang++-16 -DKIND="$kind" -DBATCHES="${BATCHES-1}" -S . -B "$folder" >/dev/null
  fi
  # Ninja's progress only where somebody watches; elsewhere what went wrong.
  if [ -t 1 ]; then
    ninja -C "$folder" "$@"
  else
    ninja -C "$folder" --quiet "$@" | { grep -vE '^(-- |ninja: no work)' || true; }
  fi
}
