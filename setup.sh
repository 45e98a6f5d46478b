#!/usr/bin/env bash
# Installs what is missing of packages.txt, where there is apt-get. The other scripts source it.
set -eu
cd "$(dirname "${BASH_SOURCE[0]}")"

missing=$(comm -23 <(sort packages.txt) <(dpkg-query -W -f='${Package} ${db:Status-Status}\n' 2>/dev/null |
  awk '$2 == "installed" {print $1}' | sort -u))
if [ -n "$missing" ] && command -v apt-get >/dev/null; then
  as_root=
  if [ "$(id -u)" != 0 ]; then
    if ! command -v sudo >/dev/null; then
      echo "Please install these packages, or run this as root:" $missing >&2
      exit 1
    fi
    as_root=sudo
  fi
  echo "Installing" $missing
  $as_root apt-get update -qq
  $as_root env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends $missing
fi

# configure FOLDER [OPTIONS]: prepares a build, and says nothing unless that fails.
configure() {
  local log
  log=$(cmake -S . -B "$@" -G Ninja 2>&1) && return
  echo "$log" >&2
  command -v apt-get >/dev/null || echo "Please install what packages.txt lists; your system may have other names for it." >&2
  exit 1
}
