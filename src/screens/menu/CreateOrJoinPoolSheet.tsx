/*
 * Offers two cards in a sheet, one to create a workspace and one to read how to join one, and
 * supplies the hook that runs it. The hook's opener first closes the selection menu, then opens
 * the sheet with both handlers as props. Either handler closes the sheet before it starts the next
 * step. The caller has to render the returned element, which is where the sheet appears.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { openJoinArticle } from 'shared/core/modules/supportChat';
import { DetailedActionCard, Sheet, Spacing } from 'shared/uiKit';

type CreateOrJoinPoolProps = { onJoinPress: () => void; onCreatePress: () => void };

const definition = Sheet({ native: 'bottom', web: 'popup' });
const { Paper, Header, Content } = definition;

/**
 * onClose isn't among the props given to open; the sheet definition supplies it.
 */
function CreateOrJoinPool({ onClose, onJoinPress, onCreatePress }: CreateOrJoinPoolProps & { onClose: () => void }) {
  const { t } = useTranslation();
  return (
    <Paper>
      <Header onClose={onClose}>{t('addPool.addPool')}</Header>
      <Content>
        <View style={styles.cards}>
          <DetailedActionCard
            title={t('addPool.create')}
            subtitle={t('addPool.createDesc')}
            icon="plus"
            iconColor="BLUE_ZELFOR"
            onPress={onCreatePress}
          />
          <DetailedActionCard
            title={t('addPool.join')}
            subtitle={t('addPool.joinDesc')}
            icon="align-right-01"
            iconColor="BLUE_ZELFOR"
            onPress={onJoinPress}
          />
        </View>
      </Content>
    </Paper>
  );
}

export const CreateOrJoinPoolSheet = definition
  .create<CreateOrJoinPoolProps>(() => CreateOrJoinPool)
  .withDefaults({ size: 'SMALL' });

/** The support chat covers the app at once, so the sheet gets a moment to leave. */
const JOIN_ARTICLE_DELAY_MS = 150;

type CreateOrJoinPoolActions = { closePoolSelectionMenu: () => void; openPoolCreationFlow: () => void };

/** For people without a workspace of their own: they make one, or read how to be let into another. */
export function useCreateOrJoinPoolSheet({ closePoolSelectionMenu, openPoolCreationFlow }: CreateOrJoinPoolActions) {
  const { open, close, element } = CreateOrJoinPoolSheet.use();
  const onCreatePress = () => {
    close();
    openPoolCreationFlow();
  };
  // The timer holds no component state, so the article opens even if the caller has unmounted in
  // the meantime.
  const onJoinPress = () => {
    close();
    setTimeout(openJoinArticle, JOIN_ARTICLE_DELAY_MS);
  };
  // The handlers are handed over at this moment, with the opening, and not when the element is
  // rendered.
  const openCreateOrJoinPool = () => {
    closePoolSelectionMenu();
    open({ onCreatePress, onJoinPress });
  };
  return { openCreateOrJoinPool, createOrJoinPoolSheetElement: element };
}

const styles = StyleSheet.create({ cards: { gap: Spacing.S8, paddingBottom: Spacing.S8 } });
