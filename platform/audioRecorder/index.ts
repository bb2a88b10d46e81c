import { AudioModule, type RecordingOptions, setAudioModeAsync } from 'expo-audio';
import type { AudioRecorder } from './contract';

export type * from './contract';

/** The recorder wants those of Android beside the common ones, where the type has them in a part of their own. */
const options: Partial<RecordingOptions & RecordingOptions['android']> = {
  extension: '.m4a',
  outputFormat: 'mpeg4',
  audioEncoder: 'aac',
  sampleRate: 44_100,
  numberOfChannels: 1,
  bitRate: 128_000,
};

export const audioRecorder: AudioRecorder = {
  create() {
    const recorder = new AudioModule.AudioRecorder(options);
    return {
      async start() {
        await setAudioModeAsync({
          allowsRecording: true,
          interruptionMode: 'duckOthers',
          playsInSilentMode: true,
          shouldPlayInBackground: false,
        });
        await recorder.prepareToRecordAsync();
        recorder.record();
      },
      async stop() {
        try {
          await recorder.stop();
          return recorder.uri ?? undefined;
        } finally {
          recorder.release();
        }
      },
    };
  },
};
