import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { ZSelectionList, type ZSelectionListProps } from 'shared/uiKit/selectionList';

type SingleChoiceProps = Pick<ZSelectionListProps, 'disableScroll'> & {
  /** Each has its text under the prefix. */
  choices: readonly string[];
  textPrefix: string;
  selected: string | undefined;
  setSelected: (choice: string) => void;
};

/** One answer of a few. It can be changed, but not taken back. */
export function SingleChoice({ choices, textPrefix, selected, setSelected, ...listProps }: SingleChoiceProps) {
  const { t } = useTranslation();
  const items = useMemo(
    () => choices.map((identifier) => ({ identifier, label: t(`${textPrefix}.${identifier}`) })),
    [choices, textPrefix, t],
  );
  return (
    <ZSelectionList
      {...listProps}
      noPadding
      items={items}
      selected={selected ? [selected] : []}
      setSelected={([choice]) => choice && setSelected(choice)}
    />
  );
}
