// One game at a time, and the window belongs to the thread that opened it.
[assembly: NonParallelizable]
