/*
 * Drives the creation of a workspace as a small state machine: one step identifier in state and,
 * for it, the parts the panel draws. The answers come from the flow's context, whose provider must
 * be above the caller. Presses lead from the name through four questions to the loading step, and
 * the last of them dispatches the request. From there the loader's status moves the flow: on to
 * the invitations after success, back to the name after failure.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector } from 'react-redux';
import { InviteCollaboratorsStep } from 'shared/components/invitations';
import { clearLoader, LoaderStatus, selectLoader } from 'shared/core/modules/loader';
import { CREATE_POOL_FROM_POOL_LOADER_ID, PoolActions } from 'shared/core/modules/pool';
import { dismissNativeKeyboard, useMeshContext, useUpdate, useVoidOnPress } from 'shared/uiKit/hooks';
import { OTHER_COMPANY_INDUSTRY_IDENTIFIER, OTHER_USER_JOB_IDENTIFIER } from '../answers/choices';
import { CreatePoolFlowContext } from './CreatePoolFlowContext';
import {
  CompanyIndustryStep,
  CompanySizeStep,
  CreationLoadingStep,
  CreationReasonStep,
  TeamNameStep,
  UserJobStep,
} from './steps';

type StepId =
  | 'team-name'
  | 'user-job'
  | 'company-industry'
  | 'company-size'
  | 'creation-reason'
  | 'creation-loading'
  | 'invite-collaborators';

export type StepElements = {
  readonly title?: string;
  /** How many questions there are, and which one this is. */
  readonly stepper?: { readonly steps: number; readonly selected: number };
  readonly content: ReactNode;
  readonly button?: { readonly text: string; readonly disabled: boolean; readonly onPress: () => void };
  /** There is no way back out of it. */
  readonly shouldPreventClose?: boolean;
};

/**
 * Job, industry, size and reason. The name comes before the count begins, and selected runs from 0
 * to 3.
 */
const QUESTIONS = 4;

/** Asks for a new workspace with the answers as they are now. */
function useCreation(): () => void {
  const dispatch = useDispatch();
  const answers = useMeshContext(CreatePoolFlowContext);
  const { poolName, userJob, otherUserJob, companyIndustry, otherCompanyIndustry, companySize = '' } = answers;
  // Own words replace the identifier only while 'other' is chosen: 'other' with 'Cook' sends
  // 'Cook', but 'construction' with a leftover 'Zoo' sends 'construction'.
  return () =>
    dispatch(
      PoolActions.createPoolFromPool({
        name: poolName,
        poolCreationReason: answers.creationReason,
        userJob: userJob === OTHER_USER_JOB_IDENTIFIER ? otherUserJob : userJob,
        companySize,
        companyIndustry: companyIndustry === OTHER_COMPANY_INDUSTRY_IDENTIFIER ? otherCompanyIndustry : companyIndustry,
      }),
    );
}

/** A creation is told of by its loader only, since it goes on without the panel. */
function useCreationOutcome(goTo: (stepId: StepId) => void): void {
  const dispatch = useDispatch();
  const status = useSelector(selectLoader(CREATE_POOL_FROM_POOL_LOADER_ID))?.status;
  // Drops what an earlier creation left behind, so that the next success is a change of status and
  // gets noticed.
  useEffect(() => {
    dispatch(clearLoader(CREATE_POOL_FROM_POOL_LOADER_ID));
  }, [dispatch]);
  // What it says at first is of an earlier creation.
  useUpdate(() => {
    // Loading and a cleared loader move nothing. Clearing after a success changes the status once
    // more, and that run ends at the second check.
    if (status === LoaderStatus.FAILURE) goTo('team-name');
    if (status !== LoaderStatus.SUCCESS) return;
    goTo('invite-collaborators');
    dispatch(clearLoader(CREATE_POOL_FROM_POOL_LOADER_ID));
  }, [status]);
}

/** Leads from the workspace's name to its first members. */
export function useCreatePoolFlow({ closeHost }: { closeHost: () => void }): {
  stepId: StepId;
  stepElements: StepElements;
} {
  const { t } = useTranslation();
  const [stepId, goTo] = useState<StepId>('team-name');
  const answers = useMeshContext(CreatePoolFlowContext);
  const create = useCreation();
  useCreationOutcome(goTo);

  // Returns a handler instead of leaving at once, which is why submitName calls the result itself.
  // The keyboard is dismissed because the next step may have no field for it.
  const leaveFor = (next: StepId) => () => {
    dismissNativeKeyboard();
    goTo(next);
  };
  const ask = (disabled: boolean, onPress: () => void) => ({ text: t('next'), disabled, onPress });
  const isNameMissing = answers.isSubmitPoolNameDisabled;
  // Checks for itself, because the keyboard's own button calls it even while the drawn button is
  // disabled.
  const submitName = () => {
    if (!isNameMissing) leaveFor('user-job')();
  };
  // The step is drawn once, and its keyboard asks for what holds by then.
  const submitNameNow = useVoidOnPress(submitName);

  // Runs at each render, so the flags and handlers belong to the present answers. With strict null
  // checks, a new StepId without a case here doesn't compile.
  const buildStep = (): StepElements => {
    switch (stepId) {
      case 'team-name':
        return {
          title: t('newWorkspace.title'),
          content: <TeamNameStep submit={submitNameNow} />,
          button: ask(isNameMissing, submitName),
        };
      case 'user-job':
        return {
          title: t('userJob.whatIsYourJob'),
          stepper: { steps: QUESTIONS, selected: 0 },
          content: <UserJobStep />,
          button: ask(answers.isSubmitUserJobDisabled, leaveFor('company-industry')),
        };
      case 'company-industry':
        return {
          title: t('poolCompanyIndustry.whatIsYourCompanyIndustry'),
          stepper: { steps: QUESTIONS, selected: 1 },
          content: <CompanyIndustryStep />,
          button: ask(answers.isSubmitCompanyIndustryDisabled, leaveFor('company-size')),
        };
      // This step has no text field, so there is no keyboard to dismiss before moving on.
      case 'company-size':
        return {
          title: t('poolCompanySize.whatIsYourCompanySize'),
          stepper: { steps: QUESTIONS, selected: 2 },
          content: <CompanySizeStep />,
          button: ask(answers.isSubmitCompanySizeDisabled, () => goTo('creation-reason')),
        };
      case 'creation-reason':
        return {
          title: t('addPool.reason.title'),
          stepper: { steps: QUESTIONS, selected: 3 },
          content: <CreationReasonStep />,
          button: ask(answers.isSubmitCreationReasonDisabled, () => {
            // The loading step is set before the request goes out, so a step chosen by the outcome
            // comes later and stands. That step has no button, so the request isn't sent again
            // while it shows.
            leaveFor('creation-loading')();
            create();
          }),
        };
      case 'creation-loading':
        return { content: <CreationLoadingStep />, shouldPreventClose: true };
      case 'invite-collaborators':
        return {
          title: t('inviteCollaboratorsAtPoolCreation.title'),
          content: <InviteCollaboratorsStep />,
          button: {
            text: t('finished'),
            disabled: false,
            // The workspace exists by now, so finishing only closes the host; nothing more is sent
            // from here.
            onPress() {
              dismissNativeKeyboard();
              closeHost();
            },
          },
        };
    }
  };
  return { stepId, stepElements: buildStep() };
}
