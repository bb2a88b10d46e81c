import dayjs from 'dayjs';
import { getDateLocale } from './dateLocale';
import { DEFAULT_FORMATTING_LOCALE, toAcceptedLocale } from './formattingLocale';

const DAY_MS = 24 * 60 * 60 * 1000;

type RelativeDays = { today: string; yesterday: string; ago(days: number): string };

/** The phone's runtime has no relative time formatting of its own. */
const relativeDays: Record<string, RelativeDays> = {
  en: { today: 'today', yesterday: 'yesterday', ago: (days) => `${days} days ago` },
  fr: { today: 'aujourd’hui', yesterday: 'hier', ago: (days) => `il y a ${days} jours` },
  it: { today: 'oggi', yesterday: 'ieri', ago: (days) => `${days} giorni fa` },
  de: { today: 'heute', yesterday: 'gestern', ago: (days) => `vor ${days} Tagen` },
  es: { today: 'hoy', yesterday: 'ayer', ago: (days) => `hace ${days} días` },
};

/** Writes dates in the client's language. Labels begin as the language writes them: screens capitalise. */
export class DateFormatter {
  private locale?: string;

  constructor(locale?: string) {
    this.setLocale(locale);
  }

  setLocale(locale?: string): void {
    this.locale = toAcceptedLocale(locale);
  }

  /** Day and time in full: "Friday, 1 January 2027 08:30". */
  format(date: Date): string {
    return this.inLocale(date).format('LLLL');
  }

  /** "08:30" today, "yesterday, 08:30", the weekday within a week, then the date. */
  getRelativeLabel(date: Date, now: Date): string {
    const day = this.inLocale(date);
    const daysAgo = dayjs(now).startOf('day').diff(day.startOf('day'), 'day', true);
    const roundedDaysAgo = Math.round(daysAgo);
    if (roundedDaysAgo === 0) return day.format('LT');
    if (roundedDaysAgo === 1) return `${this.words().yesterday}, ${day.format('LT')}`;
    if (roundedDaysAgo > 1 && roundedDaysAgo < 7) return day.format('dddd, LT');
    // Languages differ in how they write a day without its year: "2. Januar", "2 de enero", "January 2".
    return day.year() === now.getFullYear()
      ? this.formatAbsolute(date, { day: 'numeric', month: 'long' })
      : day.format('LL');
  }

  formatDateShort(date: Date): string {
    return this.inLocale(date).format('L');
  }

  formatTimeShort(date: Date): string {
    return this.inLocale(date).format('LT');
  }

  /** `offset` counts days from today, negative before it. */
  formatRelativeDelta(offset: number, _unit: 'days'): string {
    const words = this.words();
    if (offset === 0) return words.today;
    if (offset === -1) return words.yesterday;
    return offset < 0 ? words.ago(-offset) : this.inLocale(new Date(Date.now() + offset * DAY_MS)).fromNow();
  }

  formatAbsolute(date: Date, options: Intl.DateTimeFormatOptions): string {
    return new Intl.DateTimeFormat(this.locale, options).format(date);
  }

  private inLocale(date: Date) {
    return dayjs(date).locale(getDateLocale(this.locale));
  }

  private words(): RelativeDays {
    const language = getDateLocale(this.locale).slice(0, 2);
    return relativeDays[language] ?? (relativeDays.en as RelativeDays);
  }
}

export const dateFormatter = new DateFormatter(DEFAULT_FORMATTING_LOCALE);
