# Finds out which native libraries are missing and installs them where that's possible. Read by play, test and .ci/run.
missing=

need() { # library, package
  [ "$(uname)" = Linux ] || return 0
  { ldconfig -p 2>/dev/null || /sbin/ldconfig -p; } | grep -q "$1" || missing="$missing $2"
}

need_file() { # patterns, package
  [ "$(uname)" = Linux ] || return 0
  for file in $1; do [ -e "$file" ] && return 0; done
  missing="$missing $2"
}

need_program() { # program, package
  command -v "$1" >/dev/null || missing="$missing $2"
}

install_needed() {
  command -v dotnet >/dev/null || { echo "Please install the .NET 10 SDK first."; return 1; }
  [ -n "$missing" ] || return 0
  if command -v apt-get >/dev/null; then
    root=
    [ "$(id -u)" = 0 ] || { command -v sudo >/dev/null && sudo -n true 2>/dev/null && root=sudo; }
    if [ "$(id -u)" = 0 ] || [ -n "$root" ]; then
      echo "Installing$missing"
      $root apt-get update -qq && $root apt-get install -y -qq --no-install-recommends $missing >/dev/null && return 0
    fi
  fi
  echo "Please install first:$missing"
  return 1
}

# A program is built anew when one of its files has changed. $folders names where they lie; the list of them is as old as the build.
files() { find $folders ./*.props \( -name bin -o -name obj \) -prune -o -type f "$@" -print; }
has_changed() { ! files | cmp -s - "$1" || [ -n "$(files -newer "$1")" ]; } # list
