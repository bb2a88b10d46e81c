/*
 * Draws a geolocation field as a card with the address, or as a button where there is none. Both
 * call `editLocation` of `useLocationEditor`, whose panel is rendered below them, and a changed
 * place goes back through `onLocationChange` to the editor's `setValue`.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useLocationEditor } from 'shared/components/place';
import { ZSchemaUtils } from 'shared/core/domain/schema';
import { formatAddress } from 'shared/core/runtime/helpers';
import { Button, LabelledActionCard } from 'shared/uiKit';
import { EMPTY_LOCKED_RECORD_PLACEHOLDER } from '../helpers';
import type { ModularEditorProps } from '../types';

/** Shows the address of a place. A panel over the screen shows it on a map, where it can be changed. */
export function LocationEditor({ editor, column, testID }: ModularEditorProps<'geolocation'>) {
  const { t } = useTranslation();
  const { label, disabled, value, setValue, context, sectionLockInfo } = editor;
  // The panel is told of the lock too, since the lock alone doesn't disable a card that has a
  // place.
  const { editLocation, LocationEditorPanel } = useLocationEditor({
    panelName: 'LocationEditor',
    context: { source: 'location_field', roomId: context.roomId ?? '' },
    geolocation: value ?? undefined,
    isOnlyEditable: false,
    title: column.name,
    editTitle: `${t('modify')} ${column.name}`,
    portalHostname: context.portalHostname,
    slideDirection: context.slideDirection,
    sectionLockInfo,
    // An editor may come without `setValue`, and then the change goes nowhere.
    onLocationChange: (geolocation) => setValue?.(geolocation),
  });
  // Shared by the card and the button, so the id stays the same when a place is set or removed.
  const id = `${testID}-${column.key}`;
  const icon = ZSchemaUtils.getIcon(column);
  // This makes three cases: a place gives a card with its address, no place in a locked section
  // gives a disabled card with '-', and no place elsewhere gives the button.
  const isLockedWithout = !value && sectionLockInfo.isLocked;
  return (
    <View>
      {value || isLockedWithout ? (
        <LabelledActionCard
          id={id}
          iconName={icon}
          label={value ? formatAddress(value) : EMPTY_LOCKED_RECORD_PLACEHOLDER}
          color={value ? 'FONT_HIGH_EMPHASIS' : 'FONT_LOW_EMPHASIS'}
          numberOfLines={3}
          accessibilityLabel={value ? label : t('modularity.select')}
          disabled={disabled || isLockedWithout}
          onPress={editLocation}
        />
      ) : (
        <Button
          id={id}
          variant="QUATERNARY"
          alignContent="left"
          icon={icon}
          text={t('modularity.select')}
          disabled={disabled}
          style={styles.button}
          onPress={editLocation}
        />
      )}
      {LocationEditorPanel}
    </View>
  );
}

const styles = StyleSheet.create({ button: { minHeight: 48 } });
