using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

public sealed partial class PanelHandlerContest
{
    private const float StageY = -108, SideX = 148, ButtonsY = 618;
    private const string GoldPileAsset = "contests/GoldPile", GoldPileDamagedAsset = "contests/GoldPileDamaged";
    private static readonly Vector2 StageSize = new(564, 640);

    private readonly PopupFrame frame = new() { Position = new(0, -14), Size = new(596, 1090) };
    private readonly Title TextTitle = new() { Name = "ContestTitle", Position = new(0, -609), FontSize = 64 };
    private readonly Picture TitleResult = new() { Source = "RewardBanner", Position = new(0, -596), Size = new(540, 148) };
    private readonly ProgressBar ProgressBarMaster = new() { Name = "MatchesWon", Position = new(-84, -482), Size = new(360, 46) };
    private readonly UIRewardBackground UIRewardBackgroundGrandPrize = Prize(new(172, -484), 64);
    private readonly UIRewardBackground UIRewardBackgroundMission = Prize(new(0, -138), 112);
    private readonly Picture BackgroundImage = new() { RelativeSize = Vector2.One };
    private readonly Title TextLevel = new() { Position = new(0, -338), Size = new(170, 56), FontSize = 42 };
    private readonly Text TextPrize = OnStage(new(0, -232), new(160, 40)), TextYourReward = OnStage(new(0, -242), new(160, 70));
    private readonly ContestChefInfo PlayerChefInfo = new(side: -1) { Name = "PlayerPile" };
    private readonly ContestChefInfo OpponentChefInfo = new(side: 1) { Name = "OpponentPile" };
    private readonly Avatar ProfileImagePlayer = Face(-1, ButtonColor.Blue), ProfileImageOpponent = Face(1, ButtonColor.Red);
    private readonly Text TextNamePlayer = PlayerName(-1), TextNameOpponent = PlayerName(1);
    private readonly ProgressBar ProgressBarPlayer = Bar(-1, ButtonColor.Blue), ProgressBarOpponent = Bar(1, ButtonColor.Red);
    private readonly Picture[] hearts = [Heart(), Heart()];
    private readonly Text TextMissionAmount = Line("Goal"), TextOnlyRaids = Line("OnlyRaids"), TextSearch = Line("Search");
    private readonly Text TextNextSpin = new()
    {
        Name = "NextSpin", Position = new(0, 482), Size = new(390, 70), Style = RowLook.Ink, FontSize = 28,
    };
    private readonly TimeLeft PanelHandlerTimerMission = new() { Position = new(0, 482) };
    private readonly TimeLeft PanelHandlerTimerEvent = new() { Position = new(0, 482) };
    private readonly Particles confetti = Confetti.New();
    private readonly PushButton ConfirmButton = new() { Name = "Confirm", Size = new(300, 100) };
    private readonly PushButton RestButton = new()
    {
        Name = "Rest", Color = ButtonColor.Blue, Position = new(-160, ButtonsY), Size = new(250, 100),
    };

    protected override SceneObject CreatePanel()
    {
        frame.Closed = OnButtonClickedClose;
        ConfirmButton.Clicked = OnButtonClickedConfirm;
        RestButton.Clicked = OnButtonClickedRest;
        (TextSearch.Value, RestButton.Text) = (LocalizationManager.ContestSearch(), LocalizationManager.ContestRest());
        (TextNextSpin.Value, TextOnlyRaids.Value) = (LocalizationManager.ContestNextSpin(), LocalizationManager.ContestOnlyRaids());
        (TextPrize.Value, TextYourReward.Value) = (LocalizationManager.ContestPrize(), LocalizationManager.ContestYourReward());
        // The last match has two prizes. They stand one below the other, as the leader's pile would hide one beside it.
        (UIRewardBackgroundMission.Name, UIRewardBackgroundMission.ColumnCount, UIRewardBackgroundMission.Align) =
            ("MatchPrize", 1, Place.Top);
        PlayerChefInfo.SkeletonGraphic.Happened += ObserveChefEvent;
        OpponentChefInfo.SkeletonGraphic.Happened += ObserveChefEvent;
        (confetti.Position, confetti.PlaysWhenShown, confetti.IsActive) = (new(-SideX / 2, StageY), false, true);
        ProgressBarPlayer.Children.Add(hearts[0]);
        ProgressBarOpponent.Children.Add(hearts[1]);
        frame.Content.Children.Add(
            new Mask
            {
                Position = new(0, StageY), Size = StageSize, Radius = 24, Children = { BackgroundImage, PlayerChefInfo, OpponentChefInfo },
            },
            new Picture { Source = "contests/StageFrame", Position = new(0, StageY), Size = StageSize + new Vector2(16) },
            TitleResult, TextTitle, ProgressBarMaster, UIRewardBackgroundGrandPrize, TextLevel, TextPrize, TextYourReward,
            UIRewardBackgroundMission, ProfileImagePlayer, ProfileImageOpponent, TextNamePlayer, TextNameOpponent, ProgressBarPlayer,
            ProgressBarOpponent, new Title { Value = "VS", Position = new(0, 222), Size = new(140, 90), FontSize = 68 },
            TextMissionAmount, TextOnlyRaids, TextSearch, TextNextSpin, PanelHandlerTimerMission, PanelHandlerTimerEvent, RestButton,
            ConfirmButton,
            new FlatButton
            {
                Name = "ContestHelp", Position = new(-238, 482), Size = new(60), Clicked = ShowInfo,
                Children = { new Picture { Source = "Info", RelativeSize = Vector2.One } },
            },
            confetti);
        return frame;
    }

    private static Avatar Face(int side, SurfaceColor color) =>
        new() { Position = new(side * SideX, 240), Size = new(80, 84), FrameColor = color };

    private static ProgressBar Bar(int side, SurfaceColor color) => new()
    {
        Name = side < 0 ? "PlayerBar" : "OpponentBar", Position = new(side * SideX, 346), Size = new(250, 44), Color = color,
    };

    /// <summary>Creates the heart that marks a bar as the strength a player has left, not as points won.</summary>
    private static Picture Heart() => new() { Source = "contests/Heart", Position = new(-112, -2), Size = new(54) };

    private static Text PlayerName(int side) => new()
    {
        Position = new(side * SideX, 302), Size = new(250, 36), Style = RowLook.Ink, FontSize = 26, MaxLines = 1, IsRich = false,
    };

    private static Text Line(string name) =>
        new() { Name = name, Position = new(0, 412), Size = new(540, 76), Style = RowLook.Ink, FontSize = 28 };

    private static Text OnStage(Vector2 position, Vector2 size) =>
        new() { Position = position, Size = size, FontSize = 28, Style = PanelColor.Night.TextStyle };

    private static UIRewardBackground Prize(Vector2 position, float cellSize)
    {
        var grid = new UIRewardBackground
        {
            Position = position, Size = new(2 * cellSize + 8, cellSize + 16), CellSize = new(cellSize), CellSpacing = default,
            ShouldEnableHalo = false,
        };
        grid.ToggleInfoButtonVisibilityAndClickability(isVisible: false, isClickable: true);
        return grid;
    }

    /// <summary>Sets the title. That of a result is smaller and stands on a ribbon.</summary>
    private void SetTitle(string title, bool isResult) => (TextTitle.Value, TextTitle.Size, TextTitle.Arch, TitleResult.IsActive) =
        (title, isResult ? new(380, 76) : new(600, 100), isResult ? 16 : 0, isResult);

    private void SetButtons(string confirmText, bool offersRest) => (ConfirmButton.Text, ConfirmButton.Position, RestButton.IsActive) =
        (confirmText, new(offersRest ? 135 : 0, ButtonsY), offersRest);
}
