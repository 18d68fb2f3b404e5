// What the player writes goes through a text field of the page, which nobody sees: only such a field opens a phone's
// keyboard, joins accents to letters and takes what is pasted.
'use strict';
{
    const field = document.getElementById('writing');
    let expected = false;
    let before = '';

    const begin = () => field.focus({ preventScroll: true });

    Module.expectText = (on, written) => {
        expected = on;
        field.value = before = written;
        on ? begin() : field.blur();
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
    field.addEventListener('keydown', event => event.key === 'Enter' && event.preventDefault()); // the game's own

    Module.copy = words => navigator.clipboard?.writeText(words);
}
