/*
 * Lets people pick the two days that bound an export. Both dates belong to the parent: each input
 * shows its value and reports a new one upwards, and keeps nothing itself but whether its picker
 * is open. The time of day isn't shown and needn't be tidied here, as the filters stretch the
 * range to whole days when they are built.
 */
import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { DateTimePicker } from 'shared/components/modular/details';
import { dateFormatter } from 'shared/core/localisation/dateFormatter';
import { ColorStyle, Icon, Pressable, Radius, Spacing, Text } from 'shared/uiKit';
import type { DateRange } from './filters';

type ZDateInputProps = { label: string; value: Date; onChange: (date: Date) => void };

/** A date that is always there, and that a press lets people change. */
function ZDateInput({ label, value, onChange }: ZDateInputProps) {
  // Each input has its own flag and its own anchor, so the two pickers open independently, each
  // attached to the box that was pressed.
  const [isOpen, setOpen] = useState(false);
  const anchor = useRef<View>(null);
  const text = dateFormatter.formatDateShort(value);
  // The picker closes on any answer. One without a date leaves the old value in place, so the
  // parent can count on a range with both ends.
  function change(date?: Date): void {
    setOpen(false);
    if (date) onChange(date);
  }
  return (
    <View style={styles.half}>
      <Pressable
        ref={anchor}
        testID="ide2e-date-input"
        style={styles.box}
        accessibilityLabel={label}
        accessibilityValue={{ text }}
        onPress={() => setOpen(true)}
      >
        <View style={styles.label}>
          <Text size="SMALL" color="FONT_MEDIUM_EMPHASIS">
            {label}
          </Text>
          <Icon name="calendar" size="SMALL" color="FONT_MEDIUM_EMPHASIS" />
        </View>
        <Text>{text}</Text>
      </Pressable>
      <DateTimePicker
        visible={isOpen}
        date={value}
        forceValue
        anchorRef={anchor}
        onClose={() => setOpen(false)}
        onChange={change}
      />
    </View>
  );
}

type ReportDatesProps = { dates: DateRange; onChange: (dates: DateRange) => void };

/** The first and the last day of the export. */
export function ReportDates({ dates, onChange }: ReportDatesProps) {
  // Each input replaces one end and copies the other from `dates`, because the parent takes a
  // whole range and not a part of it.
  const { t } = useTranslation();
  return (
    <View style={styles.row}>
      <ZDateInput
        label={t('generateReportFrom')}
        value={dates.from}
        onChange={(from) => onChange({ ...dates, from })}
      />
      <ZDateInput
        label={t('generateReportTo')}
        value={dates.until}
        onChange={(until) => onChange({ ...dates, until })}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: Spacing.S8 },
  half: { flex: 1 },
  box: {
    gap: Spacing.S4,
    paddingVertical: Spacing.S8,
    paddingHorizontal: Spacing.S16,
    borderRadius: Radius.SMALL,
    backgroundColor: ColorStyle.BACKGROUND_STANDARD,
  },
  label: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
});
