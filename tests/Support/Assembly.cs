// The engine and the log are static: there is one of each in a process. ./test uses the cores by
// starting several (SharedRun).
[assembly: CollectionBehavior(DisableTestParallelization = true)]
