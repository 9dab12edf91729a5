#!/usr/bin/env bash
# From process start to the first picture: the game against an empty window, both published ahead of time, in turns.
set -euo pipefail
cd "$(dirname "$0")/../.."
out=$(mktemp -d)
game=
trap '[ -z "$game" ] || kill "$game" 2>/dev/null || true; rm -rf "$out"' EXIT
export SDL_VIDEODRIVER=${SDL_VIDEODRIVER:-offscreen} ALSOFT_DRIVERS=null XDG_DATA_HOME="$out/data"
log=$XDG_DATA_HOME/HoardQuest/game.log

for project in src/Game tests/Benchmarks; do
    dotnet publish "$project" -c Release --use-current-runtime --self-contained false -p:PublishReadyToRun=true -o "$out/$(basename "$project")" >"$out/publish.log" \
        || { cat "$out/publish.log"; exit 1; }
done

# Prints the milliseconds that the game notes in its log.
start_game() {
    rm -rf "$XDG_DATA_HOME"
    "$out/Game/HoardQuest.Game" >"$out/game.out" 2>&1 &
    game=$!
    until grep -qs 'after [0-9]* ms' "$log"; do
        kill -0 "$game" 2>/dev/null || { echo "The game ended before its first picture:"; cat "$out/game.out"; exit 1; }
        sleep 0.05
    done
    kill "$game"
    wait "$game" || true
    game=
    game_ms=$(sed -n 's/.*after \([0-9]*\) ms.*/\1/p' "$log")
}

for _ in {1..9}; do
    bare_ms=$("$out/Benchmarks/HoardQuest.Benchmarks" bare-window 2>/dev/null)
    start_game
    echo "game $game_ms ms, empty window $bare_ms ms"
    awk "BEGIN { printf \"%.2f\n\", $game_ms / $bare_ms }" >>"$out/ratios"
done
echo "median ratio $(sort -n "$out/ratios" | sed -n 5p) (at most 2)"
