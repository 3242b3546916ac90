# What a new player does from the first picture to the first move, with the canvas of 1280 x 720 all over the screen.

click() { xdotool mousemove "$1" "$2" click 1; }

# The rose ribbon under the play key: neither clouds nor suitcase have its colour.
shows_ribbon() { shows 1085 660 'C?5'; }
reads_on() { shows_ribbon || { click 640 40 && false; }; }
leaves_town() { click 1150 604 && ! shows_ribbon; }

# The green key under the goals.
shows_key() { shows 540 552 '[4-9]?[B-E]?[4-8]'; }
begins() { click 640 552 && ! shows_key; }

# The left side of the 0 in "20". The box that stands for a missing letter is empty there.
shows_letters() { shows 683 249 '[0-5]?[0-5]?[0-5]'; }

# The lesson darkens all but a red chip and its neighbours. Only after the swap does it light the goals.
teaches() { shows 548 470 '[C-F]?[2-6]' && shows 80 272 '[0-8]'; }
swaps() { shows 80 272 '[EF]?[D-F]' || { xdotool mousemove 640 548 mousedown 1 sleep 0.2 mousemove 640 456 sleep 0.2 mouseup 1 sleep 2 && false; }; }

play_to_first_move() {
    PATIENCE=480 await "the intro leads to the play key" reads_on
    await "the play key takes a click" leaves_town
    await "the level tells its goals" shows_key
    await "its letters can be read" shows_letters
    await "the level begins" begins
    await "the lesson shows the first move" teaches
    await "the first move is made" swaps
}
