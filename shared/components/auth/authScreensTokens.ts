import { Spacing } from 'shared/uiKit';

/** The room around the titles of the sign-in and onboarding screens. */
export const authScreensTokens = {
  marginBelowTitleAndSubtitle: Spacing.S8,
  marginBelowTitlesContainer: Spacing.S12,
} as const;
