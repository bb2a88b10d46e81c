/*
 * Ties each type of empty list to a picture, the size it is drawn at, the offset of the texts and
 * their translation keys. EmptyState reads one entry by its type and needs no cases of its own.
 */
import type { ComponentType } from 'react';
import type { SvgProps } from 'react-native-svg';
import { EmptyStateDatabase } from 'shared/assets/images/EmptyStateDatabase';
import { EmptyStateDocuments } from 'shared/assets/images/EmptyStateDocuments';
import { EmptyStateFolders } from 'shared/assets/images/EmptyStateFolders';
import { EmptyStateMembers } from 'shared/assets/images/EmptyStateMembers';
import { EmptyStateModularFolders } from 'shared/assets/images/EmptyStateModularFolders';
import { EmptyStatePhotos } from 'shared/assets/images/EmptyStatePhotos';
import { EmptyStatePlanning } from 'shared/assets/images/EmptyStatePlanning';
import { EmptyStateRoomList } from 'shared/assets/images/EmptyStateRoomList';
import { EmptyStateSearch } from 'shared/assets/images/EmptyStateSearch';

/**
 * A name added here needs an entry in emptyStateKinds: the Record there doesn't compile while one
 * is lacking.
 */
export type EmptyStateType =
  | 'documents'
  | 'folders'
  | 'members'
  | 'modularFolderHistory'
  | 'modularFolders'
  | 'photos'
  | 'roomList'
  | 'search'
  | 'database'
  | 'planning';

type Kind = {
  readonly Picture: ComponentType<SvgProps>;
  readonly width: number;
  readonly height: number;
  /** The pictures are empty at the bottom: the texts move up into them by this much. */
  readonly textOffset: number;
  /**
   * A translation key, not the text itself.
   */
  readonly title: string;
  /**
   * Where it is left out, EmptyState draws the title alone.
   */
  readonly subtitle?: string;
};

/**
 * For 'documents.native' this gives 'emptyState.documents.native.title' and
 * 'emptyState.documents.native.subtitle'. It sets both keys each time, so kinds without a subtitle
 * write their title out instead.
 */
const textsOf = (group: string) => ({ title: `emptyState.${group}.title`, subtitle: `emptyState.${group}.subtitle` });

/**
 * Offsets belong to the picture at the size given here: whoever changes a height must fit the
 * offset again. Members, 194 high with −43, has its texts begin at 151; the two kinds that share
 * the modular folders picture also share its size and an offset of 0, so their texts begin right
 * below it.
 */
export const emptyStateKinds: Readonly<Record<EmptyStateType, Kind>> = {
  documents: {
    Picture: EmptyStateDocuments,
    width: 200,
    height: 217,
    textOffset: -45,
    ...textsOf('documents.native'),
  },
  folders: {
    Picture: EmptyStateFolders,
    width: 162,
    height: 200,
    textOffset: -36,
    // The subtitle sends people to a computer. The button that adds them is right below.
    title: 'emptyState.folders.native.title',
  },
  members: { Picture: EmptyStateMembers, width: 220, height: 194, textOffset: -43, ...textsOf('members.native') },
  modularFolderHistory: {
    Picture: EmptyStateModularFolders,
    width: 184,
    height: 189,
    textOffset: 0,
    title: 'emptyState.modularFolderHistory.title',
  },
  modularFolders: {
    Picture: EmptyStateModularFolders,
    width: 184,
    height: 189,
    textOffset: 0,
    ...textsOf('modularFolders.native'),
  },
  photos: { Picture: EmptyStatePhotos, width: 184, height: 189, textOffset: -33, ...textsOf('photos.native') },
  roomList: { Picture: EmptyStateRoomList, width: 195, height: 204, textOffset: -33, ...textsOf('roomList.native') },
  search: { Picture: EmptyStateSearch, width: 300, height: 200, textOffset: -33, title: 'searchMessages.empty' },
  database: { Picture: EmptyStateDatabase, width: 300, height: 200, textOffset: -50, ...textsOf('database') },
  planning: {
    Picture: EmptyStatePlanning,
    width: 273,
    height: 238,
    textOffset: -60,
    title: 'planning.mobileView.empty',
  },
};
