/**
 * The details of a record: one editor for each column of its schema. This is for the screens. What an editor needs it
 * takes from `context` and from the files beside it, since the registry here imports all of them.
 */

export * from './builder';
export * from './context';
export * from './description';
export * from './editors';
export * from './sections';
