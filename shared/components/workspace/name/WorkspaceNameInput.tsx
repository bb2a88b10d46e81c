/*
 * Draws the field for a workspace's name and decides whether the name can be used. The name is
 * first held against the rules, and only one that breaks none is to be checked for being taken.
 * useWorkspaceNameInput joins both results into the field with its message and a state, and
 * WorkspaceNameInput turns that state into one flag for its owner. The name itself belongs to the
 * owner throughout.
 */
import { type ReactElement, useEffect, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { Spacing, Text } from 'shared/uiKit';
import { LimitedInput } from './LimitedInput';
import { findBrokenNameRules } from './rules';
import { useIsWorkspaceNameTaken } from './useIsWorkspaceNameTaken';

/** What is wrong with the name, translated. Nothing when it's a good one. */
export function useValidateWorkspaceName(name: string): readonly string[] | undefined {
  const { t } = useTranslation();
  return useMemo(() => {
    const keys = findBrokenNameRules(name);
    // Undefined rather than an empty list, because callers test for it directly and [] would be
    // truthy.
    return keys.length > 0 ? keys.map((key) => t(key)) : undefined;
  }, [name, t]);
}

/**
 * isTaken is undefined as long as there is no answer, which is neither free nor taken.
 */
type NameState = { readonly isLoading: boolean; readonly isTaken?: boolean; readonly isError: boolean };

/** The field with what there is to say about the name, and where it stands. */
export function useWorkspaceNameInput(
  name: string,
  onChange: (name: string) => void,
  onSubmit: () => void,
): readonly [ReactElement, NameState] {
  const { t } = useTranslation();
  const messages = useValidateWorkspaceName(name);
  const { error, loading, isTaken } = useIsWorkspaceNameTaken(name, !messages);

  const warn = (text: string) => (
    <Text key={text} size="MEDIUM" color="ACTION_DESCTRUCTIVE">
      {text}
    </Text>
  );
  // The first that applies wins: an error of the check, broken rules, the wait, a taken name, a
  // free one. An empty field gets no message.
  const describe = () => {
    if (name === '') return null;
    if (error) return warn(error);
    if (messages) return messages.map(warn);
    if (loading) {
      return (
        <Text size="MEDIUM" color="FONT_LOW_EMPHASIS">
          {t('newWorkspace.checkingAvailability')}
        </Text>
      );
    }
    if (isTaken) return warn(t('newWorkspace.nameTaken'));
    return (
      <Text size="MEDIUM" color="GREEN_LAGOON">
        {t('newWorkspace.nameAvailable')}
      </Text>
    );
  };

  // A failed check is no fault of the name, so it shows a message but doesn't mark the field.
  const hasError = name !== '' && (isTaken === true || messages !== undefined);
  // LimitedInput reads defaultValue only when it mounts. That fills in the kept name when the step
  // is shown again, but a later change from outside doesn't reach the field.
  const element = (
    <View style={styles.field}>
      <LimitedInput defaultValue={name} onChange={onChange} hasError={hasError} onSubmitEditing={onSubmit} />
      <View style={styles.status} aria-live="polite">
        {describe()}
      </View>
    </View>
  );
  return [element, { isLoading: loading, isTaken, isError: error !== '' || messages !== undefined }];
}

type WorkspaceNameInputProps = {
  name: string;
  setName: (name: string) => void;
  /** Runs at the keyboard's own button, whatever the name. */
  submit: () => void;
  setIsSubmitDisabled: (isDisabled: boolean) => void;
};

/** Asks for a workspace's name. Its owner is told whether that can be used. */
export function WorkspaceNameInput({ name, setName, submit, setIsSubmitDisabled }: WorkspaceNameInputProps) {
  const { t } = useTranslation();
  const [element, { isLoading, isTaken, isError }] = useWorkspaceNameInput(name, setName, submit);
  // The comparison with false matters: undefined must keep the button disabled just as true does.
  const isSubmitDisabled = isError || isLoading || isTaken !== false;
  // Runs after the first render too, so the owner learns the state before anything is typed. The
  // setter should keep its identity, or this runs at every render.
  useEffect(() => setIsSubmitDisabled(isSubmitDisabled), [isSubmitDisabled, setIsSubmitDisabled]);
  return (
    <View style={styles.question}>
      <Text color="FONT_LOW_EMPHASIS">{t('newWorkspace.helper')}</Text>
      {element}
    </View>
  );
}

const styles = StyleSheet.create({
  question: { gap: Spacing.S12 },
  field: { gap: Spacing.S4 },
  // Keeps what is below in its place.
  status: { minHeight: 15 },
});
