# System packages and functions that the commands in the root folder share.

export DOTNET_NOLOGO=1 DOTNET_CLI_TELEMETRY_OPTOUT=1
# Build servers would outlive a CI run and keep its output open.
if [ -n "${CI:-}" ]; then export MSBUILDDISABLENODEREUSE=1 UseSharedCompilation=false; fi

# Debian packages for the window, graphics, fonts and sound.
to_play='libgl1 libegl1 libgl1-mesa-dri libx11-6 libxext6 libxcursor1 libxi6 libxrandr2 libxss1 libxkbcommon0 libpulse0 fontconfig fonts-inter'
# Tests also need a virtual screen, simulated input, and fonts for players' names.
to_check="$to_play fonts-noto-cjk xvfb xauth xdotool evilwm xfonts-base"

# need PACKAGE...: installs missing packages if that needs no password, otherwise prints how to install them. Fails if some are still missing.
# Exits if the SDK is missing.
need() {
    if ! dotnet --version > /dev/null 2>&1; then
        printf 'Missing: the .NET 10 SDK. Get it from https://dotnet.microsoft.com/download/dotnet/10.0\nInstalled so far:\n' >&2
        { dotnet --list-sdks 2> /dev/null || echo none; } >&2
        exit 1
    fi
    [ "$(uname)" = Linux ] || return 0
    if ! command -v dpkg-query > /dev/null; then
        # ldconfig isn't in every user's path.
        local libraries; libraries=$(PATH=$PATH:/usr/sbin:/sbin ldconfig -p 2> /dev/null)
        [[ $libraries = *libGL.so.1* && $libraries = *libX11.so.6* ]] && return 0
        echo "Missing: OpenGL and X11 libraries. Install them with your package manager. Their names on Debian: $*" >&2
        return 1
    fi

    local missing='' package
    for package in "$@"; do
        [ "$(dpkg-query -W -f='${db:Status-Status}' "$package" 2> /dev/null)" = installed ] || missing="$missing $package"
    done
    [ -n "$missing" ] || return 0

    local root=''
    if [ "$(id -u)" != 0 ]; then
        root='sudo -n'
        if ! $root true 2> /dev/null; then
            echo "Missing:$missing. Install with: sudo apt-get install$missing" >&2
            return 1
        fi
    fi
    echo "Installing$missing"
    local log; log=$(mktemp)
    if { $root apt-get update && $root env DEBIAN_FRONTEND=noninteractive apt-get install -y --no-install-recommends $missing; } < /dev/null > "$log" 2>&1; then
        rm -f "$log"
    else
        tail -n 5 "$log" >&2
        rm -f "$log"
        echo "Couldn't install$missing" >&2
        return 1
    fi
}

# build PROJECT...: only prints errors.
build() {
    local log try; log=$(mktemp)
    for try in 1 2; do
        if dotnet build "$@" -c Release -v q --nologo -clp:ErrorsOnly > "$log" 2>&1; then rm -f "$log"; return 0; fi
        if grep -q 'error' "$log"; then grep 'error' "$log" | sort -u | head -n 20 >&2; break; fi
        # This wasn't a compile error, so try again.
        echo 'The build stopped without a compile error:' >&2
        tail -n 20 "$log" >&2
    done
    rm -f "$log"
    [ -z "$(find .build ! -writable -print -quit 2> /dev/null)" ] ||
        echo "Some files in .build belong to another user, for example after a start with sudo. To fix this: sudo chown -R $(id -un) '$PWD/.build'" >&2
    return 1
}

# show COMMAND...: replaces this shell with the command, on a virtual screen if there is no display.
# Without -noreset, a virtual screen restarts when its last window closes, and refuses new windows meanwhile.
show() {
    if [ -z "${DISPLAY:-}${WAYLAND_DISPLAY:-}" ] && command -v xvfb-run > /dev/null; then
        exec xvfb-run -a -s '-screen 0 1920x1080x24 -noreset' "$@"
    fi
    exec "$@"
}
