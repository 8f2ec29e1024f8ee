/*
 * Splits the cases of an xunit assembly among processes. With a folder in KEL_TEST_CLAIMS,
 * CreateExecutor gives an executor whose Runner passes each case through Claim before running it;
 * without one, the usual executor runs them all. The folder must exist and hold no claims from an
 * earlier run, since a file found there means that the case is skipped.
 */
using System.Reflection;
using Xunit.Abstractions;
using Xunit.Sdk;

namespace Kel.Testing;

/// <summary>
/// Lets several processes work through one test project. Given a common folder in KEL_TEST_CLAIMS, each runs the cases
/// whose file it is the first to create there, so all are busy until the end, however long the single cases take.
/// </summary>
public sealed class SharedRun(IMessageSink diagnostics) : XunitTestFramework(diagnostics)
{
    protected override ITestFrameworkExecutor CreateExecutor(AssemblyName assemblyName) =>
        Environment.GetEnvironmentVariable("KEL_TEST_CLAIMS") is { Length: > 0 } claims
            ? new Executor(claims, assemblyName, SourceInformationProvider, DiagnosticMessageSink)
            : base.CreateExecutor(assemblyName);

    private sealed class Executor(string claims, AssemblyName name, ISourceInformationProvider sources, IMessageSink diagnostics)
        : XunitTestFrameworkExecutor(name, sources, diagnostics)
    {
        protected override async void RunTestCases(
            IEnumerable<IXunitTestCase> cases, IMessageSink sink, ITestFrameworkExecutionOptions options)
        {
            using var runner = new Runner(claims, TestAssembly, cases, DiagnosticMessageSink, sink, options);
            await runner.RunAsync();
        }
    }

    private sealed class Runner(string claims, ITestAssembly assembly, IEnumerable<IXunitTestCase> all, IMessageSink diagnostics,
        IMessageSink sink, ITestFrameworkExecutionOptions options) : XunitTestAssemblyRunner(assembly, all, diagnostics, sink, options)
    {
        protected override async Task<RunSummary> RunTestCollectionAsync(
            IMessageBus bus, ITestCollection collection, IEnumerable<IXunitTestCase> cases, CancellationTokenSource cancellation)
        {
            var summary = new RunSummary();
            // Where is lazy, so a case is claimed only after the one before it has finished.
            // Claiming them all first would give the whole collection to one process. Each case
            // runs as a collection of its own, so shared fixtures are set up again for each.
            foreach (IXunitTestCase claimed in cases.Where(Claim))
            {
                summary.Aggregate(await base.RunTestCollectionAsync(bus, collection, [claimed], cancellation));
            }

            return summary;
        }

        private bool Claim(IXunitTestCase test)
        {
            string path = Path.Combine(claims, test.UniqueID);
            try
            {
                // CreateNew fails when the file exists, so just one process succeeds. A failure
                // without the file there, such as a missing folder, is not a lost claim and goes
                // up to the caller.
                File.Open(path, FileMode.CreateNew, FileAccess.Write, FileShare.ReadWrite).Dispose();
                return true;
            }
            catch (IOException) when (File.Exists(path))
            {
                return false;
            }
        }
    }
}
