#!/usr/bin/env bash
# Runs the unit tests. The engine is one for each process, so the classes are shared out to several that run side by side.
#   scripts/tests.sh FOLDER [PROCESSES]     logs go to FOLDER
set -u
cd "$(dirname "$0")/.."
out=$1 processes=${2:-$((($(nproc) + 1) / 2))}
export tests=$PWD/.build/bin/Zorvik.Tests/release/Zorvik.Tests out
mkdir -p "$out"

# What ships is made once, before others read it.
"$tests" --progress off --no-ansi --filter-class '*.ShippedContentTests' > "$out/0.log" 2>&1 < /dev/null

# group NAME CLASS...: one process for these classes.
group() {
    local filters=() log=$out/$1.log; shift
    for class in "$@"; do filters+=(--filter-class "$class"); done
    timeout -k 10 600 "$tests" --progress off --no-ansi "${filters[@]}" < /dev/null > "$log" 2>&1
    local code=$?
    # A crash or a hang has no summary of its own.
    grep -qE '^ *failed: [0-9]+$' "$log" || echo "ended with code $code in $*" | tee -a "$log"
    grep -qE '^ *failed: 0$' "$log" || sed 's/^/    /' "$log"
}
export -f group

# Those that play the whole game take longest, so they come first and alone.
whole=$(grep -rlE '^public .*class \w+ : ShippedGameTest' tests/unit | sed -E 's#.*/(.*)\.cs#\1#' | paste -sd '|')
whole='^Zorvik\.Tests\.(Game\..*|.*\.('"$whole"'))$'
"$tests" --list-tests --no-ansi < /dev/null | sed -nE 's/^ *(Zorvik\.Tests\.[A-Za-z0-9_.+]+)\.[A-Za-z0-9_]+(\(.*)?$/\1/p' |
    grep -v '\.ShippedContentTests$' | sort -u > "$out/classes"
{
    grep -E "$whole" "$out/classes"
    grep -vE "$whole" "$out/classes" | xargs -n 10
} | awk '{ print NR, $0 }' | xargs -P "$processes" -L 1 bash -c 'group "$@"' group

sum() { cat "$out"/*.log | sed -nE "s/^ *$1: ([0-9]+)\$/\\1/p" | awk '{ n += $1 } END { print n + 0 }'; }
lost=$(grep -lE '^ended with code' "$out"/*.log | wc -l)
echo "$(sum succeeded) passed, $(($(sum failed) + lost)) failed"
