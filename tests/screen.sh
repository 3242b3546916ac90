# Shared by the scripts that run the real game: a virtual screen, a player's folder, and ways to wait and look.
# The game is the build's, or the program that PROGRAM names. Pictures stay in artifacts/, to be looked at.
set -euo pipefail
root=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd)
program=${PROGRAM:-$root/src/Desktop/bin/Release/net10.0/SparkVale}
scratch=$(mktemp -d)
mkdir -p "$root/artifacts"
cd "$scratch" # the game must not need its own folder as the working one
export SPARK_VALE_HOME=$scratch/home SDL_AUDIO_DRIVER=dummy LANG=C.UTF-8 XDG_RUNTIME_DIR=$scratch DBUS_SESSION_BUS_ADDRESS=disabled:

# Each job is waited for by its number: a bare wait would also wait for the screen, for ever.
clean_up() {
    for job in $(jobs -p); do { kill -9 "$job" && wait "$job"; } 2>/dev/null || true; done
    kill "$screen" || true
    rm -rf "$scratch" || true
}
trap clean_up EXIT

exec 3< <(exec Xvfb -displayfd 1 -noreset -screen 0 "${SCREEN:-1280x720}x24" 2>/dev/null)
screen=$!
read -r number <&3
export DISPLAY=:$number

# No tool may hang the script: some wait for a window that has gone meanwhile.
xdotool() { timeout 30 xdotool "$@"; }
import() { timeout 30 import "$@"; }
picture() { import -window root "$root/artifacts/$1.png" || true; }

# shows X Y PATTERN: the pixel's colour, as RRGGBB.
shows() { [[ $(import -window root -crop "1x1+$1+$2" -depth 8 -format '%[hex:p{0,0}]' info:) == $3* ]]; }

# await WHAT COMMAND...: until the command succeeds, for so many seconds as PATIENCE says, or two minutes.
await() {
    local what=$1 end=$((SECONDS + ${PATIENCE:-120}))
    shift
    until "$@" >/dev/null 2>&1; do
        if ((SECONDS > end)); then
            picture failed
            echo "Never came true: $what. See artifacts/failed.png" >&2
            exit 1
        fi
        sleep 0.1
    done
}

manage_windows() {
    openbox >/dev/null 2>&1 &
    await "the window manager runs" wmctrl -m
}

has_ended() { ! kill -0 "$1"; }

start() {
    env "$@" "$program" &
    game=$!
}

# As when the player logs out. The game has to end with code 0.
stop() {
    kill "$game"
    await "the game ends" has_ended "$game"
    wait "$game"
}
