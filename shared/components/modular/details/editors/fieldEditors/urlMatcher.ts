/*
 * Recognises web addresses in a text, underlines them and opens the one that is pressed.
 * `urlMatcher` holds only the pattern and the look; the hook adds the press, which is tracked
 * before the link opens.
 */
import { links } from 'platform/links';
import { useMemo } from 'react';
import { i18n } from 'shared/core/localisation';
import { trackEvent } from 'shared/core/runtime/analytics';
import { showAlertHere } from 'shared/core/runtime/showAlertHere';
import { Color } from 'shared/uiKit';
import type { TextMatcher } from 'shared/uiKit/textInput';
import { URL_REGEX } from 'shared/uiKit/textProcessor';

export const urlMatcher = {
  pattern: URL_REGEX,
  style: {
    color: Color.BLUE_AZURE,
    textDecorationLine: 'underline',
    textDecorationStyle: 'solid',
    textDecorationColor: Color.BLUE_AZURE,
  },
  overrideTextProps: { pointerEvents: 'auto' },
} as const satisfies TextMatcher;

/** Leaves the app for the page, and says so where the phone can't open it. */
export async function openUrlInNewTab(url: string): Promise<void> {
  // The `await` keeps a rejected `open` inside this `try`. Callers therefore needn't handle a
  // failed opening themselves.
  try {
    await links.open(url);
  } catch (error) {
    console.error('Error opening link', error);
    showAlertHere({
      title: i18n.t('openUrlError'),
      message: url,
      buttons: [{ text: i18n.t('ok'), style: 'cancel' }],
    });
  }
}

/** Lets people press the addresses in what they write. */
export const useUrlMatcherForTextInput = (): readonly TextMatcher[] =>
  useMemo(
    () => [
      {
        ...urlMatcher,
        // Uses nothing from the render, so the matchers can be memoised with no dependencies and
        // stay the same array between renders.
        onPress: ({ matchedText }) => {
          trackEvent({ eventName: 'Click On URL from TextInput' });
          void openUrlInNewTab(matchedText);
        },
      },
    ],
    [],
  );
