// What the player writes goes through a text field of the page, which nobody sees: only such a field opens a phone's
// keyboard, joins accents to letters and takes what is pasted.
'use strict';
{
    const field = document.getElementById('writing');
    let expected = false;
    let before = '';

    const begin = () => field.focus({ preventScroll: true });

    Module.expectText = (on, written) => { // again and again: the game may also change what is written
        if (field.value !== written)
            field.value = before = written;
        if (expected !== on)
            on ? begin() : field.blur();
        expected = on;
    };
    addEventListener('touchend', () => expected && begin(), true); // some phones open it only from within a touch

    // Keyboards correct whole words: what changed is told as letters taken back and letters written.
    const tellChange = () => {
        let same = 0;
        while (same < before.length && before[same] === field.value[same])
            ++same;
        const takenBack = [...before.slice(same)].length;
        Module.ccall('page_typed', null, ['number', 'string'], [takenBack, field.value.slice(same)]);
        before = field.value;
    };
    field.addEventListener('input', tellChange);
    field.addEventListener('keypress', event => event.stopPropagation()); // else each letter came twice

    // The game has a caret of its own; the field's stays at the end.
    field.addEventListener('keydown', event => {
        if (/^(Numpad)?Enter$|^Home$|^End$|^Page/.test(event.code))
            event.preventDefault();
    });

    // A phone's keyboard names no keys, so the game heard nothing yet.
    field.addEventListener('beforeinput', event => {
        if (event.inputType !== 'insertLineBreak')
            return;
        event.preventDefault();
        for (const type of ['keydown', 'keyup'])
            dispatchEvent(new KeyboardEvent(type, { code: 'Enter', key: 'Enter', keyCode: 13 }));
    });

    // The newer way tells too late whether it worked, and only sites with https have it.
    Module.copy = words => {
        const give = event => {
            event.clipboardData.setData('text/plain', words);
            event.preventDefault();
        };
        addEventListener('copy', give);
        const worked = document.execCommand('copy');
        removeEventListener('copy', give);
        return worked;
    };
}
