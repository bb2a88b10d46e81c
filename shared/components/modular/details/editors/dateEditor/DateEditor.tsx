import dayjs from 'dayjs';
import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { View } from 'react-native';
import { ZSchemaUtils } from 'shared/core/domain/schema';
import { executeAfterStatePropagation } from 'shared/core/runtime/sagaHelpers';
import { LabelledActionCard } from 'shared/uiKit';
import { useLatest } from 'shared/uiKit/hooks';
import { EMPTY_LOCKED_RECORD_PLACEHOLDER, formatDateCell } from '../helpers';
import type { ModularEditorProps } from '../types';
import { DateTimePicker } from './DateTimePicker';

/**
 * Where the picker begins. A day without a time is kept as its noon: chosen in the evening on one continent, it would
 * otherwise be the next day on another one.
 */
function getStart(displayTime: boolean | undefined): Date {
  const now = dayjs();
  return (displayTime ? now : now.startOf('day').hour(12)).toDate();
}

export function DateEditor({ editor, column, testID }: ModularEditorProps<'date'>) {
  const { t } = useTranslation();
  const { label, value, disabled, sectionLockInfo } = editor;
  const { isLocked } = sectionLockInfo;
  const [isOpen, setOpen] = useState(false);
  const [openedAt, setOpenedAt] = useState(() => getStart(column.displayTime));
  const anchor = useRef<View>(null);
  const latest = useLatest(editor);
  const date = formatDateCell(value, column.displayTime);
  const prompt = isLocked ? EMPTY_LOCKED_RECORD_PLACEHOLDER : t('modularity.selectDate');

  function open(): void {
    setOpenedAt(getStart(column.displayTime));
    setOpen(true);
  }
  function change(chosen?: Date): void {
    setOpen(false);
    // The picker is on its way out before everything that shows the record is drawn again.
    executeAfterStatePropagation(() => latest.current.setValue?.(chosen));
  }
  return (
    <View ref={anchor}>
      <LabelledActionCard
        id={`${testID}-${column.key}`}
        iconName={ZSchemaUtils.getIcon(column)}
        label={date ?? prompt}
        color={date ? 'FONT_HIGH_EMPHASIS' : 'FONT_LOW_EMPHASIS'}
        accessibilityLabel={label}
        accessibilityValue={date}
        disabled={disabled || isLocked}
        onPress={open}
      />
      <DateTimePicker
        // Whoever locks the section meanwhile closes it.
        visible={isOpen && !disabled && !isLocked}
        date={value ?? openedAt}
        displayTime={column.displayTime}
        anchorRef={anchor}
        onClose={() => setOpen(false)}
        onChange={change}
      />
    </View>
  );
}
