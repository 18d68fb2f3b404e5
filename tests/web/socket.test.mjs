// The game's WebSockets in a real Chromium, against its real server.
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { Browser, serve, start, temporaryFolder, until } from './browser.mjs';

let site, echo;

before(async () => {
    site = await serve('build/web');
    echo = await start('build/release/socket_echo');
});
after(() => {
    site?.stop();
    echo?.stop();
});

test('a browser and the server talk, and part as they should', { timeout: 15 * 60 * 1000 }, async () => {
    const home = await temporaryFolder();
    const browser = await Browser.start(home.path);
    try {
        const page = await browser.open(site.address);
        await until('a page', () => page.run(`location.port && document.readyState === 'complete'`));
        await page.run(`globalThis.Module = { arguments: ['${echo.address}'] };
            document.head.append(Object.assign(document.createElement('script'), { src: '/socket_page.js' }))`);
        await until('all is said', () => page.faults.length > 0 || page.run('Module.finished'));
        assert.deepEqual(page.faults, []);
    } finally {
        await browser.close();
        await home.remove();
    }
});
