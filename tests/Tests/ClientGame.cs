using Bistro.Engine;
using Bistro.Game;
using Bistro.Game.Connection;
using Bistro.Game.Platform;
using Bistro.Game.Tutorial;
using Bistro.Game.Ui;
using Bistro.GameServer;

namespace Bistro.Tests;

/// <summary>Plays the real client against the real rules of the local server, in one process.</summary>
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

    /// <summary>Opens a second game on the same server, for the player with this identity, or else for a new player.</summary>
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
    /// Whether the game gets past the questions of the login by itself: whether a new guest is sure, whether somebody who returns wants to
    /// play on, and which of several games is his. Tests of the login itself turn it off.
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
        // Picks the first game listed: the last one played here.
        if (ConfirmsGuest && top is GameSheet { CurrentPanelStatus: PanelStatus.Visible })
            ((Button)top.Object.Find("PlayerCard")!.Parent!).Click();
    }

    /// <summary>Starts the whole game as a guest, and plays it until the slot machine and the icons around it can be used.</summary>
    public void StartInMainScene()
    {
        BistroGame.Start(Host, Settings);
        Advance(0.5);
        if (TryFind("GuestButton") is { } guest) Tap(guest);
        Advance(7);
    }

    /// <summary>Returns the button that this step of the tutorial asks for, or one in a popup that the step has opened.</summary>
    public SceneObject? ButtonOf(TutorialStep step) =>
        TryFind("TutorialOk") ?? TryFind("Enter") ?? TryFind("WildContinue") ?? TryFind("NextLevel") ?? step.TargetObject?.Invoke();

    public void TurnToRestaurant()
    {
        Raise("OnButtonClickedCornerMeta");
        Advance(0.5);
    }

    /// <summary>Changes the player's restaurant and coins on the server, and lets the game ask for them.</summary>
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

    /// <summary>Builds the last star of the player's restaurant. Its page must be open.</summary>
    public void BuildLastStar()
    {
        HaveBuilt(52, 52, 52, 42);
        Tap("Build_statue");
    }

    /// <summary>
    /// Ends the game without giving it time to save anything. Returns a folder with what was on the disk at that moment, from which a test
    /// can start another game. Needs a game that was given its data folder.
    /// </summary>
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

    /// <summary>Logs a guest in without any screens, for tests of what comes after the login.</summary>
    public void LogIn()
    {
        Put(new WebLoginManager());
        Raise("StartGuestAutoLogin");
        Advance(0.1);
    }

    /// <summary>Ends the program wherever it is, and starts it again on the same device. The server keeps running.</summary>
    public void RestartProgram()
    {
        Reopen();
        Connect();
        BistroGame.Start(Host, Settings);
    }

    /// <summary>Starts the game anew without ending the program, as a change of language does, and logs in again.</summary>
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
