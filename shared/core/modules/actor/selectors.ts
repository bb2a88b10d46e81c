/*
 * Hands out the stored actor itself, not a copy per read.
 */
import type { ActorSlice } from './types';

export const selectActor = ({ actor }: ActorSlice) => actor.value;
