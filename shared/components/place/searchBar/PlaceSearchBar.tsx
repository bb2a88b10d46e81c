/*
 * Offers a search field over the top of a map and unfolds suggestions while the field holds text.
 * That text alone decides between the two looks: a plain bar, or an overlay down to the bottom of
 * the parent. usePlaceSearch turns the text into suggestions and hands a found place to
 * setLocation. A search ends by blurring the field, so a chosen suggestion, a successful submit
 * and Escape just blur it and leave the clearing to the blur handler.
 */
import { device } from 'platform/device';
import { useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import type { Geolocation } from 'shared/core/domain/geolocation';
import {
  Color,
  ColorStyle,
  DISABLE_AUTOCOMPLETE_PROPS,
  Icon,
  Pressable,
  Spacing,
  searchInputStyleObject,
  styleObject,
} from 'shared/uiKit';
import { dismissNativeKeyboard, useAndroidBackHandler } from 'shared/uiKit/hooks';
import { Field, type FieldHandle } from 'shared/uiKit/textInput';
import { PlaceSuggestions } from './PlaceSuggestions';
import { usePlaceSearch } from './usePlaceSearch';

export const SEARCH_BAR_HEIGHT = 54;

/** A browser still tells of a touch when its effect is there: it must not press what the list has covered. */
const CLEAR_MS = device.isBrowser ? 200 : 0;

type PlaceSearchBarProps = {
  /** Gets each place that was found. */
  setLocation: (location: Geolocation) => void;
  /** At both ends of the field. */
  extraPadding?: number;
  nativeID?: string;
};

/** Lies over the top of a map. While somebody writes, what they may mean covers the map. */
export function PlaceSearchBar({
  setLocation,
  extraPadding = 0,
  nativeID = 'search-bar-location',
}: PlaceSearchBarProps) {
  const { t } = useTranslation();
  const [text, setText] = useState('');
  const field = useRef<FieldHandle>(null);
  const search = usePlaceSearch(text, setLocation);
  // Compares the text untrimmed, so blanks alone already unfold the overlay, though usePlaceSearch
  // gives no suggestions for them.
  const isEmpty = text === '';

  // The timer that will empty the field. Focusing again cancels it through stay, so whoever
  // returns within the 200 ms of a browser keeps the text.
  const clearing = useRef<ReturnType<typeof setTimeout>>(undefined);
  const stay = () => clearTimeout(clearing.current);
  // May run twice for one departure, from the back button and from the blur it causes, so the
  // earlier timer is dropped first. The search is given up at once and a late answer no longer
  // moves the map; only the text waits. A place already handed to setLocation stays.
  const leave = () => {
    stay();
    search.giveUp();
    clearing.current = setTimeout(() => setText(''), CLEAR_MS);
  };
  // Without this, the timer could still set the text of a bar that has been unmounted.
  useEffect(() => () => clearTimeout(clearing.current), []);

  // The back button leads back to the map first.
  useAndroidBackHandler(
    !isEmpty &&
      (() => {
        // Calls leave as well, because blurring a field that has no focus would trigger no blur
        // handler and the text would stay.
        field.current?.blur();
        leave();
        return true;
      }),
  );

  // After "nothing" or "failed" the field keeps its focus, so the text can be corrected and sent
  // again. After "given up", a newer search or the departure has already taken over.
  async function submit(): Promise<void> {
    if ((await search.submit()) === 'found') field.current?.blur();
  }

  // The overlay is positioned absolutely and takes no room in the layout. The spacer before it
  // holds the bar's height, so the map starts below the bar and doesn't jump when the overlay
  // unfolds.
  return (
    <>
      <View style={styles.spacer} />
      <View style={[styles.overlay, isEmpty ? styles.spacer : styles.covering]}>
        <Pressable
          accessible={false}
          role="presentation"
          focusable={false}
          style={StyleSheet.absoluteFill}
          onPress={dismissNativeKeyboard}
        />
        <View style={[styles.bar, { paddingHorizontal: extraPadding }, isEmpty && styles.plainBar]}>
          <View style={styles.field}>
            <Icon name="search-md" size="MEDIUM" color="FONT_LOW_EMPHASIS" style={styles.icon} />
            <Field
              {...DISABLE_AUTOCOMPLETE_PROPS}
              ref={field}
              nativeID={nativeID}
              testID={nativeID}
              accessibilityLabel={t('searchAddress')}
              placeholder={t('searchAddress')}
              placeholderTextColor={ColorStyle.FONT_MEDIUM_EMPHASIS}
              value={text}
              onChangeText={setText}
              returnKeyType="done"
              // The field is left once there is a place.
              submitBehavior="submit"
              onSubmitEditing={() => void submit()}
              onKeyPress={({ nativeEvent }) => {
                if (nativeEvent.key === 'Escape') field.current?.blur();
              }}
              onFocus={stay}
              onBlur={leave}
              boxStyle={styles.input}
              style={searchInputStyleObject.input}
            />
          </View>
        </View>
        {!isEmpty && <PlaceSuggestions search={search} onChosen={() => field.current?.blur()} />}
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  spacer: { height: SEARCH_BAR_HEIGHT },
  overlay: {
    position: 'absolute',
    zIndex: 1,
    top: 0,
    left: 0,
    right: 0,
    backgroundColor: Color.WHITE,
  },
  covering: { bottom: 0 },
  bar: { ...styleObject.borderBottom, minHeight: SEARCH_BAR_HEIGHT, justifyContent: 'center' },
  plainBar: { borderBottomColor: Color.TRANSPARENT },
  field: { ...searchInputStyleObject.inputContainer, flexDirection: 'row', alignItems: 'center' },
  icon: { marginLeft: Spacing.S8 },
  input: { flexGrow: 1, flexShrink: 1 },
});
