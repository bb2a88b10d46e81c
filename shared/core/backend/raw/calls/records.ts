import type { RawPropertyInput } from '../property';
import type { RawCoordinates, RawGeolocation, RawText } from '../value';
import type { RawPropertyInputs, RawSuccessRate, RawUpdateTime, RawUploadTarget } from './value';

/** The same on every repetition, so that a call whose answer was lost isn't done twice. */
type Request = { requestId: string };

type AttachedMessages = { successRate: RawSuccessRate } & RawUpdateTime;

export type RecordCalls = {
  /** A record made of the messages' files. */
  addModularFolder: {
    payload: { roomId: string; schemaId: string; messageIds: readonly string[]; title?: string };
    answer: { folderId: string; successRate: RawSuccessRate };
  };
  addModularFolderAttachmentFromMessage: {
    payload: { roomId: string; messageId: string; folderId: string; columnKey?: string };
    answer: AttachedMessages;
  };
  addModularFolderAttachments: {
    payload: Request & {
      folderId: string;
      columnKey?: string;
      attachments: readonly { filename: string; storagePath: string; text?: RawText; coords?: RawCoordinates }[];
    };
    /** The new attachments' ids, in the order of the files. */
    answer: RawUpdateTime & { ids: readonly string[] };
  };
  /** Without a column, the back end chooses those that fit. */
  addModularFolderAttachmentsFromMessages: {
    payload: { roomId: string; messageIds: readonly string[]; folderId: string; columnKey?: string };
    answer: AttachedMessages;
  };
  addModularFolders: {
    payload: Request & { roomId: string; schemaId: string; folders: readonly RawPropertyInputs[] };
    /** The new records' ids, in order. */
    answer: readonly string[];
  };
  /** Multipart, with the picture of the signature as a file part. */
  addSignatureToModularFolder: {
    payload: { folderId: string; columnKey: string };
    answer: { response: RawUpdateTime };
  };
  /** Names all records of the schema anew: the prefix and the record's number. */
  autoRenameModularFolders: {
    payload: Request & { poolId: string; schemaId: string; prefix: string };
    answer: RawUpdateTime;
  };
  createFolderUploadPaths: {
    payload: { roomId: string; filenames: readonly string[] };
    /** One for each name, in order. */
    answer: readonly RawUploadTarget[];
  };
  deleteModularFolder: { payload: Request & { folderId: string }; answer: undefined };
  /** `documentId` is the attachment's id. */
  deleteModularFolderAttachment: {
    payload: Request & { folderId: string; columnKey?: string; documentId: string };
    answer: RawUpdateTime;
  };
  duplicateModularFolder: {
    payload: Request & { folderId: string };
    /** The copy's id. */
    answer: string;
  };
  editModularFolders: {
    payload: Request & {
      editions: readonly {
        folderId: string;
        properties: readonly (readonly [columnKey: string, RawPropertyInput])[];
      }[];
    };
    answer: RawUpdateTime;
  };
  /** Without a record to come after, the record becomes the first. */
  reorderModularFolder: {
    payload: { roomId: string; folderId: string; afterId?: string };
    answer: RawUpdateTime;
  };
  /** Without a geolocation, removes the one there is. */
  updateModularFolderAttachmentGeolocation: {
    payload: Request & { folderId: string; attachmentId: string; geolocation?: RawGeolocation };
    answer: RawUpdateTime;
  };
};
