/*
 * Puts the outcome of a press on a checkbox into words: each component picks translation keys by
 * its variant and target and hands the texts to `GuardContent`. Confirmations add two buttons
 * through `useActions`, whereas refusals pass no actions and so have no footer. Nothing is written
 * or closed here: that is up to the callbacks that come in as props.
 */
import { useTranslation } from 'react-i18next';
import type { ButtonProps } from 'shared/uiKit';
import { GuardContent } from './CheckboxGuardSheet';
import type { CheckboxGuardStrategy } from './guardStrategy';

/**
 * Root of the guard's texts. Most are read through `scopedKey`, which puts `inRoom` or `inFolders`
 * between this and the last part.
 */
const guardKey = 'modularRecords.checkboxGuard';
/** Reports and the information of a conversation are spoken of in different words. */
const scopedKey = (isInRoom: boolean, leaf: string) => `${guardKey}.${isInRoom ? 'inRoom' : 'inFolders'}.${leaf}`;

/**
 * Limits a component to the strategies it has words for, so a wrong pairing fails at type
 * checking.
 */
type Variant<Strategy extends CheckboxGuardStrategy> = { variant: Strategy; onClose: () => void };

/**
 * Calls a hook itself, so it has to run on every render of its caller, never behind a condition.
 */
function useActions(onClose: () => void, confirm: ButtonProps) {
  const { t } = useTranslation();
  return { cancel: { id: 'ide2e-popup-cancel', text: t('cancel'), onPress: () => onClose() }, confirm };
}

type CheckUncheckConfirmationProps = Variant<'checkConfirmation' | 'uncheckConfirmation'> & {
  onConfirm: () => void;
  recordTitle?: string;
  columnName: string;
};

export function CheckUncheckConfirmation(props: CheckUncheckConfirmationProps) {
  const { variant, onClose, onConfirm, recordTitle, columnName } = props;
  const { t } = useTranslation();
  const checks = variant === 'checkConfirmation';
  // Calls `onConfirm` alone, not `onClose`: whoever passes it has to end the question too.
  const confirm = { id: 'ide2e-popup-confirm', text: t('yes'), onPress: () => onConfirm() };
  return (
    <GuardContent
      title={t(checks ? 'check' : 'uncheck')}
      recordTitle={recordTitle}
      text={t(checks ? 'confirmTaskValidation' : 'confirmTaskUnvalidation', { columnName })}
      onClose={onClose}
      actions={useActions(onClose, confirm)}
    />
  );
}

type Target = {
  /** The whole record. */
  isTargetRootSection: boolean;
  /** What is to be locked or unlocked. */
  targetDisplayName: string;
  isInRoom: boolean;
};

type LockUnlockConfirmationProps = Target &
  Variant<'lockConfirmation' | 'unlockConfirmation'> & { onConfirm: () => void; recordTitle?: string };

export function LockUnlockConfirmation(props: LockUnlockConfirmationProps) {
  const { variant, onClose, onConfirm, recordTitle, isTargetRootSection, targetDisplayName, isInRoom } = props;
  const { t } = useTranslation();
  const verb = variant === 'lockConfirmation' ? 'lock' : 'unlock';
  // Unlocking a whole record outside a conversation, for example, reads
  // `modularRecords.checkboxGuard.inFolders.unlockRootSection`.
  const question = t(scopedKey(isInRoom, `${verb}${isTargetRootSection ? 'RootSection' : 'Section'}`), {
    targetDisplayName,
  });
  const confirm = { id: 'ide2e-popup-confirm', text: t(`modularRecords.${verb}`), onPress: () => onConfirm() };
  // The record's title is left out where the whole record is the target, as the question is then
  // about the record itself. A blank line parts the question from its warning.
  return (
    <GuardContent
      title={t(`modularRecords.${verb}Answers`)}
      recordTitle={isTargetRootSection ? undefined : recordTitle}
      text={`${question}\n\n${t(scopedKey(isInRoom, `${verb}AnswersWarning`))}`}
      onClose={onClose}
      actions={useActions(onClose, confirm)}
    />
  );
}

/**
 * Has no variant, since only unlocking depends on the role. The strategy checks the role before
 * any outer lock, so this shows even where both stand in the way.
 */
export function CantUnlockNotAllowed(props: Target & { onClose: () => void }) {
  const { onClose, isTargetRootSection, targetDisplayName, isInRoom } = props;
  const { t } = useTranslation();
  const leaf = isTargetRootSection ? 'cantUnlockRootSectionNotAllowed' : 'cantUnlockSectionNotAllowed';
  return (
    <GuardContent
      title={t('modularRecords.unlockAnswers')}
      text={t(scopedKey(isInRoom, leaf), { targetDisplayName })}
      onClose={onClose}
    />
  );
}

type CantLockUnlockParentLockedProps = Variant<'cantLockParentLocked' | 'cantUnlockParentLocked'> & {
  sectionName: string;
  /** Title of the record. */
  modularDetailTitle: string;
  isInRoom: boolean;
};

export function CantLockUnlockParentLocked(props: CantLockUnlockParentLockedProps) {
  const { variant, onClose, sectionName, modularDetailTitle, isInRoom } = props;
  const { t } = useTranslation();
  const locks = variant === 'cantLockParentLocked';
  // The section here is never the whole record, as nothing around that could be locked.
  const leaf = locks ? 'cantLockSectionParentLocked' : 'cantUnlockSectionParentLocked';
  return (
    <GuardContent
      title={t(locks ? 'modularRecords.lockAnswers' : 'modularRecords.unlockAnswers')}
      text={t(scopedKey(isInRoom, leaf), { sectionName, modularDetailTitle })}
      onClose={onClose}
    />
  );
}

export function CantCheckUncheckParentLocked({
  variant,
  onClose,
}: Variant<'cantCheckParentLocked' | 'cantUncheckParentLocked'>) {
  const { t } = useTranslation();
  const checks = variant === 'cantCheckParentLocked';
  // These texts sit right under `guardKey`, so they are the same in conversations and folders.
  const leaf = checks ? 'cantCheckParentSectionLocked' : 'cantUncheckParentSectionLocked';
  return <GuardContent title={t(checks ? 'check' : 'uncheck')} text={t(`${guardKey}.${leaf}`)} onClose={onClose} />;
}
