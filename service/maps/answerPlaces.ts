/*
 * Answers questions about places in the format of a geocoding web service, in one of two ways that
 * callers can exchange. One has the map thread search and name places and puts its findings into
 * that format. The other passes the question on to an outside service and hands back its answer.
 * In both, finding nothing is an ordinary answer with its own status, while a failure of the
 * outside service becomes a Refusal.
 */
import type { RawGeocodingResult, RawPlaceAnswers } from 'shared/core/backend/raw/places';
import { Refusal } from '../http/refusal';
import { readLanguage } from '../language';
import { type NamedPlace, readPlaceId, simplify } from './places';
import type { MapThread } from './thread';

export type PlacePath = keyof RawPlaceAnswers;
export type Question = Readonly<Record<string, string>>;
/** Answers whoever asks: nobody may take up all of its time. */
export type PlaceService = <Path extends PlacePath>(
  path: Path,
  question: Question,
  who: string,
) => Promise<RawPlaceAnswers[Path]>;

const mostSuggestions = 5;
/**
 * Longer input is cut, not refused, which bounds the work of a single search.
 */
const longestText = 200;

/**
 * Finds the first place where the typed text occurs, so that it can be highlighted. The offset is
 * counted in the simplified description, so it fits the original only as long as simplify keeps
 * the number of characters.
 */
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
  // A missing or unreadable number becomes NaN, and comparisons with NaN are false, so "48.85"
  // alone gives undefined just as a latitude of 91 does.
  const [latitude = Number.NaN, longitude = Number.NaN] = text.split(',').map(Number);
  return Math.abs(latitude) <= 90 && Math.abs(longitude) <= 180 ? { latitude, longitude } : undefined;
}

/** Towns of the whole world, and the few streets that this machine knows. */
export function createOwnPlaceService(thread: MapThread): PlaceService {
  const find = (text: string, { language }: Question, most: number, who: string) =>
    thread.ask('findPlaces', { text, language: readLanguage(language), most }, who);

  // An address wins over coordinates when both are given, and only its best match is asked for.
  // Coordinates that cannot be read give an empty list without troubling the thread.
  async function geocode(question: Question, who: string): Promise<readonly NamedPlace[]> {
    if (question.address) return find(question.address.slice(0, longestText), question, 1, who);
    const place = readCoordinates(question.latlng ?? '');
    const language = readLanguage(question.language);
    const named = place && (await thread.ask('namePlace', { place, language }, who));
    return named ? [named] : [];
  }

  // The mapped type ties each path to its own form of answer, so a new path does not compile until
  // it has an answer here.
  const answers: { [Path in PlacePath]: (question: Question, who: string) => Promise<RawPlaceAnswers[Path]> } = {
    async 'place/autocomplete/json'(question, who) {
      // Cut once, so the search and the highlighting work on the same text.
      const input = (question.input ?? '').slice(0, longestText);
      const found = await find(input, question, mostSuggestions, who);
      const predictions = found.map(({ id, description }) => ({
        description,
        place_id: id,
        matched_substrings: findMatch(description, input),
      }));
      return { status: predictions.length > 0 ? 'OK' : 'ZERO_RESULTS', predictions };
    },
    // Needs neither the thread nor the caller, since readPlaceId turns the id into a place
    // directly.
    async 'place/details/json'({ place_id: id = '' }) {
      const place = readPlaceId(id);
      if (!place) return { status: 'NOT_FOUND' };
      return { status: 'OK', result: { geometry: { location: { lat: place.latitude, lng: place.longitude } } } };
    },
    async 'geocode/json'(question, who) {
      const results = (await geocode(question, who)).map(toResult);
      return { status: results.length > 0 ? 'OK' : 'ZERO_RESULTS', results };
    },
  };
  return (path, question, who) => answers[path](question, who);
}

const longestWaitMs = 10_000;
/** Of the answers that came, those that say something of the place. A refusal comes as an answer too. */
const answered = ['OK', 'ZERO_RESULTS', 'NOT_FOUND'];

/**
 * Does not reject: whatever goes wrong is turned into a status, which the caller then sorts out in
 * one spot.
 */
async function fetchAnswer(url: URL): Promise<{ status?: string }> {
  try {
    // The signal also covers reading the body, so a service that starts to answer and then stalls
    // is given up after ten seconds too.
    const answer = await fetch(url, { signal: AbortSignal.timeout(longestWaitMs) });
    // The inner await keeps a body that is not valid JSON within this try. An answer of 503
    // becomes the status "503".
    return answer.ok ? await answer.json() : { status: String(answer.status) };
  } catch (error) {
    return { status: error instanceof Error ? error.name : 'silence' };
  }
}

/** A real one, whose key stays here: the app only ever asks its own back end. */
export const createOutsidePlaceService = (address: string): PlaceService =>
  async function ask<Path extends PlacePath>(path: Path, question: Question) {
    const url = new URL(address);
    // A slash at the end of the configured path is dropped first, so /api and /api/ both lead to
    // /api/geocode/json.
    url.pathname = `${url.pathname.replace(/\/$/, '')}/${path}`;
    // Parameters that the configured address already has, such as its key, stay as they are; the
    // question only adds to them.
    for (const [name, value] of Object.entries(question)) {
      if (!url.searchParams.has(name)) url.searchParams.set(name, value);
    }
    const answer = await fetchAnswer(url);
    if (answered.includes(answer.status ?? '')) return answer as RawPlaceAnswers[Path];
    // Here the service failed or turned the question down. The caller gets a 502 with the status,
    // but not the URL, which holds the key.
    console.warn('The service for places refuses', answer.status);
    throw new Refusal(502, 'PlaceServiceFailed', `The service for places answers ${answer.status}`);
  };
