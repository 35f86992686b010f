using System.Diagnostics;
using Bistro.GameServer;
using Bistro.Wire;

namespace Bistro.Benchmarks;

/// How long the game server needs for the player's state, from the request to the written reply, without the network.
public static class StateReply
{
    public static double Milliseconds(int times = 5000)
    {
        using var api = new GameApi(new() { ClientAuthToken = "token" });
        var guest = WireJson.Write(new GuestLoginRequest { DeviceId = "benchmark" });
        var login = WireJson.Read<LoginResponse>(api.Answer(new("POST", "/api/v2/login/guest", guest) { AuthToken = "token" }).Body);
        var request = new ApiRequest("GET", $"/api/v2/players/{login.Player!.Id}/state") { PlayerToken = login.Token };
        for (var i = 0; i < times; i++)
            api.Answer(request);

        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < times; i++)
            api.Answer(request);
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds / times;
    }
}
