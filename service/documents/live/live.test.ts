/** @jest-environment ./testing/clientEnvironment.js */
// biome-ignore-all lint/style/noRestrictedImports: the library that the clients use is the measure of these answers.
import { collection, doc, getDoc, getDocs, onSnapshot, setLogLevel } from 'firebase/firestore';
import { startLiveService } from '../testing/liveService';

test('first', async () => {
  const service = await startLiveService();
  service.documents.set('rooms/a', { name: 'A', at: new Date(5) });
  const db = service.createClient('ana');
  if (process.env.DEBUG_SDK) setLogLevel('debug');
  let t = performance.now();
  console.log((await getDoc(doc(db, 'rooms/a'))).data(), performance.now() - t);
  t = performance.now();
  console.log((await getDocs(collection(db, 'rooms'))).docs.map((d) => d.id), performance.now() - t);
  const seen: unknown[] = [];
  const stop = onSnapshot(collection(db, 'rooms'), { includeMetadataChanges: true }, (s) => {
    seen.push([s.docs.map((d) => d.id), s.metadata.fromCache]);
  });
  await new Promise((r) => setTimeout(r, 300));
  service.documents.set('rooms/b', { name: 'B' });
  await new Promise((r) => setTimeout(r, 100));
  console.log(JSON.stringify(seen));
  stop();
  await service.close();
});
