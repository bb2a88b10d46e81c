import type { DummySlice } from './types';

/** As the back end sent them. */
export const selectRawDummies = ({ dummy }: DummySlice) => dummy.dummies;
