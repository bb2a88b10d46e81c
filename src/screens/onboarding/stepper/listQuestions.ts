import type { NavigationSwitch } from 'shared/core/modules/app';

type Asked = {
  /** Whoever creates a workspace has to give an address. */
  needsEmail: boolean;
  /** Knows nothing of the app yet. Others are not asked about their company again. */
  isNewcomer: boolean;
};

/** The questions in the order in which they come. */
export function listQuestions({ needsEmail, isNewcomer }: Asked): readonly NavigationSwitch[] {
  const last: readonly NavigationSwitch[] = [
    ...(needsEmail ? (['onboarding-need-email'] as const) : []),
    'onboarding-need-acquisition-source',
  ];
  return isNewcomer
    ? ['onboarding-need-company-industry', 'onboarding-need-job', 'onboarding-need-company-size', ...last]
    : ['onboarding-need-job', ...last];
}
