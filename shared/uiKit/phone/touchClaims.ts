/*
 * Both functions are empty, so callers can claim a touch without asking for the platform.
 */
import type { TouchClaims } from './contract';

export const touchClaims: TouchClaims = { area() {}, claim() {} };
