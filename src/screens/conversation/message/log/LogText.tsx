/*
 * Draws a translated sentence in which a person's name can be pressed and parts can be bold,
 * optionally led by an icon. The translation decides where the name and the bold parts stand, and
 * the components given to Trans fill those places.
 */
import type { ReactNode } from 'react';
import { useSelector } from 'react-redux';
import { UserContactInfoSheet } from 'shared/components/userContactInfoSheet';
import { ZSchemaUtils } from 'shared/core/domain/schema';
import { selectSchemaIcon } from 'shared/core/modules/schema';
import { type ColorValue, FontSize, IconAsText, Text, Trans } from 'shared/uiKit';

type ClickableUserNameTextProps = { userId: string; color: ColorValue; children?: ReactNode };

/** A press tells how to reach the person. */
function ClickableUserNameText({ userId, color, children }: ClickableUserNameTextProps) {
  // The sheet is prepared with the row and opens on the press.
  const sheet = UserContactInfoSheet.useOrphan({ userId });
  return (
    <Text weight="medium" color={color} accessibilityRole="link" onPress={() => sheet.open()}>
      {children}
    </Text>
  );
}

/** The sign of the kind of record, before the words. */
function SchemaIcon({ schemaId }: { schemaId: string }) {
  // A kind of record without an icon draws nothing, not even the space that would follow it.
  const icon = ZSchemaUtils.getSchemaIconName(useSelector(selectSchemaIcon(schemaId)));
  if (!icon) return null;
  return (
    <Text>
      <IconAsText iconName={icon} color="WHITE" style={{ letterSpacing: -2 }} />{' '}
    </Text>
  );
}

type LogTextProps = {
  /**
   * The translation marks the name with a "user" tag and bold parts with a "bold" tag; these names
   * must match the components below.
   */
  i18nKey: string;
  values: Readonly<Record<string, unknown>>;
  /** Whose name stands in the text. */
  userId: string;
  color: ColorValue;
  userColor: ColorValue;
  /**
   * Left out where the news is about no record, and then no icon is looked up.
   */
  schemaId?: string;
};

/**
 * Exported so that text drawn by other means in a log gets the same alignment and line height.
 */
export const logTextStyle = { textAlign: 'center', lineHeight: FontSize.MEDIUM + 4 } as const;

export const LogText = ({ i18nKey, values, userId, color, userColor, schemaId }: LogTextProps) => (
  <Text size="MEDIUM" color={color} style={logTextStyle}>
    {schemaId !== undefined && <SchemaIcon schemaId={schemaId} />}
    <Trans
      i18nKey={i18nKey}
      values={values}
      components={{
        user: <ClickableUserNameText userId={userId} color={userColor} />,
        bold: <Text weight="bold" color={color} />,
      }}
    />
  </Text>
);
