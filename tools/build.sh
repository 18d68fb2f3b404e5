# For ./play and ./test: installs what the build needs, then builds. They stand in the project's folder.

say() { printf '\n== %s\n' "$*"; }

missing_packages() { # FILE...
    local wanted
    wanted=$(sed 's/#.*//' "$@")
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
        "${as_root[@]}" dpkg --configure -a || true # what an interrupted installation left
        sleep $((5 * try))
    done
    return 1
}

install_packages() { # FILE...
    if ! command -v dpkg-query >/dev/null; then
        # shellcheck disable=SC2005,SC2046 # in one line
        say "This is no Debian. The game needs what there is called: $(echo $(sed 's/#.*//' "$@"))"
        return 0 # who has it all may go on
    fi
    local missing
    mapfile -t missing < <(missing_packages "$@")
    [ ${#missing[@]} -gt 0 ] || return 0
    say "These packages are missing: ${missing[*]}"
    if [ "$(id -u)" != 0 ]; then
        local answer=no
        [ -t 0 ] && command -v sudo >/dev/null && read -r -p "Install them with sudo? [Y/n] " answer
        case $answer in
            "" | [YyOo]*) ;;
            *) echo "Install them with: apt-get install ${missing[*]}"; return 1 ;;
        esac
        sudo true || return 1 # asks for the password once; who may not or will not is not asked again
    fi
    apt_get update || true # a broken list of something else is no reason to give up
    apt_get install -y --no-install-recommends "${missing[@]}"
}

# What was built with sudo belongs to root, and nobody else can go on with it.
check_owner() {
    [ -z "$(find build -maxdepth 2 ! -writable -print -quit 2>/dev/null)" ] ||
        { say "The folder build belongs to somebody else. Take it over: sudo chown -R $(id -un) build"; return 1; }
}

# build PRESET TARGET...
build() {
    local preset=$1
    shift
    check_owner
    install_packages tools/packages.txt
    say "Building"
    [ -e "build/$preset/build.ninja" ] || echo "The first time takes ten minutes on two cores; later, seconds."
    local moved=() # a folder that was moved or copied is configured anew
    grep -qsxF "CMAKE_HOME_DIRECTORY:INTERNAL=$(pwd -P)" "build/$preset/CMakeCache.txt" || moved=(--fresh)
    cmake --preset "$preset" "${moved[@]}" >/dev/null
    NINJA_STATUS='[%f of %t, %es] ' cmake --build "build/$preset" --target "$@"
}

# Debian has SDL2 and FreeType for its own systems only, but also their sources. They come through a list and a cache
# of their own, so that nothing of this system changes.
fetch_sources() {
    [ ! -f build/sources/complete ] || return 0
    say "Fetching the sources of SDL2 and FreeType"
    rm -rf build/sources
    mkdir -p build/sources/apt/{parts,lists/partial,cache/archives/partial}
    local place=/etc/apt apt=$PWD/build/sources/apt
    sed -s -e 's/^Types:.*/Types: deb-src/' -e '$G' $place/sources.list.d/*.sources >"$apt/parts/all.sources" 2>/dev/null || true
    sed -ns 's/^deb[[:blank:]]/deb-src /p' $place/sources.list $place/sources.list.d/*.list >"$apt/parts/all.list" 2>/dev/null || true
    local options=(-q -o Dir::Etc::sourcelist=/dev/null -o Dir::Etc::sourceparts="$apt/parts" -o Dir::State::lists="$apt/lists"
                   -o Dir::Cache="$apt/cache" -o APT::Sandbox::User=root)
    local try
    for try in 1 2 3 4 5; do
        apt-get "${options[@]}" update || true # as above
        (cd build/sources && apt-get "${options[@]}" source libsdl2 freetype) && touch build/sources/complete && return
        sleep $((5 * try))
    done
    return 1
}

# build_for_browsers TARGET...
build_for_browsers() {
    install_packages tools/packages.txt tools/packages-web.txt
    fetch_sources
    # The compiler is written in Debian's Python and JavaScript.
    EMSDK_PYTHON=/usr/bin/python3 NODE_PATH=/usr/share/nodejs build web "$@"
}

# The game for browsers, as a folder for any web server: build/web/site
build_site() {
    install_packages tools/packages.txt tools/packages-web.txt # all questions come first
    build release paint
    build_for_browsers vornelle
    web/pack.py build/web build/release/art build/web/site
}
