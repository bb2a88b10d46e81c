import type { ColorValue, IconProps, SelectionListItem } from 'shared/uiKit';
import type { ModularEditorProps } from '../types';

/** One of the things to choose from. */
export type ListEditorItem = SelectionListItem & {
  /** The look of its pill once it's chosen. */
  value: { pillIcon?: IconProps['name']; pillColor?: ColorValue };
};

export type ListColumnType = 'selectSingle' | 'selectMultiple' | 'user';

export type ListEditorProps = ModularEditorProps<ListColumnType> & {
  items: readonly ListEditorItem[];
  placeholder: string;
  searchPlaceholder: string;
  iconName: IconProps['name'];
};
