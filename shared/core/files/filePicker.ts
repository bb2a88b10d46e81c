/*
 * Turns what the device's picker returns into the app's own documents, images and videos. Each
 * pick is first kept as a permanent file, then described under a cleaned name, and the results go
 * through `handOut`, which drops the failures and raises at most one alert. Picks from the library
 * also announce that files are being prepared, and that announcement has to end before `handOut`
 * speaks.
 */
import { filePicker as devicePicker, type PickedFile, type PickedMedia } from 'platform/filePicker';
import { i18n } from '../localisation';
import { showError } from '../modules/alert/actions';
import { replaceUriComponents } from '../runtime/helpers';
import { getStore } from '../runtime/store';
import { announcePreparation } from './announcePreparation';
import { fileAllocator } from './fileAllocator';
import { imageHelper } from './imageHelper';
import { type ModernDocument, ModernFileHelper, type ModernImage, type ModernVideo } from './modernFile';

type ReadableMedia = Exclude<PickedMedia, { kind: 'unreadable' }>;

/** Of a name that comes from anywhere, only the end counts, and the extension says what the file really holds. */
function generateFilename({ name, extension }: PickedFile): string {
  // The search finds where the last segment begins, after slashes of either kind:
  // `../../etc/crack.jpeg` leaves `crack.jpeg`, then `crack`, and with the extension `jpg` the
  // name becomes `crack.jpg`.
  const base = name.slice(name.search(/[^/\\]*$/)).replace(/\.\w+$/, '');
  return replaceUriComponents(extension === '' ? base : `${base}.${extension}`);
}

const keep = ({ path, extension }: PickedFile, operation: string) =>
  fileAllocator.permanentFromExternallyAllocatedDevicePath(path, { name: `NativeFilePicker.${operation}` }, extension);

async function keepDocument(picked: PickedFile): Promise<ModernDocument> {
  const path = await keep(picked, 'pickDocument');
  return ModernFileHelper.document(generateFilename(picked), path, { size: picked.size });
}

async function keepMedia(picked: ReadableMedia): Promise<ModernImage | ModernVideo> {
  const path = await keep(picked, 'pickMedia');
  const filename = generateFilename(picked);
  const { size } = picked;
  if (picked.kind === 'video') return ModernFileHelper.video(filename, path, { size });
  return ModernFileHelper.image(filename, path, { size, quality: imageHelper.getQualityFromDimension(picked) });
}

/**
 * A failure becomes `undefined` in its place, so one bad file doesn't reject the whole batch. The
 * result is as long as the input, and `handOut` relies on that to notice losses.
 */
const keepAll = <Picked, File>(picked: readonly Picked[], keepOne: (file: Picked) => Promise<File>) =>
  Promise.all(
    picked.map((file) =>
      keepOne(file).catch((error) => {
        console.error('Cannot keep a picked file', error);
        return undefined;
      }),
    ),
  );

/** What can't be had costs the others nothing, but people have to know what is missing. */
function handOut<File>(kept: readonly (File | undefined)[], unreadable: readonly PickedMedia[] = []) {
  const { dispatch } = getStore();
  const files = kept.filter((file) => file !== undefined);
  // Of three files with one lost, `kept` has 3 entries and `files` 2, so the storage alert is
  // shown and two files are handed out. It takes precedence over the unreadable ones. An empty
  // choice compares 0 with 0 and stays silent.
  if (files.length < kept.length) {
    dispatch(showError({ title: i18n.t('errorSending'), message: i18n.t('noSpaceLeft') }));
  } else if (unreadable.length > 0) {
    const message = unreadable.map(({ name }) => name).join(', ');
    dispatch(showError({ title: i18n.t('fileServiceUnreadableTitle'), message }));
  }
  return files.length > 0 ? files : undefined;
}

async function pickFromLibrary(options: { withVideos: boolean; multiple: boolean }) {
  // Does nothing until something is chosen, so it can be called below even if `onChosen` never
  // was.
  let endAnnouncement = () => {};
  const onChosen = () => {
    endAnnouncement = announcePreparation();
  };
  const picked = await devicePicker.pickMedias({ ...options, onChosen });
  const readable = picked.filter((file) => file.kind !== 'unreadable');
  const kept = await keepAll(readable, keepMedia);
  // Has to come before `handOut`: ending the announcement may hide the current alert, which would
  // then be the error that people should read.
  endAnnouncement();
  return handOut(
    kept,
    picked.filter((file) => file.kind === 'unreadable'),
  );
}

const pickDocuments = async (multiple: boolean) =>
  handOut(await keepAll(await devicePicker.pickDocuments({ multiple }), keepDocument));

/**
 * The cast rests on `withVideos: false`, which the type checker can't connect with the kind of the
 * results.
 */
const pickImages = (multiple: boolean) =>
  pickFromLibrary({ withVideos: false, multiple }) as Promise<ModernImage[] | undefined>;

/**
 * Files that people choose on their phone. They may delete their own: what is handed out are permanent copies. All
 * operations answer nothing when the user changes their mind.
 */
export class NativeFilePicker {
  pickImage = async () => (await pickImages(false))?.[0];
  pickImages = () => pickImages(true);
  pickMedia = async () => (await pickFromLibrary({ withVideos: true, multiple: false }))?.[0];
  pickMedias = () => pickFromLibrary({ withVideos: true, multiple: true });
  pickDocument = async () => (await pickDocuments(false))?.[0];
  pickDocuments = () => pickDocuments(true);
}

export const filePicker = new NativeFilePicker();
