/**
 * Browsers give a touch to whatever near it answers to clicks, rather than to what lies under it. What is held down beside
 * a small button keeps its touches by answering, too.
 */
export const ownTouches: object = { onClick() {} };
