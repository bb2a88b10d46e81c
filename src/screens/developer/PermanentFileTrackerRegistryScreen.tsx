/*
 * Lists the files in the registry of permanent files, with their creator and times. The list is a
 * snapshot: `readFiles` fills it on mounting and again with each press of Refresh. Failures to
 * read or clear go to the console and leave the list as it was.
 */
import { useCallback, useEffect, useState } from 'react';
import { View } from 'react-native';
import { permanentFileTrackerRegistry } from 'shared/core/files';
import { getEnvironment } from 'shared/core/runtime/environment';
import { Button, Text } from 'shared/uiKit';
import type { ScreenRecord } from 'src/navigation';
import { DeveloperPage } from './DeveloperPage';

/** Of files that were not looked at for long, somebody may have forgotten to delete some. */
async function readFiles() {
  const { files } = await permanentFileTrackerRegistry.getRegistry();
  // The path is the key of each entry, so it is copied into the row. Sorting puts the longest
  // untouched first: access times 300, 100 and 200 come out as 100, 200, 300.
  return Object.entries(files)
    .map(([path, file]) => ({ path, ...file }))
    .sort((first, second) => first.lastAccessedAt - second.lastAccessedAt);
}

const clear = () =>
  permanentFileTrackerRegistry.clear().catch((error) => console.error('Cannot clear the file registry', error));

/**
 * Gives UTC, not local time, and throws a RangeError for a timestamp that is no valid date.
 */
const writeMoment = (timestamp: number) => new Date(timestamp).toISOString();

function FileRegistry() {
  const [files, setFiles] = useState<Awaited<ReturnType<typeof readFiles>>>([]);
  // The empty list keeps the function the same between renders; otherwise the effect below would
  // read again after each of them.
  const refresh = useCallback(
    () =>
      readFiles()
        .then(setFiles)
        .catch((error) => console.error('Cannot read the file registry', error)),
    [],
  );
  // `void` drops the promise, as an effect may return only a cleanup function or nothing.
  useEffect(() => void refresh(), [refresh]);
  return (
    <DeveloperPage withoutHeader>
      <Text>File allocator registry enabled: {String(getEnvironment().FILE_ALLOCATOR_REGISTRY_ENABLED)}</Text>
      {files.map(({ path, createdBy, createdAt, lastAccessedAt }) => (
        <View key={path}>
          <Text weight="medium">{path}</Text>
          <Text size="MEDIUM">Created by {createdBy}</Text>
          <Text size="MEDIUM">Created at {writeMoment(createdAt)}</Text>
          <Text size="MEDIUM">Last accessed at {writeMoment(lastAccessedAt)}</Text>
        </View>
      ))}
      <Button variant="SECONDARY" text="Refresh" onPress={refresh} />
      <Button variant="SECONDARY" destructive text="Clear" onPress={clear} />
    </DeveloperPage>
  );
}

export const PermanentFileTrackerRegistryScreen: ScreenRecord = {
  Component: FileRegistry,
  NavigationOptions: { headerShown: false },
};
