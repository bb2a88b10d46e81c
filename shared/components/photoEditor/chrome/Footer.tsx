/*
 * Draws the row of tool buttons and reports the pressed one by name. It keeps no selection itself:
 * the owner passes in the selected name.
 */
import { useContext } from 'react';
import { StyleSheet, View } from 'react-native';
import { type IconName, Spacing } from 'shared/uiKit';
import { SelectableButton } from './buttons';
import { LayoutContext } from './layoutContext';

const FOOTER_SIZE = 60;

/**
 * The names have to equal the toolName of the plugins, by which PhotoEditor looks up the pressed
 * tool. They also serve as key and as label, such as "pen tool".
 */
const tools: readonly { name: string; icon: IconName }[] = [
  { name: 'text', icon: 'type-01' },
  { name: 'pen', icon: 'edit-04' },
  { name: 'arrow', icon: 'arrow-narrow-up-right' },
  { name: 'rectangle', icon: 'square' },
];

type FooterProps = { selectedTool: string; setSelectedTool: (name: string) => void };

export function Footer({ selectedTool, setSelectedTool }: FooterProps) {
  const { showFooter } = useContext(LayoutContext);
  // The layout context can hide the whole row.
  if (!showFooter) return null;
  return (
    <View style={styles.footer}>
      {tools.map(({ name, icon }) => (
        <SelectableButton
          key={name}
          transparent
          label={`${name} tool`}
          icon={icon}
          selected={name === selectedTool}
          onPress={() => setSelectedTool(name)}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({ footer: { flexDirection: 'row', height: FOOTER_SIZE, padding: Spacing.S8 } });
