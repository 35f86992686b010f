using System.Text.Json.Serialization;

namespace Bistro.GameServer;

/// What goes wrong with one request.
public sealed record Fault
{
    /// Answered with this status, nothing done. 0 does the work.
    public int Status { get; init; }
    public double DelaySeconds { get; init; }

    /// The work is done, the reply breaks off.
    public bool CutReply { get; init; }

    /// The work is done, the reply is a web page, as from a hotel's login wall.
    public bool NotJson { get; init; }

    /// Only for paths that contain this text.
    public string Path { get; init; } = "";
}

/// Breaks the server on purpose, for tests and for trying things by hand.
public sealed class Faults
{
    /// Happens to every request that its path fits.
    public Fault? Always { get; set; }

    /// Asked for each request: null leaves it alone.
    [JsonIgnore]
    public Func<ApiRequest, Fault?>? Next { get; set; }

    public bool Maintenance { get; set; }
    public bool MustUpdate { get; set; }

    /// A newer version is there, and this one may still play.
    public bool CanUpdate { get; set; }

    internal ApiReply Apply(ApiRequest request, Func<ApiRequest, ApiReply> answer)
    {
        if ((Next?.Invoke(request) ?? Always) is not { } fault || !request.Path.Contains(fault.Path)) return answer(request);
        var reply = fault.Status != 0 ? new ApiReply(fault.Status, "") : answer(request);
        if (fault.NotJson) reply = new ApiReply(200, "<html><body>Welcome to our free network!</body></html>");
        return reply with { DelaySeconds = fault.DelaySeconds, IsCut = fault.CutReply };
    }
}
