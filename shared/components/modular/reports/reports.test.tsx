/*
 * Plays the selection through as a user would: press Share, then whatever the sheets offer, and
 * compare what reached the callback. The store holds only alerts and templates, which is all that
 * the hook and its sheets read or write. Each row says which templates exist, whether PDF is
 * allowed, which texts are pressed after Share and which "id format" pair must come out. Without
 * an expected pair the error alert must be there instead.
 */
import { configureStore } from '@reduxjs/toolkit';
import { fireEvent, render } from '@testing-library/react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';
import type { ReportTemplate } from 'shared/core/domain/schema/reportTemplate';
import { alertReducers } from 'shared/core/modules/alert';
import { ReportTemplateStateActions, reportTemplateReducers } from 'shared/core/modules/reportTemplate';
import { Button, PortalHost, PortalProvider } from 'shared/uiKit';
import { useReportTemplateSelection } from '.';

const makeTemplate = (name: string, given: Partial<ReportTemplate> = {}): ReportTemplate =>
  ({
    id: name,
    poolId: 'pool',
    schemaId: 'snags',
    index: 0,
    enabled: true,
    updatedAt: new Date('2024-05-01T08:00:00Z'),
    variant: 'custom',
    format: 'docx',
    name,
    file: { filename: name, downloadUrl: '' },
    ...given,
  }) as ReportTemplate;

type AskProps = { allowPDF: boolean; callback: (template: ReportTemplate, format: string) => void };

function Ask(props: AskProps) {
  const { openReportTemplateSelection, ReportTemplateSelection } = useReportTemplateSelection({
    schemaId: 'snags',
    ...props,
  });
  return (
    <>
      <Button text="Share" onPress={openReportTemplateSelection} />
      {ReportTemplateSelection}
    </>
  );
}

const word = makeTemplate('Word', { index: 1 });
const excel = makeTemplate('Excel', { format: 'xlsx' });
/**
 * Both are default templates, so their name comes from the translation and not from "docx" or
 * "xlsx". Being equal, the two names get their format added in the sheet.
 */
const usual = (['docx', 'xlsx'] as const).map((format) => makeTemplate(format, { variant: 'default', format }));
const disabled = makeTemplate('Old', { enabled: false });

// Texts are matched exactly, capitals included: "Excel" is the template and "EXCEL" the format. An
// empty list of presses means that Share alone must lead to the result.
test.each([
  ['the only enabled template', [word, disabled], true, ['PDF'], 'Word pdf'],
  ['one of two templates, and its own format', [word, excel], true, ['Excel', 'EXCEL'], 'Excel xlsx'],
  ['one of two templates, where its format is settled', [word, excel], false, ['Word'], 'Word docx'],
  ['one of two with the same name', usual, false, ['defaultZelforTemplate – EXCEL'], 'xlsx xlsx'],
  ['nothing where there is no choice', [excel, disabled], false, [], 'Excel xlsx'],
  ['nothing without a template', [disabled], true, [], undefined],
])('asks for %s', async (_, templates, allowPDF, presses, expected) => {
  const store = configureStore({
    reducer: { alert: alertReducers, reportTemplate: reportTemplateReducers },
    middleware: (getDefault) => getDefault({ serializableCheck: false, immutableCheck: false }),
  });
  store.dispatch(ReportTemplateStateActions.set({ data: templates }));
  const chosen: string[] = [];
  const screen = await render(
    <Provider store={store}>
      <SafeAreaInsetsContext value={{ top: 0, bottom: 0, left: 0, right: 0 }}>
        <PortalProvider>
          <Ask allowPDF={allowPDF} callback={({ id }, format) => chosen.push(`${id} ${format}`)} />
          <PortalHost />
        </PortalProvider>
      </SafeAreaInsetsContext>
    </Provider>,
  );
  // A text that isn't on the screen makes getByText throw, so this also proves that each sheet
  // opened when it should.
  for (const name of ['Share', ...presses]) await fireEvent.press(screen.getByText(name));
  expect(chosen).toEqual(expected ? [expected] : []);
  // A successful choice must leave the alert state empty.
  expect(store.getState().alert).toEqual(
    expected ? {} : { type: 'error', title: '', message: 'reportTemplate.noTemplateAvailable' },
  );
});
