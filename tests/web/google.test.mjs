// A player signs in with her Google account, on a page that was built for it. Nobody asks Google: the test answers in
// its place, and in the website's about saved games.
import assert from 'node:assert/strict';
import { mkdir, readFile, symlink, writeFile } from 'node:fs/promises';
import { execFileSync } from 'node:child_process';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { test } from 'node:test';
import { Browser, serve, temporaryFolder, until } from './browser.mjs';

const SHOTS = process.env.SHOTS ?? join(tmpdir(), 'vornelle-shots');
const FROM_GOOGLE = 'https://accounts.google.com/gsi/';
const SAVE = { version: 2, tutorial_step: -1, best_wave_run: 30, wave: 30 };

// It draws a button in a frame of its own, and tells when the player has chosen an account; nothing when she closes its
// window.
const SCRIPT = `google = { account: '', accounts: { id: {
    initialize({ callback }) { google.tell = callback; },
    renderButton(box, { text, locale, width }) {
        const frame = box.appendChild(document.createElement('iframe'));
        frame.style.cssText = 'display: block; border: 0; height: 40px; width: ' + width + 'px';
        const button = frame.contentDocument.createElement('button');
        button.textContent = text + ' Google (' + locale + ')';
        button.style.cssText = 'position: fixed; inset: 0; width: 100%; border: 1px solid #747775; ' +
            'border-radius: 20px; background: #fff; font: 500 14px sans-serif';
        button.onclick = () => google.account && google.tell({ credential: google.account });
        frame.contentDocument.body.append(button);
    },
    disableAutoSelect() { google.account = ''; },
} } };`;

// Where it lies now, and whether it was ever elsewhere than over the game's.
const WATCH = `
    lies = () => {
        const box = document.getElementById('vn-google-button');
        if (box.hidden)
            return 'nowhere';
        const { x, y, width, height } = box.firstChild.getBoundingClientRect();
        const over = ['continue_with', 'signin_with'].some(name => {
            const at = Module.placeOf(name);
            return at && Math.hypot(x + width / 2 - at.x, y + height / 2 - at.y) < 1;
        });
        return over ? 'over' : 'elsewhere';
    };
    strays = 0;
    (function watch() {
        strays += lies() === 'elsewhere';
        requestAnimationFrame(watch);
    })()`;

async function buildPage(folder) {
    const program = join(folder, 'program');
    await mkdir(program);
    for (const file of ['vornelle.js', 'vornelle.wasm'])
        await symlink(resolve('build/web', file), join(program, file));
    const script = await readFile('web/google.js', 'utf8');
    await writeFile(join(program, 'google.js'), script.replace('@VORNELLE_GOOGLE_CLIENT@', 'client'));
    const site = join(folder, 'site');
    execFileSync('web/pack.py', [program, 'build/release/art', site], { stdio: 'ignore' });
    return site;
}

// What docs/hosting.md says that a host's header must allow.
async function policy() {
    const [, usual] = (await readFile('docs/hosting.md', 'utf8')).match(/Content-Security-Policy: ([^`]+)/);
    return `${usual.replace(/(script|style)-src/g, `$& ${FROM_GOOGLE}`)}; frame-src ${FROM_GOOGLE}`;
}

// Answers what the page asks for, by the beginning of its address.
async function answer(page, answers) {
    page.asked = [];
    page.heard['Fetch.requestPaused'] = ({ requestId, request: { url, method, postData } }) => {
        page.asked.push(url);
        const begins = Object.keys(answers).findLast((start) => url.startsWith(start));
        const { status = 200, headers = {}, body } = answers[begins](method, postData);
        page.ask('Fetch.fulfillRequest', {
            requestId, responseCode: status, body: Buffer.from(body).toString('base64'),
            responseHeaders: Object.entries(headers).map(([name, value]) => ({ name, value })),
        });
    };
    const patterns = Object.keys(answers).map((start) => ({ urlPattern: `${start}*` }));
    await page.ask('Fetch.enable', { patterns });
}

test('a player signs in with her Google account', { timeout: 15 * 60 * 1000 }, async () => {
    const folder = await temporaryFolder();
    const files = await buildPage(folder.path);
    const site = await serve(files);
    const browser = await Browser.start(join(folder.path, 'browser'));
    const page = await browser.open('about:blank');
    try {
        let account; // what the website says of hers
        let script = { status: 503, body: '' };
        const index = await readFile(join(files, 'index.html'), 'utf8');
        const headers = { 'Content-Type': 'text/html', 'Content-Security-Policy': await policy() };
        const saves = JSON.stringify({ slots: [{ slot: 1, save: JSON.stringify(SAVE), revision: 4, saved_at: 1 }] });
        await answer(page, {
            [`${site.address}index.html`]: () => ({ headers, body: index }),
            [`${site.address}api/cloud/`]: () => ({ body: '{"active": true, "google_linked": true, "revision": 5}' }),
            [`${site.address}api/cloud/saves`]: (method) => ({ body: method === 'GET' ? saves : '{"revision": 5}' }),
            [`${site.address}api/cloud/google/signin`]: (_, asked) =>
                JSON.parse(asked).id_token === 'token' ? account : { status: 400, body: '{}' },
            [FROM_GOOGLE]: () => script,
        });
        await page.ask('Page.navigate', { url: `${site.address}index.html` });
        await page.firstPicture();

        await page.run(WATCH);
        const lies = (where, meanwhile) =>
            until(`Google's button ${where}`, () => page.run(`lies() === '${where}'`), meanwhile);
        const fromGoogle = () => page.asked.filter((url) => url.startsWith(FROM_GOOGLE));

        await page.sees('Récupérer une partie');
        assert.deepEqual(fromGoogle(), []); // nobody has seen the button yet
        await page.touch('Récupérer une partie');
        const touched = () => page.touch('continue_with');
        const why = 'Serveur injoignable. Vérifiez la connexion, puis réessayez.';
        await until(why, () => page.placeOf(why), touched);
        script = { headers: { 'Content-Type': 'text/javascript' }, body: SCRIPT };
        await lies('over', touched);
        await page.picture(SHOTS, 'google-title');
        await touched(); // and she closes Google's window
        await page.run(`google.account = 'token'`);
        account = { status: 409, body: '{"invalid_token": true}' };
        await touched();
        await page.sees("Google n'a pas pu confirmer ce compte. Réessayez.");
        account = { body: '{"code": "ABCDEFGH2345"}' };
        await touched();
        await page.sees('Récupérer ces parties ?');
        await lies('nowhere');
        await page.touch('Récupérer la partie');
        await page.touch('Continuer');

        await until('the tent', () => page.placeOf('page_list'), async () => {
            await page.touch('settings_square'); // the game may still be opening
            await page.run('new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done)))');
        });
        // Beside Google's button: a finger that begins on it moves nothing of the game's.
        const scroll = (down) => () => page.touch('page_list', { beside: -155, down });
        await until('the account', () => page.placeOf('Délier'), scroll(-250));
        await page.touch('Délier');
        await page.touch('Oui');
        await lies('over', scroll(-60));
        await page.picture(SHOTS, 'google-tent');
        await page.touch('Supprimer ma sauvegarde en ligne');
        await lies('nowhere');
        await page.touch('Annuler');
        await lies('over');
        await lies('nowhere', scroll(60));
        assert.equal(await page.run('strays'), 0);
        assert.deepEqual(page.faults, []);
    } catch (error) {
        const picture = await page.picture(SHOTS, 'google').catch(() => 'none');
        error.message += `\nPicture: ${picture}\nFaults of the page: ${page.faults.join('\n')}`;
        throw error;
    } finally {
        await browser.close();
        site.stop();
        await folder.remove();
    }
});
