import { Children, isValidElement, type ReactNode } from 'react';
import { ScrollView, type ScrollViewProps, StyleSheet, View, type ViewStyle } from 'react-native';

/**
 * A browser keeps a header at the top as long as its parent is in sight. So each shares a parent with its own content:
 * otherwise it would stay above the next sections, and show below headers that are less high.
 */
export function SectionScrollView({ stickyHeaderIndices = [], children, ...props }: ScrollViewProps) {
  const elements = Children.toArray(children);
  const sections = elements.map((element, index): ReactNode => {
    if (stickyHeaderIndices.includes(index - 1)) return null;
    if (!stickyHeaderIndices.includes(index)) return element;
    return (
      <View key={isValidElement(element) ? element.key : index}>
        <View style={styles.header}>{element}</View>
        {elements[index + 1]}
      </View>
    );
  });
  return <ScrollView {...props}>{sections}</ScrollView>;
}

const styles = StyleSheet.create({ header: { position: 'sticky', top: 0, zIndex: 10 } as unknown as ViewStyle });
