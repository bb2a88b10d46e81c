/*
 * Renders one empty state for each listed type, stacked in a single white scrolling column.
 */
import { ScrollView } from 'react-native';
import { Color, EmptyState, type EmptyStateType } from 'shared/uiKit';

/**
 * Each name is also the React key, so a type may stand here only once.
 */
const types: readonly EmptyStateType[] = [
  'roomList',
  'documents',
  'folders',
  'members',
  'modularFolders',
  'modularFolderHistory',
  'photos',
  'search',
  'database',
  'planning',
];

const All = () => (
  <ScrollView contentContainerStyle={{ paddingVertical: 16, gap: 48, backgroundColor: Color.WHITE }}>
    {types.map((type) => (
      <EmptyState key={type} type={type} />
    ))}
  </ScrollView>
);

export const stories = { all: All };
