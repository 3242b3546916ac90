#!/usr/bin/env bash
# The real window under a window manager: icon, title, sizes, keys, and what it remembers.
SCREEN=1920x1080 source "$(dirname "$0")/screen.sh"
export GALLIUM_NOOP=true # nobody looks at the pixels
manage_windows

has_focus() { window=$(xdotool getactivewindow) && [ "$(xdotool getwindowpid "$window")" = "$game" ]; }
open() {
    start "$@"
    await "the window opens" has_focus
    await "the game runs" test -f "$SPARK_VALE_HOME/prefs-gamestate.txt"
}
geometry() { xdotool getwindowgeometry "$window" | awk 'NR > 1 { printf "%s ", $2 }'; }
has() { [[ $(geometry) == *"$1"* ]]; }
property() { xprop -id "$window" "$1" | grep -q "$2"; }
leave_and_return() {
    xdotool windowminimize "$window"
    await "the window is minimised" property WM_STATE Iconic
    wmctrl -ia "$window"
    await "the window is back" property WM_STATE Normal
}
has_icon() { [[ $(xprop -id "$window" -len 64 -f _NET_WM_ICON 32c ' $0x$1' _NET_WM_ICON) == *256x256* ]]; }

open LANG=ru_RU.UTF-8
await "the title is Russian" property _NET_WM_NAME "Долина Искр"
await "there is an icon" has_icon
await "there is a least size" property WM_NORMAL_HINTS "minimum size: 640 by 360"
await "the first size is the canvas" has 1280x720
await "the desktop keeps its effects" eval '! property _NET_WM_BYPASS_COMPOSITOR 1'

# The saver of this screen shows the desktop's colour over all windows.
xsetroot -solid red
xset s noblank s 1
await "the screen may go dark while the game is open" shows 960 540 FF0000
xset s off s reset

# The window manager keeps their order: with the new size, the new place is there too.
xdotool windowmove "$window" 130 90 windowsize "$window" 1000 600
await "the window is resized" has 1000x600
place=$(geometry)
xdotool key alt+Return
await "Alt+Enter fills the screen" has 1920x1080
xdotool keydown F11 sleep 1.5 keyup F11
await "a held F11 acts once" has "$place"
stop

open
await "size and place are remembered" has "$place"
touch mark
wmctrl -i -r "$window" -b add,maximized_vert,maximized_horz
await "the window is maximised" has 1920x
await "that is kept" test "$SPARK_VALE_HOME/prefs-defaults.txt" -nt mark
stop

open
await "it is maximised again" property _NET_WM_STATE MAXIMIZED
wmctrl -i -r "$window" -b remove,maximized_vert,maximized_horz
await "it goes back to its own size" has 1000x600
touch mark
wmctrl -i -r "$window" -e 10,1500,0,-1,-1 # its title bar lies above the screen
await "a place beyond the screen's edge is kept" test "$SPARK_VALE_HOME/prefs-defaults.txt" -nt mark
stop

open
await "all of it is in sight again" has 921,40
stop

# The window manager holds each click back for a moment. The switch for the full screen shows whether it counts once.
rm -r "$SPARK_VALE_HOME"
dotnet "$root/bench/bin/Release/net10.0/Bench.dll" saved-game "$SPARK_VALE_HOME" 12
open
await "the window has its first size" has 1280x720
xdotool windowmove "$window" 0 0
click_window() { xdotool mousemove --window "$window" "$1" "$2" sleep 0.1 click 1; }
fill_screen() { click_window 1231 47 && sleep 1.5 && click_window 848 427 && sleep 1 && has 1920x1080; }
await "the switch in the settings fills the screen" fill_screen
for size in 1280x720 1920x1080 1280x720 1920x1080 1280x720; do
    sleep 1
    if has 1920x1080; then click_window 1272 641; else click_window 848 427; fi
    await "a quick click on the switch counts once" has "$size"
done
kill -STOP "$game"
click_window 848 221 # the switch for the music
click_window 848 427
kill -CONT "$game"
await "a click right after another counts, also when a frame takes long" has 1920x1080
stop

# As long as its folder is missing, this device can't be opened. The log tells the hour of the player's clock.
cp /usr/share/zoneinfo/Etc/UTC zone
open SDL_AUDIO_DRIVER=disk SDL_AUDIO_DISK_OUTPUT_FILE="$scratch/headphones/heard" TZ="$scratch/zone" SPARK_VALE_DEVELOPER=1
sleep 3 # nothing tells that it was tried
mkdir headphones
cp /usr/share/zoneinfo/Asia/Tokyo zone
leave_and_return
await "a sound device that has come meanwhile is heard" test -s headphones/heard
leave_and_return # which it notes in the log
tells_hour() { tail -n 1 "$SPARK_VALE_HOME/log.txt" | grep -q "^$(TZ=Asia/Tokyo date '+%F %H')"; }
await "a new time zone counts at once" tells_hour
stop

rm -r "$SPARK_VALE_HOME"
open SDL_VIDEO_X11_SCALING_FACTOR=1.25
await "a dense screen gets a larger window" has 1600x900
stop
