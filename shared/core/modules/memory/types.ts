import type { UnknownAction } from '@reduxjs/toolkit';
import type { ModularRecordProperties } from '../../domain/record/types';
import type { ByUser } from '../../runtime/byUser';
import type { MessageActions } from '../message/actions';
import type { AspectRatioLabel, CameraPosition, FlashMode } from './cameraPreferences';

export type PromotionCardVariant = 'web' | 'library' | 'reports';

/** New words of a message. */
export type Correction = ReturnType<(typeof MessageActions)['editMessageTextRequest']>['payload'];

/** A template whose records a room is to get. Asked for again by the same request, they come once. */
export type ChosenTemplate = { requestId: string; roomId: string; schemaId: string; schemaTemplateId: string };

export type SharedMemoryState = {
  allStoresRehydrated: boolean;
  blockedUserIds: Readonly<Record<string, true>>;
  /** ISO 8601, in UTC. */
  ssoLinkSkippedAt?: string;
  /** Rooms for which the user declined to set the room's location from a message. */
  deniedSetRoomLocation: Readonly<Record<string, true>>;
  /** The user has taken the tour of a conversation, and the back end may not have heard of it. */
  isTourUntold?: boolean;

  // What people have done, and the back end may not have heard of: `repeatUntold` tells it after the next start.
  /** By message. */
  unsentCorrections?: ByUser<Correction>;
  /** By room, what they have written into its record. */
  untoldRoomEdits?: ByUser<ModularRecordProperties>;
  /** By room, whom they have let in. */
  untoldNewMembers?: ByUser<readonly string[]>;
  /** By what was chosen, the action that chooses it again. */
  untoldChoices?: ByUser<UnknownAction>;
  /** By request. */
  untoldTemplates?: ByUser<ChosenTemplate>;
};

export type NativeMemoryState = {
  startPoolId?: string;
  promotionCardDismissed: Readonly<Record<PromotionCardVariant, boolean>>;
  cameraPreferences: {
    readonly aspectRatioLabel: AspectRatioLabel;
    readonly cameraPosition: CameraPosition;
    readonly flashMode: FlashMode;
  };
};

export type MemoryState = { shared: SharedMemoryState; platform: NativeMemoryState };

/** The part of the store's state that this domain's selectors read. */
export type MemorySlice = { memory: MemoryState };
