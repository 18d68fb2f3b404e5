// The page around the game: brings the program and its first files, keeps the saves, fetches everything else when the
// game first looks at it. The program calls what stands in `Module`.
'use strict';

const HERE = new URL('.', document.currentScript.src); // another folder for each version: old files meet no new ones
const SAVES = '/saves/';
const MOST_PATIENCE = 4000; // milliseconds for the first picture's parts; then it shows without them
const AGAIN_AFTER = 3000;
const FIRST_FIGHT = ['hero_priest', 'hero_tank', 'hero_archer', 'hero_mage', 'hero_rogue', 'mob_slime', 'mob_goblin'];

const TROUBLE = { // [the browser cannot, a file did not come, the program stopped, nothing is kept]
    en: ['This browser lacks WebGL 2, which the game draws with. Update it or try another one.',
        'The game did not load completely. Check the connection, then reload the page.',
        'The game has stopped. Reload the page: it goes on from the last save.',
        'This browser keeps nothing more for the game. Make room or leave private browsing, or you lose what you do now.'],
    fr: ["Il manque à ce navigateur WebGL 2, avec lequel le jeu dessine. Mettez-le à jour ou essayez-en un autre.",
        "Le jeu n'est pas arrivé en entier. Vérifiez la connexion, puis rechargez la page.",
        "Le jeu s'est arrêté. Rechargez la page : il reprend à la dernière sauvegarde.",
        "Ce navigateur ne garde plus rien pour le jeu. Libérez de la place ou quittez la navigation privée, sinon la suite sera perdue."],
    es: ['A este navegador le falta WebGL 2, con el que dibuja el juego. Actualízalo o prueba otro.',
        'El juego no llegó completo. Revisa la conexión y recarga la página.',
        'El juego se detuvo. Recarga la página: sigue desde el último guardado.',
        'Este navegador ya no guarda nada del juego. Libera espacio o sal del modo privado, o perderás lo que hagas ahora.'],
    pt: ['Falta a este navegador o WebGL 2, com que o jogo desenha. Atualize-o ou tente outro.',
        'O jogo não chegou inteiro. Verifique a conexão e recarregue a página.',
        'O jogo parou. Recarregue a página: ele continua do último salvamento.',
        'Este navegador não guarda mais nada do jogo. Libere espaço ou saia do modo privado, senão você perde o que fizer agora.'],
    de: ['Diesem Browser fehlt WebGL 2, womit das Spiel zeichnet. Aktualisiere ihn oder nimm einen anderen.',
        'Das Spiel ist nicht ganz angekommen. Prüfe die Verbindung und lade die Seite neu.',
        'Das Spiel ist stehen geblieben. Lade die Seite neu: Es geht beim letzten Speichern weiter.',
        'Dieser Browser behält nichts mehr für das Spiel. Schaff Platz oder verlass den privaten Modus, sonst geht verloren, was du jetzt tust.'],
    ru: ['В этом браузере нет WebGL 2, которым рисует игра. Обновите его или попробуйте другой.',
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

function tellTrouble(kind) {
    document.getElementById('loaded').hidden = true;
    document.getElementById('trouble').textContent = TROUBLE[language][kind];
    curtain.classList.remove('gone');
}

let toldUnkept = false;
function tellUnkept() { // once; the game goes on
    if (toldUnkept)
        return;
    toldUnkept = true;
    const note = document.getElementById('unkept');
    note.textContent = TROUBLE[language][3];
    note.hidden = false;
    note.onclick = () => { note.hidden = true; };
}

function tellStop() {
    Module.keepText = () => false; // a broken game must not take the last save's place
    tellTrouble(2);
}

// --- What the game needs before its first picture ---

const bar = document.getElementById('loaded'); // its end is the size of these files, as the build counted it

async function bytesOf(file) { // moves the bar meanwhile
    const answer = await fetch(file, { cache: 'no-cache' });
    if (!answer.ok)
        throw new Error(`${file}: ${answer.status}`);
    const pieces = [];
    for (const reader = answer.body.getReader();;) {
        const { done, value } = await reader.read();
        if (done)
            return new Uint8Array(await new Blob(pieces).arrayBuffer());
        pieces.push(value);
        bar.value += value.length;
    }
}

const firstFiles = bytesOf(new URL('first.pack', HERE));
const program = bytesOf(new URL('vornelle.wasm', HERE));
const words = language === 'fr' || language === 'en' ? null : bytesOf(`i18n/${language}.json`);

// The pack: the length of its list, the list of paths and sizes, then the files one after the other.
function unpack(pack) {
    const listLength = new DataView(pack.buffer).getUint32(0, true);
    const list = JSON.parse(new TextDecoder().decode(pack.subarray(4, 4 + listLength)));
    let at = 4 + listLength;
    for (const [folder, files] of list) {
        FS.mkdirTree(folder);
        for (const [name, size] of files) {
            FS.createDataFile(folder, name, pack.subarray(at, at + size), true, true, true);
            at += size;
        }
    }
}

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

var Module = {
    canvas: document.getElementById('canvas'),
    filesCome: 0,
    firstPicture: false,

    instantiateWasm(imports, done) {
        if (!document.createElement('canvas').getContext('webgl2')) {
            tellTrouble(0);
            return {};
        }
        program.then(bytes => WebAssembly.instantiate(bytes, imports)).then(made => done(made.instance))
            .catch(() => tellTrouble(1));
        return {};
    },

    preRun() {
        addRunDependency('first files');
        Promise.all([firstFiles, words]).then(([pack, catalogue]) => {
            unpack(pack);
            if (catalogue)
                FS.writeFile(`/i18n/${language}.json`, catalogue);
            bringBackSaves();
            removeRunDependency('first files');
        }).catch(() => tellTrouble(1));
    },

    postMainLoop() { // after each picture
        firstMoment ??= performance.now();
        if (Module.firstPicture || (onTheWay > 0 && performance.now() < firstMoment + MOST_PATIENCE))
            return;
        Module.firstPicture = true;
        curtain.classList.add('gone');
        fetchAhead();
    },

    onAbort: tellStop,
};
addEventListener('error', event => event.error instanceof WebAssembly.RuntimeError && tellStop());

// --- Everything else ---

const asked = new Set();
let onTheWay = 0;
let firstMoment;

function fetchFar(path) {
    const waits = !Module.firstPicture && !path.endsWith('.png') && !path.endsWith('.jpg');
    if (waits || asked.has(path) || !FS.analyzePath(path).exists)
        return Promise.resolve();
    asked.add(path);
    ++onTheWay;
    return fetch(path.slice(1), { cache: 'no-cache' })
        .then(answer => answer.ok ? answer.arrayBuffer() : Promise.reject(answer.status))
        .then(bytes => FS.writeFile(path, new Uint8Array(bytes)))
        .catch(() => new Promise(wait => setTimeout(wait, AGAIN_AFTER)).then(() => asked.delete(path)))
        .then(() => {
            --onTheWay;
            ++Module.filesCome; // the game looks again, also for what did not come
        });
}
Module.fetchFar = fetchFar;

// What everybody needs soon, in this order: the first fight as it stands, its other poses, sounds, the other languages.
// Few at a time, so that what the game looks at meanwhile need not wait.
function fetchAhead() {
    const files = (folder, wanted) => FS.readdir(`/art/assets/${folder}`).filter(name => wanted.test(name))
        .map(name => `/art/assets/${folder}/${name}`);
    const figures = wanted => FIRST_FIGHT.flatMap(name => files(`sprites/monsters/${name}`, wanted));
    const ahead = ['/art/assets/sfx/tap.wav', '/art/assets/backgrounds/meadow.jpg', ...figures(/idle.*png/), ...figures(/png/), ...files('sfx', /wav/),
        ...LANGUAGES.filter(known => known !== 'en' && known !== language).map(other => `/i18n/${other}.json`)];
    const next = () => ahead.length && fetchFar(ahead.shift()).then(next);
    for (let i = 0; i < 3; ++i)
        next();
}

// --- Saves ---

Module.keepText = (path, text) => { // false: there is no room
    try {
        localStorage.setItem(path, text);
        return true;
    } catch {
        tellUnkept();
        return false;
    }
};
Module.forgetText = path => {
    try {
        localStorage.removeItem(path);
    } catch {
        // nothing was kept
    }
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
addEventListener('contextmenu', event => event.preventDefault()); // a long press belongs to the game
Module.canvas.addEventListener('webglcontextlost', event => event.preventDefault()); // so that it comes back
for (const [side, event] of [[window, 'scroll'], [window.visualViewport, 'resize']]) // a phone's keyboard pushes the page away
    side?.addEventListener(event, () => scrollTo(0, 0));

// The browser keeps its keys, such as F5 to load the page anew.
const OURS = 'ACX'; // with Ctrl; what is pasted comes as written text
addEventListener('keydown', event => {
    const shortcut = (event.ctrlKey || event.metaKey) && event.key.length === 1; // the game must hear of Ctrl itself
    if (/^F\d+$/.test(event.code) || (shortcut && !OURS.includes(String.fromCharCode(event.keyCode))))
        event.stopImmediatePropagation();
}, true);
