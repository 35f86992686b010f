using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using static Bistro.Game.Framework.TransitionType;

namespace Bistro.Game.DevTools;

/// <summary>Shows the pages with eighteen made-up icons. Buttons go through all curtains, start cards and banners.</summary>
public sealed class PagesShowcase : Component
{
    private const int LeftIcons = 10, RightIcons = 8;

    private static readonly string[] IconPictures =
        ["Chest", "Diamond", "GiftBox", "Star", "Pizza", "Energy", "Reel_Event", "Reel_Heist", "Globe"];
    private static readonly string[] StartCards =
        ["RequestEagleGameAsPendingReward", "ShowSplashWildGame", "RequestShellGameAsPendingReward"];

    private static readonly TransitionType[] Curtains =
    [
        EnemySceneTransitionHeist, EnemySceneTransitionSabotage, GoingFromMapLevelAdvancementToCore,
        SceneTransitionToDisplayShellGameAfterLevelAdvancementClosed, ReturningFromTrailToPreviousScreen,
        ReturningFromCoinSlotGameToCore, GoingFromArenaLevelSelectionToCore, ReturningFromTreasureTombToPreviousScreen,
        ReturningFromPearlGameToCore, ReturningFromTokenWheelGameToCore,
    ];

    public FloatingIcons FloatingIcons = null!;
    public Transitions Transitions = null!;
    public TransitionStateMachine TransitionStateMachine = null!;
    public InGameNotification InGameNotification = null!;
    public IntVariable PlayerLevel = null!, ShellGameType = null!;
    public LongVariable ServerTime = null!;
    public FloatVariable LoadingProgressAddressablesDownload = null!;
    public StringVariable FullName = null!, Image = null!;
    public GameEvent FirstTimeSceneOpeningPassedTutorial = null!, PopupPriorityQueueManagerEnded = null!,
        SceneTransitionReturnFromSide = null!;

    private int curtainsShown, cardsShown, bannersShown;

    /// <summary>Whether every icon is an animated skeleton. This is the hardest case when the player turns the page.</summary>
    public bool AreAllIconsAnimated { get; init; }

    /// <summary>Returns as soon as a curtain has covered the screen, because there is no other screen here to go to.</summary>
    [Hears("SceneTransitionAnimationClosedCoveringPlayerCameraAndReadyToAdvance")]
    public void ComeBack()
    {
        if (TransitionStateMachine.Current is { IsReturn: false }) SceneTransitionReturnFromSide.Raise();
    }

    protected override void Layout()
    {
        PlayerLevel.Value = 3;
        FullName.Value = "You";
        Image.Value = "a:0";
        ServerTime.Value = Game.Time.Calendar.GetUtcNow().ToUnixTimeMilliseconds();
        foreach (var row in FloatingIcons.Rows) row.Config.IsAvailable = !row.Design.IsTop;
        FloatingIcons.Rows.RemoveAll(static row => row.Design.IsTop || row.Page != GamePage.Slot);
        for (int i = 0; i < LeftIcons + RightIcons; i++) AddIcon(i, GamePage.Slot);
        foreach (int i in new[] { 0, 1, LeftIcons }) AddIcon(i, GamePage.Restaurant);

        Object.Size = GameHost.CanvasSize;
        Object.Components.Add(new GameStateController());
        Object.Components.Add(new ConfigNotificationDisplayController());
        Object.Children.Add(
            new ScreenSelectionController(), new PanelHandlerTopBar(), new PanelHandlerPushNotification(),
            new MiniGameSplashAnimationController(), new TransitionAnimationController(),
            new Row
            {
                Size = new(440, 56), Position = new(0, 82), Spacing = 6,
                Children =
                {
                    Button("Curtain", ShowCurtain), Button("Card", ShowCard), Button("Banner", ShowBanner), Button("Bubble", ShowBubble),
                },
            });
    }

    protected override void Start()
    {
        FirstTimeSceneOpeningPassedTutorial.Raise();
        PopupPriorityQueueManagerEnded.Raise();
    }

    private static PushButton Button(string name, Action clicked) =>
        new()
        {
            Name = $"Show{name}", Text = name, Color = ButtonColor.Blue, Size = new Vector2(104, 54), FontSize = 20, Clicked = clicked,
        };

    private void AddIcon(int number, GamePage page)
    {
        var (id, config) = (Game.Assets.Get<StringVariable>($"MadeUp{number}"), Game.Assets.Get<Config>($"MadeUp{number}"));
        id.Value = id.Name;
        config.ConfigId = id.Name;
        config.IsAvailable = true;
        config.FloatingIconOrder = number;
        // The second icon's countdown ends after half a minute.
        config.CountdownData.SetEndTime(ServerTime.Value + (number == 1 ? 30_000 : (number + 1) * 15_000_000L));
        bool isAnimated = AreAllIconsAnimated || number == 5;
        FloatingIcons.Rows.Add(new FloatingIconRow(id, config, new()
        {
            AlignmentType = number < LeftIcons ? Alignment.TopLeft : Alignment.TopRight, HasTimer = number % 4 != 3,
            SpriteBackground = isAnimated ? "" : IconPictures[number % IconPictures.Length],
            SkeletalData = isAnimated ? "IconShop" : "", SkeletalSkinName = "Shop",
            NotificationVariable = () => number % 3 == 0 ? number * 8 : number == 2 ? 0 : -1, RankVariable = () => number == 11 ? 12 : 0,
            IsUnlocked = () => number != 7, LevelToUnlock = 12,
        }, page));
    }

    private void ShowCurtain()
    {
        var transition = Transitions[Curtains[curtainsShown++ % Curtains.Length]];
        Transitions.Play(transition.Type);
        Object.Animate(1.2f, share => LoadingProgressAddressablesDownload.Value = share * 100).Delay(1.3f).OnComplete(() =>
        {
            for (int i = 0; i < transition.Confirmations; i++) Transitions.Confirm(transition.Type);
        });
    }

    /// <summary>Shows the next start card. The one of the shell game has four looks.</summary>
    private void ShowCard()
    {
        int card = cardsShown++ % (StartCards.Length + 3);
        ShellGameType.Value = card - 1;
        Game.Assets.Get<GameEvent>(StartCards[Math.Min(card, StartCards.Length - 1)]).Raise();
    }

    private void ShowBanner()
    {
        var types = Enum.GetValues<NotificationEnums>();
        InGameNotification.Show(new(types[bannersShown++ % types.Length], "Mia", $"a:{bannersShown % 12}")
        {
            Data = 310_000, AmountEnergy = 5, CardName = "1_1", AchievementType = 5,
        });
    }

    private void ShowBubble()
    {
        var icon = FloatingIcons.GetFloatingIconWithName("MadeUp0");
        icon?.SetWidgetText("+300 energy!");
        icon?.PlayWidgetAnimation();
    }
}
