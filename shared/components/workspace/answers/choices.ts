export { userJobs } from 'shared/core/domain/user';

export const poolCompanyIndustries = ['publicWorks', 'construction'] as const;
export const poolCompanySizes = ['<5', '5-20', '>20'] as const;

/** Asks for the person's own words. */
export const OTHER_USER_JOB_IDENTIFIER = 'other';
export const OTHER_COMPANY_INDUSTRY_IDENTIFIER = 'other';

const OWN_WORDS = 'other:';

/** The back end marks own words so. The app sends them as they are. */
export const isOtherCompanyIndustry = (industry: string): boolean => industry.startsWith(OWN_WORDS);

/** How an answer that was stored is shown: own words as they are, a listed one by its text. */
export const formatAnswer = (answer: string, translate: (answer: string) => string): string =>
  answer.startsWith(OWN_WORDS) ? answer.slice(OWN_WORDS.length) : translate(answer);
