/*
 * Stories of the kit's buttons: their variants and states, labels that may be too long for the
 * width, and a counter that tests can read. The first two take their texts from the translations,
 * so the language of the gallery changes the widths. The third keeps fixed English words and ids,
 * so that tests find its buttons in any language.
 */
import { type ReactNode, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ScrollView, View } from 'react-native';
import { ActionGroup, Button, Text } from 'shared/uiKit';

/**
 * as const keeps the exact names as types, so a name that Button doesn't accept is a type error.
 */
const variants = ['PRIMARY', 'SECONDARY', 'TERTIARY', 'QUATERNARY', 'MAP'] as const;

const Page = ({ children }: { children: ReactNode }) => (
  <ScrollView contentContainerStyle={{ padding: 16, gap: 12 }}>{children}</ScrollView>
);
/**
 * Wraps, so buttons that don't fit the width go on the next line instead of being squeezed.
 */
const Row = ({ children }: { children: ReactNode }) => (
  <View style={{ flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 12 }}>{children}</View>
);

/**
 * Each variant gets the same seven buttons, from a plain one to a selected one, so rows can be
 * compared state by state. The one with an icon alone needs an accessibilityLabel, as it has no
 * text to be named by.
 */
function Variants() {
  const { t } = useTranslation();
  return (
    <Page>
      {variants.map((variant) => (
        <Row key={variant}>
          <Button variant={variant} text={t('cancel')} />
          <Button variant={variant} icon="plus" text={t('add')} destructive />
          <Button variant={variant} icon="trash-01" accessibilityLabel={t('removeMessageButton')} />
          <Button variant={variant} size="SMALL" icon="check" text={t('validate')} />
          <Button variant={variant} text={t('validate')} disabled />
          <Button variant={variant} text={t('validate')} loading />
          <Button variant={variant} icon="flag-03" text={t('validate')} selected />
        </Row>
      ))}
    </Page>
  );
}

function LongLabels() {
  const { t } = useTranslation();
  return (
    <Page>
      <Button icon="log-out-02" text={t('history.seeHistory')} />
      <Button variant="SECONDARY" text={`${t('attachInDirectoryAlert.allFilesAlreadyExist')}`} />
      <ActionGroup
        actions={[
          { icon: 'pin-02', text: t('roomPinning.pinRoom') },
          { icon: 'archive', text: t('archive') },
          { icon: 'trash-01', text: t('removeMessageButton'), destructive: true },
        ]}
      />
      <ActionGroup direction="horizontal" actions={[{ text: t('validate') }, { text: t('cancel') }]} />
    </Page>
  );
}

/** Counts the presses, for the tests. */
function Presses() {
  // The handlers pass a function to setCount, so two presses before the next render add 2. The
  // loading button has a handler too, and the count thus tells whether its presses get through.
  const [count, setCount] = useState(0);
  return (
    <Page>
      <Text id="count">{count}</Text>
      <Row>
        <Button id="press" text="Press" onPress={() => setCount((before) => before + 1)} />
        <Button id="small" size="SMALL" icon="plus" accessibilityLabel="Small" onPress={() => setCount((n) => n + 1)} />
        <Button id="loading" text="Loading" loading onPress={() => setCount((n) => n + 1)} />
      </Row>
    </Page>
  );
}

/**
 * The keys are the second half of the address: this file's 'long-labels' opens as
 * #button/long-labels.
 */
export const stories = { variants: Variants, 'long-labels': LongLabels, presses: Presses };
