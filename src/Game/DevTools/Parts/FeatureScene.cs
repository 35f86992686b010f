using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Slot;
using Bistro.Game.Tutorial;
using Bistro.Game.Ui;

namespace Bistro.Game.DevTools;

/// <summary>
/// The base of scenes that try out a feature. It contains the game's own main scene, so that the feature has everything it needs. The
/// player is made up, and responders answer instead of the server, unless the developer chose the real one.
/// </summary>
public abstract class FeatureScene : ToolScene
{
    public DevOptions DevOptions = null!;
    public MockPlayerData MockPlayerData = null!;
    public PopupOpener PopupOpener = null!;
    public GameEvent GuestLoginConfirmed = null!, ResponseInitialConfig = null!, UpdateTopBar = null!;
    public GameEvent FirstTimeSceneOpeningPassedTutorial = null!;

    private readonly SceneObject testRequestListeners = new() { Name = "TestRequestListeners", IsActive = false };
    private SceneObject? main;
    private bool hasBegun;

    /// <summary>Whether the scene's own script opens the main scene for the player.</summary>
    protected bool IsOpenedByScript { get; init; }

    protected bool IsCanned => DevOptions.EnableTestResponse;

    protected SceneObject Main => main ?? throw new InvalidOperationException("The guest isn't logged in yet");

    [Hears("ResponsePlayerLogin")]
    public void BuildMainScene()
    {
        if (main != null) return;
        main = MainScene.Build(Game);
        main.Size = GameHost.CanvasSize;
        var managers = main.GetAll<HttpClientBase>().ToArray();
        foreach (var manager in managers) manager.Enabled = false;
        foreach (var tutorial in main.GetAll<TutorialController>()) tutorial.Object.IsActive = false;
        Object.Children.Add(main);
        Script(new TestResponseGenerator
        {
            EnableTestResponse = IsCanned, WebRequestListeners = managers, TestRequestListeners = testRequestListeners,
        });
        if (IsCanned) Invoke(PlayFirstReply, 0);
    }

    [Hears("ResponseInitialConfig")]
    public void LetPlayerIn()
    {
        if (hasBegun) return;
        hasBegun = true;
        Invoke(() =>
        {
            if (!IsOpenedByScript || !IsCanned) FirstTimeSceneOpeningPassedTutorial.Raise();
            Begin();
        }, 0.1f);
    }

    /// <summary>Fills in what the server's first reply would say about the feature.</summary>
    protected virtual void MakeUp()
    {
    }

    /// <summary>Begins what the scene shows. Called when the player has entered the main scene.</summary>
    protected virtual void Begin()
    {
    }

    /// <summary>Adds a script that works only while responders answer instead of the server.</summary>
    protected T Canned<T>(T script) where T : Component
    {
        testRequestListeners.Components.Add(script);
        return script;
    }

    /// <summary>Answers a request with a response event, without changing any data.</summary>
    protected void Answer(string request, string response) => Canned(new Echo(request, response));

    protected Action Opens(string popup) => () => PopupOpener.Open(Game.Assets.Get<StringVariable>(popup));

    /// <summary>Returns an action that does nothing while the screen is locked, as with the buttons of the game.</summary>
    protected Action WhenFree(Action action) => () =>
    {
        if (!Game.Assets.Get<LockStateController>().IsAnyObjectIdLocking()) action();
    };

    protected sealed override void Layout()
    {
        Object.Children.Add(testRequestListeners);
        Canned(new TestRewardCollector());
        Canned(new TestChestManager());
        Answer("RequestGetAllPendingRewards", "ResponseGetAllPendingRewards");
        base.Layout();
        if (IsCanned) MockPlayerData.MakeUp();
        else Script(new WebLoginManager());
    }

    protected sealed override void Start()
    {
        if (IsCanned) BuildMainScene();
        else GuestLoginConfirmed.Raise();
    }

    private void PlayFirstReply()
    {
        Main.GetAll<SlotMachineController>().Single().IsTestResponseEnabled = true;
        MakeUp();
        ResponseInitialConfig.Raise();
        UpdateTopBar.Raise();
    }
}
