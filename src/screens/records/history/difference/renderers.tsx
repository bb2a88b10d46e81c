/*
 * Turns the two sides of a changed value into coloured boxes. The layout asks for each side
 * separately; the lookup goes by the value's type, checks that the value has a shape its component
 * can handle, and returns the element. The components format the value as text, names or images.
 * Units, option labels and the display of the time come from the schema's column, while the
 * currency and the users come from the context of the display requirements.
 */
import type { ComponentType, ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { getFriendlyUserLabel, ModularDisplayRequirementsContext } from 'shared/components/modular/details';
import { getFactoryElement } from 'shared/components/pills';
import type { ModularRecordValues } from 'shared/core/domain/record/types';
import type { SchemaColumn, ZColumnType } from 'shared/core/domain/schema';
import { dateFormatter } from 'shared/core/localisation/dateFormatter';
import { numberFormatter } from 'shared/core/localisation/numberFormatter';
import { formatAddress } from 'shared/core/runtime/helpers';
import { Spacing } from 'shared/uiKit';
import { useMeshContext } from 'shared/uiKit/hooks';
import { GalleryAttachmentDifference, ListAttachmentDifference, SignatureImage } from './attachments';
import { DifferenceBackground, type DifferenceMethod, DifferenceText } from './DifferenceBackground';

type Value = ModularRecordValues[ZColumnType];

/**
 * The column is optional because the history can hold values whose column is no longer in the
 * schema. A renderer has to manage without it.
 */
type DifferenceProps<OwnValue> = {
  value?: OwnValue;
  schemaColumn?: SchemaColumn;
  method: DifferenceMethod;
};

const Box = ({ method, text }: { method: DifferenceMethod; text: string }) => (
  <DifferenceBackground method={method}>
    <DifferenceText>{text}</DifferenceText>
  </DifferenceBackground>
);

const Boxes = ({ method, texts }: { method: DifferenceMethod; texts: readonly string[] }) => (
  <View style={styles.boxes}>
    {texts.map((text, index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: two may say the same
      <Box key={index} method={method} text={text} />
    ))}
  </View>
);

const AttachmentDifference = ({ value, schemaColumn, method }: DifferenceProps<ModularRecordValues['attachment']>) => {
  if (!value) return null;
  // Without a column the files are listed by name, as for any mode other than the gallery.
  const isGallery = schemaColumn?.type === 'attachment' && schemaColumn.mode === 'gallery';
  const Attachments = isGallery ? GalleryAttachmentDifference : ListAttachmentDifference;
  return <Attachments method={method} attachments={value} />;
};

function CurrencyDifference({ value, method }: DifferenceProps<ModularRecordValues['currency']>) {
  const currencyCode = useMeshContext(ModularDisplayRequirementsContext, (context) => context.currencyCode);
  // With a bare `value &&`, an amount of 0 would come back as the number itself and not as a
  // formatted box.
  return value !== undefined && <Box method={method} text={numberFormatter.formatCurrency(value, currencyCode)} />;
}

const DateDifference = ({ value, schemaColumn, method }: DifferenceProps<ModularRecordValues['date']>) => {
  if (!value) return null;
  // The check with `in` is needed because not every type of column declares `displayTime`. Without
  // the setting, or without a column, only the date is shown.
  const hasTime = schemaColumn && 'displayTime' in schemaColumn && schemaColumn.displayTime;
  const date = dateFormatter.formatDateShort(value);
  return <Box method={method} text={hasTime ? `${date} ${dateFormatter.formatTimeShort(value)}` : date} />;
};

const GeolocationDifference = ({ value, method }: DifferenceProps<ModularRecordValues['geolocation']>) =>
  value && <Box method={method} text={formatAddress(value)} />;

/**
 * Also draws the auto increment. `fits` lets numbers through for the types that end up here, hence
 * the `String`.
 */
const TextDifference = ({ value, method }: DifferenceProps<ModularRecordValues['longText']>) =>
  value !== undefined && <Box method={method} text={String(value)} />;

const NumberDifference = ({ value, schemaColumn, method }: DifferenceProps<ModularRecordValues['number']>) => {
  const unit = schemaColumn?.type === 'number' ? schemaColumn.symbol : undefined;
  return value !== undefined && <Box method={method} text={numberFormatter.formatNumber(value, unit)} />;
};

function UserDifference({ value, method }: DifferenceProps<ModularRecordValues['user']>) {
  const { t } = useTranslation();
  // The hooks stand before the early return, since React needs them to run in the same order with
  // every render.
  const { getOrLoadUsers, isUserComing, currentUserId, poolId } = useMeshContext(ModularDisplayRequirementsContext);
  if (!value) return null;
  // One call for the whole list. The labels then keep the order of the ids.
  const users = getOrLoadUsers(value);
  const labels = value.map((userId) => getFriendlyUserLabel({ userId, currentUserId, poolId, users, isUserComing, t }));
  return <Boxes method={method} texts={labels} />;
}

/**
 * Single choices are drawn here too, as their value is a list with one key.
 */
const SelectDifference = ({ value, schemaColumn, method }: DifferenceProps<ModularRecordValues['selectMultiple']>) => {
  if (!value) return null;
  const options = schemaColumn && 'options' in schemaColumn ? schemaColumn.options : {};
  // A choice that the schema no longer has is shown by its key. With only `a` labelled Red, the
  // keys a and b read "Red" and "b".
  return <Boxes method={method} texts={value.map((key) => options[key]?.label ?? key)} />;
};

const SignatureDifference = ({ value, method }: DifferenceProps<ModularRecordValues['signature']>) =>
  value && <SignatureImage method={method} signature={value} />;

/** What isn't here has no value to show. */
const renderers: { readonly [Type in ZColumnType]?: ComponentType<DifferenceProps<ModularRecordValues[Type]>> } = {
  attachment: AttachmentDifference,
  currency: CurrencyDifference,
  date: DateDifference,
  geolocation: GeolocationDifference,
  longText: TextDifference,
  number: NumberDifference,
  shortText: TextDifference,
  user: UserDifference,
  signature: SignatureDifference,
  selectMultiple: SelectDifference,
  selectSingle: SelectDifference,
  automatedCreatedBy: UserDifference,
  automatedCreatedAt: DateDifference,
  automatedAutoIncrement: TextDifference,
};

/** Whether a value can be of a column's type: the column may have had another one when it was written. */
function fits(type: ZColumnType, value: Value): boolean {
  // The cases follow what the renderers do with a value: go through it as a list, format it as a
  // number or a date, or read its fields. A renderer for a new type needs its case here if its
  // value is neither a text nor a number.
  switch (type) {
    case 'attachment':
    case 'user':
    case 'selectMultiple':
    case 'selectSingle':
    case 'automatedCreatedBy':
      return Array.isArray(value);
    case 'currency':
    case 'number':
      return typeof value === 'number';
    case 'date':
    case 'automatedCreatedAt':
      // An invalid date is still an instance of `Date`, and only its time, which is `NaN`, tells.
      return value instanceof Date && !Number.isNaN(value.getTime());
    case 'geolocation':
    case 'signature':
      // Lists and dates are objects as well, so they have to be ruled out by name. Null would
      // pass, but both renderers answer it with nothing.
      return typeof value === 'object' && !Array.isArray(value) && !(value instanceof Date);
    default:
      return typeof value === 'string' || typeof value === 'number';
  }
}

export function getRecordPropertyDifferenceRenderer(
  valueType: ZColumnType,
  value: Value | undefined,
  schemaColumn: SchemaColumn | undefined,
  { method }: { method: DifferenceMethod },
): ReactNode {
  // The table ties each type to its own kind of value, which the compiler can't follow once the
  // type is only known at run time. The cast to `never` accepts any value, so the call to `fits`
  // below is what keeps the two together.
  const Difference = getFactoryElement(renderers, valueType) as ComponentType<DifferenceProps<never>> | undefined;
  // Null leaves this side out of the layout, while the other side is still drawn.
  if (!Difference || value === undefined || !fits(valueType, value)) return null;
  return <Difference value={value as never} schemaColumn={schemaColumn} method={method} />;
}

/**
 * One type serves both sides, because the comparison gives no difference where the column types
 * before and after are not the same.
 */
type DifferenceLayoutProps = {
  valueType: ZColumnType;
  removedValue?: Value;
  addedValue?: Value;
  schemaColumn?: SchemaColumn;
};

/** Zero is an answer: a meter that went from 5 to 0 was not erased. */
const isAnswer = (value: Value | undefined) => value !== undefined && value !== null && value !== '';

/** What is gone, and below it what has come. */
export const DifferenceLayout = ({ valueType, removedValue, addedValue, schemaColumn }: DifferenceLayoutProps) => (
  <View style={styles.layout}>
    {isAnswer(removedValue) &&
      getRecordPropertyDifferenceRenderer(valueType, removedValue, schemaColumn, { method: 'removed' })}
    {isAnswer(addedValue) &&
      getRecordPropertyDifferenceRenderer(valueType, addedValue, schemaColumn, { method: 'added' })}
  </View>
);

const styles = StyleSheet.create({
  layout: { alignItems: 'flex-start', gap: Spacing.S8 },
  boxes: { flexDirection: 'row', flexWrap: 'wrap', gap: Spacing.S4 },
});
