using System.Net;

namespace Bistro.Game.Connection;

/// <summary>The proxy that this machine uses for the web. It doesn't know the servers on this machine, which are reached without it.</summary>
internal sealed class ProxyBeyondThisMachine(IWebProxy usual) : IWebProxy
{
    public ICredentials? Credentials { get => usual.Credentials; set => usual.Credentials = value; }

    /// <summary>For everything that the program sends from now on, the team chat's library included.</summary>
    public static void Use()
    {
        if (HttpClient.DefaultProxy is not ProxyBeyondThisMachine) HttpClient.DefaultProxy = new ProxyBeyondThisMachine(HttpClient.DefaultProxy);
    }

    public Uri? GetProxy(Uri destination) => IsBypassed(destination) ? null : usual.GetProxy(destination);

    public bool IsBypassed(Uri host) => host.IsLoopback || usual.IsBypassed(host);
}
