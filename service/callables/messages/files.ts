import type { RawAttachment, RawCoordinates, RawText, Stored } from 'shared/core/backend/raw';
import { Refusal } from '../../http/refusal';
import {
  createAttachment,
  type MeasuredFile,
  measureUploadedFiles,
  type UploadedFile,
  uploadFolderOfRoom,
} from '../attachments';
import type { CallContext, PreparationContext } from '../types';
import { isKnownMessage, type MessageContent, type NewMessage, requireWriter } from './writing';

/** Only pictures and films are described. */
export function toFileContent(
  context: CallContext,
  type: RawAttachment['type'],
  { caption, coords, ...file }: MeasuredFile & { caption?: Stored<RawText> },
): MessageContent {
  const description = (type === 'image' || type === 'video') && { caption, geolocation: coords && { coords } };
  return { type, attachment: { ...createAttachment(context, file), type, ...description } } as MessageContent;
}

/** Nothing is stored for those who may not write in the room, nor for a message that is there already. */
function isExpected(context: PreparationContext, message: NewMessage): boolean {
  requireWriter(context, message.roomId);
  return !isKnownMessage(context, message);
}

/** Looks at the file that a new message names. The one of a message that is there may have been taken back since. */
export async function findUpload<File extends UploadedFile>(
  context: PreparationContext,
  { roomId, content }: { roomId: string; content: File & Pick<NewMessage, 'optimisticId'> },
): Promise<MeasuredFile<File>[]> {
  const { optimisticId } = content;
  if (!isExpected(context, { roomId, optimisticId })) return [];
  return measureUploadedFiles(context.files, uploadFolderOfRoom(roomId, context.user), [content]);
}

/** Keeps the picture that came with the call itself. */
export async function storePicture(
  context: PreparationContext,
  message: NewMessage,
  coords?: RawCoordinates,
): Promise<MeasuredFile | undefined> {
  const { files, parts, user } = context;
  const [picture] = parts;
  if (!picture) throw new Refusal(400, 'MissingFile');
  if (!isExpected(context, message)) return undefined;
  const folder = uploadFolderOfRoom(message.roomId, user);
  const { filename, content } = picture;
  const { storagePath } = files.createUploadTarget(folder, filename);
  await files.write(storagePath, content);
  const [measured] = await measureUploadedFiles(files, folder, [{ filename, storagePath, coords }]);
  return measured;
}

const mapSize = { width: 640, height: 412 };

/** A place has one picture, however often it's sent. */
export async function drawMap(
  context: PreparationContext,
  message: NewMessage,
  { latitude, longitude }: RawCoordinates,
) {
  const { files, maps, user } = context;
  if (!isExpected(context, message)) return undefined;
  const storagePath = `maps/${latitude},${longitude}.jpg`;
  if (!files.exists(storagePath)) {
    try {
      await files.write(storagePath, await maps.drawPicture({ latitude, longitude }, mapSize, user.userId));
    } catch (error) {
      // The place itself is what counts.
      console.error('A place gets no picture', error);
      return undefined;
    }
  }
  return { ...mapSize, file: { filename: 'static_map.jpg', downloadUrl: files.downloadUrl(storagePath) } };
}
