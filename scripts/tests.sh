#!/usr/bin/env bash
# Runs the unit tests. A process can only have one engine, so the test classes are divided among several parallel processes.
# If only a few of the processes fail, they run again at the end, when the machine is less busy. FOLDER/repeated lists the tests that pass only then.
#   scripts/tests.sh FOLDER [NAME...]     writes logs to FOLDER; NAME selects matching classes and folders
set -u
cd "$(dirname "$0")/.."
out=$1 processes=$((($(nproc) + 1) / 2)) most_again=4; shift
export tests=$PWD/.build/bin/Zorvik.Tests/release/Zorvik.Tests out
mkdir -p "$out"

# run LOG FILTER...: runs the matching tests in one process.
run() {
    local log=$out/$1.log name=$1; shift
    timeout -k 10 600 "$tests" --progress off --no-ansi "$@" < /dev/null > "$log" 2>&1
    local code=$?
    # There is no summary after a crash or a timeout.
    grep -qE '^ *failed: [0-9]+$' "$log" || echo "ended with code $code in $*" | tee -a "$log"
    grep -qE '^ *failed: 0$' "$log" || { sed 's/^/    /' "$log"; echo "$name $*" >> "$out/again"; return 1; }
}
# group LOG CLASS...
group() {
    local log=$1 filters=() class; shift
    for class in "$@"; do filters+=(--filter-class "$class"); done
    run "$log" "${filters[@]}"
}
export -f run group

# share LETTER PROCESSES: runs each line of classes in a process of its own.
share() { awk -v letter="$1" '{ print letter NR, $0 }' | xargs -r -P "$2" -L 1 bash -c 'group "$@"' group; }

fits=''
[ $# != 0 ] || fits='|.*'
for name in "$@"; do fits+="|$name\\.[^.]*|[^.]*${name}[^.]*"; done
"$tests" --list-tests --no-ansi < /dev/null | sed -nE 's/^ *Zorvik\.Tests\.([A-Za-z0-9_.+]+)\.[A-Za-z0-9_]+(\(.*)?$/\1/p' | sort -u |
    grep -iE "^([^.]*\\.)*(${fits:1})\$" | sed 's/^/Zorvik.Tests./' > "$out/classes"

# Tests of the whole game need the shipped content, which is built once before them. The other tests run meanwhile.
whole=$(grep -rlE '^public .*class \w+ : ShippedGameTest' tests/unit | sed -E 's#.*/(.*)\.cs#\1#' | paste -sd '|')
whole='^Zorvik\.Tests\.(Game\..*|.*\.('"$whole"'))$'
grep -vE "$whole" "$out/classes" | xargs -r -n 10 | share small "$processes" & small=$!
if grep -qE "$whole" "$out/classes"; then
    if [ $# = 0 ]; then
        # The game builds it on all processors, the tests on one.
        .build/bin/Kivo/release/Kivo --make-content "${tests%/*}/shipped" linux < /dev/null > "$out/making.txt" 2>&1
        group content '*.ShippedContentTests'
    else run content --filter-method '*.ShippedContentTests.ContentBuildsWithoutFailuresOrEmptyReferences'; fi
    grep -E "$whole" "$out/classes" | grep -v '\.ShippedContentTests$' | share whole "$processes"
fi
wait $small

if [ -e "$out/again" ] && [ "$(wc -l < "$out/again")" -le "$most_again" ]; then
    mv "$out/again" "$out/first"
    while read -r name filters; do
        mv "$out/$name.log" "$out/$name.first"
        if run "$name" $filters; then grep -E '^(failed |ended with code)' "$out/$name.first" >> "$out/repeated"; fi
    done < "$out/first"
fi

sum() { cat "$out"/*.log 2> /dev/null | sed -nE "s/^ *$1: ([0-9]+)\$/\\1/p" | awk '{ n += $1 } END { print n + 0 }'; }
lost=$(cat "$out"/*.log 2> /dev/null | grep -cE '^ended with code')
echo "$(sum succeeded) passed, $(($(sum failed) + lost)) failed"
