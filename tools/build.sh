# For ./play and ./test: installs what the build needs, then builds. They stand in the project's folder.

say() { printf '\n== %s\n' "$*"; }

missing_packages() {
    local wanted
    wanted=$(sed 's/#.*//' tools/packages.txt)
    # shellcheck disable=SC2086 # one word, one package
    comm -23 <(printf '%s\n' $wanted | sort) \
             <(dpkg-query -W -f '${db:Status-Status} ${Package}\n' $wanted 2>/dev/null | sed -n 's/^installed //p' | sort)
}

# Another program may hold apt's locks for a while, and a mirror may fail once.
apt_get() {
    local as_root=()
    [ "$(id -u)" = 0 ] || as_root=(sudo)
    local try
    for try in 1 2 3 4 5; do
        "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get -q -o DPkg::Lock::Timeout=300 "$@" </dev/null && return
        echo "apt-get $1 failed (try $try of 5)."
        sleep $((5 * try))
    done
    return 1
}

install_packages() {
    local missing
    mapfile -t missing < <(missing_packages)
    [ ${#missing[@]} -gt 0 ] || return 0
    say "These packages are missing: ${missing[*]}"
    if [ "$(id -u)" != 0 ]; then
        local answer=no
        [ -t 0 ] && command -v sudo >/dev/null && read -r -p "Install them with sudo? [Y/n] " answer
        case $answer in
            "" | [YyOo]*) ;;
            *) echo "Install them with: apt-get install ${missing[*]}"; return 1 ;;
        esac
    fi
    apt_get update || true # a broken list of something else is no reason to give up
    apt_get install -y --no-install-recommends "${missing[@]}"
}

# build PRESET TARGET...
build() {
    local preset=$1
    shift
    install_packages
    say "Building"
    cmake --preset "$preset" >/dev/null
    NINJA_STATUS='[%f of %t, %es] ' cmake --build "build/$preset" --target "$@"
}
