export interface AudioRecording {
  /** Resolves once the microphone is being recorded. Whatever else sounds grows quieter until the end. */
  start(): Promise<void>;
  /**
   * Ends the recording and resolves to its file in the caches folder, or to nothing if the device has none. Also gives
   * what was recorded until something else, such as a call, has taken the microphone away.
   */
  stop(): Promise<string | undefined>;
}

export interface AudioRecorder {
  create(): AudioRecording;
}
