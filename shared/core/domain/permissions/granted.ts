/*
 * Turns the roles an actor has in a pool into one set of grants and builds guards that look a
 * permission up in it. The sets stay in a module-wide map, so actors with equal roles share one
 * object, which nobody may change. `and` joins such guards into one.
 */
import type { RoleId } from '../pool';
import { access, defaultRolesGrants, type Permission, type RoleGrants } from './grants';
import type { Actor, Guard, GuardResult, RefusalReason } from './types';

export const ALLOWED: GuardResult = [true];
export const refused = (reason: RefusalReason): GuardResult => [false, reason];

const UNAUTHORIZED = refused('unauthorized');

const unions = new Map<string, RoleGrants>();

/** Screens ask for every message that they draw, so each combination of roles is worked out once. */
function getUnionOfGrants(roleIds: readonly RoleId[]): RoleGrants {
  // Sorted on a copy: [std, room] and [room, std] both give "room|std".
  const key = [...roleIds].sort().join('|');
  const known = unions.get(key);
  if (known) return known;
  const union = { Record: {}, Room: {}, Schema: {}, Members: {} };
  for (const roleId of roleIds) {
    // A later version may know more roles.
    const grants: RoleGrants | undefined = defaultRolesGrants[roleId];
    if (!grants) continue;
    // Area by area, since a whole assignment would let the last role's Room replace the others'.
    // For std and room it holds talk, create and edit.
    Object.assign(union.Record, grants.Record);
    Object.assign(union.Room, grants.Room);
    Object.assign(union.Schema, grants.Schema);
    Object.assign(union.Members, grants.Members);
  }
  unions.set(key, union);
  return union;
}

/**
 * Support counts as owner in whatever pool is asked about, even without an entry in the claims.
 */
const getEffectiveGrants = ({ claims }: Actor, poolId: string): RoleGrants =>
  claims.support ? defaultRolesGrants.own : getUnionOfGrants(claims.pools[poolId]?.roles ?? []);

export const getRoomPermissions = (actor: Actor, poolId: string): RoleGrants['Room'] =>
  getEffectiveGrants(actor, poolId).Room;

export const granted =
  (permission: Permission): Guard =>
  (actor, poolId) =>
    access(getEffectiveGrants(actor, poolId), permission) ? ALLOWED : UNAUTHORIZED;

/**
 * The failing guard's own reason is lost.
 */
export const and =
  <Subject extends readonly unknown[] = []>(...guards: readonly Guard<Subject>[]): Guard<Subject> =>
  (actor, poolId, ...subject) =>
    guards.every((guard) => guard(actor, poolId, ...subject)[0]) ? ALLOWED : UNAUTHORIZED;
