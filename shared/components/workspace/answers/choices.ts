export { userJobs } from 'shared/core/domain/user';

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

/** Asks for the person's own words, whatever the question. */
export const OTHER_ANSWER = 'other';
export { OTHER_ANSWER as OTHER_COMPANY_INDUSTRY_IDENTIFIER, OTHER_ANSWER as OTHER_USER_JOB_IDENTIFIER };

const OWN_WORDS = 'other:';

/** The back end marks own words so. The app sends them as they are. */
const isInOwnWords = (answer: string): boolean => answer.startsWith(OWN_WORDS);

export { isInOwnWords as isOtherAcquisitionSource, isInOwnWords as isOtherCompanyIndustry };

/** How an answer that was stored is shown: own words as they are, a listed one by its text. */
export const formatAnswer = (answer: string, translate: (answer: string) => string): string =>
  isInOwnWords(answer) ? answer.slice(OWN_WORDS.length) : translate(answer);
