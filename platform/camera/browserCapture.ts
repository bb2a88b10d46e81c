import type { CameraFlash, CameraOrientation, FilmCapture, PhotoCapture } from './contract';

/** What the frame on the screen shows of the camera's picture, and how it was held. */
export type Framing = {
  readonly aspectRatio: number;
  readonly zoom: number;
  readonly isMirrored: boolean;
  readonly orientation: CameraOrientation;
};

/** The browser knows these settings of a camera, the language doesn't yet. */
export type LensSettings = MediaTrackConstraintSet & {
  torch?: boolean;
  pointsOfInterest?: readonly { x: number; y: number }[];
};

/** Not every browser tells. */
export const getLensCapabilities = (track: MediaStreamTrack) =>
  (track.getCapabilities?.() ?? {}) as { torch?: boolean; focusMode?: readonly string[] };

/** While it only shows and films: a larger picture would stutter. */
const PREVIEW_WIDTH = 1920;
/** More than any camera has. The nearest size that it has is taken. */
const PHOTO_WIDTH = 8192;

const sizeOf = (width: number, aspectRatio: number): MediaTrackConstraints => ({
  width: { ideal: width },
  height: { ideal: Math.round(width / aspectRatio) },
  // Scaled by the browser, the picture of an upright phone would lose its sides.
  ...({ resizeMode: 'none' } as object),
});

export const previewSize = (aspectRatio: number) => sizeOf(PREVIEW_WIDTH, aspectRatio);

/** To the left, until what was taken stands upright. */
const quarterTurns: Readonly<Record<CameraOrientation, number>> = {
  portrait: 0,
  'landscape-left': 1,
  'portrait-upside-down': 2,
  'landscape-right': 3,
};

function createCanvas(width: number, aspectRatio: number, orientation: CameraOrientation): HTMLCanvasElement {
  const size = [Math.floor(width), Math.round(width * aspectRatio)];
  if (quarterTurns[orientation] % 2 === 1) size.reverse();
  return Object.assign(document.createElement('canvas'), { width: size[0], height: size[1] });
}

const shownWidth = ({ videoWidth, videoHeight }: HTMLVideoElement, { aspectRatio, zoom }: Framing) =>
  Math.min(videoWidth, videoHeight / aspectRatio) / zoom;

function draw(video: HTMLVideoElement, canvas: HTMLCanvasElement, framing: Framing): void {
  const width = shownWidth(video, framing);
  const height = width * framing.aspectRatio;
  const turns = quarterTurns[framing.orientation];
  const scale = (turns % 2 === 1 ? canvas.height : canvas.width) / width;
  const context = canvas.getContext('2d', { alpha: false });
  if (!context) throw new Error('The browser has no memory left for a picture');
  context.setTransform(1, 0, 0, 1, canvas.width / 2, canvas.height / 2);
  context.rotate((-turns * Math.PI) / 2);
  context.scale(framing.isMirrored ? -scale : scale, scale);
  const [left, top] = [(video.videoWidth - width) / 2, (video.videoHeight - height) / 2];
  context.drawImage(video, left, top, width, height, -width / 2, -height / 2, width, height);
}

const sleep = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));

/** Of 255. What is darker than this is hard to make out. */
const DARK = 50;

function isDark(video: HTMLVideoElement): boolean {
  const canvas = Object.assign(document.createElement('canvas'), { width: 8, height: 8 });
  const context = canvas.getContext('2d');
  context?.drawImage(video, 0, 0, 8, 8);
  const values = Array.from(context?.getImageData(0, 0, 8, 8).data ?? []);
  const brightness = values.reduce((sum, value, index) => (index % 4 === 3 ? sum : sum + value), 0) / (3 * 64);
  return brightness < DARK;
}

/** The exposure follows the light. */
const LIGHT_MS = 400;

export async function lightUp(track: MediaStreamTrack, isOn: boolean): Promise<void> {
  if (!getLensCapabilities(track).torch) return;
  const settings: LensSettings = { torch: isOn };
  await track.applyConstraints({ ...track.getConstraints(), advanced: [settings] });
  if (isOn) await sleep(LIGHT_MS);
}

/** Resolves when the camera's picture has the size that was asked for. It takes a few frames. */
async function untilResized(video: HTMLVideoElement, track: MediaStreamTrack): Promise<void> {
  const { width = 0, height = 0 } = track.getSettings();
  const isResized = () => Math.max(video.videoWidth, video.videoHeight) === Math.max(width, height);
  for (let frame = 0; frame < 60 && !isResized(); frame++) await new Promise(requestAnimationFrame);
}

export async function takePhoto(
  video: HTMLVideoElement,
  track: MediaStreamTrack,
  framing: Framing,
  flash: CameraFlash,
): Promise<PhotoCapture> {
  const isLit = flash === 'on' || (flash === 'auto' && isDark(video));
  try {
    await track.applyConstraints(sizeOf(PHOTO_WIDTH, framing.aspectRatio));
    if (isLit) await lightUp(track, true);
    await untilResized(video, track);
    const canvas = createCanvas(shownWidth(video, framing), framing.aspectRatio, framing.orientation);
    draw(video, canvas, framing);
    const photo = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', 0.9));
    if (!photo) throw new Error('The browser has no memory left for a photo');
    return { path: URL.createObjectURL(photo), extension: 'jpg', width: canvas.width, height: canvas.height };
  } finally {
    // These settings replace the others, the light too. If the camera is gone, the photo is still a photo.
    await track.applyConstraints(previewSize(framing.aspectRatio)).catch(console.warn);
  }
}

/** Where a point of the frame lies in the camera's own picture, from 0 to 1. */
export function toLensPoint(video: HTMLVideoElement, framing: Framing, point: { x: number; y: number }) {
  const { offsetWidth, offsetHeight, videoWidth, videoHeight } = video;
  const scale = shownWidth(video, framing) / offsetWidth;
  const right = (point.x - offsetWidth / 2) * scale * (framing.isMirrored ? -1 : 1);
  const down = (point.y - offsetHeight / 2) * scale;
  return { x: 0.5 + right / videoWidth, y: 0.5 + down / videoHeight };
}

/** H.264 in MP4 plays on phones and in browsers as it is. Not every browser can write the usual sound beside it. */
const filmTypes = [
  'video/mp4;codecs=avc1.42E01F,mp4a.40.2',
  'video/mp4;codecs=avc1.42E01F,opus',
  'video/webm;codecs=vp8,opus',
];
const FILM_WIDTH = 480;
const FRAMES_PER_SECOND = 30;

export type FilmRecording = { readonly film: Promise<FilmCapture>; stop(): void };

/** The microphone is only on while it records. Somebody else may have it: the film is silent then. */
async function openMicrophone(): Promise<readonly MediaStreamTrack[]> {
  try {
    return (await navigator.mediaDevices.getUserMedia({ audio: true })).getTracks();
  } catch (error) {
    console.warn('A film without sound', error);
    return [];
  }
}

/** Films what the frame shows, also while it's zoomed, in the orientation of its beginning. */
export async function startFilm(
  video: HTMLVideoElement,
  getFraming: () => Framing,
  { bitRate, withSound, onStarted }: { bitRate: number; withSound: boolean; onStarted: () => void },
): Promise<FilmRecording> {
  const microphone = withSound ? await openMicrophone() : [];
  const { aspectRatio, orientation } = getFraming();
  const canvas = createCanvas(FILM_WIDTH, (2 * Math.round((FILM_WIDTH * aspectRatio) / 2)) / FILM_WIDTH, orientation);
  const drawFrame = () => draw(video, canvas, { ...getFraming(), aspectRatio, orientation });
  drawFrame();
  const picture = canvas.captureStream();
  const recorder = new MediaRecorder(new MediaStream([...picture.getTracks(), ...microphone]), {
    mimeType: filmTypes.find((type) => MediaRecorder.isTypeSupported(type)),
    videoBitsPerSecond: bitRate,
  });
  // A timer keeps its pace where frames of the camera come in bursts.
  const timer = setInterval(drawFrame, 1000 / FRAMES_PER_SECOND);
  const startedAt = Date.now();
  const parts: Blob[] = [];
  const film = new Promise<FilmCapture>((resolve, reject) => {
    recorder.onstart = onStarted;
    recorder.ondataavailable = ({ data }) => parts.push(data);
    recorder.onerror = (event) => reject((event as ErrorEvent).error ?? new Error('The film broke off'));
    recorder.onstop = () => {
      const extension = recorder.mimeType.includes('mp4') ? 'mp4' : 'webm';
      const path = URL.createObjectURL(new Blob(parts, { type: recorder.mimeType }));
      resolve({ path, extension, duration: (Date.now() - startedAt) / 1000 });
    };
  }).finally(() => {
    clearInterval(timer);
    for (const track of [...picture.getTracks(), ...microphone]) track.stop();
  });
  recorder.start();
  return {
    film,
    stop: () => {
      if (recorder.state !== 'inactive') recorder.stop();
    },
  };
}
