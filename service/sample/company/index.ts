/*
 * Fills a document store with two workspaces and their past, all reckoned back from the given
 * time. The order follows what refers to what: workspaces first, then people and checklists, then
 * rooms with their messages and records, and last what needs the rooms to be there. The makers,
 * media, random source and time travel together as one setting. Since the random source is shared,
 * moving a call can change what later ones draw.
 */
import { roomMemberId, typedDocuments } from '../../documents/typedDocuments';
import type { DocumentStore } from '../../documents/types';
import { createMakers } from '../../makers';
import { createRandom, type Random } from '../../random';
import type { Media } from '../media';
import { dailyLog, defects, deliveries, frenchDefects } from './checklists';
import { type Dated, messagesOf } from './conversation';
import { fillFolders } from './folders';
import { fillInspections, fillTasks, inspection, tasks } from './inspection';
import type { Exchange } from './lines';
import { fillPlanning } from './planning';
import { fillChecklists } from './records';
import { type RoomScript, rooms, workshopRooms } from './rooms';
import { day, hour, type Setting } from './setting';
import { chat } from './smallTalk';
import { staff, staffIds } from './staff';

/** The long conversation: two ordinary months on a site. */
const busyRoomId = 'riverside';
/**
 * The least number of lines of small talk; the scripted conversation comes on top.
 */
const busyRoomMessages = 600;

/** Two workspaces, their people, and what they have been doing until now. */
export function fillCompany(store: DocumentStore, media: Media, now: Date) {
  const documents = typedDocuments(store);
  const make = createMakers(documents, { startAt: new Date(now.getTime() - 120 * day) });
  const random = createRandom(1);
  const logo = media.photo('site', 0).downloadUrl;

  const company = make.makePool({
    id: 'marchand',
    name: 'Marchand & Whitfield',
    creatorId: 'claire',
    language: 'en-GB',
    aiDirectoryEnabled: true,
    logoDownloadUrl: logo,
  });
  const workshop = make.makePool({
    id: 'vauban',
    name: 'Atelier Vauban',
    creatorId: 'claire',
    language: 'fr-FR',
  });
  // Everyone belongs to the company, but only members of a workshop room get the second workspace
  // as well.
  const alsoInWorkshop: readonly string[] = workshopRooms.flatMap(({ members }) => members);
  for (const id of staffIds) {
    // Taken out because makeUser wants them elsewhere: the role under its workspace, the colour as
    // usernameColor.
    const { role, color, ...person } = staff[id];
    const workshopRole = id === 'claire' ? 'owner' : 'standard';
    const pools = {
      [company.id]: role,
      ...(alsoInWorkshop.includes(id) && ({ [workshop.id]: workshopRole } as const)),
    };
    make.makeUser({ id, ...person, usernameColor: color, pools });
  }

  // Only the ids are kept, under the keys by which the rooms' records are filled below.
  const schemas = {
    defects: make.makeSchema({ id: 'defects', poolId: company.id, ...defects }).id,
    dailyLog: make.makeSchema({ id: 'daily-log', poolId: company.id, ...dailyLog }).id,
    deliveries: make.makeSchema({ id: 'deliveries', poolId: company.id, ...deliveries }).id,
    inspections: make.makeSchema({ id: 'inspections', poolId: company.id, ...inspection }).id,
    tasks: make.makeSchema({ id: 'tasks', poolId: company.id, ...tasks }).id,
  };
  const reserves = make.makeSchema({ id: 'reserves', poolId: workshop.id, ...frenchDefects });
  // Pairs each workspace with its room schema and its checklists: six for the company and two for
  // the workshop. With two formats each, that makes 16 report templates.
  for (const [poolId, schemaId] of [
    ...[company.roomSchemaId, ...Object.values(schemas)].map((id) => [company.id, id] as const),
    ...[workshop.roomSchemaId, reserves.id].map((id) => [workshop.id, id] as const),
  ]) {
    make.makeReportTemplate({ poolId, schemaId, variant: 'default', format: 'docx' });
    make.makeReportTemplate({ poolId, schemaId, variant: 'default', format: 'xlsx' });
  }
  make.makeSchemaTemplate({
    poolId: company.id,
    schemaId: schemas.defects,
    name: 'Handover of a flat',
    modifiers: handover,
  });

  const setting = { make, media, random, now };
  // The records are handed over as a function, because fillRoom has to make the room before they
  // are filled.
  for (const script of rooms) {
    fillRoom(company.id, script, setting, () => fillChecklists(script, schemas, setting));
  }
  fillInspections(busyRoomId, schemas.inspections, setting);
  fillTasks(busyRoomId, schemas.tasks, setting);
  for (const script of workshopRooms) fillRoom(workshop.id, script, setting);
  fillPlanning(company.id, rooms, setting);

  // The villa was pinned one day ago, the riverside two. The cards are updated rather than set, so
  // this has to follow the making of the rooms.
  for (const [at, roomId] of ['villa', 'riverside'].entries()) {
    const pinnedAt = new Date(now.getTime() - (at + 1) * day);
    documents.collection('roomCard-1n').update(roomMemberId(roomId, 'claire'), { pinned: true, pinnedAt });
  }
  const overlay = { poolId: company.id, name: 'Site boundary', file: media.boundary, updatedAt: now };
  documents.collection('mapOverlays-projection-38').set('site-boundary', overlay);
  documents.collection('forms').set('safety-walk', {
    poolId: company.id,
    type: 'kizeo',
    name: 'Safety walk',
    kizeo: { formId: '1001' },
  });
  documents.collection('poolAiDirectorySettings-projection-1n').set(company.id, {
    categories: ['Permits', 'Invoices', 'Warranties'].map((name) => ({ id: name.toLowerCase(), name })),
  });
}

/**
 * One title for each defect that the template sets up. Declared after its use above, which works
 * because fillCompany runs only once the module has loaded.
 */
const handover = [
  'Doors and locks',
  'Windows',
  'Heating',
  'Water and drains',
  'Sockets and lamps',
  'Meter readings',
].map((value) => ({ title: { columnType: 'shortText', value } as const }));

/**
 * Settles the times of the messages first, as the room's own start depends on them. Then come the
 * room, its records, the messages and folders, and at last who has read how far.
 */
function fillRoom(
  poolId: string,
  script: RoomScript,
  setting: Setting,
  fillRecords: () => readonly Dated[] = () => [],
) {
  const { make, media, random, now } = setting;
  const { id, members, quietHours, address, label, status = 'IN_PROGRESS' } = script;
  const lastAt = new Date(now.getTime() - quietHours * hour);
  const isBusy = id === busyRoomId;
  // Small talk goes first, so that the busy room still ends with its script.
  const conversation = isBusy ? [...smallTalk(random), ...script.conversation] : script.conversation;
  // In hours: from a quarter of an hour to two and a half in the busy room, from 5 to 60
  // elsewhere.
  const pause = isBusy ? ([0.25, 2.5] as const) : ([5, 60] as const);
  const messages = messagesOf(conversation, { roomId: id, media, random, lastAt, pause, address });
  // At least 30 days before the last message, or earlier if the first one is older. A room without
  // messages gives infinity here, which leaves the 30 days. The room is then made one hour before
  // that.
  const firstAt = Math.min(lastAt.getTime() - 30 * day, messages[0]?.createdAt.getTime() ?? Number.POSITIVE_INFINITY);
  make.makeRoom({
    id,
    poolId,
    memberIds: members,
    emoji: script.emoji,
    title: script.title,
    visibility: script.visibility,
    type: script.isEveryone ? 'everyone' : 'default',
    isArchivedForAll: script.isArchived,
    createdAt: new Date(firstAt - hour),
    values: {
      status: [status],
      labels: label ? [label] : [],
      geolocation: address && {
        coords: { latitude: address[1], longitude: address[2] },
        address: { description: address[0] },
      },
    },
  });
  const logs = fillRecords();
  // Messages and records come from two sources, each with its own times, and are put into one line
  // from oldest to newest.
  const all = [...messages, ...logs].sort((a, b) => a.createdAt.getTime() - b.createdAt.getTime());
  fillFolders(id, make.makeMessages(id, all), make);

  const { unreadBy = [] } = script;
  make.readRoom({ roomId: id, userIds: members.filter((member) => !unreadBy.includes(member)) });
  // The last message before the final exchange, which stays unread for those in unreadBy. With 10
  // messages and a final exchange of 3, this is at(-4), the seventh. If there is only one exchange
  // nothing is found, and nothing is marked as read for them.
  const lastRead = messages.at(-1 - (conversation.at(-1)?.length ?? 0));
  if (lastRead) make.readRoom({ roomId: id, userIds: unreadBy, message: lastRead });
}

/**
 * Adds whole exchanges, so it may end a little above the number: 598 lines and an exchange of 5
 * make 603. Each chat has to have at least one line, or this would never end.
 */
function smallTalk(random: Random): Exchange[] {
  const exchanges: Exchange[] = [];
  while (exchanges.flat().length < busyRoomMessages) exchanges.push(chat(random));
  return exchanges;
}
