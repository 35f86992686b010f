using System.Text.Json.Serialization;

namespace Bistro.GameServer;

/// <summary>An error that is caused on purpose in a request, to test the game.</summary>
public sealed record Fault
{
    /// <summary>The status with which the request is refused. With 0, it is carried out.</summary>
    public int Status { get; init; }
    public double DelaySeconds { get; init; }

    /// <summary>Whether the request is carried out, but its reply breaks off.</summary>
    public bool CutReply { get; init; }

    /// <summary>Whether the request is carried out, but the reply is a web page, like the login page of a hotel.</summary>
    public bool NotJson { get; init; }

    /// <summary>A part of the path of the requests that have the error. With an empty text, all requests have it.</summary>
    public string Path { get; init; } = "";
}

/// <summary>Causes errors in the server on purpose, for tests.</summary>
public sealed class Faults
{
    /// <summary>The error that every request gets whose path contains Fault.Path. Null for no error.</summary>
    public Fault? Always { get; set; }

    /// <summary>Chooses an error for each request. If it returns null, the request works normally.</summary>
    [JsonIgnore]
    public Func<ApiRequest, Fault?>? Next { get; set; }

    public bool Maintenance { get; set; }
    public bool MustUpdate { get; set; }

    /// <summary>Whether the server says that there is a newer version of the game, but that this one may still be used.</summary>
    public bool CanUpdate { get; set; }

    internal ApiReply Apply(ApiRequest request, Func<ApiRequest, ApiReply> answer)
    {
        if ((Next?.Invoke(request) ?? Always) is not { } fault || !request.Path.Contains(fault.Path)) return answer(request);
        var reply = fault.Status != 0 ? new ApiReply(fault.Status, "") : answer(request);
        if (fault.NotJson) reply = new ApiReply(200, "<html><body>Welcome to our free network!</body></html>");
        return reply with { DelaySeconds = fault.DelaySeconds, IsCut = fault.CutReply };
    }
}
