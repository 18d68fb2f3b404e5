// Stands between the page and its host, and keeps what comes: the game then also opens without a connection.
'use strict';

const KEPT = 'vornelle'; // as page.js calls it
const HERE = registration.scope;
const PATIENCE = 4000; // milliseconds with a line that says nothing, as in a tunnel; then what is kept will do
const NEVER_CHANGES = /^[0-9a-f]{12}\//; // the folder of a version

async function bring(request, later) {
    const isPage = request.mode === 'navigate'; // page.js keeps it when the files that it names are here
    const kept = await caches.match(isPage ? HERE : request).catch(() => {}); // a damaged disk
    // Some hosts send a page with 200 in place of a file that is not there yet. Others call files pages.
    const isSure = kept && !/html/.test(kept.headers.get('Content-Type'));
    if (isSure && NEVER_CHANGES.test(request.url.slice(HERE.length)))
        return kept;
    const answer = fetch(request, isPage ? { cache: 'no-cache' } : {}); // else an old one may show for weeks
    if (!isPage)
        later(answer.then(came => keep(request, came)).catch(() => {})); // no room: it goes on
    if (!kept)
        return answer;
    const silence = new Promise(resolve => setTimeout(resolve, PATIENCE, kept));
    return Promise.race([answer.then(came => came.status >= 500 ? kept : came, () => kept), silence]);
}

async function keep(request, answer) {
    const copy = answer.clone(); // before the page reads it
    if (answer.status === 200)
        await (await caches.open(KEPT)).put(request, copy);
}

addEventListener('install', () => skipWaiting());
addEventListener('activate', event => event.waitUntil(clients.claim()));
addEventListener('fetch', event => {
    const { method, url } = event.request;
    if (method === 'GET' && url.startsWith(HERE) && !url.startsWith(`${HERE}api/`))
        event.respondWith(bring(event.request, promise => event.waitUntil(promise)));
});
