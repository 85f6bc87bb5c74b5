# Makes a machine ready to build and run Kavomi. Sourced by ./run and ./test, from the project's root.

say() { printf 'kavomi: %s\n' "$*" >&2; }

if ! command -v dotnet >/dev/null; then
  say 'install the .NET 10 SDK first (https://dotnet.microsoft.com/download), then run this again.'
  exit 1
fi

export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1

# What the window, its drawing and the videos need from the system.
packages=(libegl1 libgl1 libgl1-mesa-dri libx11-6 libxext6 libxcursor1 libxi6 libxrandr2 libxkbcommon0 ffmpeg)

install_packages() {
  local missing=() name
  for name in "${packages[@]}"; do
    dpkg-query -W -f '${Status}' "$name" 2>/dev/null | grep -q 'ok installed' || missing+=("$name")
  done
  ((${#missing[@]})) || return 0

  local as_root=()
  if [[ $(id -u) != 0 ]]; then
    if ! sudo -n true 2>/dev/null; then
      say "install these packages first: sudo apt-get install ${missing[*]}"
      exit 1
    fi
    as_root=(sudo)
  fi
  say "installing ${missing[*]}"
  # A source that cannot be reached may hold nothing of this.
  "${as_root[@]}" apt-get update -qq || true
  # sudo passes no variables on.
  if ! "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq "${missing[@]}" >/dev/null; then
    say 'they could not be installed; see above.'
    exit 1
  fi
}

if command -v dpkg-query >/dev/null; then
  install_packages
elif ! command -v ffmpeg >/dev/null; then
  say 'install ffmpeg and OpenGL drivers with your package manager, then run this again.'
  exit 1
fi
