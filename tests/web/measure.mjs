// How heavy the game is for a browser: node tests/web/measure.mjs [--seconds N] [--profile] [FOLDER]
// It plays a fight as on a phone. --profile names the functions that took most time; they have names when the program
// was linked with --profiling-funcs.
import { parseArgs } from 'node:util';
import { setTimeout as sleep } from 'node:timers/promises';
import { Browser, serve, temporaryFolder } from './browser.mjs';

const { values: options, positionals: [folder = 'build/web/site'] } = parseArgs({
    options: { seconds: { type: 'string', default: '20' }, profile: { type: 'boolean' } },
    allowPositionals: true,
});

// Processor time so far, in seconds, and pictures.
async function timesOf(browser, page) {
    const { processInfo } = await browser.ask('SystemInfo.getProcessInfo');
    const { metrics } = await page.ask('Performance.getMetrics');
    const metric = (name) => metrics.find((one) => one.name === name).value;
    return {
        clock: performance.now() / 1000,
        pictures: await page.run('pictures'),
        page: metric('TaskDuration'),
        script: metric('ScriptDuration'),
        graphics: processInfo.find((process) => process.type === 'GPU').cpuTime,
    };
}

// Functions by the time in which they themselves ran.
function heaviest({ nodes, samples, timeDeltas }, count) {
    const names = new Map(nodes.map(({ id, callFrame }) => [id, callFrame.functionName || callFrame.url || '?']));
    const times = new Map();
    samples.forEach((id, i) => times.set(names.get(id), (times.get(names.get(id)) ?? 0) + timeDeltas[i]));
    return [...times].sort((one, other) => other[1] - one[1]).slice(0, count);
}

const site = await serve(folder);
const home = await temporaryFolder();
const browser = await Browser.start(home.path);
try {
    const page = await browser.open('about:blank');
    let bytes = 0;
    page.heard['Network.loadingFinished'] = ({ encodedDataLength }) => { bytes += encodedDataLength; };
    await page.ask('Network.enable');
    await page.ask('Performance.enable', { timeDomain: 'threadTicks' });
    const start = performance.now();
    await page.ask('Page.navigate', { url: site.address });
    await page.firstPicture();
    console.log(`first picture    ${((performance.now() - start) / 1000).toFixed(1)} s`);
    console.log(`sent until then  ${(bytes / 1e6).toFixed(2)} MB`);

    await page.touch('Nouvelle partie');
    await page.touch('Passer le tutoriel');
    await sleep(5000); // what is fetched later has come
    if (options.profile) {
        await page.ask('Profiler.enable');
        await page.ask('Profiler.start');
    }
    const before = await timesOf(browser, page);
    await sleep(options.seconds * 1000);
    const now = await timesOf(browser, page);
    const spent = (what) => now[what] - before[what];
    const speed = spent('pictures') / spent('clock');
    const each = (what) => `${(spent(what) / spent('pictures') * 1000).toFixed(1)} ms`;
    console.log(`fight            ${speed.toFixed(1)} pictures a second, of which each takes`);
    console.log(`  game's thread  ${each('page')}, ${each('script')} of it in the program`);
    console.log(`  graphics       ${each('graphics')}`);
    if (options.profile) {
        const { profile } = await page.ask('Profiler.stop');
        for (const [name, time] of heaviest(profile, 40))
            console.log(`${(time / 1000 / spent('pictures')).toFixed(2).padStart(8)} ms  ${name}`);
    }
} finally {
    await browser.close();
    await home.remove();
    site.stop();
}
