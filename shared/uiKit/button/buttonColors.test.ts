/*
 * Pins the style that generateButtonStyle gives for six looks of a button, each row holding a
 * name, the look and the whole expected result. Border keys stand only in the secondary row, since
 * toEqual fails on an extra key that has a value.
 */
import { generateButtonStyle } from './buttonColors';

test.each([
  ['a primary one', { variant: 'PRIMARY' }, { color: '#FFFFFF', backgroundColor: '#2546CF' }],
  ['pressed', { variant: 'PRIMARY', hovered: true }, { color: '#FFFFFF', backgroundColor: '#5b74db' }],
  ['disabled', { variant: 'PRIMARY', disabled: true }, { color: '#ffffff', backgroundColor: '#7c90e2' }],
  [
    'a secondary one that warns',
    { variant: 'SECONDARY', destructive: true },
    {
      color: '#EC5F4F',
      backgroundColor: '#FFFFFF',
      borderColor: '#EC5F4F',
      borderWidth: 1,
      borderStyle: 'solid',
    },
  ],
  [
    'a disabled tertiary one',
    { variant: 'TERTIARY', disabled: true },
    { color: '#666666', backgroundColor: 'transparent' },
  ],
  [
    'a selected one with a colour of its own',
    { variant: 'QUATERNARY', selected: true, contentColor: '#292929', hovered: true },
    { color: '#292929', backgroundColor: '#DEE8F7' },
  ],
] as const)('colours of a button: %s', (_name, look, colors) => {
  // Letter case counts: a theme colour left alone stays '#FFFFFF', one that went through opacify
  // comes back as '#ffffff'.
  expect(generateButtonStyle(look)).toEqual(colors);
});
