import { openDatabase } from '../service/database';
import { createDocumentStore } from '../service/documents/store';
import { type TypedDocuments, typedDocuments } from '../service/documents/typedDocuments';
import { createMakers, type Makers } from '../service/makers';
import type { BackEnd } from './backEnd';

export type Make = (makers: Makers, documents: TypedDocuments) => void;

/** Writes a workspace to the back end, made in this process by the makers and whatever else `make` writes itself. */
export async function makeDocuments(backEnd: BackEnd, make: Make): Promise<void> {
  const store = createDocumentStore(openDatabase(':memory:'));
  const paths = new Set<string>();
  store.onCommit((changes) => {
    for (const { path } of changes) paths.add(path);
  });
  const documents = typedDocuments(store);
  make(createMakers(documents), documents);
  for (const path of paths) {
    const document = store.get(path);
    if (document) await backEnd.write(path, document.fields);
  }
}
