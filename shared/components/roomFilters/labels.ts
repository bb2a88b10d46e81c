import type { ReadingStatus, Visibility } from 'shared/core/modules/filter';

/** The keys of the names that people read, in the order in which the values are offered. */
export const visibilityLabels = {
  member: 'roomFilters.myConversations',
  all: 'roomFilters.allConversations',
  superadmin: 'roomFilters.support',
} as const satisfies Record<Visibility, string>;

export const readingStatusLabels = {
  all: 'roomFilters.allReadingStatus',
  unread: 'roomFilters.unread',
  read: 'roomFilters.read',
} as const satisfies Record<ReadingStatus, string>;
