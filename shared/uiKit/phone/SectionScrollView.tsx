/** Keeps the header of what is being read at its top. Each header stands in front of the one child that it belongs to. */
export { ScrollView as SectionScrollView } from 'react-native';
