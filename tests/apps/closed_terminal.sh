#!/usr/bin/env bash
# Who closes the terminal of a game ends it as by its window, with all saved. Before that, nobody has to read its log.
set -euo pipefail
cd "$1" # where the program is
folder=$(mktemp -d)
trap 'kill -9 "${game-}" 2>/dev/null || true; rm -rf "$folder"' EXIT

echo damaged >"$folder/player.json" # and mended, which the log tells
echo '{}' >"$folder/player.json.bak"
SDL_VIDEODRIVER=offscreen SDL_AUDIODRIVER=dummy ./vornelle --user-dir "$folder" --page Aventure 2> >(true) &
game=$!
for _ in {1..600}; do grep -qs '"play_time":[1-9]' "$folder/save.json" && break || sleep 0.1; done
before=$(cat "$folder/save.json")
sleep 2
kill -HUP "$game"
wait "$game"
[ "$(cat "$folder/save.json")" != "$before" ] || { echo "The last seconds are lost"; exit 1; }
