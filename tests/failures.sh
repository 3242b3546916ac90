#!/usr/bin/env bash
# Each way in which the game cannot start ends in one sentence, a message box, a log and exit code 1.
source "$(dirname "$0")/screen.sh"
export TMPDIR=$scratch
manage_windows

# No other window is as low as the box.
find_box() { box=$(wmctrl -lG | awk '$6 < 300 { print $1 }') && [ -n "$box" ]; }

# Through the window manager: a key that is still held, or comes late, would close the next box before it is seen.
close_box() { has_ended "$1" || { find_box && wmctrl -ic "$box" && false; }; }

# fails NAME WORDS ARGUMENTS-OF-ENV...
fails() {
    local name=$1 words=$2 code=0
    shift 2
    rm -f "$scratch"/spark-vale-*.log
    env "$@" "$program" 2>said &
    local failing=$!
    if [ "$name" != no-display ]; then
        await "$name shows a box" find_box
        sleep 0.5
        picture "failure-$name"
        await "the box of $name closes" close_box $failing
    fi
    await "$name ends" has_ended $failing
    wait $failing || code=$?
    if [ $code != 1 ] || ! tail -n 1 said | grep -q "$words" || grep -q '^   at ' said || ! grep -qs Failure: "$scratch"/*.log "$SPARK_VALE_HOME/log.txt"; then
        echo "$name ended with code $code, and said: $(cat said)" >&2
        exit 1
    fi
    rm -f "$SPARK_VALE_HOME/log.txt"
}

fails no-display "finds no display" -u DISPLAY -u WAYLAND_DISPLAY
fails old-opengl "needs OpenGL 3.3" MESA_GL_VERSION_OVERRIDE=2.1
fails no-opengl "нужен OpenGL 3.3" SDL_OPENGL_LIBRARY=/nonexistent LANG=ru_RU.UTF-8
touch file
fails folder "cannot use the folder" SPARK_VALE_HOME="$scratch/file"

# Also a player who has never had a folder for data gets the usual one.
mkdir account
start GALLIUM_NOOP=true SPARK_VALE_HOME= HOME="$scratch/account" XDG_DATA_HOME=
export SPARK_VALE_HOME=$scratch/account/.local/share/SparkVale
await "the profile is saved" test -f "$SPARK_VALE_HOME/prefs-gamestate.txt"
fails second-game "already running"
stop

rm "$SPARK_VALE_HOME/prefs-gamestate.txt.backup"
cp "$SPARK_VALE_HOME/prefs-gamestate.txt" profile
exec 4<"$SPARK_VALE_HOME/prefs-gamestate.txt"
flock 4
fails unreadable "left it untouched"
exec 4<&-
cmp profile "$SPARK_VALE_HOME/prefs-gamestate.txt"

cp -rs "$(dirname "$program")" broken
cp --remove-destination "$program" "$program.dll" broken
program=broken/SparkVale
rm broken/motion/motion.json
fails half-unpacked "files of Spark Vale are missing"
echo '{' >broken/motion/motion.json
fails unexpected "unexpected error"
