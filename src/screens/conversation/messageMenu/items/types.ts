import type { IconName } from 'shared/uiKit';

/** One thing that can be done with a message. */
export type MessageMenuItem = {
  /** No two of a menu are called the same. */
  readonly label: string;
  readonly icon: IconName;
  readonly onPress: () => void;
  readonly style?: 'destructive';
};

export type MessageMenuItems = readonly MessageMenuItem[];
