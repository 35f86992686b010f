using Bistro.Tests.Shop;

namespace Bistro.Tests;

/// <summary>For tests that need a game in a process of its own. The test runner doesn't come here.</summary>
public static class Program
{
    public static void Main(string[] arguments)
    {
        if (arguments is [nameof(PurchaseTroubleTests.PayAndWait), var dataFolder]) PurchaseTroubleTests.PayAndWait(dataFolder);
    }
}
