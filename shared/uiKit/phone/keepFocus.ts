/** On a phone, pressing something takes the focus from no field. */
export const keepFocus: object = {};
