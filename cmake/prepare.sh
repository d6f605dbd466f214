# What ./play and ./check have in common: a machine with all packages, and a build. Made to be sourced.
set -euo pipefail
root=$(realpath "$(dirname "${BASH_SOURCE[0]}")/..")

install_packages() {
    command -v dpkg-query > /dev/null || return 0   # not Debian: the build names what it misses
    local wanted installed missing rights=()
    wanted=$(sed 's/#.*//' "$root/packages.txt" | xargs -n 1)
    installed=$(dpkg-query -W -f '${db:Status-Status} ${Package}\n' $wanted 2> /dev/null | sed -n 's/^installed //p') || true
    missing=$(grep -vxF "$installed" <<< "$wanted" | xargs) || true
    [[ -n $missing ]] || return 0

    if ((EUID != 0)); then
        if ! command -v sudo > /dev/null || ! { sudo -n true 2> /dev/null || [[ -t 0 ]]; }; then
            echo "Korvanta needs some packages first. Let an administrator run this line, then try again:"
            echo "apt-get update && apt-get install --no-install-recommends $missing"
            exit 1
        fi >&2
        rights=(sudo)
    fi
    echo "Installing $missing"
    local log status=0
    log=$(mktemp)
    "${rights[@]}" env DEBIAN_FRONTEND=noninteractive sh -c '
        apt="apt-get -q -y -o DPkg::Lock::Timeout=600 -o Acquire::Retries=3"
        $apt update && $apt install --no-install-recommends "$@"' sh $missing > "$log" 2>&1 < /dev/null || status=$?
    ((status == 0)) || { cat "$log" && echo "The packages could not be installed."; } >&2
    rm "$log"
    return $status
}

# As after "sudo ./play"
refuse_others_build() {
    echo "Somebody else has built the game here. Remove that first: sudo rm -r ${root@Q}/build" >&2
    exit 1
}

# build PRESET TARGET [CMAKE OPTION...]: says how far it is and what is wrong, and nothing when nothing has changed.
build() (
    folder=$root/build/$1 preset=$1 target=$2
    shift 2
    [[ ! -e $root/build || -w $root/build ]] || refuse_others_build
    mkdir -p "$folder"
    # Two at a time would write the same files. Not every disk can tell.
    exec 9< "$folder"
    flock -n -E 75 9 2> /dev/null || [[ $? -ne 75 ]] || { echo "Waiting for the build that is under way" && flock 9; }
    [[ -z $(find "$folder" ! -type l ! -writable -print -quit) ]] || refuse_others_build
    # A build holds whole paths: where the folder was moved or copied, it begins anew. So does one that was never set up to the end.
    source=$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "$folder/CMakeCache.txt" 2> /dev/null) || true
    [[ -f $folder/build.ninja && $source -ef $root ]] || find "$folder" -mindepth 1 -delete
    # The first build takes half the time so. A folder that exists stays as it was.
    [[ -f $folder/build.ninja ]] || set -- -DKORVANTA_UNITY=ON "$@"
    if [[ ! -f $folder/build.ninja || $# -gt 0 ]]; then
        output=$(cmake -S "$root" --preset "$preset" "$@" 2>&1) || { echo "$output" >&2 && exit 1; }
    fi
    # A compiler takes up to a gigabyte: fewer at a time where memory is short.
    fit=$(awk '/^MemAvailable/ { print int($2 / 800000) + 1 }' /proc/meminfo) most=$(($(nproc) + 2))
    NINJA_STATUS='[%f/%t] ' cmake --build "$folder" --target "$target" --parallel $((fit < most ? fit : most)) 2>&1 | show_progress
)

show_progress() {
    local line begun=
    while IFS= read -r line; do
        case $line in
            "["*"] Building "*)
                if [[ -t 1 ]]; then printf '\rBuilding %s' "${line%%]*}]"
                elif [[ -z $begun ]]; then echo "Building"; fi
                begun=1 ;;
            "["*/*"] "* | "-- "* | "ninja: no work to do.") ;;
            "FAILED: "*) read -r ;;   # and its command
            *)
                [[ ! -t 1 || -z $begun ]] || printf '\r\e[K'
                printf '%s\n' "${line//..\/..\//}" ;;   # files as seen from here, not from the build
        esac
    done
    [[ ! -t 1 || -z $begun ]] || printf '\r\e[K'
}
