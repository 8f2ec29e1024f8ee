# Read by ./play and ./test: installs what a fresh Debian or Ubuntu machine lacks.

# Invariant: dotnet needs no ICU then, and speaks English in every language, which ./test reads.
export DOTNET_NOLOGO=1 DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_SYSTEM_GLOBALIZATION_INVARIANT=1

has_library() { [[ $libraries == *"$1"* ]]; }
has_file() { compgen -G "$1" >/dev/null; }

missing_packages() {
  local libraries
  libraries=$(PATH="$PATH:/sbin:/usr/sbin" ldconfig -p) || true
  has_library libfontconfig.so.1 || echo libfontconfig1
  has_library libGL.so.1 || echo libgl1
  has_library libEGL.so.1 || echo libegl1
  has_library libEGL_mesa.so.0 || echo libegl-mesa0
  has_file '/usr/lib/*/dri/swrast_dri.so' || has_file '/usr/lib/*/libgallium*.so' || echo libgl1-mesa-dri
  has_file '/usr/share/fonts/*/noto/NotoS*CJK*' || echo fonts-noto-cjk
  if [ -n "${DISPLAY:-}" ]; then
    has_library libXext.so.6 || echo libxext6
    has_library libXcursor.so.1 || echo libxcursor1
    has_library libXi.so.6 || echo libxi6
    has_library libXrandr.so.2 || echo libxrandr2
    has_library libpulse.so.0 || has_library libasound.so.2 || echo libpulse0
  fi
}

# Takes a command that needs none of the packages, to be run while they are installed.
prepare() {
  if ! command -v dotnet >/dev/null; then
    echo "The .NET 10 SDK is needed, and 'dotnet' is not on the PATH." >&2
    exit 2
  fi
  command -v apt-get >/dev/null || return 0

  local packages as_root=()
  mapfile -t packages < <(missing_packages)
  [ ${#packages[@]} -gt 0 ] || return 0

  echo "Installing ${packages[*]}" >&2
  local beside=
  if [ $# -gt 0 ]; then
    # In a process group of its own, so that whatever ends this script can end all of the build.
    set -m
    "$@" </dev/null >/dev/null 2>&1 &
    beside=$!
    set +m
    trap "kill -- -$beside 2>/dev/null" EXIT
  fi
  if [ "$(id -u)" -ne 0 ]; then
    # Without a terminal nobody could type the password.
    if [ -t 0 ]; then as_root=(sudo); else as_root=(sudo -n); fi
  fi
  # One dead source makes the update fail, though the others may have all packages. Automatic updates hold the lock for minutes.
  if ! "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive sh -c 'apt-get update -qq
    apt-get install -y -q -o DPkg::Lock::Timeout=600 --no-install-recommends "$@"' sh "${packages[@]}" >&2; then
    echo "These packages are missing and could not be installed. As root, run: apt-get update; apt-get install ${packages[*]}" >&2
    exit 2
  fi
  if [ -n "$beside" ]; then
    wait "$beside" || true
    trap - EXIT
  fi
}
