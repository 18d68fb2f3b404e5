// A player in Firefox, where it is installed. It draws only on a display, so it gets one that nobody sees. It is driven
// by its own protocol: lists in JSON, each behind its length.
import assert from 'node:assert/strict';
import { spawn, spawnSync } from 'node:child_process';
import { readFile, writeFile } from 'node:fs/promises';
import { connect } from 'node:net';
import { join } from 'node:path';
import { test } from 'node:test';
import { setTimeout as sleep } from 'node:timers/promises';
import { serve, temporaryFolder, until } from './browser.mjs';

const PROGRAM = process.env.FIREFOX ?? 'firefox-esr';
const SETTINGS = { 'marionette.port': 0, 'webgl.force-enabled': true, 'intl.accept_languages': 'fr' };
const OPTIONS = ['--marionette', '--remote-allow-system-access', // to its own windows
    '--width', '480', '--height', '640']; // no graphics card draws here

class Firefox {
    #last = 0;
    #waiting = new Map(); // number of a command: who waits for its answer

    static async start(folder) {
        const firefox = new Firefox();
        const lines = Object.entries(SETTINGS).map(([name, value]) => `user_pref("${name}", ${JSON.stringify(value)});`);
        await writeFile(join(folder, 'user.js'), lines.join('\n'));
        firefox.process = spawn('xvfb-run', ['-a', PROGRAM, '--profile', folder, ...OPTIONS], {
            stdio: 'ignore', env: { ...process.env, LIBGL_ALWAYS_SOFTWARE: '1' },
        });
        const port = await until('Firefox listens', () =>
            readFile(join(folder, 'MarionetteActivePort'), 'utf8').catch(() => ''));
        firefox.socket = connect(Number(port), '127.0.0.1');
        firefox.#listen();
        await firefox.ask('WebDriver:NewSession');
        return firefox;
    }

    #listen() {
        let rest = Buffer.alloc(0);
        this.socket.on('data', (piece) => {
            rest = Buffer.concat([rest, piece]);
            for (;;) {
                const start = rest.indexOf(':') + 1;
                const end = start + Number(rest.subarray(0, Math.max(0, start - 1)));
                if (start === 0 || rest.length < end)
                    return;
                this.#hear(JSON.parse(rest.subarray(start, end)));
                rest = rest.subarray(end);
            }
        });
    }

    #hear(answer) {
        if (!Array.isArray(answer))
            return; // it greets
        const [, id, error, result] = answer;
        const { resolve, reject } = this.#waiting.get(id);
        this.#waiting.delete(id);
        if (error)
            reject(new Error(error.message));
        else
            resolve(result);
    }

    ask(command, params = {}) {
        const id = ++this.#last;
        const text = JSON.stringify([0, id, command, params]);
        return new Promise((resolve, reject) => {
            this.#waiting.set(id, { resolve, reject });
            this.socket.write(`${Buffer.byteLength(text)}:${text}`);
        });
    }

    async run(expression) {
        return (await this.ask('WebDriver:ExecuteScript', { script: `return ${expression}`, args: [] })).value;
    }

    // In a window of its own, which the page knows nothing of.
    async asks() {
        await this.ask('Marionette:SetContext', { value: 'chrome' });
        const asks = await this.run('window.PopupNotifications.isPanelOpen');
        await this.ask('Marionette:SetContext', { value: 'content' });
        return asks;
    }

    // Another tab stands in front meanwhile.
    async lookAway(seconds) {
        const page = (await this.ask('WebDriver:GetWindowHandle')).value;
        const { handle } = await this.ask('WebDriver:NewWindow', { type: 'tab' });
        await this.ask('WebDriver:SwitchToWindow', { handle, focus: true });
        await sleep(seconds * 1000);
        await this.ask('WebDriver:SwitchToWindow', { handle: page, focus: true });
    }

    sees(words) {
        return until(`"${words}" on the screen`, () => this.run(`Module.placeOf(${JSON.stringify(words)})`));
    }

    async click(words) {
        const { x, y } = await this.sees(words);
        await this.ask('WebDriver:PerformActions', { actions: [{
            type: 'pointer', id: 'mouse', parameters: { pointerType: 'mouse' }, actions: [
                { type: 'pointerMove', x: Math.round(x), y: Math.round(y) },
                { type: 'pointerDown', button: 0 }, { type: 'pause', duration: 100 }, { type: 'pointerUp', button: 0 },
            ],
        }] });
    }

    async close() {
        const gone = new Promise((resolve) => this.process.on('exit', resolve));
        await this.ask('Marionette:Quit', { flags: ['eForceQuit'] });
        await gone;
    }
}

const missing = spawnSync(PROGRAM, ['--version']).status !== 0 && `${PROGRAM} is not installed`;

test('a new player begins in Firefox', { timeout: 15 * 60 * 1000, skip: missing }, async () => {
    const folder = await temporaryFolder();
    const site = await serve(process.env.SITE ?? 'build/web/site');
    const firefox = await Firefox.start(folder.path);
    try {
        // She has a name: else the game asks for it while she is away.
        await firefox.ask('WebDriver:Navigate', { url: `${site.address}robots.txt` });
        await firefox.run(`localStorage['/saves/player.json'] = '{"name": "Zoé", "prompted": true}'`);
        await firefox.ask('WebDriver:Navigate', { url: site.address });
        await until('the first picture', () => firefox.run('window.Module?.firstPicture'));
        for (const words of ['Nouvelle partie', 'Passer le tutoriel', 'Récupérer'])
            await firefox.click(words);
        await firefox.sees('spell');
        assert.equal(await firefox.asks(), false);
        await firefox.lookAway(70);
        await firefox.sees('Pendant votre absence');
        assert.equal(await firefox.run(`document.getElementById('trouble').textContent`), '');
    } finally {
        await firefox.close();
        await folder.remove();
        site.stop();
    }
});
