/*
 * Holds the form for exporting a room and all that people enter in it: the way out, by email or
 * download, and the choices of scope, dates, records and content. The choices are one state
 * object, from which the filters, the explanation and the list of unsent records are derived anew.
 * A press on the footer button first passes the guard for records that aren't synchronised, then
 * the choice of a template, and the template's callback starts the sending or the download. When
 * that has worked, `close` runs.
 */
import { useMemo, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { KeyboardAwareScrollView } from 'shared/components/keyboardAwareScrollView';
import { DetailsSection, SectionHeader, SectionSpacer } from 'shared/components/modular/details';
import { useReportTemplateSelection } from 'shared/components/modular/reports';
import { useNotPersistedModularFolderWarning } from 'shared/components/modular/synchronisation';
import { NetworkBanner } from 'shared/components/networkBanner';
import { LabelledToggle } from 'shared/components/toggle';
import { ZInputEmail } from 'shared/components/zInputEmail';
import type { ModularFolder } from 'shared/core/domain/record';
import type { Room } from 'shared/core/domain/room';
import { dateFormatter } from 'shared/core/localisation/dateFormatter';
import { selectSavedExportEmail } from 'shared/core/modules/app';
import { ModularFolderSelectors, useSubscribeToModularFolders } from 'shared/core/modules/modularFolder';
import { selectRoom } from 'shared/core/modules/room';
import { selectPoolFolderSchemasEnabledForRoom } from 'shared/core/modules/roomSchemaVisibility';
import { selectRoomSchemaId } from 'shared/core/modules/schema';
import { useTrackPage } from 'shared/core/modules/tracking';
import { ActionFooter, ColorStyle, Preloader, styleObject, Text, ZSelectionList } from 'shared/uiKit';
import { useSafeAreaInsets } from 'shared/uiKit/hooks';
import { buildRoomReportFilters, type ReportChoices, type ReportScope } from './filters';
import { ReportDates } from './ReportDates';
import { ReportElements } from './ReportElements';
import { useRoomReport } from './useRoomReport';

type ReportOutput = 'email' | 'download';

type ChoiceProps<Choice extends string> = {
  /**
   * Pairs of the value that is stored and the key of its text, in the order in which they are
   * shown.
   */
  choices: readonly (readonly [choice: Choice, textKey: string])[];
  value: Choice;
  onChange: (choice: Choice) => void;
};

/**
 * Makes a list that deals in arrays hold exactly one value: the value goes in as an array of one,
 * and the first entry that comes out is taken. An empty answer is dropped, so a choice can be
 * replaced but not removed.
 */
function SingleChoice<Choice extends string>({ choices, value, onChange }: ChoiceProps<Choice>) {
  const { t } = useTranslation();
  return (
    <ZSelectionList
      disableScroll
      noPadding
      minSelection={1}
      items={choices.map(([identifier, textKey]) => ({ identifier, label: t(textKey) }))}
      selected={[value]}
      // A press on what is chosen already would put back what was entered for it.
      setSelected={([choice]) => choice !== undefined && choice !== value && onChange(choice as Choice)}
    />
  );
}

const outputs = [
  ['download', 'generateReportDownloadDirectly'],
  ['email', 'generateReportSendByEmail'],
] as const;

const scopes = [
  ['whole_pool', 'generateReportSelectAll'],
  ['dates', 'generateReportSelectByDate'],
  ['elements', 'generateReportSelectByElements'],
] as const;

/**
 * Names the days as they are in the form. The filters widen the range within those same days, so
 * the text and the export agree.
 */
function useExplanation({ scope, dates }: ReportChoices): string {
  const { t } = useTranslation();
  if (scope === 'whole_pool') return t('generateReportExplanationFull');
  if (scope === 'elements') return t('generateReportExplanationObjects');
  return t('generateReportExplanationRange', {
    fromDate: dateFormatter.formatDateShort(dates.from),
    untilDate: dateFormatter.formatDateShort(dates.until),
  });
}

/** Records of the export that the back end, which writes it, doesn't know yet as they are on this phone. */
function findUnsent(records: readonly ModularFolder[], { scope, chosen }: ReportChoices): readonly string[] {
  // Merges the ids of all schemas into one set: `{ defects: ['crack', 'leak'], logs: ['monday'] }`
  // becomes three ids. A record can then be looked up without knowing its schema.
  const chosenIds = new Set(Object.values(chosen).flat());
  return records
    .filter(({ id, pendingOptimisticOperations }) => {
      // The choice of records counts in the elements scope alone. In the others each record with
      // pending operations is listed, also for a range of dates, as no date is looked at here.
      const isExported = scope !== 'elements' || chosenIds.has(id);
      return isExported && pendingOptimisticOperations;
    })
    .map(({ id }) => id);
}

type ReportGeneratorProps = { close: () => void; portalHostname?: string };

/**
 * Expects a room that is already loaded, because the first state is computed from its creation
 * date and the hooks below need its pool.
 */
function ConnectedReportGenerator({ room, close, portalHostname }: ReportGeneratorProps & { room: Room }) {
  const { id: roomId, poolId } = room;
  const { t } = useTranslation();
  const { bottom } = useSafeAreaInsets();
  useTrackPage('GenerateRoomReport', { identifier: roomId });
  const [output, setOutput] = useState<ReportOutput>('email');
  // The saved address is a starting value: `useState` ignores it after the first render, so a
  // change in the store doesn't overwrite what is being typed.
  const [email, setEmail] = useState(useSelector(selectSavedExportEmail));
  // A function and not a constant, so that `until` is the moment of the call. A form that has been
  // open for a while still gets a range up to now when the scope changes.
  const wholeTime = () => ({ from: room.createdAt, until: new Date() });
  const [choices, setChoices] = useState<ReportChoices>(() => ({
    scope: 'whole_pool',
    dates: wholeTime(),
    chosen: {},
    includeDocuments: true,
    includeMessages: true,
  }));
  // Merges into the latest state instead of the rendered one, so two changes in a row don't undo
  // each other.
  const change = (changed: Partial<ReportChoices>) => setChoices((before) => ({ ...before, ...changed }));
  // Each change of scope puts the dates back to the room's whole life, while chosen records are
  // kept. Going from dates to everything and back thus shows the full range again, but going away
  // from the elements and back shows the same records.
  const changeScope = (scope: ReportScope) => change({ scope, dates: wholeTime() });

  // Asked for as soon as the form opens, since the schemas on offer, the counts on the cards and
  // the unsent records all come from these folders.
  useSubscribeToModularFolders(roomId);
  const { folders } = useSelector(ModularFolderSelectors.selectModularFoldersBySchemaId(roomId));
  // Schemas without an entry in `folders` have nothing to choose from. If none is left, the
  // elements scope isn't offered at all.
  const schemas = useSelector(selectPoolFolderSchemasEnabledForRoom(poolId, roomId)).filter(({ id }) => folders[id]);

  const report = useRoomReport(roomId, buildRoomReportFilters(choices), close);
  // Sits on the wrapper of the footer, so the choice of a template is anchored where people
  // pressed.
  const anchorRef = useRef<View>(null);
  const { openReportTemplateSelection, ReportTemplateSelection } = useReportTemplateSelection({
    schemaId: useSelector(selectRoomSchemaId(poolId)) ?? '',
    allowPDF: false,
    anchorRef,
    // Runs once a template is picked. Which way the export goes is decided here, by the same
    // `output` that gave the button its text.
    callback: (template) =>
      output === 'email' ? report.sendRoomReport(email, template) : report.downloadRoomReport(template),
  });
  // Goes through all records, so it's kept until the folders or the choices change. Typing an
  // email address re-renders the form without repeating the search.
  const unsentIds = useMemo(() => findUnsent(Object.values(folders).flat(), choices), [folders, choices]);
  // The button calls `guard` and not the template selection itself: that is passed in as what
  // follows, so the warning about unsent records comes before a template is asked for.
  const { guard, element: warning } = useNotPersistedModularFolderWarning(unsentIds, openReportTemplateSelection);
  // An email needs an address, so an empty one disables the button, while a download has no such
  // condition. The form of the address isn't checked here: a mistyped one shows up when sending
  // fails.
  const button =
    output === 'email'
      ? { text: t('generateReportSend'), icon: 'share-02', disabled: !email, loading: report.isSendingRoomReport }
      : { text: t('generateReportDownloadReport'), icon: 'download-01', loading: report.isDownloadingRoomReport };

  return (
    <View style={[styles.page, { paddingBottom: bottom }]}>
      <KeyboardAwareScrollView style={styles.scroll}>
        <DetailsSection>
          <SectionHeader title={t('export')} />
          <SingleChoice choices={outputs} value={output} onChange={setOutput} />
          {output === 'email' && (
            <>
              <Text>{t('generateReportEmailWillBeSent')}</Text>
              <ZInputEmail
                testID="ide2e-reportGenerator-email"
                label={t('email')}
                accessibilityLabel={t('email')}
                value={email}
                onChangeText={setEmail}
                showEditIcon
                autoCapitalize="none"
                returnKeyType="next"
              />
            </>
          )}
        </DetailsSection>
        <SectionSpacer />
        <DetailsSection>
          <SectionHeader title={t('select')} />
          <SingleChoice
            choices={schemas.length > 0 ? scopes : scopes.filter(([scope]) => scope !== 'elements')}
            value={choices.scope}
            onChange={changeScope}
          />
          {choices.scope === 'dates' && <ReportDates dates={choices.dates} onChange={(dates) => change({ dates })} />}
          {choices.scope === 'elements' && (
            <ReportElements
              roomId={roomId}
              schemas={schemas}
              chosen={choices.chosen}
              onChoose={(chosen) => change({ chosen })}
              portalHostname={portalHostname}
            />
          )}
        </DetailsSection>
        <SectionSpacer />
        <DetailsSection>
          <SectionHeader title={t('generateReportContent')} />
          <View>
            <LabelledToggle
              id="ide2e-reportGenerator-toggle-includedocuments"
              label={t('generateReportIncludeDocuments')}
              value={choices.includeDocuments}
              setValue={(includeDocuments) => change({ includeDocuments })}
            />
            <LabelledToggle
              id="ide2e-reportGenerator-toggle-includemessages"
              label={t('generateReportIncludeConversation')}
              value={choices.includeMessages}
              setValue={(includeMessages) => change({ includeMessages })}
            />
          </View>
          <Text color="FONT_MEDIUM_EMPHASIS" style={styles.explanation}>
            {useExplanation(choices)}
          </Text>
        </DetailsSection>
      </KeyboardAwareScrollView>
      <View ref={anchorRef} style={styleObject.borderTop}>
        <ActionFooter actions={[{ ...button, accessibilityLabel: button.text, onPress: () => guard() }]} />
      </View>
      {ReportTemplateSelection}
      {warning}
    </View>
  );
}

/** The form by which people export a room: how it reaches them, and what is in it. */
export function ReportGenerator({ roomId, ...props }: ReportGeneratorProps & { roomId: string }) {
  const room = useSelector(selectRoom(roomId));
  // The form mounts when the room is there, and not before: its first state is computed once and
  // wouldn't catch up with a room that arrives later.
  if (room) return <ConnectedReportGenerator room={room} {...props} />;
  return (
    <>
      <NetworkBanner />
      <Preloader absoluteFill transparent />
    </>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_LIGHT },
  scroll: { backgroundColor: ColorStyle.BACKGROUND_STANDARD },
  explanation: { textAlign: 'center' },
});
