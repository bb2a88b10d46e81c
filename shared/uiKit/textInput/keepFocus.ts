/** On a phone, pressing a button takes the focus from no field. */
export const keepFocus: object = {};
