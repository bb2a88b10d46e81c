export {
  formatAnswer,
  isOtherCompanyIndustry,
  OTHER_COMPANY_INDUSTRY_IDENTIFIER,
  OTHER_USER_JOB_IDENTIFIER,
  poolCompanyIndustries,
  poolCompanySizes,
} from './answers/choices';
export { AskPoolCompanyIndustryForm, AskPoolCompanySizeForm, AskUserJobForm, OwnWords } from './answers/forms';
export { SingleChoice } from './answers/SingleChoice';
export { CreatePoolButton } from './creation/CreatePoolButton';
export { CreatePoolFlowSlidePanel } from './creation/CreatePoolFlowSlidePanel';
export { creationLoadingAnimation } from './creation/creationLoadingAnimation';
export { WorkspaceNameInput } from './name/WorkspaceNameInput';
