using System.Numerics;
using Bistro.Engine;
using Bistro.Game;
using Bistro.Game.Platform;
using Bistro.GameServer;
using SkiaSharp;

namespace Bistro.Benchmarks;

/// <summary>
/// Runs the game as its window does, with the server and the loading of pictures on threads of their own. Its clock moves with the frames,
/// and each frame is timed, up to the calls that would go to the graphics card.
/// </summary>
public sealed class TimedGame : TimeProvider, IDisposable
{
    public const int FramesPerSecond = 60;

    private const int Width = 640, Height = 1380;

    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("bistro-benchmark-");
    private readonly SKNoDrawCanvas canvas = new(Width, Height);
    private readonly Line line;
    private readonly LocalGameServer server;
    private long ticks = new DateTimeOffset(2027, 1, 15, 12, 0, 0, TimeSpan.Zero).UtcTicks;

    public TimedGame(Scenario scenario)
    {
        string content = Path.Combine(AppContext.BaseDirectory, "content");
        server = LocalGameServer.Start(new()
        {
            ClientAuthToken = "benchmark", ContentFolder = content, DataFolder = folder.FullName, Clock = this, Seed = 1,
            Scenario = scenario,
        });
        line = new(new DirectLine(server.Api, BackgroundWork.GiveWay));
        Host = new(new HostOptions { DataFolder = folder.FullName, ContentFolder = content, Calendar = this, Random = new(1) })
        {
            Pictures = { LoadsInBackground = true },
            WorksInBackground = true,
        };
        Get<PushService>().IsPermitted = true;
        BistroGame.Start(Host, new()
        {
            ApiBaseUrl = DirectLine.Address, TeamChatUrl = server.BaseUrl, ClientAuthToken = "benchmark", HttpHandler = line,
        });
    }

    public GameHost Host { get; }

    public override DateTimeOffset GetUtcNow() => new(Volatile.Read(ref ticks), TimeSpan.Zero);

    public T Get<T>(string? name = null) where T : Asset => Host.Assets.Get<T>(name ?? typeof(T).Name);

    public void Act(Action<Turn> change) => server.Api.Act(Get<Game.Framework.StringVariable>("PlayerId").Value, change);

    /// <summary>
    /// Runs one frame, at whose beginning the player does the given deed. Returns how long the frame took and how many bytes it allocated.
    /// </summary>
    public (double Milliseconds, long Bytes) Frame(Action? deed = null, bool isDrawn = true)
    {
        line.WaitForReplies();
        ticks += TimeSpan.TicksPerSecond / FramesPerSecond;
        var (start, bytes) = (Measure.Milliseconds, GC.GetAllocatedBytesForCurrentThread());
        deed?.Invoke();
        Host.Frame(1.0 / FramesPerSecond);
        if (isDrawn) Host.Draw(canvas, Width, Height);
        return (Measure.Milliseconds - start, GC.GetAllocatedBytesForCurrentThread() - bytes);
    }

    /// <summary>
    /// Plays on for some seconds and returns the milliseconds of the longest frame. After each frame it
    /// pauses, so that pictures can load meanwhile.
    /// </summary>
    public double Play(double seconds, Action? deed = null)
    {
        double longest = Frame(deed).Milliseconds;
        for (int frame = 1; frame < seconds * FramesPerSecond; frame++)
        {
            Thread.Sleep(2);
            longest = Math.Max(longest, Frame().Milliseconds);
        }
        return longest;
    }

    public IEnumerable<SceneObject> Shown() => Host.Scenes.Loaded.Append(Host.Scenes.Persistent).SelectMany(Shown);

    public void Tap(SceneObject target) => Tap(target.ToCanvas(target.Size / 2));

    public void Tap(Vector2 canvasPoint)
    {
        var place = Host.Input.Viewport.ToWindow(canvasPoint);
        Host.Input.PointerDown(place);
        Host.Input.PointerUp(place);
    }

    public void Dispose()
    {
        Host.Dispose();
        server.Dispose();
        canvas.Dispose();
        folder.Delete(recursive: true);
    }

    private static IEnumerable<SceneObject> Shown(SceneObject root) => root.IsLive ? root.Children.SelectMany(Shown).Prepend(root) : [];

    /// <summary>
    /// Passes requests on to the server and counts those without an answer. The game waits for them, because its
    /// clock would else run ahead of the server.
    /// </summary>
    private sealed class Line(DirectLine server) : DelegatingHandler(server)
    {
        private int open;

        public void WaitForReplies()
        {
            while (Volatile.Read(ref open) > 0) Thread.Sleep(1);
        }

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellation)
        {
            Interlocked.Increment(ref open);
            try
            {
                var reply = await base.SendAsync(request, cancellation);
                await reply.Content.LoadIntoBufferAsync(cancellation);
                return reply;
            }
            finally
            {
                Interlocked.Decrement(ref open);
            }
        }
    }
}
