/*
 * Holds the answers of the creation flow in one context, so they outlast the single steps and are
 * still there when a failed creation leads back to the first. The steps write through the setters,
 * and the flow reads the values and the flags that say whether a step may be left. The name's flag
 * alone is state, since the name field works it out and reports it; the others are computed at
 * each render.
 */
import { type PropsWithChildren, useState } from 'react';
import { createMeshContext, useMeshContextSetup } from 'shared/uiKit/hooks';
import { OTHER_COMPANY_INDUSTRY_IDENTIFIER, OTHER_USER_JOB_IDENTIFIER } from '../answers/choices';

/** What has been answered so far. Each step reads and writes its own part. */
function useAnswers() {
  const [poolName, setPoolName] = useState('');
  // True until the field reports a usable name, so an untouched step can't be left.
  const [isSubmitPoolNameDisabled, setIsSubmitPoolNameDisabled] = useState(true);
  const [userJob, setUserJob] = useState('');
  const [otherUserJob, setOtherUserJob] = useState('');
  const [companyIndustry, setCompanyIndustry] = useState('');
  const [otherCompanyIndustry, setOtherCompanyIndustry] = useState('');
  const [companySize, setCompanySize] = useState<string>();
  const [creationReason, setCreationReason] = useState('');
  // 'other' without own words keeps the job step shut; 'other' with 'Cook' opens it.
  return {
    poolName,
    setPoolName,
    isSubmitPoolNameDisabled,
    setIsSubmitPoolNameDisabled,
    userJob,
    setUserJob,
    otherUserJob,
    setOtherUserJob,
    isSubmitUserJobDisabled: !userJob || (userJob === OTHER_USER_JOB_IDENTIFIER && !otherUserJob),
    companyIndustry,
    setCompanyIndustry,
    otherCompanyIndustry,
    setOtherCompanyIndustry,
    isSubmitCompanyIndustryDisabled:
      !companyIndustry || (companyIndustry === OTHER_COMPANY_INDUSTRY_IDENTIFIER && !otherCompanyIndustry),
    companySize,
    setCompanySize,
    isSubmitCompanySizeDisabled: !companySize,
    creationReason,
    setCreationReason,
    isSubmitCreationReasonDisabled: !creationReason,
  };
}

export const CreatePoolFlowContext = createMeshContext<ReturnType<typeof useAnswers>>();

export const CreatePoolFlowContextProvider = ({ children }: PropsWithChildren) => (
  <CreatePoolFlowContext value={useMeshContextSetup(useAnswers())}>{children}</CreatePoolFlowContext>
);
