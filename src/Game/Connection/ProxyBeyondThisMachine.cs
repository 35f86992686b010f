using System.Net;

namespace Bistro.Game.Connection;

/// <summary>The proxy that this machine uses for the web. The servers on this machine are reached without it.</summary>
internal sealed class ProxyBeyondThisMachine(IWebProxy usual) : IWebProxy
{
    public ICredentials? Credentials { get => usual.Credentials; set => usual.Credentials = value; }

    /// <summary>For everything that the program sends from now on, the team chat included.</summary>
    public static void Use()
    {
        if (HttpClient.DefaultProxy is not ProxyBeyondThisMachine and var usual) HttpClient.DefaultProxy = new ProxyBeyondThisMachine(usual);
    }

    public Uri? GetProxy(Uri destination) => IsBypassed(destination) ? null : usual.GetProxy(destination);

    public bool IsBypassed(Uri host) => host.IsLoopback || usual.IsBypassed(host);
}
