using System.Net;
using System.Net.WebSockets;
using Bistro.GameServer;

namespace Bistro.Tests.GameServer;

/// <summary>Tests the server's log. Runs alone, because the whole program has only one error output.</summary>
[Collection("Alone")]
public sealed class ServerLogTests
{
    [Fact]
    public async Task WhatKeepsTheServerFromAnsweringIsInItsLog()
    {
        var content = Directory.CreateTempSubdirectory();
        string coin = Path.Combine(content.CreateSubdirectory("required").FullName, "Coin.svg");
        File.WriteAllText(coin, "<svg/>");
        var clock = new ClockOnABrokenDisk();
        var usual = Console.Error;
        var log = new StringWriter();
        Console.SetError(TextWriter.Synchronized(log));
        try
        {
            using (var server = LocalGameServer.Start(new() { ClientAuthToken = "", ContentFolder = content.FullName, Clock = clock }))
            {
                using var http = new HttpClient { BaseAddress = new(server.BaseUrl) };
                await http.GetAsync("/content/required/Coin.svg");
                File.Delete(coin);
                Assert.Equal(HttpStatusCode.InternalServerError, (await http.GetAsync("/content/required/Coin.svg")).StatusCode);

                clock.IsBroken = true;
                using var socket = new ClientWebSocket();
                await socket.ConnectAsync(new($"{server.BaseUrl.Replace("http", "ws")}/socket.io/?EIO=4&transport=websocket"), default);
                await socket.SendAsync("40"u8.ToArray(), WebSocketMessageType.Text, true, default);
                byte[] packet = new byte[4096];
                while ((await socket.ReceiveAsync(packet, default)).MessageType != WebSocketMessageType.Close)
                {
                }
            }
            Assert.Contains("GET /content/required/Coin.svg failed: System.IO.FileNotFoundException", log.ToString());
            Assert.Contains("The team chat lost a listener: System.IO.IOException: The disk is gone", log.ToString());
        }
        finally
        {
            Console.SetError(usual);
            content.Delete(recursive: true);
        }
    }

    private sealed class ClockOnABrokenDisk : TimeProvider
    {
        public bool IsBroken { get; set; }

        public override DateTimeOffset GetUtcNow() => IsBroken ? throw new IOException("The disk is gone") : base.GetUtcNow();
    }
}
