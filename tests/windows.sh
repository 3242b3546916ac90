#!/usr/bin/env bash
# The folder that a player gets on Windows, under Wine: a new player restores the window, plays to the first move, closes it,
# and finds all as it was. It needs wine and wine64 of Debian 12.
source "$(dirname "$0")/screen.sh"
source "$root/tests/first-move.sh"
# Windows' English code page lacks the letters of both folders.
folder=$root/artifacts/windows/Игры
export LC_ALL=C.UTF-8 SPARK_VALE_HOME=$scratch/Долина
in_wine() { echo "Z:${1//\//\\}"; }

# Wine 8 cannot map libraries out of the program's file, so they are packed into it; and it hangs when .NET collects garbage.
dotnet publish "$root/src/Desktop" -c Release -r win-x64 -o "$folder" -p:EnableCompressionInSingleFile=true
export WINEPREFIX=$scratch/wine WINEDEBUG=-all DOTNET_GCgen0size=80000000 DOTNET_EnableWriteXorExecute=0 DOTNET_TieredCompilation=0
settings=$SPARK_VALE_HOME/prefs-defaults.txt
SPARK_VALE_HOME=$(in_wine "$SPARK_VALE_HOME")
trap 'wineserver -k || true; clean_up' EXIT
WINEDLLOVERRIDES="mscoree,mshtml=" wineboot -i 2>/dev/null

# On a desktop of Wine's own, whose windows have the bars and ways of Windows.
open() {
    wine explorer "/desktop=vale,1280x720" "$(in_wine "$folder")\\SparkVale.exe" &
    game=$!
    await "the window opens" find_window
}
find_window() { window=$(xdotool search --name '^Spark Vale$' | head -n 1) && [ -n "$window" ]; }
measure() { read -r X Y WIDTH HEIGHT < <(xwininfo -id "$window" | awk '/Absolute|Width|Height/ { printf "%s ", $NF } END { print "" }'); }
type_key() { xdotool windowfocus "$window" key "$1"; }

# A busy machine answers late: done again too soon, a key would undo itself.
act() { [[ ${acted:-} = "$what" && $SECONDS -lt $again ]] || { acted=$what again=$((SECONDS + 20)) && "$@"; } && false; }

is_restored() { measure && ((WIDTH < 1200)) || act xdotool mousemove 640 9 click --repeat 2 --delay 50 1; }
has_bar_in_reach() { measure && ((X >= 0 && Y >= 0 && X + WIDTH <= 1280 && Y + HEIGHT <= 720)); }
fills_screen() { measure && ((WIDTH == 1280 && HEIGHT == 720)) || act type_key F11; }
is_window() { measure && ((WIDTH < 1200)) || act type_key F11; }
closes() { has_ended "$game" || { measure && click $((X + WIDTH - 12)) $((Y + 12)) && sleep 2 && false; }; }

open
await "a double click on the title bar restores the window" is_restored
await "the whole window is in reach" has_bar_in_reach
await "F11 fills the screen" fills_screen
play_to_first_move
picture windows
await "F11 brings the window back" is_window
await "the window closes, after a question" closes

open
await "the window is as it was" has_bar_in_reach
await "F11 fills the screen" fills_screen
await "the play key is there at once, so the save was found" shows_ribbon
await "F11 brings the window back" is_window

# When the player logs out, Windows ends the program without a word.
measure
left=$X
drag() { xdotool mousemove $((X + 200)) $((Y + 12)) mousedown 1 sleep 0.3 mousemove $((X + 240)) $((Y + 42)) sleep 0.3 mouseup 1; }
is_dragged() { measure && ((X != left)) || act drag; }
await "the window is dragged" is_dragged
touch dragged
await "its new place is kept" test "$settings" -nt dragged
measure
place="$X $Y $WIDTH $HEIGHT"
stands_there() { measure && [ "$X $Y $WIDTH $HEIGHT" = "$place" ]; }
wineserver -k
await "Wine ends" has_ended "$game"
open
await "the window stands where it was dragged" stands_there
wineserver -k
await "Wine ends" has_ended "$game"

mv "$folder/SDL3.dll" "$folder/notices" # a library in the working directory would be found
open
is_box() { measure && ((HEIGHT < 300)); }
await "a box says that a file is missing" is_box
picture windows-box
closes_box() { has_ended "$game" || act type_key Return; }
await "the box closes" closes_box
mv "$folder/notices/SDL3.dll" "$folder"
