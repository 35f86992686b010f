using Bistro.Engine;
using Bistro.Game.Analytics;

namespace Bistro.Game.Connection;

/// <summary>Reports failed requests to analytics, and when the network comes or goes.</summary>
public sealed class NetworkAnalytics : AnalyticsEvents
{
    private const int LongestBody = 100;

    public ServerConnection ServerConnection = null!;

    public void WebError(int statusCode, string uri, string error, string? body) =>
        Send("web_error", () => [("status_code", statusCode), ("uri", uri), Body(body), ("exception", error)]);

    public void WebTimeout(int statusCode, string uri, string? body) => Failure("web_timeout", statusCode, uri, body);

    public void WebConnectionTimeout(int statusCode, string uri, string? body) => Failure("web_connection_timeout", statusCode, uri, body);

    public void WebFail(int statusCode, string uri, string? body) => Failure("web_fail", statusCode, uri, body);

    public void WebNoConnection(string uri, string? body) => Send("web_no_connection", () => [("uri", uri), Body(body)]);

    [Hears("InternetStatusChanged")]
    public void InternetStatusChanged() => Send(ServerConnection.IsInternetReachable ? "online" : "offline");

    private void Failure(string name, int statusCode, string uri, string? body) =>
        Send(name, () => [("status_code", statusCode), ("uri", uri), Body(body)]);

    /// <summary>The body of the request as a parameter. A long body is left out.</summary>
    private static (string, EventValue) Body(string? body) => ("body", body?.Length > LongestBody ? "limit_exceeded" : body ?? "");
}
