namespace Bistro.Tests;

/// <summary>A test that needs Windows, and is skipped elsewhere. On Linux, ".ci/windows tests" runs it under Wine.</summary>
internal sealed class WindowsFactAttribute : FactAttribute
{
    public WindowsFactAttribute()
    {
        if (!OperatingSystem.IsWindows()) Skip = "Only Windows does this";
    }
}

/// <summary>A test that runs on Linux and Macs, and is skipped on Windows.</summary>
internal sealed class UnixFactAttribute : FactAttribute
{
    public UnixFactAttribute()
    {
        if (OperatingSystem.IsWindows()) Skip = UnixTheoryAttribute.Reason;
    }
}

/// <summary>A test with several cases that runs on Linux and Macs, and is skipped on Windows.</summary>
internal sealed class UnixTheoryAttribute : TheoryAttribute
{
    public const string Reason = "Windows doesn't do this";

    public UnixTheoryAttribute()
    {
        if (OperatingSystem.IsWindows()) Skip = Reason;
    }
}

/// <summary>A test that runs only on Linux, and is skipped elsewhere.</summary>
internal sealed class LinuxFactAttribute : FactAttribute
{
    public LinuxFactAttribute()
    {
        if (!OperatingSystem.IsLinux()) Skip = "Only Linux does this";
    }
}
