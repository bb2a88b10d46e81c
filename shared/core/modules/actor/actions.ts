/*
 * Carries the current actor to the store; undefined clears it.
 */
import { createAction } from '@reduxjs/toolkit';
import type { Actor } from '../../domain/permissions/types';

export const setActor = createAction<Actor | undefined>('actor/setActor');
