/*
 * Writes numbers and amounts in the manner of one locale and reads typed numbers back. The methods
 * share the locale field, so setLocale changes what an instance writes and reads from then on. The
 * instance exported at the end is shared by its importers, who all see such a change.
 */
import { DEFAULT_FORMATTING_LOCALE, toAcceptedLocale, toFormattingLocale } from './formattingLocale';

const NARROW_NO_BREAK_SPACE = '\u202f';

export class NumberFormatter {
  private locale?: string;

  constructor(locale?: string) {
    this.setLocale(locale);
  }

  static fromLanguageCode(language: string): NumberFormatter {
    return new NumberFormatter(toFormattingLocale(language));
  }

  setLocale(locale?: string): void {
    this.locale = toAcceptedLocale(locale);
  }

  formatCurrency(value: number, currency?: string): string {
    try {
      // Intl throws for a missing or malformed currency code; the same amount is then written as
      // euros, without conversion.
      return this.writeCurrency(value, currency);
    } catch {
      return this.writeCurrency(value, 'EUR');
    }
  }

  formatNumber(value: number, unit?: string): string {
    const number = new Intl.NumberFormat(this.locale).format(value);
    return unit ? `${number}${NARROW_NO_BREAK_SPACE}${unit}` : number;
  }

  getCurrencySymbolFromCode(currency: string): string {
    try {
      // In a German locale "1,00 €" leaves "€" once digits, blanks and separators are gone.
      return this.writeCurrency(1, currency).replace(/[\d\s.,]/g, '');
    } catch {
      return '€';
    }
  }

  parseLocaleNumber(text: string): number {
    // A formatted sample reveals the locale's separators. In German "1.234,5" loses its point,
    // then the comma becomes one: 1234.5. Text that is no number gives 0.
    const parts = new Intl.NumberFormat(this.locale).formatToParts(1111.1);
    const separator = (type: 'group' | 'decimal') => parts.find((part) => part.type === type)?.value;
    const group = separator('group');
    const ungrouped = group ? text.replaceAll(group, '') : text;
    return Number(ungrouped.replaceAll(separator('decimal') ?? '.', '.')) || 0;
  }

  private writeCurrency(value: number, currency?: string): string {
    return new Intl.NumberFormat(this.locale, { style: 'currency', currency }).format(value);
  }
}

export const numberFormatter = new NumberFormatter(DEFAULT_FORMATTING_LOCALE);
