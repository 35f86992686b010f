using System.Numerics;
using Bistro.Engine;
using Bistro.Game;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.Tutorial;
using Bistro.Game.Ui;
using Bistro.GameServer;
using Bistro.Wire;

namespace Bistro.Tests.WholeGame;

/// <summary>
/// Somebody who finds back to the slot machine from anywhere in the game: he takes what is given, answers what asks
/// and closes the rest. He uses only what a finger can reach.
/// </summary>
public class PatientPlayer : ClientGame
{
    protected const double Glance = 0.5;

    private const int DiaryLength = 40, LongestWayBack = 900, CalmGlances = 5;

    /// <summary>What ignores so many taps in a row is left alone for once, in favour of the way out.</summary>
    private const int Stubbornness = 24;

    /// <summary>Buttons that lead on. A number at the end of a name doesn't count.</summary>
    private static readonly string[] WaysOn =
    [
        "GuestButton", "StoreCancel", "CancelSheet", "CloseAd", "Claim", "TapToClaim", "ClaimPhase", "CollectPrize", "CollectDeckPrize",
        "CollectOutfit", "ContinueChef", "CollectSpin", "LeaveCompletedGame", "NextLevel", "EnterArena", "ArenaContinue", "ArenaCard",
        "HeistCase", "Crosshair", "RaidContinue", "Start", "WildSpinButton", "WildContinue", "CoinSlotStart", "AcceptGift",
    ];

    /// <summary>Buttons that lead back, the best first.</summary>
    private static readonly string[] WaysOut =
    [
        "ConfirmLeave", "GiveUp", "CloseButton", "RefuseMerchant", "NoButton", "Continue", "Okay", "Confirm", "Answer", "CloseVisitButton",
        "CloseMap", "CloseWheel", "CloseFriendsWheel", "LeaveGame", "Back", "InviteClaim", "BackToSlot",
    ];

    private readonly Queue<string> diary = new();
    private readonly Dictionary<string, int> lastTapped = [];
    private int taps, tapsOnward, glancesWithoutButton;

    public PatientPlayer(Scenario scenario, string? dataFolder = null) : base(scenario, dataFolder)
    {
        FrameSeconds = 0.1;
        BistroGame.Start(Host, Settings);
    }

    /// <summary>Nothing is shown, held or awaited on one of the main screen's pages.</summary>
    public bool IsCalm => Host.Scenes.Loaded is [{ Name: SceneNames.Main }] && Top == null && Lesson == null
        && !IsOn("IsSlotSpinning") && !IsOn("IsAutoSpinEnabled") && !IsOn("IsPriorityQueueActive")
        && !IsLocked && Asset<PendingRewardsStateMachine>().IsIdle;

    protected GamePage Page => (GamePage)Amount("ScreenIndex");

    private TutorialStep? Lesson => IsOn("IsTutorialActive")
        ? Host.Scenes.Loaded.SelectMany(scene => scene.GetAll<TutorialController>()).FirstOrDefault()?.CurrentTutorialStep
        : null;

    /// <summary>Goes on until the slot machine has stood ready for a while.</summary>
    public void Settle()
    {
        for (int glances = 0, calm = 0; calm < CalmGlances; glances++)
        {
            if (glances * Glance > LongestWayBack) Assert.Fail($"The game can't be played any more: {Describe()}");
            calm = IsCalm && Page == GamePage.Slot ? calm + 1 : 0;
            if (calm == 0) Help();
            Advance(Glance);
        }
    }

    /// <summary>The game and its top bar show what the server says that the player owns.</summary>
    public void AssertWalletIsTrue()
    {
        // A look at the server makes happen what has fallen due, such as a mate's help, and the game hears of it a moment later.
        WalletDto before, wallet;
        do
        {
            before = Server.Act(turn => turn.Player.Wallet);
            Advance(Glance);
            wallet = Server.Act(turn => turn.Player.Wallet);
        }
        while (WireJson.Write(before) != WireJson.Write(wallet));
        var own = Asset<PlayerWallet>();
        var shown = new WalletDto
        {
            Coin = Coins, Star = own.PlayerStar.Value, Energy = Energy, Shield = own.PlayerShield.Value, Crown = own.PlayerCrown.Value,
            ArcadeToken = own.PlayerArcadeToken.Value, TrailItem = own.PlayerTrailItem.Value, Diamond = own.PlayerDiamond.Value,
            ChefFood = own.PlayerChefFood.Value, ChefExp = own.PlayerChefExp.Value, Trident = own.PlayerTrident.Value,
            WheelToken = own.PlayerWheelToken.Value, EgyptKey = own.PlayerEgyptKey.Value, MerchantToken = own.PlayerMerchantToken.Value,
        };
        AssertSame("The wallet", WireJson.Write(wallet), WireJson.Write(shown));
        AssertSame("The coin counter", wallet.Coin.ToPrice(), ((Counter)Find("Coins")).Text);
        AssertSame("The shield counter", $"{wallet.Shield}", ((Counter)Find("Shields")).Text.Split('/')[0]);
    }

    /// <summary>No prize and no chest lies on the server that the game hasn't offered, but those that come while he plays.</summary>
    public void AssertNothingWaits()
    {
        var triggers = Server.Act(turn => turn.Player.Rewards.Pending
            .Where(bundle => !turn.Player.Absence.Later.Contains(bundle.Id!)).Select(bundle => bundle.RewardTrigger ?? -1)
            .Concat(turn.Player.Chests.Pending.Select(chest => chest.RewardTrigger)).ToList());
        if (triggers.Count > 0)
            Assert.Fail(
                $"Still waiting: {string.Join(", ", triggers.Select(one => (Trigger)one))}; {Describe()}");
    }

    public string Describe() =>
        $"level {Amount("PlayerLevel")}, scenes {string.Join(", ", Host.Scenes.Loaded)}, page {Page}, popup {Top?.GetType().Name}, "
        + $"lesson {Lesson?.StepEventName}, spinning {IsOn("IsSlotSpinning")}, automatic {IsOn("IsAutoSpinEnabled")}, "
        + $"queue {IsOn("IsPriorityQueueActive")}, rewards await {Asset<PendingRewardsStateMachine>().Awaited}, "
        + $"held by {Locks.LockingIDsToString().ReplaceLineEndings("")}\n"
        + $"in reach: {string.Join(", ", Shown().OfType<Button>().Where(IsInReach))}\n"
        + $"asked last: {string.Join(", ", Server.Requests.TakeLast(20))}\n{string.Join("\n", diary)}";

    /// <summary>As the window does it: no frame runs until the player is back.</summary>
    public void WalkAway(TimeSpan time) => Do($"walks away for {time}", () =>
    {
        Host.SetInBackground(true);
        Calendar.Advance(time);
        BeforeFrame();
        Host.SetInBackground(false, time.TotalSeconds);
        Advance(0.01);
    });

    protected void Do(string deed, Action action)
    {
        if (diary.LastOrDefault()?.EndsWith(deed, StringComparison.Ordinal) != true)
            diary.Enqueue($"{Calendar.GetUtcNow():dd. HH:mm:ss} {deed}");
        if (diary.Count > DiaryLength) diary.Dequeue();
        action();
    }

    /// <summary>One move towards the slot machine.</summary>
    protected void Help()
    {
        if (Lesson is { } step && Top is null or PanelHandlerProfile or PanelHandlerTutorialWelcome) Follow(step);
        else if (!GoOn() && !GoBack() && Lesson is { } behindPopup) Follow(behindPopup);
    }

    /// <summary>Takes a prize or makes the next move of a raid. False if there is none.</summary>
    protected virtual bool GoOn()
    {
        if (++tapsOnward % Stubbornness != 0 && TapOneOf(WaysOn)) return true;
        tapsOnward = 0;
        if (Top != null || !IsOn("IsChestOpeningActive")) return false;
        Do("taps the chest stage", () => Tap(GameHost.CanvasSize / 2));
        return true;
    }

    /// <summary>Of those in reach, the one that he has left alone for longest. False if none is in reach.</summary>
    protected bool TapOneOf(params string[] names) => TapIfThere(
        Shown().Where(shown => names.Any(name => IsCalled(shown, name)) && IsInReach(shown))
            .MinBy(button => lastTapped.GetValueOrDefault(button.Name)));

    protected bool TapIfThere(SceneObject? target)
    {
        if (target == null) return false;
        (lastTapped[target.Name], glancesWithoutButton) = (++taps, 0);
        Do($"taps {target}{(Top == null ? "" : $" in {Top.GetType().Name}")}", () => Tap(target));
        return true;
    }

    /// <summary>All that is on the screen, and what is scrolled off it.</summary>
    protected List<SceneObject> Shown()
    {
        var shown = new List<SceneObject>();
        foreach (var scene in Host.Scenes.Loaded.Append(Host.Scenes.Persistent)) Add(scene);
        return shown;

        void Add(SceneObject parent)
        {
            if (!parent.IsLive) return;
            shown.Add(parent);
            for (int i = 0; i < parent.Children.Count; i++) Add(parent.Children[i]);
        }
    }

    /// <summary>
    /// A finger on its middle lands on it. What takes no touches itself, like "Tap to claim", only must not lie behind a popup.
    /// </summary>
    protected bool IsInReach(SceneObject target)
    {
        var middle = target.ToCanvas(target.Size / 2);
        if (target is Button { IsInteractable: false } || middle != Vector2.Clamp(middle, Vector2.Zero, GameHost.CanvasSize)) return false;
        if (!target.IsTouchable) return Top == null || target.IsBelow(Top.Object);
        return Host.Scenes.Pick(middle) is { } hit && (hit == target || hit.IsBelow(target));
    }

    protected void TurnTo(GamePage page) =>
        Do($"turns to {page}", () => Drag(new(320, 420), new(page > Page ? 40 : 600, 420), seconds: 0.3));

    protected static bool IsCalled(SceneObject shown, string name) =>
        shown.Name.StartsWith(name, StringComparison.Ordinal) && !shown.Name.AsSpan(name.Length).ContainsAnyExceptInRange('0', '9');

    private bool GoBack()
    {
        var shown = Shown();
        var button = WaysOut.SelectMany(name => shown.Where(one => one is Button && IsCalled(one, name))).FirstOrDefault(IsInReach);
        if (TapIfThere(button)) return true;
        if (IsOn("IsAutoSpinEnabled") && Top == null) return TapOneOf("SpinButton");
        if (IsCalm && Page != GamePage.Slot) TurnTo(GamePage.Slot);
        else if (Top == null) return IsOn("IsCoinSlotAutoSpinEnabled") ? TapOneOf("CoinSlotSpinButton") : TapOneOf("Card", "Cup");
        else if (++glancesWithoutButton % 6 == 3) Do($"hits the back key in {Top.GetType().Name}", () => PressKey(Key.Back));
        else if (glancesWithoutButton % 6 == 0) Do($"taps on {Top.GetType().Name}", () => Tap(new Vector2(320, 1250)));
        return false;
    }

    private void Follow(TutorialStep step) => Do($"follows the lesson {step.StepEventName}", () =>
    {
        var middle = new Vector2(320, 700);
        var button = ButtonOf(step);
        if (step.SwipeDirection != 0) Drag(middle, middle + new Vector2(200 * step.SwipeDirection, 0), seconds: 0.6);
        else if (!TapIfThere(button) && !TapOneOf("StartTutorial", "Save")) Tap(new Vector2(320, ++taps % 2 == 0 ? 1100 : 250));
    });

    private void AssertSame(string what, string onServer, string shown)
    {
        if (onServer != shown) Assert.Fail($"{what} shows\n{shown}\nand the server has\n{onServer}\n{Describe()}");
    }
}
