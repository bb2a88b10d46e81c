import type { View } from 'react-native';

export type RowOrder = {
  /** For the view around each row. */
  readonly rowProps: object;
  /** Puts what is read out, copied and reached by key in the order in which it stands on screen. */
  readonly sortRows: (list: View | null) => void;
};
