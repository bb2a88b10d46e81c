/*
 * Gathers the choices for the questions about people and companies, and gives 'other' and
 * isInOwnWords the names that each question's callers use.
 */
import { isInOwnWords } from 'shared/core/domain/answers';

export {
  formatAnswer,
  poolAcquisitionSources,
  poolCompanyIndustries,
  poolCompanySizes,
  userJobs,
} from 'shared/core/domain/answers';

/** Asks for the person's own words, whatever the question. */
export const OTHER_ANSWER = 'other';
export {
  isInOwnWords as isOtherAcquisitionSource,
  isInOwnWords as isOtherCompanyIndustry,
  OTHER_ANSWER as OTHER_COMPANY_INDUSTRY_IDENTIFIER,
  OTHER_ANSWER as OTHER_USER_JOB_IDENTIFIER,
};
