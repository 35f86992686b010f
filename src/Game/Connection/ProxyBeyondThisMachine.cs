using System.Net;

namespace Bistro.Game.Connection;

/// <summary>The proxy of this machine's system settings, which isn't used for servers on this machine.</summary>
internal sealed class ProxyBeyondThisMachine(IWebProxy usual) : IWebProxy
{
    public ICredentials? Credentials { get => usual.Credentials; set => usual.Credentials = value; }

    /// <summary>Sets this proxy for everything that the program sends from now on, including the team chat.</summary>
    public static void Use()
    {
        if (HttpClient.DefaultProxy is not ProxyBeyondThisMachine and var usual) HttpClient.DefaultProxy = new ProxyBeyondThisMachine(usual);
    }

    public Uri? GetProxy(Uri destination) => IsBypassed(destination) ? null : usual.GetProxy(destination);

    public bool IsBypassed(Uri host) => host.IsLoopback || usual.IsBypassed(host);
}
