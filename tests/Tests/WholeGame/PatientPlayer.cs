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
/// Plays like somebody who finds his way back to the slot machine from anywhere in the game: he takes what he is given, answers questions
/// and closes everything else. He taps only what a finger can reach.
/// </summary>
public class PatientPlayer : ClientGame
{
    protected const double Glance = 0.5;

    private const int DiaryLength = 40, LongestWayBack = 900, CalmGlances = 5;

    /// <summary>After this many taps on buttons that lead on, he tries a way back for once, because one of them may not react.</summary>
    private const int Stubbornness = 24;

    /// <summary>The buttons that lead on, for instance to the next prize. A number at the end of a button's name is ignored.</summary>
    private static readonly string[] WaysOn =
    [
        "GuestButton", "StoreCancel", "CancelSheet", "CloseAd", "Claim", "TapToClaim", "ClaimPhase", "CollectPrize", "CollectDeckPrize",
        "CollectOutfit", "ContinueChef", "CollectSpin", "LeaveCompletedGame", "NextLevel", "EnterArena", "ArenaContinue", "ArenaCard",
        "HeistCase", "Crosshair", "RaidContinue", "Start", "WildSpinButton", "WildContinue", "CoinSlotStart", "AcceptGift",
    ];

    /// <summary>The buttons that lead back to the slot machine, with the best ones first.</summary>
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

    /// <summary>
    /// Whether the player could do something on one of the main screen's pages: no popup or lesson is open,
    /// nothing spins, and the game waits for nothing.
    /// </summary>
    public bool IsCalm => Host.Scenes.Loaded is [{ Name: SceneNames.Main }] && Top == null && Lesson == null
        && !IsOn("IsSlotSpinning") && !IsOn("IsAutoSpinEnabled") && !IsOn("IsPriorityQueueActive")
        && !IsLocked && Asset<PendingRewardsStateMachine>().IsIdle;

    protected GamePage Page => (GamePage)Amount("ScreenIndex");

    private TutorialStep? Lesson => IsOn("IsTutorialActive")
        ? Host.Scenes.Loaded.SelectMany(scene => scene.GetAll<TutorialController>()).FirstOrDefault()?.CurrentTutorialStep
        : null;

    /// <summary>Plays on until the slot machine has been ready for a while. Fails if that takes too long.</summary>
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

    /// <summary>
    /// Checks that the game, with the numbers at the top of the screen, shows exactly what the player owns on the server.
    /// </summary>
    public void AssertWalletIsTrue()
    {
        // Asking the server makes it do what is due, such as a mate's help. The game hears of it a moment later.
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

    /// <summary>
    /// Checks that the server keeps no prize or chest that the game should have offered to the player by now. Those that are meant to come
    /// only while he plays don't count.
    /// </summary>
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

    /// <summary>Leaves the game for some time, during which its window is in the background and no frame runs.</summary>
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

    /// <summary>Makes one move that leads back towards the slot machine.</summary>
    protected void Help()
    {
        if (Lesson is { } step && Top is null or PanelHandlerProfile or PanelHandlerTutorialWelcome) Follow(step);
        else if (!GoOn() && !GoBack() && Lesson is { } behindPopup) Follow(behindPopup);
    }

    /// <summary>Takes a prize, or makes the next move of a raid. Returns false if there is neither.</summary>
    protected virtual bool GoOn()
    {
        if (++tapsOnward % Stubbornness != 0 && TapOneOf(WaysOn)) return true;
        tapsOnward = 0;
        if (Top != null || !IsOn("IsChestOpeningActive")) return false;
        Do("taps the chest stage", () => Tap(GameHost.CanvasSize / 2));
        return true;
    }

    /// <summary>
    /// Taps one of the buttons with these names that a finger can reach, namely the one that was left alone for
    /// longest. Returns false if there is none.
    /// </summary>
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

    /// <summary>Returns everything that is on the screen, and also what is scrolled off it.</summary>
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
    /// Whether a finger on the middle of the object would touch it. An object that doesn't react to touches, such as the words "Tap to
    /// claim", only needs to be in front of all popups.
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
