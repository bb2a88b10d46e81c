import { HttpError } from '../backend/errors';
import type { RawUploadTarget } from '../backend/raw/calls';
import type { Once } from '../offline/types';
import { fileAllocator } from './fileAllocator';
import { fileUpload } from './fileUpload';
import { imageHelper } from './imageHelper';
import { isPhoneFull } from './isPhoneFull';
import { type ModernFile, ModernFileHelper, type ModernImage } from './modernFile';

/** `file` is what was sent: of a picture, its reduced copy. */
export type UploadedFile = RawUploadTarget & { file: ModernFile };

type Steps<Result> = {
  /** One for each file, in order. */
  createUploadPaths(files: readonly ModernFile[]): Promise<readonly RawUploadTarget[]>;
  /** Tells the back end what the stored files are for. */
  onceUploaded(uploaded: readonly UploadedFile[]): Promise<Result>;
  /** Of a task that runs again after a failure: it goes on with the first file that has not got through. */
  once?: Once;
};

/** On a full device there is no room for a smaller copy: then the picture leaves as it is. */
async function reduce(image: ModernImage): Promise<ModernImage> {
  const { filename, path, caption, coordinates, quality } = image;
  try {
    return ModernFileHelper.image(filename, await imageHelper.resize(path, quality), { caption, coordinates, quality });
  } catch (error) {
    if (isPhoneFull(error)) return image;
    throw error;
  }
}

/** The upload is done or has failed by now, and a file that stays behind changes nothing about that. */
const deleteFiles = (files: readonly ModernFile[]) =>
  Promise.all(
    files.map(({ path }) =>
      fileAllocator.delete(path).catch((error) => console.error('Cannot delete an uploaded file', error)),
    ),
  );

/** Of an upload's address, at the least. On a slow network, the files before one may take longer. */
const ADDRESS_LIFETIME_MS = 5 * 60_000;

async function sendAndConfirm<Result>(
  files: readonly ModernFile[],
  { createUploadPaths, onceUploaded, once }: Required<Steps<Result>>,
): Promise<Result> {
  const askForTargets = async () => {
    const targets = await createUploadPaths(files);
    if (targets.length !== files.length) throw new Error('Upload paths not equal to files');
    return targets;
  };
  let targets = await askForTargets();
  let askedAt = Date.now();

  const copies: ModernFile[] = [];
  try {
    const uploaded: UploadedFile[] = [];
    for (const [index, file] of files.entries()) {
      const sent = file.contentType === 'image' ? await reduce(file) : file;
      if (sent !== file) copies.push(sent);
      uploaded.push({ ...(targets[index] as RawUploadTarget), file: sent });
    }
    for (const [index, each] of uploaded.entries()) {
      each.storagePath = await once(`upload ${index}`, async () => {
        if (Date.now() - askedAt > ADDRESS_LIFETIME_MS) {
          targets = await askForTargets();
          askedAt = Date.now();
        }
        const target = targets[index] as RawUploadTarget;
        const original = files[index]?.path;
        const madeFrom = original === each.file.path ? undefined : original;
        await fileUpload.upload({ ...target, file: each.file, madeFrom });
        return target.storagePath;
      });
    }
    return await onceUploaded(uploaded);
  } finally {
    await deleteFiles(copies);
  }
}

export const FileUploadHelper = {
  /**
   * Sends files to the file storage and tells the back end what they are for. They leave the device once the back end
   * has them, so that until then the same can be tried again.
   */
  async uploadThreeSteps<Result>(
    files: readonly ModernFile[],
    { once = (_, run) => run(), ...steps }: Steps<Result>,
  ): Promise<Result> {
    let result: Result;
    try {
      // Noted before the files go: if the app ends in between, the next run must not miss them.
      result = await once('confirmation', () => sendAndConfirm(files, { once, ...steps }));
    } catch (error) {
      // An earlier attempt got through, only its answer was lost.
      if (HttpError.isRequestAlreadyMade(error)) await deleteFiles(files);
      throw error;
    }
    await deleteFiles(files);
    return result;
  },

  async prepareAndUploadFile(target: RawUploadTarget, file: ModernFile) {
    await fileUpload.upload({ file, ...target });
    return { file, storagePath: target.storagePath };
  },
};
