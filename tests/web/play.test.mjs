// Players on a phone, in a real Chromium. They play the folder SITE, else the one that the build made. A picture of what
// failed goes to SHOTS.
import assert from 'node:assert/strict';
import { readdir, readFile, symlink, utimes, writeFile } from 'node:fs/promises';
import { createServer } from 'node:http';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { after, before, test } from 'node:test';
import { Browser, serve, temporaryFolder, until } from './browser.mjs';

const SHOTS = process.env.SHOTS ?? join(tmpdir(), 'vornelle-shots');
const SITE = process.env.SITE ?? 'build/web/site';
let site;

before(async () => {
    site = await serve(SITE);
});
after(() => site.stop());

// One player with a browser of her own.
class Player {
    static async come() {
        const player = new Player();
        player.folder = await temporaryFolder();
        player.browser = await Browser.start(player.folder.path);
        return player;
    }

    async open(language) {
        this.page = await this.browser.open(site.address, language);
        await this.page.firstPicture();
        return this.page;
    }

    async restartBrowser(end = () => this.browser.close()) {
        await end();
        this.browser = await Browser.start(this.folder.path);
    }

    async go() {
        await this.browser.close();
        await this.folder.remove();
    }
}

function play(name, story) {
    test(name, { timeout: 15 * 60 * 1000 }, async () => {
        const player = await Player.come();
        try {
            await story(player);
            assert.deepEqual(player.page.faults, []);
        } catch (error) {
            const picture = await player.page?.picture(SHOTS, name).catch(() => 'none');
            error.message += `\nPicture: ${picture}\nFaults of the page: ${player.page?.faults.join('\n')}`;
            throw error;
        } finally {
            await player.go();
        }
    });
}

async function followFirstSteps(page) {
    await page.sees('Passer cette étape');
    await until('the last step', () => page.placeOf('3 / 3'), async () => {
        await page.touch('hero');
        await page.touch('spell', { to: 'hero' });
    });
    await page.touch('Terminer');
}

play('a new player heals, buys, and finds it all again', async (player) => {
    let page = await player.open();
    await page.touch('Nouvelle partie');
    await followFirstSteps(page);

    await page.touch('Récupérer'); // a gift of gold
    await page.touch('healer_square');
    await page.touch('icon_spells');
    await page.touch('bulk_upgrade');
    await until('the gold is spent', async () => !await page.placeOf('bulk_upgrade'));

    // Another tab comes in front, which may be the last that the game sees of her.
    await player.browser.open('about:blank');
    const { spell_ranks: ranks } = await until('a save with what she bought', async () => {
        const save = JSON.parse(await page.run(`localStorage['/saves/save.json']`));
        return save.spell_ranks?.heal > 0 && save;
    });
    await page.bringToFront();
    const rank = `Rang ${ranks.heal}`;
    await page.sees(rank);

    const goesOn = async () => {
        await page.touch('Continuer');
        await page.sees('hero');
        await until('her healer', () => page.placeOf('icon_spells'), async () => {
            const wasLong = await page.placeOf('Pendant votre absence'); // a slow machine starts for a minute
            await page.touch(wasLong ? 'Continuer' : 'healer_square');
            await page.run('new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done)))');
        });
        await page.touch('icon_spells');
        await page.sees(rank);
    };
    await page.reload();
    await goesOn();

    await player.restartBrowser();
    page = await player.open();
    await goesOn();
});

play('two thumbs need not wait for each other', async (player) => {
    const page = await player.open();
    await page.touch('Nouvelle partie');
    await page.sees('Passer cette étape');
    await until('the last step', () => page.placeOf('3 / 3'), () => page.touchWithBoth('hero', 'spell'));
});

play('a touch that the phone takes away means nothing', async (player) => {
    const page = await player.open();
    await page.touch('Nouvelle partie', { taken: true });
    await page.touch('Français');
    await page.sees('Русский');
});

play('the game speaks the language of the browser, or the chosen one', async (player) => {
    const newGameIn = async (language) => JSON.parse(await readFile(`i18n/${language}.json`))['Nouvelle partie'];
    const page = await player.open('de-DE');
    await page.sees(await newGameIn('de'));
    await page.touch('Deutsch');
    await page.touch('Русский');
    await page.sees(await newGameIn('ru'));
    await page.reload();
    await page.sees(await newGameIn('ru'));
});

play('a browser that crashes forgets nothing', async (player) => {
    let page = await player.open();
    await page.touch('Nouvelle partie');
    await page.touch('Passer le tutoriel');
    await page.touch('Récupérer');
    await page.touch('healer_square');
    await player.restartBrowser(() => player.browser.crash());
    page = await player.open();
    await page.touch('Continuer');
    await page.sees('hero');
});

play('without https the game goes on after a reload', async (player) => {
    const page = player.page = await player.browser.open(site.address.replace('127.0.0.1', 'far.test'));
    await page.firstPicture();
    await page.touch('Nouvelle partie');
    await page.sees('Passer le tutoriel');
    await page.reload();
    await page.touch('Continuer');
    await page.sees('hero');
});

play('one tab at a time has the game', async (player) => {
    const first = await player.open();
    await first.touch('Nouvelle partie');
    await first.sees('Passer le tutoriel');
    const second = await player.open();
    await second.sees('Le jeu est déjà ouvert dans un autre onglet.');
    await second.reload(() => second.touch('Jouer ici'));
    await second.sees('Continuer');
    await first.bringToFront();
    await first.sees("La partie continue dans un autre onglet : celui-ci n'enregistre plus rien.");
});

play("a phone's keyboard writes and corrects", async (player) => {
    const story = ' ! À la vague 12, le boss reste immobile… « Bizarre. »'.repeat(4);
    const page = await player.open();
    await page.touch('Nouvelle partie');
    await page.touch('Passer le tutoriel');
    await page.touch('Récupérer');
    await page.touch('settings_square');
    await until(
        'the last settings', () => page.placeOf('Signaler un bug'), () => page.touch('page_list', { down: -250 }));
    await page.touch('Signaler un bug');
    await page.touch('problem');
    await page.type('Bonjuor');
    await page.correct('Bonjuor', 'Bonjour');
    await page.type(story);
    await page.sees(`Bonjour${story}`);
    await page.pressWithCtrl('A');
    await page.pressWithCtrl('X');
    await until('it is cut out', async () => !await page.placeOf(`Bonjour${story}`));
    await page.pressWithCtrl('V', 'paste');
    await page.sees(`Bonjour${story}`);
});

// What came over the line, told by the browser. 1.6 Mbit/s, as a phone has it at the edge of a town.
async function listen(page) {
    const A_SECOND = 200e3; // bytes
    const names = new Map();
    const came = [];
    page.heard['Network.responseReceived'] = ({ requestId, response }) => names.set(requestId, response.url);
    page.heard['Network.loadingFinished'] = ({ requestId, encodedDataLength }) =>
        came.push({ url: names.get(requestId) ?? '', seconds: encodedDataLength / A_SECOND });
    await page.ask('Network.enable');
    await page.ask('Network.emulateNetworkConditions', {
        offline: false, latency: 150, downloadThroughput: A_SECOND, uploadThroughput: A_SECOND,
    });
    return came;
}

// But the title's painting, which nobody has to wait for.
const secondsOf = (files) =>
    files.filter(({ url }) => !url.includes('/title_')).reduce((sum, { seconds }) => sum + seconds, 0);

// Counted in bytes: the machine may be slow, too.
play('on a slow line the title comes in 9 seconds and somebody to heal 3 seconds after', async (player) => {
    const page = player.page = await player.browser.open('about:blank');
    const came = await listen(page);
    await page.ask('Page.navigate', { url: site.address });
    await page.firstPicture();
    const needed = await page.run(`performance.getEntriesByType('resource')
        .filter(({ responseEnd }) => responseEnd <= Module.firstPicture).map(({ name }) => name)`);
    const untilTitle = secondsOf(came.filter(({ url }) => url === site.address || needed.includes(url)));
    assert.ok(untilTitle < 9, `${untilTitle} seconds until the title`);
    await page.touch('Nouvelle partie');
    const pressed = came.length;
    await page.sees('hero');
    const party = ['hero_tank', 'hero_archer', 'hero_mage', 'hero_rogue', 'hero_priest'];
    const places = () => party.map((name) => came.findIndex(({ url }) => url.endsWith(`${name}/idle.png`)));
    await until('the party stands there', () => places().every((place) => place >= 0));
    const untilParty = secondsOf(came.slice(pressed, Math.max(...places()) + 1));
    assert.ok(untilParty < 3, `${untilParty} seconds until the party stands there`);
});

async function siteWithout(file) {
    const folder = await temporaryFolder();
    for (const name of await readdir(SITE))
        if (name !== file)
            await symlink(resolve(SITE, name), join(folder.path, name));
    return folder;
}

play('what came once opens on a silent line and without one, even when a newer version came by half', async (player) => {
    const folder = await siteWithout('index.html');
    const index = await readFile(join(SITE, 'index.html'), 'utf8');
    const showPage = async (text, age) => { // browsers show an old page again for weeks, if nobody sees to it
        const file = join(folder.path, 'index.html');
        await writeFile(file, text);
        await utimes(file, new Date(), new Date(Date.now() - age * 24 * 60 * 60 * 1000));
    };
    await showPage(index, 300);
    const host = await serve(folder.path);
    try {
        const page = player.page = await player.browser.open(host.address);
        await page.firstPicture();
        await until('all files are kept', () => page.run(`
            Promise.all([location.href, ...performance.getEntriesByType('resource').map(({ name }) => name)]
                .filter((name) => !/[/]api[/]|[?]/.test(name))
                .map((name) => caches.match(name))).then((kept) => kept.every(Boolean))`));
        await showPage(index.replace(/[0-9a-f]{12}(?=[/])/g, '0'.repeat(12)), 200);
        const newer = await player.browser.open(host.address);
        await until('the new page', () =>
            newer.run(`location.port && document.readyState === 'complete' && !globalThis.Module`));
        host.fallSilent();
        await page.bringToFront();
        await page.reload();
    } finally {
        host.stop();
        await folder.remove();
    }
    await player.page.reload();
    let status = 503;
    const restarting = createServer((question, answer) =>
        answer.writeHead(status, { 'Cache-Control': 'no-store' }).end('a newer version'));
    await new Promise((resolve) => restarting.listen(new URL(host.address).port, resolve));
    await player.page.reload();
    status = 200;
    await player.page.run('keeps = false, keepForLater()'); // the line may be free only now
    restarting.close();
    restarting.closeAllConnections();
    await player.page.reload();
    await player.page.touch('Nouvelle partie');
    await player.page.sees('Passer le tutoriel');
    player.page.faults.length = 0; // it could not ask for the time
});

play('a browser that can no longer read what it kept still opens the game', async (player) => {
    const folder = await siteWithout('worker.js');
    const worker = await readFile(join(SITE, 'worker.js'), 'utf8');
    await writeFile(join(folder.path, 'worker.js'), `caches.match = () => Promise.reject(Error('damaged'));\n${worker}`);
    const host = await serve(folder.path);
    try {
        const page = player.page = await player.browser.open(host.address);
        await until('the worker stands between', () => page.run('navigator.serviceWorker?.controller != null'));
        await page.reload();
    } finally {
        host.stop();
        await folder.remove();
    }
});

play("the game still opens after a host has sent a page in a file's place, or called a file a page", async (player) => {
    const host = await serve(SITE);
    try {
        const page = player.page = await player.browser.open(host.address);
        await page.firstPicture();
        await until('the game is kept', () => page.run('caches.match(location.href).then(Boolean)'));
        const keepAsPage = (what) => page.run(`(async () => {
            const file = new URL('vornelle.wasm.packed', HERE);
            const page = new Response(${what}, { headers: { 'Content-Type': 'text/html' } });
            await (await caches.open(KEPT)).put(file, page);
        })()`);
        await keepAsPage(`'Back soon'`);
        await page.reload();
        await keepAsPage('await (await fetch(file)).blob()');
    } finally {
        host.stop();
    }
    await player.page.reload();
    player.page.faults.length = 0; // it could not ask for the time
});

const runsFirst = (expression) => (page) => page.ask('Page.addScriptToEvaluateOnNewDocument', { source: expression });
const loses = (file) => (page) => page.ask('Network.setBlockedURLs', { urls: [`*/${file}`] });

for (const [what, harm, told] of [
    ['cannot run it', runsFirst('delete globalThis.WebAssembly'), 'WebGL 2 ou WebAssembly'],
    ['cannot draw', runsFirst('HTMLCanvasElement.prototype.getContext = () => null'), 'WebGL 2 ou WebAssembly'],
    ['loses the lock between tabs', loses('tab.js'), 'pas arrivé en entier'],
    ['loses the program', loses('vornelle.wasm.packed'), 'pas arrivé en entier'],
    ['stops it in the middle', runsFirst(`setInterval(() => {
        if (globalThis.Module?.firstPicture)
            Module.answers.tab = function endless() { endless(); };
    })`), "s'est arrêté"],
])
    play(`a browser that ${what} says so`, async (player) => {
        const page = player.page = await player.browser.open('about:blank');
        await page.ask('Network.enable');
        await harm(page);
        await page.ask('Page.navigate', { url: site.address });
        const shown = `document.querySelector('#curtain:not(.gone) #trouble')?.textContent ?? ''`;
        await until(told, async () => (await page.run(shown)).includes(told));
        page.faults.length = 0;
    });

play('the browser keeps its keys', async (player) => {
    const page = player.page = await player.browser.open('about:blank');
    await runsFirst(`addEventListener('keydown', (event) => setTimeout(() => { taken = event.defaultPrevented; }), true)`)(page);
    await page.ask('Page.navigate', { url: site.address });
    await page.firstPicture();
    const [ALT, CTRL] = [1, 2];
    for (const [code, windowsVirtualKeyCode, modifiers, taken] of [
        ['ArrowLeft', 37, 0, true], ['ArrowLeft', 37, ALT, false], ['F5', 116, 0, false], ['KeyR', 82, CTRL, false],
    ]) {
        await page.run('taken = null');
        const key = { code, key: code.replace('Key', ''), windowsVirtualKeyCode, modifiers };
        for (const type of ['rawKeyDown', 'keyUp'])
            await page.ask('Input.dispatchKeyEvent', { type, ...key });
        await until(`${code} heard`, () => page.run('taken !== null'));
        assert.equal(await page.run('taken'), taken, `${code} with ${modifiers}`);
    }
});

play("the browser's Back closes one thing at a time, then leaves", async (player) => {
    const page = await player.open();
    const back = () => page.run('history.back()');
    await page.touch('Nouvelle partie');
    await page.touch('Passer le tutoriel');
    await page.touch('Récupérer');
    await page.touch('settings_square');
    await page.sees('page_list');
    await back();
    await page.sees('hero');
    await back();
    await page.sees('Continuer');
    await back();
    await page.sees('Appuyez encore sur retour pour quitter.');
    const gone = () => page.run(`location.href === 'about:blank'`);
    await back().catch(() => {}); // the page that is asked may go before it answers
    await until('the page before', () => gone().catch(() => false));
});
