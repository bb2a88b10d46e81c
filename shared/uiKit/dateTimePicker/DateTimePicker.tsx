import type { Dayjs } from 'dayjs';
import { type RefObject, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '../button';
import { Sheet } from '../sheet';
import { Spacing } from '../theme';
import { Calendar } from './Calendar';
import { toCalendarDate } from './calendarCells';
import { TimeChoices, TimeOfDay, type TimePart } from './TimeOfDay';

const { Host, Paper, Header, Content, Footer } = Sheet({ native: 'bottom', web: 'anchored' });

export type DateTimePickerProps = {
  visible: boolean;
  /** Where it starts. */
  date: Date;
  displayTime?: boolean;
  /** Offers no way to take the date away. */
  forceValue?: boolean;
  /** Closed without a choice. */
  onClose: () => void;
  /** Gets nothing where the date was taken away. */
  onChange: (date?: Date) => void;
  /** On a wide screen, what it hangs on. */
  anchorRef?: RefObject<unknown>;
  translate: (key: 'erase' | 'submit') => string;
  /** Language code. */
  locale: string;
};

function PickerPaper({ date, displayTime, forceValue, onClose, onChange, translate, locale }: DateTimePickerProps) {
  const [selected, setSelected] = useState(() => toCalendarDate(date, locale));
  const [timePart, setTimePart] = useState<TimePart>();

  function selectTime(next: Dayjs): void {
    setSelected(next);
    if (timePart === 'hour') setTimePart('minute');
  }
  return (
    <Paper>
      <Header onClose={onClose}>{selected.format(displayTime ? 'L LT' : 'L')}</Header>
      <Content>
        {timePart ? (
          <TimeChoices selected={selected} part={timePart} onSelect={selectTime} />
        ) : (
          <Calendar selected={selected} onSelect={setSelected} />
        )}
      </Content>
      {displayTime && (
        <TimeOfDay
          selected={selected}
          part={timePart}
          // A second press leads back to the days.
          onPressPart={(part) => setTimePart(part === timePart ? undefined : part)}
        />
      )}
      <Footer>
        <View style={styles.buttons}>
          {!forceValue && (
            <Button variant="SECONDARY" text={translate('erase')} style={styles.button} onPress={() => onChange()} />
          )}
          <Button text={translate('submit')} style={styles.button} onPress={() => onChange(selected.toDate())} />
        </View>
      </Footer>
    </Paper>
  );
}

/** Lets people choose a day, and a time of that day. */
export const DateTimePicker = (props: DateTimePickerProps) => (
  <Host open={props.visible} onClose={props.onClose} anchor={props.anchorRef}>
    <PickerPaper {...props} />
  </Host>
);

const styles = StyleSheet.create({
  buttons: { flex: 1, flexDirection: 'row', gap: Spacing.S8 },
  button: { flex: 1, minHeight: 48 },
});
