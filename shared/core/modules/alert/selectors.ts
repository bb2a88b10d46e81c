/*
 * Gives the whole record; without a toast its type is undefined.
 */
import type { AlertSlice } from './types';

export const selectAlert = ({ alert }: AlertSlice) => alert;
