import type { Language } from '../language';
import { addresses } from './addresses';
import { kilometresBetween, type Place, toWorld } from './geometry';
import type { Gazetteer, Town } from './towns';

export type NamedPlace = Place & { id: string; name: string; description: string };

/** "Saint-Étienne" is found by "saint etienne". As long as the text itself, so that matches keep their place. */
export const simplify = (text: string) =>
  Array.from(text.normalize('NFC'), (letter) =>
    letter.length > 1 ? '  ' : (letter.normalize('NFD')[0] ?? ' ').toLowerCase().replace(/[^\p{L}\p{N}]/u, ' '),
  ).join('');
const toWords = (text: string) => simplify(text).trim().replace(/ +/g, ' ');

const countryNames = new Map<Language, Intl.DisplayNames>();
function nameCountry(code: string, language: Language): string {
  const names = countryNames.get(language) ?? new Intl.DisplayNames([language], { type: 'region' });
  countryNames.set(language, names);
  return names.of(code) ?? code;
}

function toNamedPlace(town: Town, language: Language): NamedPlace {
  const { name, country, latitude, longitude } = town;
  const description = `${name}, ${nameCountry(country, language)}`;
  return { id: `town-${latitude},${longitude}`, name, description, latitude, longitude };
}

/** By language: every town of the world may have to be compared. */
const countryWords = new Map<string, string>();
function wordsOfCountry(code: string, language: Language): string {
  const key = `${language} ${code}`;
  const words = countryWords.get(key) ?? toWords(nameCountry(code, language));
  countryWords.set(key, words);
  return words;
}

const addressPlaces = addresses.map(({ id, street, description, latitude, longitude }) => ({
  words: toWords(description),
  place: { id, name: street, description, latitude, longitude },
}));

/** Ids hold the coordinates: nothing is looked up. */
export function readPlaceId(id: string): Place | undefined {
  const [, latitude, longitude] = /^(?:town|address)-(-?[\d.]+),(-?[\d.]+)$/.exec(id) ?? [];
  return latitude && longitude ? { latitude: Number(latitude), longitude: Number(longitude) } : undefined;
}

/** Whoever stands so near to a known address is there. */
const stonesThrow = 0.05;
const farthestTown = 30;
/** Around the earth. */
const kilometresAround = 40_075;

/** Finds places by their names, and names for places. */
export function createPlaces({ towns, around }: Gazetteer) {
  const names = towns.map(({ name }) => toWords(name));

  return {
    /** The likeliest first. */
    find(text: string, language: Language, most: number): NamedPlace[] {
      const wanted = toWords(text);
      if (!wanted) return [];
      const known = addressPlaces.filter(({ words }) => words.includes(wanted));
      // Who types a street's beginning means that street, who types a town's name means the town.
      const isStreet = ({ words }: { words: string }) =>
        words.replace(/^\d+ /, '').startsWith(wanted) || words.startsWith(wanted);
      const found = known.filter(isStreet).map(({ place }) => place);
      // "Lille, France" names a town and its country. Larger towns stand first in the list.
      const [name = '', country] = text.split(',').map(toWords);
      for (let at = 0; name && at < towns.length && found.length < most; at++) {
        const town = towns[at];
        if (!town || !names[at]?.startsWith(name)) continue;
        if (country && !wordsOfCountry(town.country, language).startsWith(country)) continue;
        const place = toNamedPlace(town, language);
        // Nobody could tell the smaller one from it.
        if (found.every(({ description }) => description !== place.description)) found.push(place);
      }
      found.push(...known.filter((address) => !isStreet(address)).map(({ place }) => place));
      return found.slice(0, most);
    },

    /** A known address, else the town that a place belongs to. Out at sea there's none. */
    name(place: Place, language: Language): NamedPlace | undefined {
      const address = addressPlaces.find((each) => kilometresBetween(each.place, place) < stonesThrow);
      if (address) return address.place;
      const circle = kilometresAround * Math.max(0.05, Math.cos((place.latitude * Math.PI) / 180));
      // A large town reaches further than the village beside it.
      const distance = (town: Town) => kilometresBetween(town, place) / Math.sqrt(town.population / 4500 / Math.PI + 1);
      const [nearest] = around(toWorld(place), farthestTown / circle).sort(
        (one, other) => distance(one) - distance(other),
      );
      return nearest && kilometresBetween(nearest, place) <= farthestTown ? toNamedPlace(nearest, language) : undefined;
    },
  };
}
