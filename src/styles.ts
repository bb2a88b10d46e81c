/*
 * Holds a shared style that lets a view fill free space.
 */
import { StyleSheet } from 'react-native';

export const styles = StyleSheet.create({ grow: { flex: 1 } });
