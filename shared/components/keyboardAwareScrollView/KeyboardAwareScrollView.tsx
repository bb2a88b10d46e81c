import { useHeaderHeight } from '@react-navigation/elements';
import { FlatList, type FlatListProps, type ScrollViewProps } from 'react-native';
import { Spacing } from 'shared/uiKit';
import { SectionScrollView } from 'shared/uiKit/phone/SectionScrollView';
import { KeyboardAwareFrame } from './KeyboardAwareFrame';

type KeyboardAwareScrollViewProps = ScrollViewProps & {
  /** Of what lies over the lower end, such as a bar of buttons. */
  additionalHeight?: number;
  /** Between the keyboard and the field, all in all. */
  space?: number;
};

/** Without any, iPhones sometimes draw the indicator in the middle of the page. */
const indicatorInsets = { right: -0.1 };

/** For forms: it ends above the keyboard, and shows the field that is being written into. */
export const KeyboardAwareScrollView = ({
  additionalHeight = 0,
  space = Spacing.S16 + additionalHeight,
  style,
  ...props
}: KeyboardAwareScrollViewProps) => (
  <KeyboardAwareFrame space={space} style={style}>
    <SectionScrollView keyboardShouldPersistTaps="handled" scrollIndicatorInsets={indicatorInsets} {...props} />
  </KeyboardAwareFrame>
);

/** For screens whose header lies over what they show. */
export const KeyboardAndHeaderAwareScrollView = (props: KeyboardAwareScrollViewProps) => (
  <KeyboardAwareScrollView additionalHeight={useHeaderHeight()} {...props} />
);

export const KeyboardAwareFlatList = <Item,>({ style, ...props }: FlatListProps<Item>) => (
  <KeyboardAwareFrame style={style}>
    <FlatList {...props} />
  </KeyboardAwareFrame>
);
