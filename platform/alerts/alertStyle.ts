/** An alert belongs to no screen, and may come before the first one: it brings its looks along. */
export const alertStyle = `
  .alert {
    box-sizing: border-box;
    width: min(calc(100vw - 48px), 340px);
    max-height: calc(100vh - 48px);
    padding: 24px;
    border: 0;
    border-radius: 16px;
    background: #fff;
    color: #000;
    font: 1rem/1.4 Apercu, system-ui, sans-serif;
    box-shadow: 0 8px 32px rgb(0 0 0 / 20%);
  }
  /* A long text scrolls above the answers, which stay in sight. */
  .alert[open] {
    display: flex;
    flex-direction: column;
  }
  .alert h2,
  .alert footer {
    flex-shrink: 0;
  }
  .alert::backdrop {
    background: rgb(0 0 0 / 50%);
  }
  .alert h2 {
    margin: 0;
    font: 700 1.25rem/1.3 Apercu-Bold, system-ui, sans-serif;
  }
  .alert p {
    margin: 8px 0 0;
    white-space: pre-line;
    overflow-y: auto;
  }
  .alert p:empty {
    display: none;
  }
  .alert footer {
    display: flex;
    flex-direction: column;
    gap: 8px;
    margin-top: 24px;
  }
  .alert button {
    min-height: 44px;
    padding: 8px 16px;
    border: 0;
    border-radius: 6px;
    background: #2546cf;
    color: #fff;
    font: 500 1rem/1.3 Apercu-Medium, system-ui, sans-serif;
    cursor: pointer;
  }
  .alert button:active {
    opacity: 0.75;
  }
  .alert button:focus-visible {
    outline: 2px solid #2546cf;
    outline-offset: 2px;
  }
  .alert .destructive {
    background: #ec5f4f;
  }
  .alert .cancel:not(:only-child) {
    background: none;
    color: #2546cf;
  }
`;
