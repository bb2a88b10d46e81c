export type SharepointCalls = {
  stopSynchronizeRoomWithSharepoint: { payload: { roomId: string }; answer: undefined };
  /** An address that can't be linked isn't an error of the call: "unauthorized", "invalid url" or another text. */
  synchronizeRoomWithSharepoint: {
    payload: { roomId: string; sharepointUrl: string };
    answer: { error?: string } | undefined;
  };
};
