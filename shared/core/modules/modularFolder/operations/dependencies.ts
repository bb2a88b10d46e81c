import type { Message } from '../../../domain/message';
import type { ModularFolder } from '../../../domain/record/types';
import type { Schema } from '../../../domain/schema/types';

/** What operations look up once, when they are dispatched. */
export type ModularFolderDependencies = {
  /** Empty while nobody is signed in. */
  getCurrentUserId(): string;
  getSchema(schemaId: string): Schema | undefined;
  /** With the changes that the back end doesn't know yet. */
  getModularFolder(id: string): ModularFolder | undefined;
  getMessage(roomId: string, messageId: string): Message | undefined;
};
