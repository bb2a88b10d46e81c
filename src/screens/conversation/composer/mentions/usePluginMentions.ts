/*
 * Connects a mentionAwareText to React: its callbacks set or clear a query, the query filters the
 * available mentions, and a chosen mention is inserted at the cursor that the text object reports.
 */
import { useLayoutEffect, useState } from 'react';
import { normalizeTextForSearch } from 'shared/core/domain/condition';
import type { AvailableMention, MentionAwareText } from 'shared/core/domain/inputPartition';
import { i18n } from 'shared/core/localisation';

const EVERYONE_IN_ENGLISH = 'everyone';

/** Suggests whom to mention while somebody types "@" and letters of a name. */
export function usePluginMentions(
  mentionAwareText: MentionAwareText,
  availableMentions: readonly AvailableMention[],
  placeCursor: (index: number) => void,
) {
  const [query, setQuery] = useState<string>();

  // Without a dependency list, so the text object holds the latest placeCursor after each render,
  // and a new mentionAwareText gets its callbacks too.
  useLayoutEffect(() => {
    mentionAwareText.showMentions = setQuery;
    mentionAwareText.hideMentions = () => setQuery(undefined);
    mentionAwareText.placeCursor = placeCursor;
  });

  // Letters anywhere in a name count: "nn" matches "anna". An empty searched string matches every
  // mention.
  const matches = (searched: string) => (mention: AvailableMention) =>
    mention.type === 'everyone'
      ? i18n.t('mentions.atEveryone').includes(searched) || EVERYONE_IN_ENGLISH.includes(searched)
      : normalizeTextForSearch(mentionAwareText.getUsernameFromUserId(mention.id)).includes(searched);

  return {
    filteredMentions:
      query === undefined ? undefined : availableMentions.filter(matches(normalizeTextForSearch(query))),
    insertMention: (mention: AvailableMention) =>
      mentionAwareText.insertMentionAtIndex(mention, mentionAwareText.getCursor()),
  };
}
