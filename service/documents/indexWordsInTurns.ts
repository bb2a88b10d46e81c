import { setImmediate } from 'node:timers/promises';
import type { DocumentStore } from './types';

/** Indexes what an older file holds, while everybody goes on working. Gives the function that ends it. */
export function indexWordsInTurns(documents: DocumentStore): () => void {
  let isOver = false;
  async function index() {
    try {
      do await setImmediate();
      while (!isOver && documents.indexMoreWords());
    } catch (error) {
      console.error("Older documents can't be found by their words before the next start", error);
    }
  }
  void index();
  return () => {
    isOver = true;
  };
}
