/*
 * Fills the space below a card's title with one of two things, depending on the checkbox that the
 * schema highlights. If it's ticked, a line tells who did it and when; otherwise pills show the
 * first user column and the first date column. The record's properties come in as props, while the
 * schema, the users and the currency are read from the store.
 */
import dayjs from 'dayjs';
import { memo, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { buildUserAcronym } from 'shared/components/acronyms';
import { ModularCardPills } from 'shared/components/pills';
import { getModularFolderHighlighedCheckboxValue } from 'shared/core/domain/record';
import type { ModularRecordProperties } from 'shared/core/domain/record/types';
import { COMING_USERNAME } from 'shared/core/domain/username';
import { selectCurrentPoolId, selectPoolCurrencyCode } from 'shared/core/modules/pool';
import { selectSchemaFirstColumnKeyOfType, selectSchemaHighlightedColumnKey } from 'shared/core/modules/schema';
import { selectIsUserComing, selectUser, selectUsers } from 'shared/core/modules/user';
import { Text } from 'shared/uiKit';

type CompletedDescriptionProps = { completedBy?: string; completedAt?: Date };

/** Who has checked the record, and when. */
function CompletedDescription({ completedBy, completedAt }: CompletedDescriptionProps) {
  const { t } = useTranslation();
  const acronym = buildUserAcronym(useSelector(selectUser(completedBy)));
  const isComing = useSelector(selectIsUserComing(completedBy));
  // A user who is still coming gets the fixed name even if there is an acronym. Only when neither
  // is there does the text for an unknown user step in.
  const who = isComing ? COMING_USERNAME : (acronym ?? t('userNonRecognized'));
  // The time stands before the date, both in the manner of the current locale. Without a date
  // nothing is added.
  const when = completedAt ? dayjs(completedAt).format('LT L') : '';
  return (
    <Text size="MEDIUM" color="GREEN_LAGOON" numberOfLines={1} ellipsizeMode="middle">
      {`${t('doneBy')} ${who} ${when}`}
    </Text>
  );
}

type ModularFolderCardPillsProps = { schemaId: string; recordProperties: ModularRecordProperties };

/**
 * Kept outside the component, so that it's the same object at each render.
 */
const displayOptions = { displayUserAcronym: true, coloredPastDate: true };

/** Who the record is for, and until when. */
function ModularFolderCardPills({ schemaId, recordProperties }: ModularFolderCardPillsProps) {
  const poolMembers = useSelector(selectUsers);
  // The inner selector finds the current pool, and the outer one its currency. Both are hooks and
  // have to run at each render.
  const currencyCode = useSelector(selectPoolCurrencyCode(useSelector(selectCurrentPoolId) ?? ''));
  const userKey = useSelector(selectSchemaFirstColumnKeyOfType(schemaId, 'user'));
  const dateKey = useSelector(selectSchemaFirstColumnKeyOfType(schemaId, 'date'));
  // The user comes before the date. A schema that lacks one of the columns gives a single pill
  // column, and one that lacks both gives an empty list. The memo keeps the same array until a key
  // changes.
  const pillColumns = useMemo(() => [userKey, dateKey].filter((key) => key !== undefined), [userKey, dateKey]);
  const extraContext = useMemo(() => ({ poolMembers, currencyCode }), [poolMembers, currencyCode]);
  return (
    <ModularCardPills
      schemaId={schemaId}
      pillColumns={pillColumns}
      recordProperties={recordProperties}
      extraContext={extraContext}
      displayOptions={displayOptions}
      testID="modularFolder"
    />
  );
}

/** Below the title of a record's card: that it's done, or what there is to know until then. */
export const ModularFolderCardDescription = memo(function ModularFolderCardDescription({
  schemaId,
  recordProperties,
}: ModularFolderCardPillsProps) {
  const highlightedKey = useSelector(selectSchemaHighlightedColumnKey(schemaId));
  // The helper gets only the properties, wrapped in an object, as the whole record isn't at hand
  // here.
  const checkbox = getModularFolderHighlighedCheckboxValue(highlightedKey, { properties: recordProperties });
  // A missing checkbox is treated like one that isn't ticked: both lead to the pills.
  return checkbox?.value ? (
    <CompletedDescription completedBy={checkbox.updatedBy} completedAt={checkbox.updatedAt} />
  ) : (
    <ModularFolderCardPills schemaId={schemaId} recordProperties={recordProperties} />
  );
});
