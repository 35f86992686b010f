using System.Reflection;
using System.Text;
using Bistro.Tests.Shop;
using Xunit.Abstractions;
using Xunit.Sdk;

namespace Bistro.Tests;

/// <summary>Runs single tests that need a game in a process of its own, and all tests on systems without an SDK.</summary>
public static class Program
{
    public static int Main(string[] arguments)
    {
        if (arguments is not [.., nameof(PurchaseTroubleTests.PayAndWait), var dataFolder]) return RunTests(arguments);
        PurchaseTroubleTests.PayAndWait(dataFolder);
        return 0;
    }

    /// <summary>
    /// Runs the tests whose names contain one of these parts, or all. With "--after file" it leaves out those that an earlier, interrupted
    /// run has finished. That run's output must be in the file.
    /// </summary>
    private static int RunTests(string[] nameParts)
    {
        // Otherwise Windows garbles test names, and "--after" can't read them.
        Console.OutputEncoding = Encoding.UTF8;
        HashSet<string> finished = [];
        if (nameParts is ["--after", var earlier, .. var rest]) (finished, nameParts) = ([.. File.ReadLines(earlier)], rest);
        var assembly = Assembly.GetExecutingAssembly();
        using var results = new TestResults();
        using var framework = new XunitTestFramework(results);
        using var discoverer = framework.GetDiscoverer(Reflector.Wrap(assembly));
        discoverer.Find(includeSourceInformation: false, results, results);
        results.Finished.WaitOne();
        var tests = results.Found.Where(test => !finished.Contains(Finished(test))
            && (nameParts.Length == 0 || nameParts.Any(test.DisplayName.Contains)));
        using var executor = framework.GetExecutor(assembly.GetName());
        executor.RunTests(tests, results, results);
        results.Finished.WaitOne();
        return results.Failed == 0 ? 0 : 1;
    }

    private static string Finished(ITestCase test) => $"Finished {test.DisplayName}";

    /// <summary>Prints the result of each test, and gives xUnit its usual options.</summary>
    private sealed class TestResults : LongLivedMarshalByRefObject, IMessageSink, ITestFrameworkDiscoveryOptions, ITestFrameworkExecutionOptions, IDisposable
    {
        public List<ITestCase> Found { get; } = [];
        public AutoResetEvent Finished { get; } = new(false);
        public int Failed { get; private set; }

        public bool OnMessage(IMessageSinkMessage message)
        {
            switch (message)
            {
                case ITestCaseDiscoveryMessage found:
                    Found.Add(found.TestCase);
                    break;
                case ITestFailed failure:
                    Console.WriteLine($"FAILED {failure.Test.DisplayName}\n{failure.Messages[0]}\n{failure.StackTraces[0]}");
                    break;
                case ITestCaseFinished test:
                    Console.WriteLine(Finished(test.TestCase));
                    break;
                case ITestAssemblyFinished all:
                    Failed = all.TestsFailed;
                    Console.WriteLine("Finished all");
                    Finished.Set();
                    break;
                case IDiscoveryCompleteMessage:
                    Finished.Set();
                    break;
            }
            return true;
        }

        public TValue GetValue<TValue>(string name) => default!;

        public void SetValue<TValue>(string name, TValue value)
        {
        }

        public void Dispose() => Finished.Dispose();
    }
}
