import 'src/entryPoint';
