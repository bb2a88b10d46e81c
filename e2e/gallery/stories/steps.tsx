/*
 * Walks through a flow of three steps in which one counter drives the stepper, the transition, the
 * picture and the two buttons. The buttons change it by one and are disabled at its ends, which
 * keeps it between 0 and 2.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { View } from 'react-native';
import { Button, EmptyState, type EmptyStateType, Stepper, Transition, ZInput } from 'shared/uiKit';

/**
 * The stepper takes its length from here, but the last step is written out as 2 at the next
 * button, so another entry means a change there too.
 */
const types: readonly EmptyStateType[] = ['roomList', 'members', 'photos'];

function Flow() {
  const { t } = useTranslation();
  const [step, setStep] = useState(0);
  return (
    <View style={{ flex: 1, paddingVertical: 16, gap: 24 }}>
      <View style={{ flexDirection: 'row', paddingHorizontal: 16 }}>
        <Stepper steps={types.length} selected={step} />
      </View>
      <Transition identifier={step}>
        <View style={{ paddingHorizontal: 16, gap: 16 }}>
          <EmptyState type={types[step] ?? 'search'} />
          {step === 1 && <ZInput label={t('invite')} autoFocus nativeID="step" />}
        </View>
      </Transition>
      <View style={{ paddingHorizontal: 16, gap: 8 }}>
        <Button id="next" text={t('next')} disabled={step === 2} onPress={() => setStep((now) => now + 1)} />
        <Button
          id="back"
          variant="SECONDARY"
          text={t('cancel')}
          disabled={step === 0}
          onPress={() => setStep((now) => now - 1)}
        />
      </View>
    </View>
  );
}

export const stories = { flow: Flow };
