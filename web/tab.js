// Several tabs of a browser can show this game, and all of them would write the same saves. One tab has the game; the
// others learn it here. Before each write the game asks window.vnTab.check():
//   pending  just started
//   held     this tab has the game
//   busy     another tab had it already
//   taken    another tab took it over
// The last two stay until the page is loaded anew.
(() => {
    'use strict';
    if (window.vnTab)
        return;

    const LOCK = 'vornelle-game';
    const MARK = 'vornelle-tab'; // in the local storage: which tab had the game last, and when
    const MARK_EVERY = 2000; // milliseconds
    const MARK_LASTS = 6000;
    const OTHERS_MARK_WITHIN = 300;

    const tab = {
        state: 'pending',
        id: Math.random().toString(36).slice(2) + Date.now().toString(36),
        check,
        takeOver,
    };

    function readMark() {
        try {
            return JSON.parse(localStorage.getItem(MARK));
        } catch {
            return null; // damaged, or the browser keeps nothing for this page
        }
    }

    function writeMark(id, at) {
        try {
            localStorage.setItem(MARK, JSON.stringify({ id, at }));
        } catch {
            // No room, or no storage at all: the lock alone keeps the tabs apart.
        }
    }

    const mark = () => writeMark(tab.id, Date.now());
    const handOver = () => writeMark('handover', 0); // no tab's name: whoever has the game loses it, anybody may begin

    function isMarkedByOther() {
        const last = readMark();
        return last !== null && last.id !== tab.id;
    }

    function check() {
        if (tab.state === 'held' && isMarkedByOther())
            tab.state = 'taken';
        return tab.state;
    }

    const untilThePageGoes = () => new Promise(() => {});

    function askForLock() {
        navigator.locks.request(LOCK, { ifAvailable: true }, lock => {
            if (!lock) {
                tab.state = 'busy';
                return undefined;
            }
            mark();
            tab.state = 'held';
            return untilThePageGoes();
        }).catch(reason => {
            if (reason.name === 'AbortError')
                tab.state = 'taken'; // another tab stole the lock
            else
                watchMarks(); // a browser that keeps nothing for this page has no locks for it either
        });
    }

    // Browsers without locks: the tab that has the game says so again and again.
    function watchMarks() {
        const last = readMark();
        if (last && last.id !== 'handover' && Date.now() - last.at < MARK_LASTS) {
            tab.state = 'busy';
        } else {
            mark();
            setTimeout(() => tab.state = isMarkedByOther() ? 'busy' : 'held', OTHERS_MARK_WITHIN);
        }
        setInterval(() => {
            if (check() === 'held')
                mark();
        }, MARK_EVERY);
        // Its last save comes after this, so it keeps the mark, but an old one: loaded anew, the page may begin at once.
        addEventListener('pagehide', () => check() === 'held' && writeMark(tab.id, 0));
    }

    function takeOver() {
        handOver();
        if (!navigator.locks) {
            location.reload();
            return;
        }
        navigator.locks.request(LOCK, { steal: true }, () => {
            location.reload();
            return untilThePageGoes();
        }).catch(() => location.reload());
    }

    if (navigator.locks)
        askForLock();
    else
        watchMarks();
    window.vnTab = tab;
})();
