import type { RawGeocodingResult, RawPlaceAnswers } from 'shared/core/backend/raw/places';
import { Refusal } from '../http/refusal';
import { readLanguage } from '../language';
import { type NamedPlace, readPlaceId, simplify } from './places';
import type { MapThread } from './thread';

export type PlacePath = keyof RawPlaceAnswers;
export type Question = Readonly<Record<string, string>>;
export type PlaceService = <Path extends PlacePath>(path: Path, question: Question) => Promise<RawPlaceAnswers[Path]>;

const mostSuggestions = 5;
const longestText = 200;

function findMatch(description: string, text: string) {
  const wanted = simplify(text).trim();
  const offset = simplify(description).indexOf(wanted);
  return offset < 0 ? [] : [{ offset, length: wanted.length }];
}

const toResult = ({ id, name, description, latitude, longitude }: NamedPlace): RawGeocodingResult => ({
  address_components: [{ long_name: name }],
  formatted_address: description,
  place_id: id,
  geometry: { location: { lat: latitude, lng: longitude } },
});

/** "48.85,2.35" */
function readCoordinates(text: string) {
  const [latitude = Number.NaN, longitude = Number.NaN] = text.split(',').map(Number);
  return Math.abs(latitude) <= 90 && Math.abs(longitude) <= 180 ? { latitude, longitude } : undefined;
}

/** Towns of the whole world, and the few streets that this machine knows. */
export function createOwnPlaceService(thread: MapThread): PlaceService {
  const find = (text: string, { language }: Question, most: number) =>
    thread.ask('findPlaces', { text: text.slice(0, longestText), language: readLanguage(language), most });

  async function geocode(question: Question): Promise<readonly NamedPlace[]> {
    if (question.address) return find(question.address, question, 1);
    const place = readCoordinates(question.latlng ?? '');
    const named = place && (await thread.ask('namePlace', { place, language: readLanguage(question.language) }));
    return named ? [named] : [];
  }

  const answers: { [Path in PlacePath]: (question: Question) => Promise<RawPlaceAnswers[Path]> } = {
    async 'place/autocomplete/json'(question) {
      const { input = '' } = question;
      const found = await find(input, question, mostSuggestions);
      const predictions = found.map(({ id, description }) => ({
        description,
        place_id: id,
        matched_substrings: findMatch(description, input),
      }));
      return { status: predictions.length > 0 ? 'OK' : 'ZERO_RESULTS', predictions };
    },
    async 'place/details/json'({ place_id: id = '' }) {
      const place = readPlaceId(id);
      if (!place) return { status: 'NOT_FOUND' };
      return { status: 'OK', result: { geometry: { location: { lat: place.latitude, lng: place.longitude } } } };
    },
    async 'geocode/json'(question) {
      const results = (await geocode(question)).map(toResult);
      return { status: results.length > 0 ? 'OK' : 'ZERO_RESULTS', results };
    },
  };
  return (path, question) => answers[path](question);
}

const longestWaitMs = 10_000;

/** A real one, whose key stays here: the app only ever asks its own back end. */
export const createOutsidePlaceService = (address: string): PlaceService =>
  async function ask(path, question) {
    const url = new URL(address);
    url.pathname = `${url.pathname.replace(/\/$/, '')}/${path}`;
    for (const [name, value] of Object.entries(question)) {
      if (!url.searchParams.has(name)) url.searchParams.set(name, value);
    }
    const answer = await fetch(url, { signal: AbortSignal.timeout(longestWaitMs) });
    if (!answer.ok) throw new Refusal(502, 'PlaceServiceFailed', `The service for places answers ${answer.status}`);
    return answer.json();
  };
