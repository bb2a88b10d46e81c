/**
 * An error that is raised while a script first runs has the browser read all of it again, to know the place. The web form
 * of React Native always raises one: it tries styles that only some browsers take. So the app starts as soon as the script
 * has run to its end.
 */
queueMicrotask(() => require('./startApp'));
