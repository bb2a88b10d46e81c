import type { ComponentType } from 'react';
import type { IconName } from 'shared/uiKit';

export type ConversationTab = {
  /** Of its route. */
  readonly name: string;
  readonly Component: ComponentType;
  /** Key of its text. */
  readonly title: string;
  readonly icon: IconName;
  /** Built only when it's shown for the first time. */
  readonly lazy: boolean;
  readonly pressEvent: string;
};
