// Two players in two browsers, on one machine's own website.
import assert from 'node:assert/strict';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { setTimeout as sleep } from 'node:timers/promises';
import { Browser, start, temporaryFolder, until } from './browser.mjs';

const SHOTS = process.env.SHOTS ?? join(tmpdir(), 'vornelle-shots');

async function come(address, name) {
    const folder = await temporaryFolder();
    const browser = await Browser.start(folder.path);
    const page = await browser.open(address);
    await page.firstPicture();
    await page.run(`
        localStorage['/saves/player.json'] = JSON.stringify({ name: '${name}', prompted: true });
        localStorage['/saves/save.json'] = JSON.stringify({ wave: 1, shards: 60, tutorial_step: -1 })`);
    await page.reload();
    await page.touch('Continuer');
    await until('the guild', () => page.placeOf('found_guild'), () => page.touch('icon_guild'));
    return { page, go: async () => { await browser.close(); await folder.remove(); } };
}

test('two players found a guild and fight a raid', { timeout: 15 * 60 * 1000 }, async () => {
    const kept = await temporaryFolder();
    const home = await start(
        'build/release/vornelle-home', '--data', kept.path, '--pages', process.env.SITE ?? 'build/web/site', '--port', '0');
    const players = [];
    try {
        const policy = (await fetch(home.address)).headers.get('Content-Security-Policy');
        assert.match(policy, /script-src 'self' 'wasm-unsafe-eval';/); // so they play under it
        for (const name of ['Zoé', 'Ali'])
            players.push(await come(home.address, name));
        const [zoe, ali] = players.map(({ page }) => page);
        await zoe.touch('found_guild');
        await zoe.touch('line');
        await zoe.type('Les Veilleurs');
        await zoe.touch('accept');
        await zoe.touch('Raid');
        await zoe.touch('Sonner le cor');
        await zoe.touch('Rejoindre le raid');
        await zoe.touch('bring_spells');
        await ali.touch('icon_camp');
        await until('a guild to join', () => ali.placeOf('Les Veilleurs'), () => ali.touch('icon_guild'));
        await ali.touch('Rejoindre');
        await ali.touch('Raid');
        await ali.touch('Rejoindre le raid');
        await ali.touch('bring_spells');
        await zoe.sees('Ali');
        await zoe.touch('start_raid');
        await ali.touch('Prêt !');
        for (const page of [zoe, ali]) {
            await page.sees('Vos soins'); // nobody heals: it ends soon, and this card stays
            assert.deepEqual(page.faults, []);
        }
        await sleep(600); // a touch that came with the card was meant for the fight
        await zoe.touch('Continuer');
        await zoe.touch('icon_guild');
        await until('the raid in the guild\'s history', () => zoe.placeOf('Derniers raids'), async () => {
            await zoe.touch('Trésor');
            await zoe.touch('Raid');
        });
        await Promise.all([zoe, ali].map((page, i) => page.picture(SHOTS, `raid-${i}`)));
    } catch (error) {
        await Promise.all(players.map(({ page }, i) => page.picture(SHOTS, `failed-${i}`)));
        error.message += `\n${players.map(({ page }) => page.faults.join('\n')).join('\n')}\nPictures: ${SHOTS}`;
        throw error;
    } finally {
        await Promise.all(players.map((player) => player.go()));
        home.stop();
        await kept.remove();
    }
});
