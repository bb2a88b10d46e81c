import { audioPlayer } from 'platform/audioPlayer';
import { type AudioRecording, audioRecorder } from 'platform/audioRecorder';
import { fileAllocator } from 'shared/core/files';

type Attempt = { readonly recording: AudioRecording; isRunning: boolean; isCanceled: boolean };

/** `discarded` where the device has failed to keep what was recorded. */
export type FinishedRecording = { path?: string; discarded?: true };

async function finish({ recording }: Attempt): Promise<FinishedRecording> {
  try {
    const path = await recording.stop();
    if (!path) return {};
    return {
      path: await fileAllocator.permanentFromExternallyAllocatedDevicePath(path, { name: 'AudioService.stopRec' }),
    };
  } catch (error) {
    console.error('Cannot finish a recording', error);
    return { discarded: true };
  }
}

async function discard(attempt: Attempt): Promise<void> {
  const { path } = await finish(attempt);
  if (path) await fileAllocator.delete(path);
}

/** The one recorder of the app. */
class AudioService {
  private attempt: Attempt | undefined;

  /** Resolves to true once it is recording, to false if it was cancelled meanwhile. */
  async startRec(): Promise<boolean> {
    const attempt = { recording: audioRecorder.create(), isRunning: false, isCanceled: false };
    this.attempt = attempt;
    // The microphone would hear the message that is being answered.
    audioPlayer.pause();
    await attempt.recording.start();
    attempt.isRunning = true;
    if (!attempt.isCanceled) return true;
    await discard(attempt);
    return false;
  }

  async stopRec(): Promise<FinishedRecording> {
    const { attempt } = this;
    if (!attempt) throw new Error('AudioService.stopRec : No Recording Instance');
    if (!attempt.isRunning) throw new Error('AudioService.stopRec : Not Recording');
    this.attempt = undefined;
    return finish(attempt);
  }

  /** One that is still starting ends as soon as it has started. */
  async cancelRec(): Promise<void> {
    const { attempt } = this;
    if (!attempt) throw new Error('AudioService.cancelRec : No Recording Instance');
    this.attempt = undefined;
    attempt.isCanceled = true;
    if (attempt.isRunning) discard(attempt).catch((error) => console.error('Cannot discard a recording', error));
  }
}

export const audioService = new AudioService();
