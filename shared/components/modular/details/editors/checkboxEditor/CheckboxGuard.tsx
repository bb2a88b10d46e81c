import { useState } from 'react';
import { type SectionLockInfo, ZSchemaUtils } from 'shared/core/domain/schema';
import { CheckboxGuardSheet } from './CheckboxGuardSheet';
import {
  CantCheckUncheckParentLocked,
  CantLockUnlockParentLocked,
  CantUnlockNotAllowed,
  CheckUncheckConfirmation,
  LockUnlockConfirmation,
} from './guardContents';
import type { CheckboxGuardStrategy } from './guardStrategy';

type CheckboxGuardProps = {
  /** The guard is open while there is one. */
  strategy?: CheckboxGuardStrategy;
  /** Of the section that holds the checkbox. */
  sectionLockInfo: SectionLockInfo;
  onConfirm: () => void;
  onClose: () => void;
  /** Whether it's about the information of a conversation. */
  isInRoom?: boolean;
  /** Whether the checkbox is one of many in a list, where a finger may have met another record than it was meant for. */
  isInList?: boolean;
  columnName: string;
};

export function CheckboxGuardComposition(props: CheckboxGuardProps) {
  const { strategy, sectionLockInfo, onConfirm, onClose, isInRoom = false, isInList = false, columnName } = props;
  // The sheet keeps its content while it closes.
  const [variant, setVariant] = useState(strategy);
  if (strategy && strategy !== variant) setVariant(strategy);
  if (!variant) return null;

  const { section, recordTitle } = sectionLockInfo;
  const isTargetRootSection = section.key === ZSchemaUtils.rootSectionKey;
  const target = { isTargetRootSection, targetDisplayName: isTargetRootSection ? recordTitle : section.name, isInRoom };
  const question = { onConfirm, onClose, recordTitle: isInList ? recordTitle : undefined };
  switch (variant) {
    case 'checkConfirmation':
    case 'uncheckConfirmation':
      return <CheckUncheckConfirmation variant={variant} columnName={columnName} {...question} />;
    case 'lockConfirmation':
    case 'unlockConfirmation':
      return <LockUnlockConfirmation variant={variant} {...target} {...question} />;
    case 'cantUnlockNotAllowed':
      return <CantUnlockNotAllowed {...target} onClose={onClose} />;
    case 'cantLockParentLocked':
    case 'cantUnlockParentLocked':
      return (
        <CantLockUnlockParentLocked
          variant={variant}
          sectionName={section.name}
          modularDetailTitle={recordTitle}
          isInRoom={isInRoom}
          onClose={onClose}
        />
      );
    case 'cantCheckParentLocked':
    case 'cantUncheckParentLocked':
      return <CantCheckUncheckParentLocked variant={variant} onClose={onClose} />;
  }
}

/** Stands between a press on a checkbox and its value. */
export const CheckboxGuard = (props: CheckboxGuardProps) => (
  <CheckboxGuardSheet.Host open={props.strategy !== undefined} onClose={props.onClose} size="SMALL">
    <CheckboxGuardComposition {...props} />
  </CheckboxGuardSheet.Host>
);
