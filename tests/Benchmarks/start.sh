#!/usr/bin/env bash
# From process start to the first picture: the game against an empty window, both published ahead of time, in turns.
set -euo pipefail
cd "$(dirname "$0")/../.."
out=$(mktemp -d)
trap 'rm -rf "$out"' EXIT
export SDL_VIDEODRIVER=${SDL_VIDEODRIVER:-offscreen} ALSOFT_DRIVERS=null XDG_DATA_HOME="$out/data"
for project in src/Game tests/Benchmarks; do
    dotnet publish "$project" -c Release --use-current-runtime --self-contained false -p:PublishReadyToRun=true -o "$out/$(basename "$project")" >/dev/null
done
for _ in 1 2 3 4 5; do
    bare=$("$out/Benchmarks/HoardQuest.Benchmarks" bare-window 2>/dev/null)
    rm -rf "$XDG_DATA_HOME"
    "$out/Game/HoardQuest.Game" 2>/dev/null &
    until game=$(grep -so 'after [0-9]* ms' "$XDG_DATA_HOME/HoardQuest/game.log" | grep -o '[0-9]*'); do sleep 0.05; done
    kill $! && wait $! || true
    echo "game $game ms, empty window $bare ms, ratio $(awk "BEGIN { printf \"%.2f\", $game / $bare }")"
done
