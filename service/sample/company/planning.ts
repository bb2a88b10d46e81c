import { colors } from '../../makers';
import type { RoomScript } from './rooms';
import { hour, type Setting } from './setting';
import { staff, staffIds } from './staff';

const plannedDays = 12;
const palette = Object.values(colors);

/** Who works where from yesterday on, weekends left free. */
export function fillPlanning(poolId: string, rooms: readonly RoomScript[], { make, random, now }: Setting) {
  make.makeResource({ id: 'tower-crane', poolId, type: 'named', name: 'Tower crane', icon: 'tools' });
  make.makeResource({ id: 'van-3', poolId, type: 'named', name: 'Van 3', icon: 'truck' });
  const colleagues = staffIds.filter((id) => staff[id].role !== 'external');
  for (const userId of colleagues) {
    const { firstName, lastName } = staff[userId];
    const resource = make.makeResource({
      id: `planned-${userId}`,
      poolId,
      type: 'user',
      userId,
      name: `${firstName} ${lastName}`,
    });
    const sites = rooms.filter(({ address, members }) => address && members.includes(userId));
    for (let at = -1; at < plannedDays; at++) {
      const start = new Date(now);
      start.setUTCDate(start.getUTCDate() + at);
      start.setUTCHours(6, 0, 0, 0);
      if (start.getUTCDay() % 6 === 0 || sites.length === 0) continue;
      const site = random.pick(sites);
      const [description, latitude, longitude] = site.address ?? ['', 0, 0];
      make.makeAssignation({
        poolId,
        userId,
        resourceId: resource.id,
        activityId: `work-${site.id}`,
        activityName: site.title,
        emoji: site.emoji,
        color: palette[rooms.indexOf(site) % palette.length],
        timespan: { start, end: new Date(start.getTime() + 8 * hour) },
        roomId: site.id,
        geolocation: { coords: { latitude, longitude }, address: { description } },
        updatedAt: now,
      });
    }
  }
}
