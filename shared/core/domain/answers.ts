/** What newcomers choose from when they are asked about themselves and their company. */
export const userJobs = ['headOfCompany', 'workSupervisor', 'siteSupervisor'] as const;
export const poolCompanyIndustries = ['publicWorks', 'construction'] as const;
export const poolCompanySizes = ['<5', '5-20', '>20'] as const;
export const poolAcquisitionSources = [
  'wordOfMouth',
  'linkedin',
  'facebook',
  'instagram',
  'youtube',
  'google',
  'newspapers',
  'tiktok',
] as const;

const OWN_WORDS = 'other:';

export type OwnWords = `${typeof OWN_WORDS}${string}`;

export const isInOwnWords = (answer: string): answer is OwnWords => answer.startsWith(OWN_WORDS);

/** The app sends own words as they were typed. The back end stores them marked, so that nobody translates them. */
export const markOwnWords = (listed: readonly string[], answer: string): string =>
  listed.includes(answer) ? answer : OWN_WORDS + answer;

/** How a stored answer is shown: own words as they are, a listed one by its text. */
export const formatAnswer = (answer: string, translate: (answer: string) => string): string =>
  isInOwnWords(answer) ? answer.slice(OWN_WORDS.length) : translate(answer);
