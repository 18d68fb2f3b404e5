// Signing in with Google, which alone may draw the button for that: its own lies over the game's, wherever that shows
// whole. Nothing comes from there before a player sees the button, and no token stays here.
'use strict';
{
    const CLIENT = '@VORNELLE_GOOGLE_CLIENT@';
    const HEIGHT = 40; // pixels, as Google draws it

    const box = document.createElement('div');
    box.id = 'vn-google-button';
    box.hidden = true;
    box.style.cssText = 'position: fixed; top: 0; left: 0; transform-origin: 0 0';
    Module.canvas.after(box);

    let state = 'unasked'; // then asked, ready or failed
    let drawn = '';
    let before = Module.canvas; // what had the keyboard before Google's button took it

    function bring() {
        state = 'asked';
        const script = document.createElement('script');
        script.src = 'https://accounts.google.com/gsi/client';
        script.onerror = () => state = 'failed';
        script.onload = () => {
            state = window.google?.accounts?.id ? 'ready' : 'failed'; // what keeps it away may send something else
            if (state === 'ready')
                google.accounts.id.initialize({
                    client_id: CLIENT, ux_mode: 'popup', auto_select: false,
                    callback: ({ credential }) => Module.ccall('page_signed_in', null, ['string'], [credential || '']),
                });
        };
        document.head.append(script);
    }

    function draw(text, width) {
        const locale = playersLanguage();
        const wanted = [text, locale, width].join();
        if (drawn === wanted)
            return;
        drawn = wanted;
        box.style.width = `${width}px`;
        box.replaceChildren();
        google.accounts.id.renderButton(box, {
            type: 'standard', theme: 'outline', size: 'large', shape: 'pill', logo_alignment: 'left',
            text, locale, width,
        });
    }

    function takeKeyboardBack() {
        if (box.contains(document.activeElement))
            before.focus({ preventScroll: true });
    }
    addEventListener('focusout', event => before = box.contains(event.target) ? before : event.target);
    Module.canvas.addEventListener('pointerdown', takeKeyboardBack);

    function follow() {
        const [text, ...shares] = Module.ccall('page_sign_in_place', 'string').split(' ');
        if (text && state === 'unasked')
            bring();
        if (!text || state !== 'ready') {
            takeKeyboardBack();
            box.hidden = true;
            return;
        }
        box.hidden = false;
        const [left, top, width, height] = shares.map(share => share * Module.canvas.clientWidth);
        const scale = height / HEIGHT;
        box.style.transform = `translate(${left}px, ${top}px) scale(${scale})`;
        draw(text, Math.round(width / scale));
    }

    const afterPicture = Module.postMainLoop;
    Module.postMainLoop = () => {
        afterPicture();
        follow();
    };

    window.vnGoogle = {
        didNotCome() {
            const failed = state === 'failed';
            if (failed)
                bring(); // perhaps now
            return failed;
        },
        signOut: () => state === 'ready' && google.accounts.id.disableAutoSelect(),
    };
}
