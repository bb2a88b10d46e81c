import { device } from '../device';
import { files } from '../files';
import type { AudioRecorder } from './contract';

export type * from './contract';

/** MPEG-4 says how long it is and plays everywhere, but not every browser writes it. */
const formats = [
  { type: 'audio/mp4', extension: 'm4a' },
  { type: 'audio/webm', extension: 'webm' },
] as const;

const bitsPerSecond = 128_000;

async function record() {
  const format = formats.find(({ type }) => MediaRecorder.isTypeSupported(type));
  if (!format) throw new Error('This browser records no sound.');
  const stream = await navigator.mediaDevices.getUserMedia({ audio: true });
  const release = () => {
    for (const track of stream.getTracks()) track.stop();
  };
  try {
    const recorder = new MediaRecorder(stream, { mimeType: format.type, audioBitsPerSecond: bitsPerSecond });
    const parts: Blob[] = [];
    recorder.ondataavailable = ({ data }) => parts.push(data);
    const ended = new Promise((resolve) => {
      recorder.onstop = resolve;
    });
    const started = new Promise((resolve, reject) => {
      recorder.onstart = resolve;
      recorder.onerror = () => reject(new Error('The microphone gives no sound.'));
    });
    recorder.start();
    await started;
    return {
      extension: format.extension,
      async stop(): Promise<Blob> {
        // It has ended already if the microphone is gone.
        if (recorder.state !== 'inactive') recorder.stop();
        await ended;
        release();
        return new Blob(parts, { type: recorder.mimeType });
      },
    };
  } catch (error) {
    release();
    throw error;
  }
}

export const audioRecorder: AudioRecorder = {
  create() {
    let running: Awaited<ReturnType<typeof record>> | undefined;
    return {
      async start() {
        running = await record();
      },
      async stop() {
        const sound = await running?.stop();
        if (!running || !sound?.size) return undefined;
        const path = `${files.cachesDirectory}${device.randomUuid()}.${running.extension}`;
        await files.move(URL.createObjectURL(sound), path);
        return path;
      },
    };
  },
};
