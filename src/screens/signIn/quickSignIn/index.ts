/*
 * Offers the quick sign-in to development builds, loaded on first render.
 */
import { makeDevComponent } from './makeDevComponent';

export const DevQuickSignIn = makeDevComponent(__DEV__ && (() => import('./QuickSignIn')));
