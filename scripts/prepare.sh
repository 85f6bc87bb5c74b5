# Makes a machine ready to build and run Kavomi. Sourced by ./run and ./test, from the project's root.

say() { printf 'kavomi: %s\n' "$*" >&2; }

# NuGet keeps what it has fetched for all projects of a user. Without this package, a build begins with a long fetch.
say_if_fetching() {
  [[ -e ${NUGET_PACKAGES:-~/.nuget/packages}/$1 ]] || say "fetching up to $2 MB of packages first, which can take some minutes"
}

if [[ $'\n'$(dotnet --list-sdks 2>/dev/null) != *$'\n10.'* ]]; then
  say 'install the .NET 10 SDK first (https://dotnet.microsoft.com/download), then run this again.'
  exit 1
fi

export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1 DOTNET_SKIP_WORKLOAD_INTEGRITY_CHECK=true

# What the window, its drawing and the videos need from the system; GNOME leaves the title bar to a library.
packages=(libegl1 libgl1 libgl1-mesa-dri libx11-6 libxext6 libxcursor1 libxi6 libxrandr2 libxkbcommon0 ffmpeg
  'libdecor-0-plugin-1-gtk | libdecor-0-plugin-1-cairo')

# sudo can ask for a password in a terminal only.
can_sudo() {
  command -v sudo >/dev/null || return
  sudo -n true 2>/dev/null && return
  [[ -t 0 ]] || return
  say 'some packages are missing; sudo needs your password to install them'
  sudo -v
}

install_packages() {
  local installed missing='' needed name
  installed=" $(dpkg-query -W -f '${Package}:${db:Status-Status} ' ${packages[*]//|/} 2>/dev/null || true)"
  for needed in "${packages[@]}"; do
    for name in ${needed//|/}; do [[ $installed != *" $name:installed "* ]] || continue 2; done
    missing+="${missing:+, }$needed"
  done
  [[ -n $missing ]] || return 0

  local as_root=()
  if [[ $(id -u) != 0 ]]; then
    if ! can_sudo; then
      local commands="apt-get update; apt-get satisfy '$missing'"
      say "install these packages first: sudo sh -c \"$commands\""
      say "or, if you may not use sudo: su - -c \"$commands\""
      exit 1
    fi
    as_root=(sudo)
  fi
  say "installing $missing"
  # A source that cannot be reached may hold nothing of this.
  "${as_root[@]}" apt-get update -qq || true
  # sudo passes no variables on.
  if ! "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get satisfy -y -qq "$missing" >/dev/null; then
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

if [[ $(ffmpeg -v quiet -h encoder=libx264) != 'Encoder libx264'* ]]; then
  say 'this ffmpeg cannot make videos, since it lacks libx264: install one that has it, then run this again.'
  exit 1
fi
