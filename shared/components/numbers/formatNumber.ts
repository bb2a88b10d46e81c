import { numberFormatter } from 'shared/core/localisation/numberFormatter';

/** The symbol is a unit, or the code of a currency. */
export function formatNumber(value: number | null | undefined, symbol?: string, isCurrency = false): string {
  if (typeof value !== 'number' || Number.isNaN(value)) return '';
  return isCurrency && symbol
    ? numberFormatter.formatCurrency(value, symbol)
    : numberFormatter.formatNumber(value, symbol);
}

const LONGEST_NUMBER = 15;

/** What somebody types, as a decimal number. Their first comma or point begins the decimals. */
export function reformatNumber(text: string): string {
  const typed = text
    .slice(0, LONGEST_NUMBER)
    .replace(',', '.')
    .replace(/[^\d.-]|(?!^)-/g, '');
  const [whole = '', ...decimals] = typed.split('.');
  return decimals.length > 0 ? `${whole}.${decimals.join('')}` : whole;
}

/** As somebody types it. Without "1e-7": what is typed behind it would make another number of it. */
export function writePlainly(amount: number | null | undefined): string {
  const [digits = '', exponent] = String(amount ?? '').split('e-');
  if (!amount || !exponent) return digits;
  const [, decimals = ''] = digits.split('.');
  return amount.toFixed(Number(exponent) + decimals.length);
}
