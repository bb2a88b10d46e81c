import { and, granted, refused } from './granted';
import { access } from './grants';
import { MessageGuards } from './messageGuards';
import { ModularFolderGuards } from './modularFolderGuards';
import type { Actor, Guard, GuardResult } from './types';

/** Every rule that screens and workflows ask for by name. */
export const Guards = {
  Room: {
    create: granted('Room.create'),
    editMembers: granted('Room.edit'),
    inviteMembers: and(granted('Room.edit'), granted('Members.invite')),
    editRecord: granted('Room.edit'),
    archive: granted('Room.archive'),
    unarchive: granted('Room.unarchive'),
    toggleSchemas: and(granted('Room.edit'), granted('Schema.view')),
  },
  Directory: {
    create: granted('Room.talk'),
    addFile: granted('Room.talk'),
    rename: granted('Room.correct'),
    delete: granted('Room.correct'),
    manageRoomTree: granted('Room.correct'),
    removeFile: granted('Room.correct'),
  },
  ModularFolder: ModularFolderGuards,
  Message: MessageGuards,
  PoolMembers: { listExternalPoolMembers: granted('Members.view') },
  Schema: { listSchemas: granted('Schema.view') },
};

type Registry = typeof Guards;

/** Such as "Room.create". */
export type GuardName = {
  [Area in keyof Registry & string]: `${Area}.${keyof Registry[Area] & string}`;
}[keyof Registry];

type RuleOf<Name extends GuardName> = Name extends `${infer Area extends keyof Registry}.${infer Rule}`
  ? Registry[Area][Rule & keyof Registry[Area]]
  : never;

/** What the guard of this name needs to know beyond the actor. */
export type GuardSubject<Name extends GuardName> = RuleOf<Name> extends Guard<infer Subject> ? Subject : never;

/** Screens ask while they draw. */
const guardsByName = new Map<GuardName, unknown>();

export function getGuard<Name extends GuardName>(name: Name): Guard<GuardSubject<Name>> {
  const guard = guardsByName.get(name) ?? access<unknown>(Guards, name);
  guardsByName.set(name, guard);
  return guard as Guard<GuardSubject<Name>>;
}

/** For workflows and selectors. Before a sign-in, and without a pool, nothing is allowed. */
export function checkGuard<Name extends GuardName>(
  name: Name,
  actor: Actor | undefined,
  poolId: string | undefined,
  ...subject: GuardSubject<Name>
): GuardResult {
  return actor && poolId ? getGuard(name)(actor, poolId, ...subject) : refused('unauthorized');
}
