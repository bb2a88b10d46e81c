import type { RawPlaceAnswers } from '../backend/raw/places';
import { secondaryHttpClient } from '../backend/secondaryHttpClient';
import { getAppEngineApiBaseUrl, getGoogleGeocodeApiKey } from '../runtime/environment';

/** People who look for a place wait in front of an empty map or list. */
const TIMEOUT_MS = 8000;
/** These come as answers too, and would read as if there were no such place. */
const REFUSALS = ['OVER_DAILY_LIMIT', 'OVER_QUERY_LIMIT', 'REQUEST_DENIED', 'INVALID_REQUEST', 'UNKNOWN_ERROR'];

/** The back end asks the service for places, so that the phone talks to nobody else. */
export async function askMapsProxy<Path extends keyof RawPlaceAnswers>(
  path: Path,
  question: Readonly<Record<string, string>>,
): Promise<RawPlaceAnswers[Path]> {
  const query = new URLSearchParams({ ...question, key: getGoogleGeocodeApiKey() });
  const response = await secondaryHttpClient.request({
    url: `${getAppEngineApiBaseUrl()}/maps-proxy/${path}?${query.toString()}`,
    timeoutMs: TIMEOUT_MS,
  });
  if (!response.ok) throw new Error(`The search for places answers ${response.status}`);
  const answer = await response.json();
  if (REFUSALS.includes(answer.status)) throw new Error(`The search for places refuses: ${answer.status}`);
  return answer;
}
