/*
 * Puts each colleague who isn't external on one of their sites for every working day, from
 * yesterday to eleven days ahead, and adds the weekly occasions after work. Sites are the rooms
 * that have an address and count the person among their members. The order of the rooms passed in
 * decides the colours, as a room's index picks from the palette.
 */
import { poolMemberId } from '../../documents/typedDocuments';
import { colors } from '../../makers';
import type { RoomScript } from './rooms';
import { hour, type Setting } from './setting';
import { staff, staffIds } from './staff';

const plannedDays = 12;
const palette = Object.values(colors);

/** After work, by the day of the week. */
const occasions: Readonly<Record<number, Readonly<Record<'id' | 'activityName' | 'emoji' | 'color', string>>>> = {
  1: { id: 'week-plan', activityName: 'Plan of the week', emoji: '📋', color: colors.yellow },
  4: { id: 'toolbox-talk', activityName: 'Toolbox talk: ladders', emoji: '🦺', color: colors.silver },
};

/** Who works where from yesterday on, weekends left free. */
export function fillPlanning(poolId: string, rooms: readonly RoomScript[], { make, random, now }: Setting) {
  make.makeResource({ id: 'tower-crane', poolId, type: 'named', name: 'Tower crane', icon: 'tools' });
  make.makeResource({ id: 'van-3', poolId, type: 'named', name: 'Van 3', icon: 'truck' });
  const colleagues = staffIds.filter((id) => staff[id].role !== 'external');
  for (const userId of colleagues) {
    const sites = rooms.filter(({ address, members }) => address && members.includes(userId));
    for (let at = -1; at < plannedDays; at++) {
      const start = new Date(now);
      // `start` is a copy, so `now` stays untouched. A day past the end of the month rolls over
      // into the next one.
      start.setUTCDate(start.getUTCDate() + at);
      start.setUTCHours(6, 0, 0, 0);
      // Sunday is 0 and Saturday is 6, so the remainder is 0 for both. Somebody without a site
      // gets no entries at all, the occasions included.
      if (start.getUTCDay() % 6 === 0 || sites.length === 0) continue;
      const end = new Date(start.getTime() + 8 * hour);
      const site = random.pick(sites);
      const [description, latitude, longitude] = site.address ?? ['', 0, 0];
      make.makeAssignation({
        poolId,
        userId,
        resourceId: poolMemberId(poolId, userId),
        activityId: `work-${site.id}`,
        activityName: site.title,
        emoji: site.emoji,
        color: palette[rooms.indexOf(site) % palette.length],
        timespan: { start, end },
        roomId: site.id,
        geolocation: { coords: { latitude, longitude }, address: { description } },
        updatedAt: now,
      });
      const occasion = occasions[start.getUTCDay()];
      if (!occasion) continue;
      const { id: activityId, ...activity } = occasion;
      make.makeAssignation({
        poolId,
        userId,
        resourceId: poolMemberId(poolId, userId),
        activityId,
        ...activity,
        timespan: { start: end, end: new Date(end.getTime() + hour) },
        updatedAt: now,
      });
    }
  }
}
