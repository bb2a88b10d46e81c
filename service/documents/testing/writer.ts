import { openDatabase } from '../../database';
import { createDocumentStore } from '../store';

/** Writes to the file it is given until it is killed, and says which writes have returned. */
const documents = createDocumentStore(openDatabase(process.argv[2] ?? ''), { things: ['n'] });
for (let n = 0; ; n++) {
  documents.set(`things/${n}`, { n });
  process.stdout.write(`${n}\n`);
}
