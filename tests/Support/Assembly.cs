// The engine and the log are static: there is one of each in a process.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
