import { getSmallPillHeight } from 'shared/components/pills';
import { ModularRecordUtils } from 'shared/core/domain/record';
import type { ModularRecordProperties } from 'shared/core/domain/record/types';
import { Spacing } from 'shared/uiKit';

export const TITLE_LINE_HEIGHT = 22;
/** The least that a hand with a glove on hits. */
const LEAST_HEIGHT = 56;

export const getTitleLines = (fontScale: number): number => (fontScale >= 1.5 ? 3 : 2);

/** Columns that tell of a record on its card. */
export type CardColumns = { highlighted?: string; user?: string; date?: string };

export function hasCardDescription(properties: ModularRecordProperties, { highlighted, user, date }: CardColumns) {
  const isCompleted = highlighted !== undefined && properties[highlighted]?.value === true;
  if (isCompleted) return true;
  const userIds = user === undefined ? [] : ModularRecordUtils.getPropertyField(properties, user, 'user', []);
  return userIds.length > 0 || (date !== undefined && Boolean(properties[date]?.value));
}

/** Fixed, so that a long list knows where each card is without drawing it. Grows with texts that are enlarged. */
export function getModularFolderCardHeight(fontScale: number, hasDescription: boolean): number {
  const title = getTitleLines(fontScale) * TITLE_LINE_HEIGHT * fontScale;
  const description = hasDescription ? Spacing.S2 + getSmallPillHeight(fontScale) : 0;
  return Math.max(LEAST_HEIGHT, 2 * Spacing.S8 + title + description);
}
