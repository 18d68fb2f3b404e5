// Stands between the page and its host, and keeps what comes: the game then also opens without a connection.
'use strict';

const KEPT = 'vornelle'; // as page.js calls it
const HERE = registration.scope;
const NEVER_CHANGES = /^[0-9a-f]{12}\//; // the folder of a version

async function bring(request, later) {
    const isPage = request.mode === 'navigate'; // page.js keeps it when the files that it names are here
    const kept = await caches.match(isPage ? HERE : request).catch(() => {}); // a damaged disk
    if (kept && NEVER_CHANGES.test(request.url.slice(HERE.length)))
        return kept;
    try {
        const answer = await fetch(request, isPage ? { cache: 'no-cache' } : {}); // else an old one may show for weeks
        if (answer.status === 200 && !isPage) {
            const copy = answer.clone();
            later(caches.open(KEPT).then(cache => cache.put(request, copy)).catch(() => {})); // no room: it goes on
        }
        return answer;
    } catch (error) {
        if (kept)
            return kept;
        throw error;
    }
}

addEventListener('install', () => skipWaiting());
addEventListener('activate', event => event.waitUntil(clients.claim()));
addEventListener('fetch', event => {
    const { method, url } = event.request;
    if (method === 'GET' && url.startsWith(HERE) && !url.startsWith(`${HERE}api/`))
        event.respondWith(bring(event.request, promise => event.waitUntil(promise)));
});
