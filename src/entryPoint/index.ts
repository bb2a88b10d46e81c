import './startApp';
