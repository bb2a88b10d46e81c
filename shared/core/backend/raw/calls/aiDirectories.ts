export type AiDirectoryCalls = {
  /** Makes a folder with the name of a suggested category. Twenty zeros as parent: at the top. */
  addDirectoryFromAiCategory: {
    payload: { roomId: string; poolId: string; parentDirectoryId: string; categoryId: string };
    answer: undefined;
  };
};
