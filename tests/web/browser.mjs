// A real Chromium for tests: started without a window, touched like a phone, and gone with its test.
import { spawn } from 'node:child_process';
import { mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { createInterface } from 'node:readline';
import { setTimeout as sleep } from 'node:timers/promises';

const LIMIT = 120; // seconds; machines without a graphics card may be slow
const PHONE = { width: 360, height: 640, deviceScaleFactor: 2, mobile: true };
const PHONE_NAME = 'Mozilla/5.0 (Linux; Android 10; K) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/156.0.0.0 ' +
    'Mobile Safari/537.36';
const OPTIONS = [
    '--headless=new', '--remote-debugging-pipe', '--use-angle=swiftshader', '--enable-unsafe-swiftshader',
    '--no-first-run', '--disable-background-networking', '--disable-component-update', '--disable-sync',
    '--disable-quic', '--host-resolver-rules=MAP far.test 127.0.0.1', // a site without https, unlike this machine
];
// She has a name: else the game asks for it in the middle of a story, on slow machines later than on others.
const NAMED = `if (location.port) localStorage['/saves/player.json'] ??= '{"name": "Zoé", "prompted": true}'`;

// Waits until it holds, and does something for it again and again, as a player does who sees that nothing came of it.
export async function until(what, holds, meanwhile = () => {}) {
    for (const end = Date.now() + LIMIT * 1000; Date.now() < end; await sleep(100)) {
        const answer = await holds();
        if (answer)
            return answer;
        await meanwhile();
    }
    throw new Error(`After ${LIMIT} seconds still not: ${what}`);
}

export async function temporaryFolder() {
    const path = await mkdtemp(join(tmpdir(), 'vornelle-'));
    return { path, remove: () => rm(path, { recursive: true, force: true, maxRetries: 10, retryDelay: 200 }) };
}

// A server whose first line says its address.
export async function start(program, ...options) {
    const server = spawn(program, options, { stdio: ['ignore', 'pipe', 'inherit'] });
    for await (const line of createInterface({ input: server.stdout }))
        return {
            address: line.trim(),
            fallSilent: () => server.kill('SIGSTOP'),
            stop: () => server.kill() && server.kill('SIGCONT'), // else a silent one would not hear it
        };
    throw new Error(`${[program, ...options].join(' ')} does not serve`);
}

// A folder as a website of this machine.
export function serve(folder) {
    return start('python3', 'tests/web/serve.py', folder);
}

export class Browser {
    #process;
    #gone;
    #last = 0;
    #waiting = new Map(); // number of a command: who waits for its answer
    #pages = new Map(); // by their sessions

    // What a player keeps lies in the folder: a browser started again with it knows her.
    static async start(folder) {
        const browser = new Browser();
        const options = [...OPTIONS, `--user-data-dir=${folder}`];
        if (process.getuid() === 0)
            options.push('--no-sandbox');
        browser.#run(process.env.CHROMIUM ?? 'chromium', options);
        await browser.ask('Browser.getVersion'); // it answers, so it runs
        return browser;
    }

    #run(program, options) {
        this.#process = spawn(program, options, { stdio: ['ignore', 'ignore', 'ignore', 'pipe', 'pipe'] });
        this.#gone = new Promise((resolve) => {
            this.#process.on('exit', resolve);
            this.#process.on('error', resolve);
        });
        this.#gone.then((why) => {
            for (const { reject } of this.#waiting.values())
                reject(new Error(`The browser has ended: ${why}`));
        });
        this.#process.stdio[3].on('error', () => {}); // it ended: the answers' side tells
        let rest = '';
        this.#process.stdio[4].setEncoding('utf8').on('data', (text) => {
            const messages = (rest + text).split('\0');
            rest = messages.pop();
            messages.forEach((message) => this.#hear(JSON.parse(message)));
        });
    }

    #hear({ id, result, error, method, params, sessionId }) {
        if (!id)
            return this.#pages.get(sessionId)?.heard[method]?.(params);
        const { resolve, reject, method: asked } = this.#waiting.get(id);
        this.#waiting.delete(id);
        if (error)
            reject(new Error(`${asked}: ${error.message}`));
        else
            resolve(result);
    }

    ask(method, params = {}, sessionId = undefined) {
        const id = ++this.#last;
        return new Promise((resolve, reject) => {
            this.#waiting.set(id, { resolve, reject, method });
            this.#process.stdio[3].write(JSON.stringify({ id, method, params, sessionId }) + '\0');
        });
    }

    // A tab in front of the others.
    async open(address, language = 'fr-FR') {
        const { targetId } = await this.ask('Target.createTarget', { url: 'about:blank' });
        const { sessionId } = await this.ask('Target.attachToTarget', { targetId, flatten: true });
        const page = new Page((method, params) => this.ask(method, params, sessionId));
        this.#pages.set(sessionId, page);
        await page.become(PHONE, PHONE_NAME, language);
        await page.ask('Page.navigate', { url: address });
        return page;
    }

    async crash() {
        this.#process.kill('SIGKILL');
        await this.#gone;
    }

    async close() {
        this.ask('Browser.close').catch(() => {});
        const late = setTimeout(() => this.#process.kill('SIGKILL'), LIMIT * 1000);
        await this.#gone;
        clearTimeout(late);
    }
}

// One tab. What the game shows is found by its words, or by the name it has for lessons.
class Page {
    faults = []; // what went wrong in its scripts
    heard = {
        'Runtime.exceptionThrown': ({ exceptionDetails: fault }) =>
            this.faults.push(fault.exception?.description ?? fault.text),
        'Runtime.consoleAPICalled': ({ type, args }) =>
            type === 'error' && this.faults.push(args.map((part) => part.value ?? part.description).join(' ')),
    };

    constructor(ask) {
        this.ask = ask;
    }

    async become(metrics, name, language) {
        await this.ask('Runtime.enable');
        await this.ask('Page.enable');
        await this.ask('Page.addScriptToEvaluateOnNewDocument', { source: NAMED });
        await this.ask('Emulation.setDeviceMetricsOverride', metrics);
        await this.ask('Emulation.setTouchEmulationEnabled', { enabled: true });
        await this.ask('Emulation.setUserAgentOverride', { userAgent: name, acceptLanguage: language });
    }

    async run(expression) {
        const { result, exceptionDetails } =
            await this.ask('Runtime.evaluate', { expression, awaitPromise: true, returnByValue: true });
        if (exceptionDetails)
            throw new Error(`${expression}: ${exceptionDetails.exception?.description ?? exceptionDetails.text}`);
        return result.value;
    }

    async firstPicture() {
        await until('the first picture', () => this.run('globalThis.Module?.firstPicture'));
    }

    // The middle of what says these words. The game ties some of them together, which no test has to know.
    placeOf(words) {
        const [plain, tied] = [words, words.replaceAll(' ', '\u00a0')].map((text) => JSON.stringify(text));
        return this.run(`Module.placeOf(${plain}) ?? Module.placeOf(${tied})`);
    }

    sees(words) {
        return until(`"${words}" on the screen`, () => this.placeOf(words));
    }

    // Where it stays after all motion.
    async #restOf(words) {
        let last = '';
        await until(`"${words}" at rest`, async () => {
            await this.run('new Promise(requestAnimationFrame)');
            const place = JSON.stringify(await this.placeOf(words));
            return place !== 'null' && place === last || void (last = place);
        });
        return JSON.parse(last);
    }

    // A finger on these words, or so many pixels beside. It lifts there, on others, or so many pixels further down; or
    // the phone takes it away.
    async touch(words, { beside = 0, to, down = 0, taken = false } = {}) {
        const { x, y } = await this.#restOf(words);
        const from = { x: x + beside, y };
        const end = to ? await this.#restOf(to) : { x: from.x, y: from.y + down };
        const way = (part) => ({ x: from.x + (end.x - from.x) * part, y: from.y + (end.y - from.y) * part });
        const moves = to || down ? [0.2, 0.4, 0.6, 0.8, 1].map(way) : [];
        await Promise.all([ // at once: on a slow machine the finger would rest, and the game explain what is under it
            this.#finger('touchStart', from),
            ...moves.map((place) => this.#finger('touchMove', place)),
            this.#finger(taken ? 'touchCancel' : 'touchEnd'),
        ]);
    }

    // One thumb rests on these words when the other comes and carries something there. Meanwhile the first one lifts and
    // taps again.
    async touchWithBoth(words, carried) {
        const [first, second] = [{ ...await this.#restOf(words), id: 1 }, { ...await this.#restOf(carried), id: 2 }];
        const onItsWay = { ...second, y: (first.y + second.y) / 2 };
        await Promise.all([
            this.#finger('touchStart', first), this.#finger('touchStart', first, second), this.#finger('touchEnd', first),
            this.#finger('touchMove', onItsWay), this.#finger('touchStart', first, onItsWay),
            this.#finger('touchEnd', first), this.#finger('touchMove', { ...first, id: 2 }), this.#finger('touchEnd'),
        ]);
    }

    #finger(type, ...touchPoints) {
        return this.ask('Input.dispatchTouchEvent', { type, touchPoints });
    }

    async type(text) {
        for (const letter of text) {
            await this.ask('Input.dispatchKeyEvent', { type: 'keyDown', text: letter, key: letter });
            await this.ask('Input.dispatchKeyEvent', { type: 'keyUp', key: letter });
        }
    }

    async pressWithCtrl(letter, ...commands) { // what the browser itself does then
        const ctrl = { key: 'Control', code: 'ControlLeft', windowsVirtualKeyCode: 17 };
        const key = { key: letter, code: `Key${letter}`, windowsVirtualKeyCode: letter.charCodeAt(0), commands };
        for (const [type, which] of [['rawKeyDown', ctrl], ['rawKeyDown', key], ['keyUp', key], ['keyUp', ctrl]])
            await this.ask('Input.dispatchKeyEvent', { type, modifiers: 2, ...which });
    }

    // As a phone's keyboard does with a word that it knows better.
    async correct(word, better) {
        await this.ask('Input.imeSetComposition', {
            text: better, selectionStart: better.length, selectionEnd: better.length,
            replacementStart: 0, replacementEnd: word.length,
        });
        await this.ask('Input.insertText', { text: better });
    }

    // By itself, or by what the game does for it.
    async reload(begin = () => this.ask('Page.reload')) {
        const begun = new Promise((resolve) => {
            this.heard['Page.frameNavigated'] = resolve;
        });
        await begin();
        await begun;
        await this.firstPicture();
    }

    bringToFront() { return this.ask('Page.bringToFront'); }

    async picture(folder, name) {
        await mkdir(folder, { recursive: true });
        const { data } = await this.ask('Page.captureScreenshot', { format: 'png' });
        const file = join(folder, `${name}.png`);
        await writeFile(file, Buffer.from(data, 'base64'));
        return file;
    }
}
