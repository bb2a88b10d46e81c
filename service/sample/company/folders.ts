import type { Made, Makers } from '../../makers';

type Message = Made<'messages-projection-2n'>;

type Folder = {
  name: string;
  /** Which files lie in it, by their names. */
  holds?: RegExp;
  below?: readonly Folder[];
};

/** As sites are often set up. Some folders wait for the end of the works. */
const siteFolders: readonly Folder[] = [
  { name: 'Plans', holds: /\.pdf$/ },
  {
    name: 'Photos',
    holds: /^site|\.mp4$/,
    below: [
      { name: 'Electrical', holds: /^wiring/ },
      { name: 'Tiling', holds: /^tiling/ },
    ],
  },
  { name: 'Damage', holds: /^crack/ },
  { name: 'Delivery notes', holds: /^delivery/ },
  { name: 'Handover', below: [{ name: 'Certificates' }, { name: 'Keys and meters' }] },
];

/** Nobody sets up folders for less. */
const FEWEST_FILES = 2;

/** Puts the files of a conversation into folders, each into one. */
export function fillFolders(roomId: string, messages: readonly Message[], { makeDirectory }: Makers): void {
  const files = messages.flatMap((message) =>
    message.type === 'image' || message.type === 'video' || message.type === 'document'
      ? [{ id: message.id, name: message.attachment.original.filename }]
      : [],
  );
  if (files.length < FEWEST_FILES) return;
  const fill = (folders: readonly Folder[], parentDirectoryId?: string): void => {
    for (const { name, holds, below = [] } of folders) {
      const messageIds = files.flatMap((file) => (holds?.test(file.name) ? file.id : []));
      fill(below, makeDirectory({ roomId, name, parentDirectoryId, messageIds }).id);
    }
  };
  fill(siteFolders);
}
