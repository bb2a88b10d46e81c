/*
 * Gathers the drawing tools into one list, and exports some of them by name.
 */
import type { ToolClass } from '../engine';
import { Arrow } from './Arrow';
import { Pen } from './Pen';
import { Rectangle } from './Rectangle';
import { fontFamilies, Text } from './text';

export { fontFamilies, Pen, Text };

export const AVAILABLE_PLUGINS: readonly ToolClass[] = [Pen, Rectangle, Text, Arrow];
