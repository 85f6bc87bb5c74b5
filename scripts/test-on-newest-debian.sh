#!/usr/bin/env bash
# Runs the tests of the engine, and the server's of films and sound, on the newest stable Debian: its ffmpeg and drivers do some things
# otherwise than older ones. Needs root, and what ./test has built.
set -euo pipefail
cd "$(dirname "$0")/.."
export project=$PWD root=$PWD/artifacts/newest-debian
export tests='Engine.Tests|Converter|Metadata|Publishing|Upload'

if [[ ! -e $root/ready ]]; then
  echo 'fetching the newest Debian; that takes some minutes'
  export DEBIAN_FRONTEND=noninteractive
  apt-get update -qq || true
  command -v debootstrap >/dev/null || apt-get install -y -qq debootstrap >/dev/null
  mirror=$(apt-get indextargets --format '$(REPO_URI)' 'Created-By: Packages' 'Origin: Debian' 'Label: Debian' | sed 1q)
  rm -rf "$root"
  mkdir -p "$root"
  debootstrap --variant=minbase --include=ca-certificates,libicu-dev stable "$root" "$mirror" >"$root.log" ||
    { tail -n 5 "$root.log"; exit 1; }
  echo 'APT::Install-Recommends "false";' >"$root/etc/apt/apt.conf.d/only-what-is-needed"
  touch "$root/ready"
fi

# What is mounted in a name space of its own ends with the command.
exec unshare --mount --propagation private bash -euc '
  sdk=$(dirname "$(readlink -f "$(command -v dotnet)")")
  mount --rbind /dev "$root/dev"
  mount --rbind /sys "$root/sys"
  mount -t proc proc "$root/proc"
  for folder in "$sdk" "$project"; do
    mkdir -p "$root$folder"
    mount --bind "$folder" "$root$folder"
  done
  cp -L /etc/resolv.conf /etc/hosts "$root/etc/"
  ln -sfn "$sdk/dotnet" "$root/usr/bin/dotnet"
  export HOME=/root # the one outside need not be there
  exec chroot "$root" bash -c "
    cd \"\$project\"
    source scripts/prepare.sh
    packages=(pulseaudio) # for the tests of sound; on a desktop it could take the place of another server
    install_packages
    ffmpeg -version | sed 1q
    scripts/run-tests.sh artifacts/bin/{Engine,LocalServer}.Tests/release/*.Tests.dll --filter \"\$tests\""'
