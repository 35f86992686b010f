using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Slot;
using Bistro.Game.Tutorial;
using Bistro.Game.Ui;

namespace Bistro.Game.DevTools;

/// <summary>
/// A scene that holds the game's own main scene, so that a feature finds all that it stands on: top bar, curtain, rewards.
/// A made-up player plays it, and responders answer in place of the server, unless the developer has asked for the real managers.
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

    /// <summary>The scene's own script lets the player in.</summary>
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

    /// <summary>Fills in what the server's first reply would say of the feature.</summary>
    protected virtual void MakeUp()
    {
    }

    /// <summary>The player is in.</summary>
    protected virtual void Begin()
    {
    }

    /// <summary>A script that works only while the answers are canned.</summary>
    protected T Canned<T>(T script) where T : Component
    {
        testRequestListeners.Components.Add(script);
        return script;
    }

    /// <summary>The request gets its response, and the data stays as it was made up.</summary>
    protected void Answer(string request, string response) => Canned(new Echo(request, response));

    protected Action Opens(string popup) => () => PopupOpener.Open(Game.Assets.Get<StringVariable>(popup));

    /// <summary>Does it unless the screen is held, as a button of the game would.</summary>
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
