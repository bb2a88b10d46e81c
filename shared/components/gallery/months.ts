import dayjs from 'dayjs';

type Dated = { readonly createdAt: Date };

export type MonthSection<Item> = {
  /** Year and month as a text that sorts by time, with January as "00". */
  readonly id: string;
  readonly title: string;
  readonly data: readonly Item[];
};

export type MonthSelectionState = 'none' | 'some' | 'all';

/** Of the device's own time. */
const getMonthKey = ({ createdAt }: Dated) =>
  `${createdAt.getFullYear()}-${String(createdAt.getMonth()).padStart(2, '0')}`;

/** By month, each newest first. What came at the same time keeps its order. */
export function sortMediaByMonth<Media extends Dated>(medias: readonly Media[]): Map<string, Media[]> {
  const months = new Map<string, Media[]>();
  for (const media of medias) {
    const key = getMonthKey(media);
    const month = months.get(key);
    if (month) month.push(media);
    else months.set(key, [media]);
  }
  for (const month of months.values()) {
    month.sort((one, other) => other.createdAt.getTime() - one.createdAt.getTime());
  }
  return months;
}

function writeMonth({ createdAt }: Dated): string {
  const title = dayjs(createdAt).format('MMMM YYYY');
  return title.charAt(0).toUpperCase() + title.slice(1).toLowerCase();
}

/** The newest month first. */
export const getMediaMonths = <Media extends Dated>(medias: readonly Media[]): MonthSection<Media>[] =>
  [...sortMediaByMonth(medias)]
    .sort(([one], [other]) => (one < other ? 1 : -1))
    .map(([id, data]) => ({ id, title: data[0] ? writeMonth(data[0]) : '', data }));

/** How much of a month is selected. */
export function getMonthSelectionState(
  messageIds: readonly string[],
  selection: Readonly<Record<string, true>>,
): MonthSelectionState {
  const count = messageIds.filter((id) => id in selection).length;
  if (count === 0) return 'none';
  return count === messageIds.length ? 'all' : 'some';
}
