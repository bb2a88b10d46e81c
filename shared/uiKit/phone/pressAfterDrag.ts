/*
 * Leaves it to the touch claims, which do nothing on a phone.
 */
import { touchClaims } from './touchClaims';

export const preventPressAfterDrag = () => touchClaims.claim();
