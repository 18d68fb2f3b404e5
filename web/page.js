// The page around the game: brings the program and its first files, keeps the saves, fetches everything else when the
// game first looks at it. The program calls what stands in `Module`.
'use strict';

const HERE = new URL('.', document.currentScript.src); // another folder for each version: old files meet no new ones
const SAVES = '/saves/';
const TEXTS = '/i18n/';
const MOST_PATIENCE = 4000; // milliseconds from the start for the first picture's painting; then it shows without it
const AGAIN_AFTER = 3000;
const KEPT = 'vornelle'; // what worker.js keeps for a day without a connection
const TWICE = 'vornelle-saves';
const WRITES = 'vornelle-writes'; // in the local storage: how often something was kept
const FIRST_FIGHT = ['hero_priest', 'hero_tank', 'hero_archer', 'hero_mage', 'hero_rogue', 'mob_slime', 'mob_goblin'];
const NEXT_ONES = ['mob_skull', 'mob_wolf', 'mob_goblin_thrower', 'mob_orc'];

const TROUBLE = { // [the browser cannot, a file did not come, the program stopped, nothing is kept]
    en: ['This browser lacks WebGL 2 or WebAssembly, which the game needs. Update it or try another one.',
        'The game did not load completely. Check the connection, then reload the page.',
        'The game has stopped. Reload the page: it goes on from the last save.',
        'This browser keeps nothing more for the game. Make room or leave private browsing, or you lose what you do now.'],
    fr: ["Il manque à ce navigateur WebGL 2 ou WebAssembly, dont le jeu a besoin. Mettez-le à jour ou essayez-en un autre.",
        "Le jeu n'est pas arrivé en entier. Vérifiez la connexion, puis rechargez la page.",
        "Le jeu s'est arrêté. Rechargez la page : il reprend à la dernière sauvegarde.",
        "Ce navigateur ne garde plus rien pour le jeu. Libérez de la place ou quittez la navigation privée, sinon la suite sera perdue."],
    es: ['A este navegador le falta WebGL 2 o WebAssembly, y el juego los necesita. Actualízalo o prueba otro.',
        'El juego no llegó completo. Revisa la conexión y recarga la página.',
        'El juego se detuvo. Recarga la página: sigue desde el último guardado.',
        'Este navegador ya no guarda nada del juego. Libera espacio o sal del modo privado, o perderás lo que hagas ahora.'],
    pt: ['Falta a este navegador o WebGL 2 ou o WebAssembly, de que o jogo precisa. Atualize-o ou tente outro.',
        'O jogo não chegou inteiro. Verifique a conexão e recarregue a página.',
        'O jogo parou. Recarregue a página: ele continua do último salvamento.',
        'Este navegador não guarda mais nada do jogo. Libere espaço ou saia do modo privado, senão você perde o que fizer agora.'],
    de: ['Diesem Browser fehlt WebGL 2 oder WebAssembly, das Spiel braucht beides. Aktualisiere ihn oder nimm einen anderen.',
        'Das Spiel ist nicht ganz angekommen. Prüfe die Verbindung und lade die Seite neu.',
        'Das Spiel ist stehen geblieben. Lade die Seite neu: Es geht beim letzten Speichern weiter.',
        'Dieser Browser behält nichts mehr für das Spiel. Schaff Platz oder verlass den privaten Modus, sonst geht verloren, was du jetzt tust.'],
    ru: ['В этом браузере нет WebGL 2 или WebAssembly, а они нужны игре. Обновите его или попробуйте другой.',
        'Игра загрузилась не полностью. Проверьте соединение и обновите страницу.',
        'Игра остановилась. Обновите страницу: она продолжится с последнего сохранения.',
        'Браузер больше ничего не сохраняет для игры. Освободите место или выйдите из приватного режима, иначе новое пропадёт.'],
};
const LANGUAGES = Object.keys(TROUBLE);

function playersLanguage() {
    try {
        const chosen = JSON.parse(localStorage.getItem(SAVES + 'language.json')).language;
        if (LANGUAGES.includes(chosen))
            return chosen;
    } catch {
        // nothing chosen yet: the browser's own
    }
    return LANGUAGES.find(language => navigator.language.startsWith(language)) || 'en';
}

const language = playersLanguage();
document.documentElement.lang = language;

const curtain = document.getElementById('curtain');

document.getElementById('trouble').textContent = ''; // what stands there is for browsers that do not come this far

function tellTrouble(kind) {
    document.getElementById('loaded').hidden = true;
    document.getElementById('trouble').textContent ||= TROUBLE[language][kind]; // the first one brings the others
    curtain.classList.remove('gone');
}

function tellUnkept() { // once; the game goes on
    const note = document.getElementById('unkept');
    if (note.textContent)
        return;
    note.textContent = TROUBLE[language][3];
    note.hidden = false;
    note.onclick = () => { note.hidden = true; };
}

function tellStop() {
    Module.keepText = () => false; // a broken game must not take the last save's place
    tellTrouble(2);
}

// --- What the game needs before its first picture ---

const bar = document.getElementById('loaded'); // as long as these files, which the build counted

async function streamOf(file, cache = 'default') { // moves the bar while it comes
    const answer = await fetch(file, { cache });
    if (!answer.ok)
        throw new Error(`${file}: ${answer.status}`);
    return answer.body.pipeThrough(new TransformStream({
        transform(piece, stream) {
            bar.value += piece.length;
            stream.enqueue(piece);
        },
    }));
}

// Many hosts send files as they are. Large ones also lie there packed, for all browsers that can unpack them.
async function unpacked(name) {
    if (!window.DecompressionStream)
        return streamOf(new URL(name, HERE));
    return (await streamOf(new URL(`${name}.packed`, HERE))).pipeThrough(new DecompressionStream('gzip'));
}

const bytesOf = async stream => new Uint8Array(await new Response(await stream).arrayBuffer());

const firstFiles = bytesOf(unpacked('first.pack'));
const program = unpacked('vornelle.wasm');
const words = language === 'fr' ? null : bytesOf(unpacked(`${language}.json`));

// The pack: the length of its list, the list of paths and sizes, then the files one after the other.
function layOut(pack) {
    const listLength = new DataView(pack.buffer).getUint32(0, true);
    const list = JSON.parse(new TextDecoder().decode(pack.subarray(4, 4 + listLength)));
    let at = 4 + listLength;
    for (const [folder, files] of list) {
        FS.mkdirTree(folder);
        for (const [name, size] of files) {
            FS.writeFile(`${folder}/${name}`, pack.subarray(at, at + size), { canOwn: true });
            at += size;
        }
    }
}

// Browsers write the local storage to the disk up to a minute later: one that crashes forgets what came last. It also
// lies in a cache, which is written at once.
async function keepTwice(path, text) {
    const count = Number(localStorage.getItem(WRITES)) + 1;
    localStorage.setItem(WRITES, count);
    const second = await caches.open(TWICE);
    await second.put(path, new Response(text, { headers: { count } }));
}

async function bringBackForgotten() {
    const second = await caches.open(TWICE);
    const known = Number(localStorage.getItem(WRITES));
    for (const key of await second.keys()) {
        const kept = await second.match(key);
        const count = Number(kept.headers.get('count'));
        if (count <= known)
            continue;
        localStorage.setItem(new URL(key.url).pathname, await kept.text());
        localStorage.setItem(WRITES, Math.max(count, localStorage.getItem(WRITES)));
    }
}
const nothingForgotten = bringBackForgotten().catch(() => {}); // only sites with https have caches

function bringBackSaves() {
    FS.mkdirTree(SAVES);
    let kept = [];
    try {
        kept = Object.entries(localStorage);
    } catch {
        // This browser keeps nothing: the game lasts as long as the page.
    }
    for (const [path, text] of kept)
        if (path.startsWith(SAVES)) {
            FS.mkdirTree(path.slice(0, path.lastIndexOf('/')));
            FS.writeFile(path, text);
        }
}

async function compile(imports) { // while it comes
    const answer = new Response(await program, { headers: { 'Content-Type': 'application/wasm' } });
    return WebAssembly.instantiateStreaming(answer, imports);
}

const canPlay = 'WebAssembly' in window && 'TransformStream' in window &&
    document.createElement('canvas').getContext('webgl2') !== null;
if (!canPlay)
    tellTrouble(0);

var Module = {
    canvas: document.getElementById('canvas'),
    filesCome: 0,
    firstPicture: 0, // when it showed

    instantiateWasm(imports, begin) {
        if (canPlay)
            Promise.all([compile(imports), firstFiles, words, nothingForgotten]).then(([{ instance }, pack, texts]) => {
                fetchTitle(); // while the program begins
                Module.preRun = () => { // files lie in its memory
                    layOut(pack);
                    if (texts)
                        FS.writeFile(`${TEXTS}${language}.json`, texts);
                    bringBackSaves();
                };
                begin(instance);
            }).catch(() => tellTrouble(1));
        return {};
    },

    preMainLoop() { inPicture = true; },

    postMainLoop() { // after each picture. The first two lack what is still being read
        inPicture = false;
        bringNext();
        const waits = ++pictures < 3 || (onTheWay > 0 && performance.now() < MOST_PATIENCE);
        if (Module.firstPicture || waits)
            return;
        Module.firstPicture = performance.now();
        curtain.classList.add('gone');
        fetchAhead();
    },

    onAbort: tellStop,
};
addEventListener('error', event => {
    if (event.target instanceof HTMLScriptElement && event.target.src.startsWith(HERE)) // the game needs no other
        tellTrouble(1);
    else if (inPicture || event.error?.name === 'RuntimeError') // after either, no picture comes any more
        tellStop();
}, true);

// --- Everything else ---

// What is looked at comes first, and few files at a time: on a slow line each would take long if all came at once.
const TURN = { seen: 0, soon: 1, heard: 2, later: 3 };
const AT_ONCE = [4, 2, 2, 2]; // by turn: whatever is seen then finds a line that is nearly free
const waiting = new Map(); // paths and their turns
const asked = new Set(); // those that came, too
const SECOND = 'second.pack'; // what the title does not need, but everybody right after it
const IN_SECOND = /^\/art\/ui\/tex\/|\.ttf$/;
const OTHER_POSES = /\/(attack01|cast|death|hurt|taunt|victory)\.png$/; // until they come, idle.png stands in
let secondCame = false;
let onTheWay = 0;
let pictures = 0;
let inPicture = false;

function turnOf(path) {
    if (path.endsWith('.json') && !Module.firstPicture)
        return TURN.later; // the player's own language is there
    if (OTHER_POSES.test(path))
        return TURN.soon;
    return /\.(png|jpg|json)$/.test(path) ? TURN.seen : path.endsWith('.wav') ? TURN.heard : TURN.later;
}

function fetchFar(path, turn) { // asking again does nothing, but may make it come sooner
    if (asked.has(path) || waiting.get(path) <= turn)
        return;
    waiting.set(path, turn);
    if (!inPicture) // else what it shows is sorted first
        bringNext();
}

Module.fetchFar = path => { // the game has looked at it
    if (IN_SECOND.test(path) && !secondCame)
        fetchFar(SECOND, TURN.soon);
    else if (FS.analyzePath(path).exists) // it also looks for paintings that nobody has made
        fetchFar(path, turnOf(path));
};

async function bring(path) {
    if (path === SECOND) {
        layOut(await bytesOf(unpacked(SECOND)));
        secondCame = true;
    } else {
        const stream = path.startsWith(TEXTS) ? unpacked(path.slice(TEXTS.length)) : streamOf(path.slice(1), 'no-cache');
        FS.writeFile(path, await bytesOf(stream));
    }
}

function bringNext() {
    const turn = Math.min(...waiting.values());
    if (waiting.size === 0 || onTheWay >= AT_ONCE[turn] || (turn !== TURN.seen && !Module.firstPicture))
        return;
    const [path] = [...waiting].find(([, its]) => its === turn);
    waiting.delete(path);
    asked.add(path);
    ++onTheWay;
    bring(path)
        .catch(() => setTimeout(() => {
            asked.delete(path);
            ++Module.filesCome; // the game looks for it again
        }, AGAIN_AFTER))
        .then(() => {
            --onTheWay;
            ++Module.filesCome;
            bringNext();
            if (onTheWay === 0)
                keepForLater().catch(() => {}); // no room, or private browsing: the game then needs its connection
        });
    bringNext();
}

const painting = name => `/art/assets/backgrounds/${name}${innerWidth > innerHeight ? '_wide' : ''}.jpg`;

function fetchTitle() {
    for (const path of [painting('title_night'), '/art/assets/backgrounds/title_name.png'])
        fetchFar(path, TURN.seen);
}

// What everybody needs soon: the first fight as it stands, later its other poses, the next monsters, the camp and the
// other languages.
function fetchAhead() {
    const figures = (wanted, names = FIRST_FIGHT) => names.flatMap(name => {
        const folder = `/art/assets/sprites/monsters/${name}`;
        return FS.readdir(folder).filter(file => wanted.test(file)).map(file => `${folder}/${file}`);
    });
    for (const path of [...figures(/^idle.*png/), SECOND, '/art/assets/backgrounds/meadow.jpg'])
        fetchFar(path, TURN.soon);
    const others = LANGUAGES.filter(known => known !== 'fr' && known !== language);
    const texts = others.map(other => `${TEXTS}${other}.json`);
    for (const path of [...figures(/png/), ...figures(/png/, NEXT_ONES), painting('camp'), ...texts])
        fetchFar(path, TURN.later);
}

// --- Without a connection ---

// Once the worker stands between, it keeps all that comes but the page. What came before or is on its way past it is
// added here, when the line is free; then the page, whose version is now complete, and an older one goes.
let keeps = false;
async function keepForLater() {
    const worker = navigator.serviceWorker; // only sites with https have one, and caches
    if (keeps || !Module.firstPicture)
        return;
    keeps = true;
    const between = new Promise(resolve => worker?.addEventListener('controllerchange', resolve));
    await worker?.register('worker.js');
    await (!worker || worker.controller || between);
    document.head.insertAdjacentHTML('beforeend', '<link rel="manifest" href="manifest.json">'); // brings a large icon
    while (onTheWay > 0)
        await new Promise(resolve => setTimeout(resolve, 200));
    const kept = await caches.open(KEPT);
    const page = new URL('.', location).href;
    const came = performance.getEntriesByType('resource').map(({ name }) => name);
    const own = came.filter(url => url.startsWith(page) && !/\/api\/|\?/.test(url)); // no questions
    await Promise.all(own.map(async url => await kept.match(url) || kept.add(url)));
    const keptPage = async () => await (await kept.match(page))?.text() ?? '';
    if (!(await keptPage()).includes(HERE.href.slice(page.length))) // a newer one names files that are not here
        await kept.add(new Request(page, { cache: 'force-cache' })); // as it came
    const names = await keptPage();
    for (const { url } of await kept.keys()) {
        const [, version] = /\/([0-9a-f]{12}\/)[^/]*$/.exec(url) ?? [];
        if (version && !names.includes(version))
            await kept.delete(url);
    }
}

// --- Saves ---

let askedToKeep = false;
function askToKeep() { // else a browser that lacks room may forget them. Firefox would ask her, over her first fight
    if (!askedToKeep && !/Firefox/.test(navigator.userAgent))
        navigator.storage?.persist?.().catch(() => {});
    askedToKeep = true;
}

Module.keepText = (path, text) => { // false: there is no room
    if (path.startsWith(`${SAVES}save`)) // a game has begun
        askToKeep();
    try {
        localStorage.setItem(path, text);
        keepTwice(path, text).catch(() => {});
        return true;
    } catch {
        tellUnkept();
        return false;
    }
};
Module.forgetText = path => {
    try {
        localStorage.removeItem(path);
        window.caches?.open(TWICE).then(second => second.delete(path)).catch(() => {});
    } catch {
        // nothing was kept
    }
};

// --- What the game may ask: `ask_host_page` and `ask_player` in base/host_page.h ---

function system() {
    const browser = navigator.userAgent;
    if (/Macintosh/.test(browser) && navigator.maxTouchPoints > 0)
        return 'web-ios'; // tablets of Apple call themselves computers
    const systems = [['-ios', /iPhone|iPad|iPod/], ['-android', /Android/], ['-windows', /Windows/],
        ['-macos', /Macintosh/], ['-linuxbsd', /Linux|BSD/]];
    const found = systems.find(([, mark]) => mark.test(browser));
    return `web${found ? found[0] : ''}`;
}

Module.answers = {
    address: () => location.origin,
    browser: () => navigator.userAgent,
    system,
    touch: () => /-(ios|android)$/.test(system()),
    player: question => prompt(question, '') || '',
    tab: () => vnTab.check(),
    'take over': () => vnTab.takeOver(),
    leave,
};

// --- For tests: the middle of what says these words ---

Module.placeOf = words => {
    const at = down => Module.ccall('page_place', 'number', ['string', 'number'], [words, down]);
    return at(0) < 0 ? null : { x: at(0), y: at(1) };
};

// --- The browser's own habits ---

for (const event of ['touchend', 'mouseup', 'keydown']) // a page may sound after the first touch
    addEventListener(event, () => Module.SDL2?.audioContext?.resume(), true);
document.addEventListener('visibilitychange', () => { // a hidden page is silent: its sound costs nothing either
    const sound = Module.SDL2?.audioContext;
    document.hidden ? sound?.suspend() : sound?.resume();
});
addEventListener('touchcancel', () => { // the phone took the finger for itself: that touch means nothing
    for (const type of ['blur', 'focus'])
        dispatchEvent(new Event(type));
}, true);
addEventListener('contextmenu', event => event.preventDefault()); // a long press belongs to the game
Module.canvas.addEventListener('webglcontextlost', event => event.preventDefault()); // so that it comes back
for (const [side, event] of [[window, 'scroll'], [window.visualViewport, 'resize']]) // a phone's keyboard pushes the page away
    side?.addEventListener(event, () => scrollTo(0, 0));

// The browser's Back closes what is open, one thing at a time, as a phone's button does. Browsers pass over steps that a
// page adds to its history without a touch, so each touch adds one, up to the most that can be open.
const MOST_STEPS = 8;
let step = history.state?.step ?? 0;
let leaves = false;
addEventListener('pointerup', () => step < MOST_STEPS && history.pushState({ step: ++step }, ''), true);
addEventListener('popstate', () => {
    const before = step;
    step = history.state?.step ?? 0;
    if (leaves)
        history.back();
    else
        for (let taken = step; taken < before; ++taken) // two quick ones come as one
            for (const type of ['keydown', 'keyup'])
                dispatchEvent(new KeyboardEvent(type, { code: 'BrowserBack', key: 'BrowserBack', keyCode: 166 }));
    leaves = false;
});

function leave() { // nothing is open any more. Where no page was before this one, the next Back closes it
    leaves = step > 0;
    history.go(-Math.max(1, step));
}

// The browser keeps its keys: F5 to load the page anew, Alt with an arrow to go back.
const OURS = 'ACX'; // with Ctrl; what is pasted comes as written text
addEventListener('keydown', event => {
    const shortcut = (event.ctrlKey || event.metaKey) && event.key.length === 1; // the game must hear of Ctrl itself
    if (/^F\d+$/.test(event.code) || event.altKey || (shortcut && !OURS.includes(String.fromCharCode(event.keyCode))))
        event.stopImmediatePropagation();
}, true);
