#!/usr/bin/env bash
# Runs "dotnet test" with these arguments. Its last line says how many passed and failed.
set -uo pipefail

# The tests look for English texts, and so does the count below, whatever the language of this machine.
export LC_ALL=C.UTF-8

output=$(mktemp)
trap 'rm -f "$output"' EXIT
dotnet test "$@" 2>&1 | tee "$output"
result=${PIPESTATUS[0]}

count() { grep -oE "$1: +[0-9]+" "$output" | awk '{ sum += $2 } END { print sum + 0 }'; }
echo "$(count Passed) passed, $(count Failed) failed"
exit "$result"
