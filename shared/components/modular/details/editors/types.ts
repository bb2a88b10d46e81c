import type { ComponentProps, ComponentType } from 'react';
import type { ModularRecordValues } from 'shared/core/domain/record';
import type { SchemaColumn, SectionLockInfo, ZColumnType } from 'shared/core/domain/schema';
import type { ModernFile } from 'shared/core/files/modernFile';
import type { ColorValue, SlidePanel } from 'shared/uiKit';
import type { ModularColumnContext } from '../context';

/** What a screen hands to the editors that it shows. Each screen knows only a part of it. */
export type ModularEditorContext = {
  /** Where editors open their sheets and panels. */
  portalHostname?: string;
  slideDirection?: ComponentProps<typeof SlidePanel>['direction'];
  backgroundColor?: ColorValue;
  roomId?: string;
  /** What analytics say about the record. */
  getModularFolderTracking?: () => {
    schemaId?: string;
    schemaName?: string;
    folderTitle?: string;
    isRoomExternal?: boolean;
  };
  isStickyPanel?: boolean;
  openedPanel?: string;
  onClose?: () => void;
  isRoomCreation?: boolean;
};

/** What editors write: of a signature the file, which becomes an attachment once the record has it. */
type WrittenValues = Omit<ModularRecordValues, 'signature'> & { signature: ModernFile };

/** Without a value the column is cleared. */
export type SetModularValue<Type extends ZColumnType = ZColumnType> = (value?: WrittenValues[Type]) => void;

/** What every editor of a column takes. */
export type ModularEditorProps<Type extends ZColumnType = ZColumnType> = {
  [Key in Type]: {
    editor: {
      recordId: string;
      label: string;
      /** A locked section doesn't disable its editors: they see to the lock themselves. */
      disabled: boolean;
      value?: ModularRecordValues[Key] | null;
      /** Absent where only the back end writes. */
      setValue?: SetModularValue<Key>;
      context: ModularEditorContext;
      sectionLockInfo: SectionLockInfo;
    };
    column: SchemaColumn<Key>;
    columnContext: ModularColumnContext;
    /** Begins the ids by which automated tests find the editor. The column's key follows. */
    testID: string;
  };
}[Type];

export type ModularEditor<Type extends ZColumnType = ZColumnType> = ComponentType<ModularEditorProps<Type>>;
