import { listQuestions } from './listQuestions';

test.each([
  ['onboarding-need-company-size', true, true, 3, 5],
  ['onboarding-need-acquisition-source', true, false, 4, 4],
  ['onboarding-need-job', false, false, 1, 2],
  ['onboarding-need-email', false, true, 2, 3],
  // Asked of somebody who knows the app, when they create their first workspace late.
  ['onboarding-need-company-industry', false, false, 0, 2],
] as const)('%s, newcomer %s, without address %s: %i of %i', (question, isNewcomer, needsEmail, reached, all) => {
  const questions = listQuestions({ isNewcomer, needsEmail });
  expect([questions.indexOf(question) + 1, questions.length]).toEqual([reached, all]);
});
