import type { RawRoleId } from '../../backend/raw';

/** What there is to be allowed, by area. */
type Flags = {
  Record: 'create' | 'view' | 'edit' | 'delete';
  Room: 'create' | 'view' | 'edit' | 'delete' | 'talk' | 'moderate' | 'correct' | 'archive' | 'unarchive';
  Schema: 'create' | 'view' | 'edit' | 'delete';
  Members: 'invite' | 'view' | 'eject' | 'roles';
};

type Area = keyof Flags;

/** A flag that is not there is not granted. */
export type RoleGrants = { readonly [Name in Area]: { readonly [Flag in Flags[Name]]?: true } };

/** Such as "Room.talk". */
export type Permission = { [Name in Area]: `${Name}.${Flags[Name]}` }[Area];

const everything = { create: true, view: true, edit: true, delete: true } as const;
const allOfMembers = { invite: true, view: true, eject: true, roles: true } as const;

/** The one table of rights: the app asks it what to offer, and the back end what to serve. */
export const defaultRolesGrants: Readonly<Record<RawRoleId, RoleGrants>> = {
  own: {
    Record: everything,
    Room: { ...everything, talk: true, moderate: true, correct: true, archive: true, unarchive: true },
    Schema: everything,
    Members: allOfMembers,
  },
  adm: {
    Record: everything,
    Room: { ...everything, talk: true, correct: true, archive: true, unarchive: true },
    Schema: everything,
    Members: allOfMembers,
  },
  room: { Record: {}, Room: { create: true, edit: true }, Schema: {}, Members: {} },
  std: {
    Record: { create: true, edit: true },
    Room: { talk: true },
    Schema: {},
    Members: { invite: true, view: true },
  },
  ext: { Record: { create: true, edit: true }, Room: { talk: true }, Schema: {}, Members: {} },
};

type Areas<Value> = Readonly<Record<string, Readonly<Record<string, Value>>>>;

/** What stands under a dotted name: the area, a point and the name inside it. */
export function access<Value>(areas: Areas<Value>, name: string): Value | undefined {
  const [area = '', member = ''] = name.split('.');
  return areas[area]?.[member];
}
