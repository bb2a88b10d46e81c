import type { ComponentType } from 'react';
import { NewRecordButton } from 'src/screens/records/newRecord';
import { SelectionFooter } from '../selection';
import { CameraButton, MoreButton } from './moreActions';
import { RecordButton } from './recording';

type InRoom = { roomId: string };

type ComposerElements = {
  /** In the composer's place while messages are chosen. */
  readonly SelectionFooter: ComponentType<InRoom & { selectionCount: number }>;
  /** Left of the field, from left to right. Each is as large as an `ActionButton`. */
  readonly leading: readonly ComponentType<InRoom>[];
  /** Right of the field, for as long as nothing is written. */
  readonly trailing: readonly ComponentType<InRoom>[];
};

/** What the composer offers besides writing. Each joins in here and nowhere else. */
export const composerElements: ComposerElements = {
  SelectionFooter,
  leading: [MoreButton],
  trailing: [NewRecordButton, CameraButton, RecordButton],
};
