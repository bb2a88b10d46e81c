/*
 * Fills a room with defects and, for one room, a daily log and deliveries as well. Each defect is
 * created in the past, may get a note in between, and in two of three cases is put right. Creation
 * and completion also yield log messages, which are returned for the caller to place in the
 * conversation. The variety comes mostly from remainders of a defect's position, so the same
 * defects stay open whatever `random` gives.
 */
import type { Media } from '../media';
import type { Dated } from './conversation';
import type { RoomScript } from './rooms';
import { day, hour, type Setting } from './setting';
import { spotOn } from './spots';
import type { StaffId } from './staff';

type Defect = readonly [title: string, trade: string, assignee: StaffId, priority: 'low' | 'normal' | 'urgent'];

/**
 * Keyed by room id; a room without a list gets no defects. The position matters: it decides who
 * reports the defect, whether it has a photo or a place, and whether it is put right.
 */
const defectsByRoom: Readonly<Record<string, readonly Defect[]>> = {
  riverside: [
    ['Crack in the living room wall, flat 7', 'masonry', 'luc', 'normal'],
    ['Socket behind the kitchen cupboard, flat 3', 'electrical', 'priya', 'urgent'],
    ['Drain of the shower too high, flat 12', 'plumbing', 'sofia', 'urgent'],
    ['Door rubs on the floor, flat 5', 'carpentry', 'jonas', 'low'],
    ['Paint drips on the handrail, staircase A', 'painting', 'marco', 'low'],
    ['Window seal missing, flat 9', 'carpentry', 'jonas', 'normal'],
    ['Light switch upside down, flat 14', 'electrical', 'priya', 'low'],
    ['Hollow tile at the entrance, flat 2', 'masonry', 'luc', 'normal'],
    ['Radiator leaks at the valve, flat 21', 'plumbing', 'sofia', 'urgent'],
    ['Scratch on the lift door, ground floor', 'painting', 'marco', 'low'],
    ['Missing fire stop, riser B2', 'electrical', 'priya', 'urgent'],
    ['Balcony drain blocked, flat 30', 'plumbing', 'sofia', 'normal'],
    ['Crack behind the formwork, axis C', 'masonry', 'emma', 'normal'],
    ['Letterboxes not level', 'carpentry', 'jonas', 'low'],
  ],
  villa: [
    ['Kitchen window catches on the worktop', 'carpentry', 'jonas', 'normal'],
    ['Outside tap has no shut-off', 'plumbing', 'hannah', 'normal'],
    ['Damp spot beside the chimney', 'masonry', 'hannah', 'urgent'],
  ],
  hotel: [
    ['Room 204: bathroom fan is loud', 'electrical', 'priya', 'normal'],
    ['Room 209: tile chipped beside the door', 'masonry', 'hannah', 'low'],
    ['Corridor lamp flickers, first floor', 'electrical', 'priya', 'urgent'],
  ],
};

const summaries = [
  'Poured the west half of the slab. Pump arrived 40 minutes late.',
  'Formwork struck on the east side. Window openings measured: all within 5 mm.',
  'Rain until eleven, so we worked inside: risers closed up to the second floor.',
  'Scaffolding raised by one level and checked. Two lorries of insulation unloaded.',
  'Pressure test of staircase A passed at the first attempt.',
  'Ground floor swept for the visit of the bank. Tilers finished flats 1 to 4.',
];

const goods = [
  ['Facing bricks, lot 4417', 'Briqueterie du Nord', 6, 2340],
  ['Plasterboard 13 mm', 'Comptoir Lillois', 4, 1180.5],
  ['Mineral wool', 'Isolants Réunis', 9, 3025],
  ['Bathroom tiles, green', 'Carrelages Martin', 3, 1890],
] as const;

/** Fills a room's checklists, and answers the log messages that announced it. */
export function fillChecklists(
  { id: roomId, address }: RoomScript,
  schemas: { defects: string; dailyLog: string; deliveries: string },
  { make, media, random, now }: Setting,
): Dated[] {
  // Follows the order of the defects, not of time: a repair can take up to 44 hours, while the
  // next defect is created 36 hours after this one.
  const logs: Dated[] = [];
  // Negative days lead into the future, which is how due dates are made: `ago(-3)` is three days
  // from now.
  const ago = (days: number, hours = 0) => new Date(now.getTime() - days * day - hours * hour);
  const pictureOf = (senderUserId: string, createdAt: Date, original: ReturnType<Media['photo']>) =>
    make.makeAttachment('image', { senderUserId, createdAt, original });

  const defects = defectsByRoom[roomId] ?? [];
  for (const [at, [title, trade, assignee, priority]] of defects.entries()) {
    // Oldest first: of fourteen defects, the first is 23 days old and the last 3.5 days. Repairs
    // take 44 hours at most, so even the last one is finished before `now`.
    const createdAt = ago(2 + (defects.length - at) * 1.5);
    const author = at % 3 ? 'marco' : 'hannah';
    const scene = trade === 'electrical' ? 'wiring' : 'crack';
    const spot = address && spotOn(address, at);
    const record = make.makeRecord({
      schemaId: schemas.defects,
      roomId,
      createdBy: author,
      createdAt,
      values: {
        title,
        priority: [priority],
        trades: [trade],
        assignee: [assignee],
        dueDate: ago(-random.between(1, 12)),
        photos: at % 2 ? undefined : [{ ...pictureOf(author, createdAt, media.photo(scene, at)), geolocation: spot }],
        cost: priority === 'urgent' ? random.between(8, 90) * 10 : undefined,
        place: address && at % 3 < 2 ? { ...spotOn(address, at), address: { description: address[0] } } : undefined,
      },
    });
    // Each type is announced at most once per record, which keeps the ids of the messages unique.
    // `at` is a date in here and hides the index of the loop.
    const announce = (type: 'folderCreated' | 'folderCompleted', senderId: StaffId, at: Date) => {
      const folder = { folderId: record.id, folderName: title, schemaId: schemas.defects, schemaName: 'Defects' };
      const event = { type, ...folder, relatedRessourceDeleted: false };
      logs.push({ id: `${record.id}-${type}`, type: 'log', senderId, createdAt: at, event });
    };
    announce('folderCreated', author, createdAt);
    // Five hours after creation, and so ahead of any repair, whose edit replaces `notes`. This
    // text therefore lasts only on even defects that stay open, such as 0 and 6.
    if (at % 2 === 0) {
      const values = { notes: 'Has to be done before the tilers come.', dueDate: ago(-random.between(1, 3)) };
      make.editRecord({ id: record.id, by: 'tom', at: new Date(createdAt.getTime() + 5 * hour), values });
    }
    // Every third defect stays open: of fourteen, these are 0, 3, 6, 9 and 12, which leaves nine
    // to be put right.
    if (at % 3 === 0) continue;
    const doneAt = new Date(createdAt.getTime() + random.between(20, 44) * hour);
    // Multiples of 4 are signed, as far as they get here: in the list of fourteen, these are 4 and
    // 8, since 0 and 12 stay open.
    const signature = at % 4 ? undefined : pictureOf(assignee, doneAt, media.photo('signature', at));
    make.editRecord({
      id: record.id,
      by: assignee,
      at: doneAt,
      values: { notes: 'Put right and checked.', signature, done: true },
    });
    announce('folderCompleted', assignee, doneAt);
  }
  // The daily log and the deliveries below belong to this one room. They add nothing to `logs`, so
  // the result holds defects alone in either case.
  if (roomId !== 'riverside') return logs;

  for (const [at, summary] of summaries.entries()) {
    // One entry a day: the first summary is six days old, the last one day.
    const createdAt = ago(summaries.length - at);
    make.makeRecord({
      schemaId: schemas.dailyLog,
      roomId,
      createdBy: 'marco',
      createdAt,
      values: {
        day: createdAt,
        weather: [random.pick(['sun', 'cloud', 'rain'])],
        workers: random.between(9, 19),
        hours: random.between(70, 150),
        summary,
        photos: [pictureOf('marco', createdAt, media.photo('site', at))],
      },
    });
  }
  for (const [at, [title, supplier, quantity, price]] of goods.entries()) {
    // Every second day, from 8 days and 3 hours ago down to 2 days and 3 hours ago.
    const createdAt = ago((goods.length - at) * 2, 3);
    const note = make.makeAttachment('document', { senderUserId: 'karim', createdAt, original: media.plan(at) });
    make.makeRecord({
      schemaId: schemas.deliveries,
      roomId,
      createdBy: 'karim',
      createdAt,
      values: { title, supplier, received: createdAt, quantity, price, note: [note], complete: at !== 2 },
    });
  }
  return logs;
}
