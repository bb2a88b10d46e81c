/** Keeps the phone, its browser and password managers from proposing what to write. To be given to a field last. */
export const DISABLE_AUTOCOMPLETE_PROPS = {
  autoComplete: 'off',
  textContentType: 'none',
  importantForAutofill: 'no',
  dataSet: { lpignore: 'true', formType: 'other' },
} as const;
