/*
 * Draws Trans inside a text and checks both the whole text and the part that the bold component
 * got. The translations come from the app's own English table, loaded through the mocked
 * resources.
 */
import { render } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { i18nReady } from 'shared/core/localisation/i18n';
import { Text } from '../text';
import { Trans } from './Trans';

jest.mock('platform/device', () => ({ device: { getLanguage: () => 'en-GB' } }));
jest.mock('shared/core/localisation/resources', () => ({
  i18nResources: { 'en-GB': { load: async () => require('shared/core/localisation/tables/en.json') } },
}));

// Jest waits for the returned promise, so no test draws before the translations are there.
beforeAll(() => i18nReady);

async function drawWithBold(element: ReactElement) {
  const { queryByTestId, getByTestId } = await render(<Text testID="whole">{element}</Text>);
  return { whole: getByTestId('whole'), bold: queryByTestId('bold') };
}
/**
 * Tag names are compared with their case, so both spellings are offered.
 */
const components = { bold: <Text testID="bold" weight="bold" />, Bold: <Text testID="bold" weight="bold" /> };

test('a tagged part gets its look, whatever people call their things', async () => {
  const { whole, bold } = await drawWithBold(
    <Trans i18nKey="deleteInstruction" values={{ expectedValue: 'Slab <2 m' }} components={components} />,
  );
  // The "<2 m" in the value has a space and no ">" of its own, so it is never cut as a tag.
  expect(whole).toHaveTextContent('Type “Slab <2 m” to confirm deletion');
  expect(bold).toHaveTextContent('Slab <2 m');
});

test('a text that is translated already is filled and drawn', async () => {
  const { whole, bold } = await drawWithBold(
    <Trans
      i18nKey="Sent to: <bold>{{email}}</bold>. Look there..."
      values={{ email: 'a@b.c' }}
      components={components}
    />,
  );
  expect(whole).toHaveTextContent('Sent to: a@b.c. Look there...');
  expect(bold).toHaveTextContent('a@b.c');
});

test('without a key nothing shows', async () => {
  expect((await drawWithBold(<Trans />)).whole).toHaveTextContent('');
});
