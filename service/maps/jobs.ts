/*
 * Types the messages between the map thread and its worker, so that a job's name settles what is
 * given and what comes back.
 */
import type { Language } from '../language';
import type { Tile } from './drawing/look';
import type { Place } from './geometry';
import type { NamedPlace } from './places';

/** What is done beside the thread that serves everybody. */
export type Jobs = {
  drawTile: { given: Tile; made: Uint8Array };
  findPlaces: { given: { text: string; language: Language; most: number }; made: NamedPlace[] };
  namePlace: { given: { place: Place; language: Language }; made: NamedPlace | undefined };
};
export type JobName = keyof Jobs;
export type Job = { [Name in JobName]: { id: number; name: Name; given: Jobs[Name]['given'] } }[JobName];
/**
 * Without `failure` the job succeeded, even if `made` is undefined, as for a place at sea.
 */
export type Outcome = { id: number; made?: unknown; failure?: string };
