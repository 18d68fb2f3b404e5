#!/usr/bin/env bash
# A game saved eight hours ago is paid by the program itself: without a website, and with the one that ./play starts.
set -euo pipefail
cd "$1" # where the programs are
folder=$(mktemp -d)
trap 'kill "${home-}" 2>/dev/null || true; rm -rf "$folder"' EXIT

expect_paid() {
    echo "{\"version\": 2, \"healer_level\": 9, \"server_saved_at\": $(($(date +%s) - 8 * 3600))}" >"$folder/save.json"
    ./vornelle --user-dir "$folder" --page Aventure --frames 300 --shot "$folder/end.png"
    grep -q '"waves_cleared":[1-9]' "$folder/save.json" || { echo "Not paid with the website '${VORNELLE_SITE-}'"; exit 1; }
}

unset VORNELLE_SITE
expect_paid

./vornelle-home --data "$folder/home" --port 0 >"$folder/address" &
home=$!
for _ in {1..100}; do [ -s "$folder/address" ] && break || sleep 0.1; done
VORNELLE_SITE=$(cat "$folder/address")
export VORNELLE_SITE
expect_paid
