/**
 * What `device.ts` is to the phone app, for a web app of its own (see `isNative`). The phone app doesn't use this where a
 * browser draws it.
 */
export { getCurrentVersion, getDeviceTimeZone, uuid } from './device';

const { userAgent } = navigator;
const browserName = /MSIE |Trident\//.test(userAgent) ? 'ie' : 'other';
const operatingSystem = userAgent.match(/Android|iPhone|iPad|iPod/)?.[0];

export const isIE = () => browserName === 'ie';
export const isWebAndroid = () => operatingSystem === 'Android';
export const isWebiOS = () => operatingSystem !== undefined && !isWebAndroid();
export const isWebMobile = () => isWebAndroid() || isWebiOS();

/** Of the language's region. Without one, the country where most users with that language are. */
export function getDeviceCountry(): string {
  const { language, region } = new Intl.Locale(navigator.language);
  return region ?? { en: 'US', it: 'IT' }[language] ?? 'FR';
}

export const getCarrierCountry = async () => getDeviceCountry();

export const isAppVisible = () => !document.hidden;

export function setDocumentTitle(title: string): void {
  document.title = title;
}

export const stopPropagation = (event: Pick<Event, 'stopPropagation'>) => event.stopPropagation();

/** The key that shortcuts go with. */
export function isOSKeyModifierPressed({ metaKey, ctrlKey }: Pick<MouseEvent, 'metaKey' | 'ctrlKey'>): boolean {
  const system = ['Windows', 'Linux', 'Mac'].find((name) => navigator.appVersion.includes(name));
  return system === 'Mac' ? metaKey : ctrlKey;
}

export const dashEmpty = (text?: string | null) => text || '-';

/** "not-found" becomes "NotFound". */
export const formatError = (code: string) =>
  code
    .split('-')
    .map((word) => word.charAt(0).toUpperCase() + word.slice(1))
    .join('');

type DashedBorder = {
  borderRadius?: number;
  strokeColor?: string;
  strokeWidth?: number;
  /** The lengths of dashes and gaps in turn. */
  dashArray?: readonly number[];
  dashOffset?: number;
  lineCap?: 'butt' | 'round' | 'square';
};

/** A border whose dashes are as long as one wants, which style sheets don't offer. */
export function generateDashedBorder({
  borderRadius = 0,
  strokeColor = '#000000',
  strokeWidth = 4,
  dashArray = [8],
  dashOffset = 0,
  lineCap = 'square',
}: DashedBorder = {}) {
  const corners = borderRadius === 0 ? '' : ` rx='${borderRadius}' ry='${borderRadius}'`;
  const stroke = [
    `stroke='${encodeURIComponent(strokeColor)}'`,
    `stroke-width='${strokeWidth}'`,
    `stroke-dasharray='${dashArray.join('%2c ')}'`,
    `stroke-dashoffset='${dashOffset}'`,
    `stroke-linecap='${lineCap}'`,
  ].join(' ');
  const rectangle = `%3crect width='100%25' height='100%25' fill='none'${corners} ${stroke}/%3e`;
  const image = `%3csvg width='100%25' height='100%25' xmlns='http://www.w3.org/2000/svg'%3e${rectangle}%3c/svg%3e`;
  return { backgroundImage: `url("data:image/svg+xml,${image}")` };
}
