using System.Text.Json.Serialization;

namespace Bistro.GameServer;

/// <summary>What goes wrong with one request.</summary>
public sealed record Fault
{
    /// <summary>Answered with this status, nothing done. 0 does the work.</summary>
    public int Status { get; init; }
    public double DelaySeconds { get; init; }

    /// <summary>The work is done, the reply breaks off.</summary>
    public bool CutReply { get; init; }

    /// <summary>The work is done, the reply is a web page, as from a hotel's login wall.</summary>
    public bool NotJson { get; init; }

    /// <summary>Only for paths that contain this text.</summary>
    public string Path { get; init; } = "";
}

/// <summary>Breaks the server on purpose, for tests and for trying things by hand.</summary>
public sealed class Faults
{
    /// <summary>Happens to every request that its path fits.</summary>
    public Fault? Always { get; set; }

    /// <summary>Asked for each request: null leaves it alone.</summary>
    [JsonIgnore]
    public Func<ApiRequest, Fault?>? Next { get; set; }

    public bool Maintenance { get; set; }
    public bool MustUpdate { get; set; }

    /// <summary>A newer version is there, and this one may still play.</summary>
    public bool CanUpdate { get; set; }

    internal ApiReply Apply(ApiRequest request, Func<ApiRequest, ApiReply> answer)
    {
        if ((Next?.Invoke(request) ?? Always) is not { } fault || !request.Path.Contains(fault.Path)) return answer(request);
        var reply = fault.Status != 0 ? new ApiReply(fault.Status, "") : answer(request);
        if (fault.NotJson) reply = new ApiReply(200, "<html><body>Welcome to our free network!</body></html>");
        return reply with { DelaySeconds = fault.DelaySeconds, IsCut = fault.CutReply };
    }
}
