// One game at a time: the tests of an assembly run one after another.
[assembly: NonParallelizable]
