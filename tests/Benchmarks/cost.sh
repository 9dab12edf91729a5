#!/usr/bin/env bash
# cost.sh FOLDER [ROUNDS]: what the game costs a player's machine, against the build in another checkout (git worktree add FOLDER COMMIT).
# Both are published in the same way and measured in turns, on a virtual 1080p screen with the software renderer.
# Each is played by the benchmarks of its own checkout; PLAYER can name a commit whose benchmarks play the other build instead. A build that
# is older than these benchmarks is played by those of the first commit that had them.
# Needs Xvfb and openbox (xvfb, openbox).
set -euo pipefail
other=$(cd "$1" && pwd)
rounds=${2:-3}
cd "$(dirname "$0")/../.."
player=${PLAYER:-}
if [ -z "$player" ] && [ ! -e "$other/tests/Benchmarks/App/GameCost.cs" ]; then
    player=f73491d1
fi

out=$(mktemp -d)
started=()
finish() {
    [ ${#started[@]} -eq 0 ] || kill "${started[@]}" 2>/dev/null || true
    [ ! -e "$out/player" ] || git worktree remove --force "$out/player"
    rm -rf "$out"
}
trap finish EXIT

publish() {
    (cd "$1" && dotnet publish "$2" -c Release --use-current-runtime --self-contained false -p:PublishReadyToRun=true -o "$3") >"$out/publish.log" \
        || { cat "$out/publish.log"; exit 1; }
}

# publish_both CHECKOUT BENCHMARKS NAME: a game as players get it, and the same files and settings with the benchmarks that play it.
publish_both() {
    publish "$1" src/Game "$out/$3"
    publish "$2" tests/Benchmarks "$out/bench-$3"
    rm -rf "$out/bench-$3/content"
    cp -r "$out/$3/." "$out/bench-$3"
    cp "$out/$3/HoardQuest.Game.runtimeconfig.json" "$out/bench-$3/HoardQuest.Benchmarks.runtimeconfig.json"
}

if [ -n "$player" ]; then
    git worktree add --quiet --detach "$out/player" "$player"
    publish_both "$other" "$out/player" before
else
    publish_both "$other" "$other" before
fi
publish_both . . now

# A screen that nobody else uses, and a window manager, without which no window can be minimised.
exec 3<>"$out/display"
Xvfb -displayfd 3 -screen 0 1920x1080x24 >/dev/null 2>&1 &
started+=($!)
until [ -s "$out/display" ]; do sleep 0.1; done
DISPLAY=:$(head -n 1 "$out/display")
export DISPLAY ALSOFT_DRIVERS=null XDG_DATA_HOME="$out/data"
openbox >/dev/null 2>&1 &
started+=($!)
sleep 1

# Milliseconds from the process' start to the first picture, as the game notes them in its log.
start_game() {
    local log=$XDG_DATA_HOME/HoardQuest/game.log
    rm -rf "$XDG_DATA_HOME"
    "$out/$1/HoardQuest.Game" >"$out/game.out" 2>&1 &
    local game=$!
    until grep -qs 'after [0-9]* ms' "$log"; do
        kill -0 "$game" 2>/dev/null || { echo "The game ended before its first picture:"; cat "$out/game.out"; exit 1; }
        sleep 0.05
    done
    kill "$game"
    wait "$game" || true
    echo "start $(sed -n 's/.*after \([0-9]*\) ms.*/\1/p' "$log")" >>"$out/$1.txt"
}

for build in before now; do
    echo "size $(du -sm "$out/$build" | cut -f 1)" >"$out/$build.txt"
done
for _ in $(seq $((rounds * 3))); do
    start_game before
    start_game now
    echo "start $("$out/bench-now/HoardQuest.Benchmarks" bare-window 2>/dev/null)" >>"$out/bare.txt"
done
for _ in $(seq "$rounds"); do
    for build in before now; do
        "$out/bench-$build/HoardQuest.Benchmarks" cost >>"$out/$build.txt"
    done
done

median() {
    sed -n "s/^$2 //p" "$out/$1.txt" | sort -n | awk '{ values[NR] = $1 } END { print values[int((NR + 1) / 2)] }'
}

compare() {
    awk -v what="$1" -v before="$(median before "$2")" -v now="$(median now "$2")" -v limit="$3" -v unit="$4" \
        'BEGIN {
            # The other build may be played by benchmarks that did not measure this yet.
            if (before == "") { printf "%-42s       ? -> %6.1f %s\n", what, now, unit; exit }
            printf "%-42s %7.1f -> %6.1f %-3s %5.2f%s\n", what, before, now, unit, now / before, limit == "" ? "" : " (at most " limit ")"
        }'
}

compare "memory at the login" memory-login 1.05 MB
compare "memory at the slot machine" memory-slot-machine 1.05 MB
compare "methods compiled until then" methods-compiled 1.2 ""
compare "peak of a tour over all screens" memory-peak 1.05 MB
compare "start to the first picture" start 1.05 ms
awk -v now="$(median now start)" -v bare="$(median bare start)" \
    'BEGIN { printf "%-42s %7.1f -> %6.1f ms  %5.2f (at most 2)\n", "  against an empty window", bare, now, now / bare }'
compare "worst frame behind the logo" worst-frame-logo 1.1 ms
compare "worst frame while the game loads" worst-frame-loading 1.1 ms
compare "longest frame by the clock until then" longest-frame 1.1 ms
compare "worst frame on the way to the campaign" worst-frame-campaign 1.1 ms
compare "processor while playing" processor-playing 1.1 %
compare "processor while minimised" processor-minimised 1.1 %
compare "processor without the focus" processor-without-focus 1.1 %
compare "size of the published game" size "" MB
