/*
 * Asks for the first and last name and registers them. The hook holds the values, the error and
 * the busy state, while this component wires them to two fields, a button and a veil. The keyboard
 * leads from the first field to the last one, and from there to the same register call that the
 * button makes. After a success the hook leaves isBusy set, so the veil stays until another screen
 * takes over.
 */
import { useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { AuthScreenContent, BusyVeil, OnlyLogoutHeader } from 'shared/components/auth';
import { Button, NonAccessibleText, Spacing } from 'shared/uiKit';
import type { FieldHandle } from 'shared/uiKit/textInput';
import { ZInput } from 'shared/uiKit/zInput';
import { createStepScreen } from '../pieces';
import { useEnterUsername, useOnPressEnter } from './useEnterUsername';

export function EnterUsername() {
  const { t } = useTranslation();
  // Changing either name clears the error. The button below checks only that both names are filled
  // in: '123' enables it, and register then refuses the name with an error.
  const { firstName, changeFirstName, lastName, changeLastName, error, isBusy, register } = useEnterUsername();
  const lastNameField = useRef<FieldHandle>(null);
  // The first field submits without giving up focus, so the focus passes straight to the last
  // name. Before that field is mounted the ref is null and nothing happens.
  const goToLastName = () => lastNameField.current?.focus();
  // The hook keeps one error for the whole form, so both fields are marked together and the text
  // appears once, below them.
  const field = { error: error !== undefined, disableAccessibility: true, disableAutocomplete: true };
  return (
    <>
      <AuthScreenContent
        footer={<Button text={t('lastStepButton')} disabled={!firstName || !lastName} onPress={() => register()} />}
      >
        <NonAccessibleText size="H1" weight="bold" accessibilityRole="header">
          {t('lastStepTitle')}
        </NonAccessibleText>
        <View style={styles.names}>
          <ZInput
            {...field}
            label={t('lastStepLabelFirstName')}
            value={firstName}
            onChangeText={changeFirstName}
            autoFocus
            returnKeyType="next"
            submitBehavior="submit"
            onKeyPress={useOnPressEnter(goToLastName)}
            onSubmitEditing={goToLastName}
          />
          <ZInput
            {...field}
            ref={lastNameField}
            label={t('lastStepLabelLastName')}
            value={lastName}
            onChangeText={changeLastName}
            returnKeyType="go"
            submitBehavior="submit"
            onKeyPress={useOnPressEnter(register)}
            onSubmitEditing={() => register()}
          />
        </View>
        {error !== undefined && (
          <NonAccessibleText size="SMALL" color="ACTION_DESCTRUCTIVE" role="alert">
            {error}
          </NonAccessibleText>
        )}
      </AuthScreenContent>
      <BusyVeil visible={isBusy} />
    </>
  );
}

/**
 * As a step screen it has signing out as its back action, which matches the logout in the header.
 */
export const EnterUsernameScreen = createStepScreen(EnterUsername, {
  header: () => <OnlyLogoutHeader backgroundColor="WHITE" />,
});

const styles = StyleSheet.create({ names: { gap: Spacing.S12, marginTop: Spacing.S12, marginBottom: Spacing.S8 } });
