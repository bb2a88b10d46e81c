/*
 * Makes the actions that raise a toast and the one that takes it away. The kind of toast lies in
 * the action's type alone; the reducer writes it into the state.
 */
import { createAction } from '@reduxjs/toolkit';
import type { AlertText } from './types';

/** Callers often pass more along than a toast shows. */
const prepareText = ({ title, message }: AlertText) => ({ payload: { title, message } });

export const showInfo = createAction('@alert/INFO_SHOW', prepareText);
export const showWarn = createAction('@alert/WARN_SHOW', prepareText);
export const showError = createAction('@alert/ERROR_SHOW', prepareText);
export const showSuccess = createAction('@alert/SUCCESS_SHOW', prepareText);
export const hideAlert = createAction('@alert/ALERT_HIDE');
