import { useEffect, useRef, useState } from 'react';
import { formatNumber, reformatNumber, writePlainly } from './formatNumber';

type NumberInput = { defaultValue?: number | null; symbol?: string; autoFocus?: boolean; isCurrency?: boolean };

function toAmount(text: string): number | null {
  const amount = Number.parseFloat(text);
  return Number.isNaN(amount) ? null : amount;
}

/** A field for a number, which shows it as people write it until they edit it. */
export function useNumberInput({ defaultValue = null, symbol, autoFocus = false, isCurrency = false }: NumberInput) {
  const amount = useRef(defaultValue);
  const [isFocused, setIsFocused] = useState(autoFocus);
  const [displayableAmount, setDisplayableAmount] = useState(() => formatNumber(defaultValue, symbol, isCurrency));

  // Whoever keeps what was typed has given it as the default by the time the field has lost the focus.
  useEffect(() => {
    if (isFocused) return;
    amount.current = defaultValue;
    setDisplayableAmount(formatNumber(defaultValue, symbol, isCurrency));
  }, [defaultValue, symbol, isCurrency, isFocused]);

  return {
    amount: amount.current,
    displayableAmount,
    inputChangeHandler(text: string) {
      const cleaned = reformatNumber(text);
      amount.current = toAmount(cleaned);
      setDisplayableAmount(cleaned);
    },
    inputFocusHandler() {
      setIsFocused(true);
      setDisplayableAmount(writePlainly(amount.current));
    },
    inputBlurHandler() {
      setIsFocused(false);
      setDisplayableAmount(formatNumber(amount.current, symbol, isCurrency));
    },
  };
}
