/*
 * Draws a coloured strip with a text and, for most kinds, an icon. The banner type picks the
 * background from one table and the contents from another: information and warnings use the text
 * and icon from the props, the other two have fixed ones. By default the strip rounds its top
 * corners only, so that it joins what lies below; a floating one rounds all four.
 */
import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { Color, ColorStyle, Icon, type IconName, Radius, Spacing, Text } from 'shared/uiKit';

export const BannerType = { DEFAULT: 'default', INFO: 'info', WARNING: 'warning', EXTERNAL: 'external' } as const;
/**
 * Shares its name with the object above and is the union of its values, so a caller may pass
 * BannerType.INFO or plain 'info'.
 */
export type BannerType = (typeof BannerType)[keyof typeof BannerType];

/**
 * Warnings and external rooms have the same colour, so text and icon alone tell them apart. The
 * Record type makes a new kind fail to compile until it has a colour, and the same goes for its
 * contents below.
 */
const backgrounds: Record<BannerType, string> = {
  default: ColorStyle.ACTION_CTA,
  info: Color.BLUE_AZURE,
  warning: Color.ORANGE_BASIC,
  external: Color.ORANGE_BASIC,
};

type RoomBannerProps = {
  bannerType?: BannerType;
  /** A card of its own. Otherwise it belongs to what is below it. */
  floating?: boolean;
  /** For information and warnings. The other kinds always say the same. */
  bannerText?: string;
  /**
   * Used for the same kinds as the text. An information banner without it shows 'alert-triangle',
   * just as a warning does.
   */
  bannerIconName?: IconName;
};

/** One line that says what is special about a room or a screen. */
export const RoomBanner = memo(function RoomBanner({
  bannerType = BannerType.DEFAULT,
  floating = false,
  bannerText = '',
  bannerIconName = 'alert-triangle',
}: RoomBannerProps) {
  const { t } = useTranslation();
  const given = { text: bannerText, icon: bannerIconName };
  // Built inside the component because two of the texts need t. The default kind has no icon, so
  // its text stands alone.
  const contents: Record<BannerType, { text: string; icon?: IconName }> = {
    default: { text: t('internalTicket') },
    info: given,
    warning: given,
    external: { text: t('sharedWithClient'), icon: 'shake-hands' },
  };
  const { text, icon } = contents[bannerType];
  return (
    <View
      style={[styles.strip, floating && styles.floating, { backgroundColor: backgrounds[bannerType] }]}
      nativeID="banner"
      testID="banner"
    >
      {icon && <Icon name={icon} color="WHITE" />}
      <Text size="MEDIUM" color="WHITE" style={styles.text}>
        {text}
      </Text>
    </View>
  );
});

const styles = StyleSheet.create({
  strip: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: Spacing.S8,
    paddingVertical: Spacing.S4,
    paddingHorizontal: Spacing.S16,
    borderTopLeftRadius: Radius.SMALL,
    borderTopRightRadius: Radius.SMALL,
  },
  floating: { borderRadius: Radius.SMALL },
  text: { flexShrink: 1 },
});
