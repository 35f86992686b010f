using Bistro.Engine;
using Bistro.Game;
using Bistro.Game.Connection;
using Bistro.Game.Platform;
using Bistro.Game.Tutorial;
using Bistro.Game.Ui;
using Bistro.GameServer;

namespace Bistro.Tests;

/// <summary>The real client playing against the real rules of the local server, in one process.</summary>
public class ClientGame : TestGame
{
    private readonly bool offersLessons, hasOwnServer;

    public ClientGame(Scenario? scenario = null, string? dataFolder = null) : base(dataFolder)
    {
        Server = new InProcessServer(Calendar, scenario, dataFolder);
        hasOwnServer = true;
        offersLessons = scenario?.HasTutorial == true;
        Connect();
    }

    /// <summary>A second window on the same server: somebody else's, or with his identity the same player's.</summary>
    public ClientGame(InProcessServer server, SecretStore? identity, string? dataFolder = null) : base(dataFolder)
    {
        Server = server;
        if (identity != null)
            foreach (string secret in new[] { "DeviceId", "RefreshTokenKey" }) Host.Secrets.Set(secret, identity.Get(secret));
        Connect();
    }

    public InProcessServer Server { get; }

    public GameSettings Settings => new()
    {
        ApiBaseUrl = InProcessServer.BaseUrl,
        ClientAuthToken = InProcessServer.ClientAuthToken,
        HttpHandler = Server,
        ChatSocket = Server.Chat.Open,
        HasPaymentTrouble = true,
    };

    /// <summary>
    /// A new guest is asked whether he is sure, one who comes back whether he plays on, and whom nobody remembers, which game is his. Tests
    /// that aren't about the login leave the answer to this.
    /// </summary>
    public bool ConfirmsGuest { get; set; } = true;

    protected override void CloseServer()
    {
        if (hasOwnServer) Server.Dispose();
    }

    protected override void BeforeFrame()
    {
        Server.Deliver();
        var top = Top;
        if (ConfirmsGuest && top is PanelHandlerAreYouSure { CurrentPanelStatus: PanelStatus.Visible })
            ((Button)top.Object.Find("ConfirmGuest")!).Click();
        // The one that this device has opened last stands first.
        if (ConfirmsGuest && top is GameSheet { CurrentPanelStatus: PanelStatus.Visible })
            ((Button)top.Object.Find("PlayerCard")!.Parent!).Click();
    }

    /// <summary>Starts the whole game as a guest and plays it up to the slot machine, with its icons in place.</summary>
    public void StartInMainScene()
    {
        BistroGame.Start(Host, Settings);
        Advance(0.5);
        if (TryFind("GuestButton") is { } guest) Tap(guest);
        Advance(7);
    }

    /// <summary>What a step of the tutorial wants to be tapped, in whatever it has opened.</summary>
    public SceneObject? ButtonOf(TutorialStep step) =>
        TryFind("TutorialOk") ?? TryFind("Enter") ?? TryFind("WildContinue") ?? TryFind("NextLevel") ?? step.TargetObject?.Invoke();

    public void TurnToRestaurant()
    {
        Raise("OnButtonClickedCornerMeta");
        Advance(0.5);
    }

    /// <summary>The server's restaurant is changed, and the game hears of it.</summary>
    public void HaveBuilt(int building, int farm, int vehicle, int statue, long coins = 1_000_000_000)
    {
        Server.Act(turn =>
        {
            turn.Player.Restaurant.Structures = new() { Building = building, Farm = farm, Vehicle = vehicle, Statue = statue };
            turn.Player.Wallet.Coin = coins;
        });
        Raise("RequestPlayerState");
        Raise("RequestAdConfig");
        Advance(0.3);
    }

    /// <summary>On the restaurant's page.</summary>
    public void BuildLastStar()
    {
        HaveBuilt(52, 52, 52, 42);
        Tap("Build_statue");
    }

    /// <summary>Ends a game that was given a data folder. The folder returned holds what was on the disk before it could tidy up.</summary>
    public string Kill()
    {
        Host.Preferences.Dispose();
        string folder = Host.Options.DataFolder, copy = Directory.CreateTempSubdirectory("bistro-test-").FullName;
        foreach (string file in Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Where(file => !file.EndsWith(".open")))
        {
            string target = Path.Combine(copy, Path.GetRelativePath(folder, file));
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            OpenFiles.Copy(file, target);
        }
        Dispose();
        return copy;
    }

    /// <summary>Logs a guest in without any screens, for tests of what comes after.</summary>
    public void LogIn()
    {
        Put(new WebLoginManager());
        Raise("StartGuestAutoLogin");
        Advance(0.1);
    }

    /// <summary>Ends the program wherever it is, and starts it again on the same device. The server goes on.</summary>
    public void RestartProgram()
    {
        Reopen();
        Connect();
        BistroGame.Start(Host, Settings);
    }

    /// <summary>Starts the game anew, as after a change of language, and logs in again.</summary>
    public void Restart()
    {
        BistroGame.StartAnew(Host);
        EnterAgain();
    }

    /// <summary>
    /// Goes on from the login after a restart. A guest who isn't remembered yet is asked again, and gets the same account.
    /// </summary>
    public void EnterAgain()
    {
        Advance(0.6);
        if (TryFind("GuestButton") is { } guest) Tap(guest);
        Advance(7);
    }

    private void Connect()
    {
        Asset<ServerConnection>().Open(Settings);
        Asset<PushService>().IsPermitted = true;
        Asset<TutorialOptions>().OffersLessons = offersLessons;
    }
}
