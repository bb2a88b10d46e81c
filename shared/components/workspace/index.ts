export {
  formatAnswer,
  isOtherAcquisitionSource,
  isOtherCompanyIndustry,
  OTHER_ANSWER,
  OTHER_COMPANY_INDUSTRY_IDENTIFIER,
  OTHER_USER_JOB_IDENTIFIER,
  poolAcquisitionSources,
  poolCompanyIndustries,
  poolCompanySizes,
} from './answers/choices';
export {
  AskPoolAcquisitionSourceForm,
  AskPoolCompanyIndustryForm,
  AskPoolCompanySizeForm,
  AskUserJobForm,
} from './answers/forms';
export { CreatePoolButton } from './creation/CreatePoolButton';
export { CreatePoolFlowSlidePanel } from './creation/CreatePoolFlowSlidePanel';
export { creationLoadingAnimation } from './creation/creationLoadingAnimation';
export { useAskWorkspaceNameAgain } from './name/useIsWorkspaceNameTaken';
export { WorkspaceNameInput } from './name/WorkspaceNameInput';
