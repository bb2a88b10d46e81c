import { randomBytes } from 'node:crypto';
import type { Database } from '../database';
import type { DocumentStore } from '../documents/types';
import type { FileStore } from '../files/types';
import type { Identity } from '../identity/types';
import type { Maps } from '../maps';
import type { OutsideWorld } from '../outside/types';
import { fillCompany } from './company';
import { sentPlaces } from './company/rooms';
import { phoneNumberOf, staff, staffIds } from './company/staff';
import { createMedia } from './media';

type Setting = {
  documents: DocumentStore;
  identity: Identity;
  files: FileStore;
  outside: OutsideWorld;
  maps: Pick<Maps, 'drawPicture'>;
  /** For all accounts; made up when none is given. */
  password?: string;
  now?: Date;
  /** With it, a start that is interrupted leaves nothing half filled behind. */
  transaction?: Database['transaction'];
};

/** How to sign in. The one to begin with comes first. */
export type SampleAccounts = {
  password: string;
  people: readonly { name: string; job: string; email: string; phoneNumber: string }[];
};

/** Sets up a construction company at work. Where there is a workspace already, it does nothing and answers nothing. */
export async function fillSampleWorkspace(setting: Setting): Promise<SampleAccounts | undefined> {
  const { documents, identity, files, outside, maps, now = new Date(), transaction = (work) => work() } = setting;
  if (documents.find({ collection: 'pools', limit: 1 }).length > 0) return undefined;
  const media = await createMedia(files, maps, sentPlaces);
  const password = setting.password ?? randomBytes(9).toString('base64url');
  const people = staffIds.map((userId, index) => {
    const { firstName, lastName, job } = staff[userId];
    const email = `${userId}@zelfor.example`;
    return { userId, name: `${firstName} ${lastName}`, job, email, phoneNumber: phoneNumberOf(index) };
  });
  transaction(() => {
    for (const { name, job, ...account } of people) identity.createAccount({ ...account, password });
    fillCompany(documents, media, now);
    outside.send({
      kind: 'notification',
      userId: 'claire',
      title: 'Riverside Apartments',
      text: 'Tom Whitfield mentioned you',
      data: { type: 'message', room_id: 'riverside' },
    });
  });
  return { password, people };
}
