using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Tests.Ui;

public sealed class PanelHandlerTests : IDisposable
{
    private static readonly Vector2 BesideThePopup = new(320, 60);

    private readonly TestGame game = new();
    private readonly LockStateController locks;

    public PanelHandlerTests() => locks = game.Locks;

    public void Dispose() => game.Dispose();

    [Fact]
    public void APopupLocksTheGameUntilItHasClosed()
    {
        var popup = game.Put(new NotePopup());
        popup.ShowPanel();
        Assert.True(popup.IsVisible && locks.IsUIBlockingWorldObjects.Value);
        game.Advance(0.3);
        Assert.Equal(Vector2.One, popup.Paper.Scale);

        game.Tap(popup.Paper);
        Assert.True(popup.IsVisible);
        game.Tap(BesideThePopup);
        game.Advance(0.1);
        Assert.True(popup.IsVisible && locks.IsAnyObjectIdLocking());
        game.Advance(0.2);
        Assert.False(popup.IsVisible || locks.IsAnyObjectIdLocking());
        Assert.Equal(1, popup.TimesClosed);
    }

    [Fact]
    public void APopupWaitsUntilWhatThePlayerHasWonIsInItsPlace()
    {
        var flying = game.Asset<BoolVariable>("AreRewardsFlying");
        var popup = game.Put(new NotePopup());
        flying.Value = true;
        popup.ShowPanel();
        game.Advance(1);
        Assert.Equal((0, true), (popup.Object.Alpha, game.IsLocked));
        flying.Value = false;
        game.Advance(0.3);
        Assert.Equal((1, Vector2.One), (popup.Object.Alpha, popup.Paper.Scale));
    }

    /// <summary>
    /// Taps on a popup made of a paper with round corners and a star. A tap on either leaves it open,
    /// and a tap on a transparent place closes it.
    /// </summary>
    [Theory]
    [InlineData(0, 200, true), InlineData(-195, 200, true), InlineData(197, 103, false), InlineData(0, 60, false)]
    [InlineData(0, -150, true), InlineData(-95, -245, false)]
    public void ATapWhereThePopupIsClearClosesIt(float x, float y, bool staysOpen)
    {
        var popup = game.Put(new LoosePopup());
        popup.ShowPanel();
        game.Advance(0.5);
        game.Screenshot().Dispose();
        game.Tap(GameHost.CanvasSize / 2 + new Vector2(x, y));
        game.Advance(0.5);
        Assert.Equal(staysOpen, popup.IsVisible);
    }

    [Fact]
    public void ADoubleTapDoesNotCloseThePopupThatItOpened()
    {
        var popup = game.Put(new NotePopup());
        popup.ShowPanel();
        game.Tap(BesideThePopup);
        game.Advance(0.5);
        Assert.True(popup.IsVisible);
    }

    /// <summary>Opens and closes a popup faster than it can move. In the end it must be open, because it was opened last.</summary>
    [Theory]
    [InlineData(0.05)]
    [InlineData(0.15)]
    [InlineData(0.25)]
    public void APopupOpenedAgainWhileItClosesStaysOpen(double secondsBetween)
    {
        var popup = game.Put(new NotePopup());
        bool hasQueueGoneOn = false;
        for (int i = 0; i < 3; i++)
        {
            popup.ShowPanel();
            game.Advance(secondsBetween);
            popup.HidePanel();
            game.Advance(0.1);
        }
        popup.PanelPostCloseQueueAction = () => hasQueueGoneOn = true;
        popup.ShowPanel();
        game.Advance(1);
        Assert.True(popup.IsVisible && locks.IsUIBlockingWorldObjects.Value && !hasQueueGoneOn);
        Assert.Equal(Vector2.One, popup.Paper.Scale);

        popup.HidePanel();
        game.Advance(0.3);
        Assert.True(!popup.IsVisible && !locks.IsAnyObjectIdLocking() && hasQueueGoneOn);
    }

    [Fact]
    public void AnEarlierAutoCloseDoesNotEndALaterOpening()
    {
        var popup = game.Put(new NotePopup { ClosesAfter = 1 });
        popup.ShowPanel();
        game.Advance(0.5);
        popup.HidePanel();
        game.Advance(0.3);
        popup.ShowPanel();
        game.Advance(1);
        Assert.True(popup.IsVisible);
        game.Advance(0.5);
        Assert.False(popup.IsVisible);
    }

    [Fact]
    public void APopupCanSlideInAndOut()
    {
        Vector2 away = new(0, 1200);
        var popup = game.Put(new NotePopup { SlidesInFrom = away });
        popup.ShowPanel();
        Assert.Equal(away, popup.Paper.Position);
        game.Advance(0.3);
        Assert.Equal(Vector2.Zero, popup.Paper.Position);
        popup.HidePanel();
        game.Advance(0.3);
        Assert.Equal(away, popup.Paper.Position);
    }

    /// <summary>
    /// A popup makes way for a chest or a mini-game, which may come at any moment, even while the popup is still opening or closing. It
    /// must stay away, can be closed meanwhile, and must answer taps when it is back.
    /// </summary>
    [Fact]
    public void APopupThatMakesWayStaysAway_CanBeClosedThere_AndAnswersTapsWhenItComesBack()
    {
        var (flying, popup) = (game.Asset<BoolVariable>("AreRewardsFlying"), game.Put(new NotePopup { IsProtected = true }));
        flying.Value = true;
        popup.ShowPanel();
        popup.MakeWay();
        flying.Value = false;
        game.Advance(0.1);
        Assert.False(popup.IsVisible);

        popup.AllOpeningAnimations();
        game.Advance(0.3);
        popup.MakeWay();
        game.Advance(0.1);
        popup.HidePanel();
        game.Advance(0.3);
        Assert.Equal((1, false), (popup.TimesClosed, game.IsLocked));

        popup.ShowPanel();
        game.Advance(0.3);
        popup.MakeWay();
        game.Advance(0.3);
        popup.AllOpeningAnimations();
        game.Advance(0.3);
        game.Tap(BesideThePopup);
        game.Advance(0.3);
        Assert.Equal(2, popup.TimesClosed);
    }

    [Fact]
    public void APopupThatDeclinesOrGoesAwayLeavesNoLock()
    {
        bool hasQueueGoneOn = false;
        var declining = game.Put(new NotePopup { Declines = true, PanelPostCloseQueueAction = () => hasQueueGoneOn = true });
        declining.ShowPanel(delay: 0.2f);
        Assert.True(locks.IsAnyObjectIdLocking());
        game.Advance(0.3);
        Assert.True(!locks.IsAnyObjectIdLocking() && hasQueueGoneOn);

        var popup = game.Put(new NotePopup());
        popup.ShowPanel();
        popup.Object.Destroy();
        Assert.False(locks.IsAnyObjectIdLocking());
    }

    [Fact]
    public void PopupsOpenByIdentifierAndAreBuiltOnce()
    {
        game.Asset<IDToInstantiatorDictionary>().Add<NotePopup>("ID_Popup_Note", "note");
        var canvas = game.Put(new InstantiatorPopup());
        Open("ID_Popup_Unknown");
        Assert.Empty(canvas.Object.Children);

        Open("ID_Popup_Note");
        Open("ID_Popup_Note");
        var popup = canvas.Object.GetAll<NotePopup>().Single();
        Assert.True(popup.IsVisible && popup.PopupTypeID!.Value == "note");

        popup.IsNeededOnce = true;
        popup.HidePanel();
        game.Advance(0.3);
        Open("ID_Popup_Note");
        var next = canvas.Object.GetAll<NotePopup>().Single();
        Assert.True(next != popup && next.IsVisible);
    }

    [Fact]
    public void TheServerQueuesPopupsUnderTheirIdentifiers()
    {
        game.Asset<IDToInstantiatorDictionary>().Add<NotePopup>("ID_Popup_Note", "note");
        game.Asset<RemoteConfigReader>().CheckAndParseRemoteConfig(new RemoteConfig { QueueLogin = ["unknown", "note"] });
        Assert.Equal(
            [game.Asset<StringVariable>("ID_Popup_Note")], game.Asset<StringVariableListVariable>("StringVariableListLoginQueue").Value);
    }

    [Fact]
    public void APopupThatWaitsKeepsItsLockAndItsPlaceInTheQueue()
    {
        var (reply, prices) = (game.Asset<GameEvent>("ResponseNote"), new List<Action>());
        int queueSteps = 0;
        var popup = game.Put(new NotePopup { PanelPostCloseQueueAction = () => queueSteps++ });
        popup.WaitsFor = wait =>
        {
            wait.Callback()();
            wait.For(reply, then: () => prices.Add(wait.Callback()));
        };
        popup.ShowPanel(delay: 0.2f);
        game.Advance(3);
        popup.ShowPanel();
        reply.Raise();
        Assert.True(popup.IsPanelActive && !popup.IsVisible && locks.IsWaitingCircleRequested() && queueSteps == 0);

        prices.Single()();
        Assert.True(popup.IsVisible && locks.IsUIBlockingWorldObjects.Value && !locks.IsWaitingCircleRequested() && queueSteps == 0);
        Assert.Empty(reply.EventListeners);
    }

    /// <summary>
    /// A popup must make one sound when it opens and one when it closes. If the circle that asks the player to wait was shown before, that
    /// closes without a sound, and the popup must still make its own.
    /// </summary>
    [Fact]
    public void EveryChangeOfPopupsIsHeardOnce()
    {
        game.Put(new AudioManager());
        game.Put(new PanelHandlerWaitingCircle());
        Action reply = null!;
        var popup = game.Put(new NotePopup { WaitsFor = wait => reply = wait.Callback() });
        popup.ShowPanel();
        game.Advance(1);
        reply();
        Assert.Equal(["PopupOpen"], Sounds());

        popup.HidePanel();
        game.Put(new NotePopup()).ShowPanel();
        Assert.Equal(["PopupClose"], Sounds());

        string[] Sounds()
        {
            game.Advance(0.05);
            var playing = game.Asset<AudioSourceHolder>().List.Where(source => source.IsPlaying).ToArray();
            string[] names = [.. playing.Select(source => source.Clip!.Name)];
            foreach (var source in playing) source.Stop();
            return names;
        }
    }

    [Theory]
    [InlineData("refused", true)]
    [InlineData("silence", true)]
    [InlineData("exception", true)]
    [InlineData("closed", false)]
    public void AnOpeningThatFailsFreesTheLockAndTheQueue(string failure, bool isPlayerTold)
    {
        var messages = game.Put(new NotificationController());
        int queueSteps = 0;
        var answers = new List<Action>();
        var popup = game.Put(new NotePopup { PanelPostCloseQueueAction = () => queueSteps++ });
        popup.WaitsFor = wait =>
        {
            answers.Add(wait.Callback());
            wait.For(game.Asset<GameEvent>("ResponseNote"), () => throw new FormatException(), game.Asset<GameEvent>("NoteRefused"));
        };
        popup.ShowPanel();
        if (failure == "silence") game.Advance(30.1);
        else if (failure == "closed") popup.HidePanel();
        else game.Raise(failure == "refused" ? "NoteRefused" : "ResponseNote");

        Assert.Equal(failure == "exception" ? 1 : 0, game.TakeFailures().Count);
        Assert.True(!popup.IsPanelActive && !locks.IsAnyObjectIdLocking() && queueSteps == 1 && popup.TimesClosed == 0);
        Assert.Equal(isPlayerTold, messages.Object.Children[0].IsActive);

        // A late answer doesn't count for the next opening.
        popup.WaitsFor = wait => wait.Callback();
        popup.ShowPanel();
        answers[0]();
        Assert.False(popup.IsVisible);
    }

    [Theory]
    [InlineData(false, "pre-open post-open pre-close post-close queue")]
    [InlineData(true, "pre-open pre-close post-close queue")]
    public void TheHooksRunInTheirOrder(bool skipsAnimation, string expected)
    {
        var steps = new List<string>();
        var popup = game.Put(new NotePopup
        {
            Skips = skipsAnimation, PanelPreOpenEvent = () => steps.Add("pre-open"), PanelPostOpenEvent = () => steps.Add("post-open"),
            PanelPreClosingEvent = () => steps.Add("pre-close"), PanelPostCloseEvent = () => steps.Add("post-close"),
            PanelPostCloseQueueAction = () => steps.Add("queue"),
        });
        popup.ShowPanel();
        popup.ToggleBackButtonClickability(false);
        game.Advance(0.5);
        game.Tap(BesideThePopup);
        Assert.Equal(PanelStatus.Visible, popup.CurrentPanelStatus);

        popup.HidePanel();
        Assert.Equal(!skipsAnimation, popup.IsVisible);
        game.Advance(0.3);
        Assert.Equal(expected, string.Join(' ', steps));
    }

    private void Open(string id) => game.Asset<PopupOpener>().Open(game.Asset<StringVariable>(id));

    private sealed class NotePopup : PanelHandler
    {
        public SceneObject Paper { get; } = new() { Size = new(400, 500) };
        public float ClosesAfter { get; init; }
        public bool Declines { get; init; }
        public Vector2? SlidesInFrom { get; init; }
        public bool IsNeededOnce { get; set; }
        public bool IsProtected { get; init; }
        public bool Skips { get; init; }
        public Action<PopupWait>? WaitsFor { get; set; }
        public int TimesClosed { get; private set; }

        public void MakeWay() => MoveAside();

        protected override bool SkipAnimation => Skips;
        protected override bool TakesTapsWhileMovingIn => !IsProtected;
        protected override float AutoCloseDuration => ClosesAfter;
        protected override Vector2? MoveInStartPosition => SlidesInFrom;
        protected override bool ShouldDestroyOnHide => IsNeededOnce;
        protected override SceneObject CreatePanel() => Paper;
        protected override void OnPanelPostClose() => TimesClosed++;

        public override void ShowPanel()
        {
            if (WaitsFor != null) ShowWhenReady(WaitsFor);
            else if (!Declines) base.ShowPanel();
        }
    }

    private sealed class LoosePopup : PanelHandler
    {
        protected override SceneObject CreatePanel() => new()
        {
            Size = new(400, 600),
            Children =
            {
                new Picture { Source = "Star", Position = new(0, -150), Size = new(200) },
                new Panel { Position = new(0, 200), Size = new(400, 200), Radius = 40 },
            },
        };
    }
}
