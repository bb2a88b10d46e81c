/*
 * Turns what a record stores for choice, people and checkbox columns into pills, each kind in a
 * compact and a full form. Choices and people are stored as ids, which are looked up while
 * drawing: options in the column's schema, people in extraContext.poolMembers. The compact forms
 * draw the first entry and a count, the full ones a pill for each id that is found. Where nothing
 * is found they give null or false, while the checkbox forms draw the column's name whatever the
 * value is.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { buildUserAcronym } from 'shared/components/acronyms';
import {
  getColorForSelectColumnOption,
  getSelectColumnOption,
  type SchemaColumn,
  type SelectColumnOption,
  ZSchemaUtils,
} from 'shared/core/domain/schema';
import { CompactTextPillContent, TextPillContent, WithIconContent } from './contents';
import { Pill } from './Pill';
import type { PillRendererProps } from './types';

type SelectProps = PillRendererProps<'selectSingle' | 'selectMultiple'>;
type UserProps = PillRendererProps<'user'>;
type CheckboxProps = PillRendererProps<'checkbox'>;

/**
 * The column's icon stands once before the whole group, so the pills inside carry none of their
 * own.
 */
const SeveralPills = ({ column, children }: { column: SchemaColumn; children: ReactNode }) => (
  <WithIconContent iconName={ZSchemaUtils.getIcon(column)} tooltipTitle={column.name}>
    <View style={styles.several}>{children}</View>
  </WithIconContent>
);

/**
 * The colour picks the filled variant of the icon: a coloured selectMultiple gives 'tag-01-fill',
 * a selectSingle without colour 'triangle-down'.
 */
function getSelectPillIcon({ type }: SchemaColumn, color: string | undefined): string {
  const icon = type === 'selectMultiple' ? 'tag-01' : 'triangle-down';
  return color ? `${icon}-fill` : icon;
}

/** The first choice, and how many more there are. */
export function SelectCompactedPillRenderer({ schemaColumn, recordProperty }: SelectProps) {
  // A missing property and a null value both read as an empty list, which leaves firstId
  // undefined.
  const [firstId, ...others] = recordProperty?.value ?? [];
  const first: SelectColumnOption | undefined = firstId ? getSelectColumnOption(schemaColumn, firstId) : undefined;
  // Later ids don't stand in for the first: ['x', 'a'] draws nothing when 'x' is no longer an
  // option.
  if (!first) return null;
  const color = getColorForSelectColumnOption(schemaColumn, first);
  // Counts stored ids without looking them up: ['b', 'a', 'c'] leaves two others and the text '+
  // 2'.
  const hasOthers = others.length > 0;
  return (
    <View style={styles.compact}>
      <Pill
        size="small"
        content={first.label}
        icon={getSelectPillIcon(schemaColumn, color)}
        iconColor={color || undefined}
        withSpacer={hasOthers}
      />
      {hasOthers && (
        <Pill
          size="small"
          content={`+ ${others.length}`}
          icon={getSelectPillIcon(schemaColumn, color)}
          style={styles.count}
        />
      )}
    </View>
  );
}

export function SelectPillRenderer({ schemaColumn, recordProperty }: SelectProps) {
  const ids = recordProperty?.value ?? [];
  // An empty array from flatMap leaves out an id whose option is gone, while the rest are still
  // drawn.
  const pills = ids.flatMap((id, index) => {
    const option = getSelectColumnOption(schemaColumn, id);
    if (!option) return [];
    const color = getColorForSelectColumnOption(schemaColumn, option);
    return <Pill key={id} size="small" content={option.label} color={color} withSpacer={index < ids.length - 1} />;
  });
  // The comparison yields false rather than 0, and React draws nothing for false.
  return pills.length > 0 && <SeveralPills column={schemaColumn}>{pills}</SeveralPills>;
}

/** The first person, and how many more there are. */
export function UserCompactedPillRenderer({ schemaColumn, recordProperty, extraContext, displayOptions }: UserProps) {
  const [firstId, ...others] = recordProperty?.value ?? [];
  const first = firstId ? extraContext.poolMembers[firstId] : undefined;
  if (!first) return null;
  const name = displayOptions?.displayUserAcronym ? buildUserAcronym(first) : first.username;
  // For a single person the second part is false and is filtered out, so no trailing space
  // remains: 'Ann Lee', but 'Ann Lee +1' for two.
  const content = [name, others.length > 0 && `+${others.length}`].filter(Boolean).join(' ');
  return <Pill size="small" content={content} icon={ZSchemaUtils.getIcon(schemaColumn)} />;
}

export function UserPillRenderer({ schemaColumn, recordProperty, extraContext }: UserProps) {
  const ids = recordProperty?.value ?? [];
  const pills = ids.flatMap((id, index) => {
    const user = extraContext.poolMembers[id];
    return user ? <Pill key={id} size="small" content={user.username} withSpacer={index < ids.length - 1} /> : [];
  });
  return pills.length > 0 && <SeveralPills column={schemaColumn}>{pills}</SeveralPills>;
}

/** An unchecked one is worth showing too, so these look the same with and without a value. */
const getCheckboxIcon = ({ recordProperty }: CheckboxProps) =>
  recordProperty?.value
    ? ({ iconName: 'round-checkbox-on-fill', iconColor: 'GREEN_LAGOON' } as const)
    : ({ iconName: 'round-checkbox-unchecked', iconColor: 'FONT_LOW_EMPHASIS' } as const);

export const CheckboxCompactedPillRenderer = (props: CheckboxProps) => (
  <CompactTextPillContent {...getCheckboxIcon(props)}>{props.schemaColumn.name}</CompactTextPillContent>
);

export const CheckboxPillRenderer = (props: CheckboxProps) => (
  <TextPillContent {...getCheckboxIcon(props)} tooltipTitle={props.schemaColumn.name} numberOfLines={1}>
    {props.schemaColumn.name}
  </TextPillContent>
);

/**
 * In the compact row the count keeps its width, so a long label gives way before the number does.
 */
const styles = StyleSheet.create({
  compact: { flexDirection: 'row', flexShrink: 1 },
  count: { flexShrink: 0 },
  several: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 6 },
});
