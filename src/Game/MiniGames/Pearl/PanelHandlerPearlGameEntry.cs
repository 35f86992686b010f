/*
 * Shows up to three dives with their top prizes and asks for a game of the chosen type. A tap
 * stores the type in PearlGameConfig and raises RequestPearlGameStart; the answer comes back as an
 * event, after which IsInGame decides between entering the game and accepting taps again. The
 * panel is built once per row of the design, and its pictures and prizes are filled in through
 * ShowWhenReady. Rows, boxes and game types belong together by index.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// <summary>
/// Rows and RowBoxes are read with the same index, so both need an entry for each dive.
/// </summary>
public sealed class DesignConfigPearlGameEntry : DesignConfig
{
    public string Header { get; } = "pearl/DiveHeader";
    public string MostPopular { get; } = "pearl/DiveBadge";
    public string[] Rows { get; } = ["pearl/DiveLagoon", "pearl/DiveReef", "pearl/DiveDeep"];
    public Box HeaderBox { get; } = new(new(0, -390), new(600, 300));

    /// <summary>The place of the badge "most popular" in the popup of the pearl game. It is on the deepest dive.</summary>
    public Box MostPopularBox { get; } = new(new(150, 300), new(250, 60), Rotation: 4);
    /// <summary>
    /// The rows are 212 apart (-30, 182, 394) and 196 high, which leaves a gap of 16 between them.
    /// </summary>
    public Box[] RowBoxes { get; } = [new(new(0, -30), new(580, 196)), new(new(0, 182), new(580, 196)), new(new(0, 394), new(580, 196))];
}

/// <summary>
/// Lets the player choose one of the dives, which differ in their top prizes. If he is in a game already, this opens it at once.
/// </summary>
public sealed class PanelHandlerPearlGameEntry : PanelHandler
{
    public PearlGameConfig PearlGameConfig = null!;
    public DesignConfigPearlGameEntry DesignConfigPearlGameEntry = null!;
    public LocalizationManager LocalizationManager = null!;
    public GameEvent RequestPearlGameStart = null!, StartPearlGame = null!, PearlGameSplashScreenShowed = null!;

    private readonly Picture headerImage = new(), mostPopularImage = new();
    /// <summary>
    /// CreateRow fills this in index order, so entry i matches Design.Rows[i] and
    /// PearlGameConfig.GameTypes[i].
    /// </summary>
    private readonly List<(Picture Image, Text Name, UIRewardBackground Prize)> rows = [];
    /// <summary>
    /// True from a tap until the start is refused or the rewards are set again, so that a double
    /// tap can't request two games.
    /// </summary>
    private bool isButtonClickedBefore;

    private DesignConfigPearlGameEntry Design => DesignConfigPearlGameEntry;

    protected override byte BackgroundImageMaxAlphaValue => Dark;

    public override void ShowPanel()
    {
        // A running game needs no choice, so the popup isn't shown at all.
        if (PearlGameConfig.IsInGame) Enter();
        else ShowWhenReady(SetSprites, SetRewards);
    }

    public void OnButtonClickedEnterPearlGameWithIndex(int index)
    {
        if (isButtonClickedBefore) return;
        isButtonClickedBefore = true;
        // The event carries no argument, so the choice has to be in the config before it is
        // raised.
        PearlGameConfig.ClickedGameType = PearlGameConfig.GameTypes[index].Type;
        RequestPearlGameStart.Raise();
    }

    [Hears("ResponsePearlGameStart")]
    public void ResponsePearlGameStart()
    {
        if (PearlGameConfig.IsInGame)
        {
            HidePanel();
            Enter();
        }
        else
        {
            // The game may have started although the reply says otherwise. The next tap then opens it.
            isButtonClickedBefore = false;
            // The refusal may mean that the game is no longer offered, in which case the popup
            // closes as well.
            ResponseConfig();
        }
    }

    [Hears("ResponsePearlGameConfig")]
    public void ResponseConfig()
    {
        if (!PearlGameConfig.IsAvailable) HidePanel();
    }

    protected override SceneObject CreatePanel()
    {
        Design.HeaderBox.PutOn(headerImage);
        Design.MostPopularBox.PutOn(mostPopularImage);
        mostPopularImage.Children.Add(Words(LocalizationManager.PearlGameTopPrize(), new(0, -3), new(200, 40), 24));
        var panel = new SceneObject { Size = new(600, 1080), Children = { headerImage } };
        // CreateRow also adds to the list of rows, so the loop has to go upwards from 0 and run
        // once.
        for (int i = 0; i < Design.Rows.Length; i++) panel.Children.Add(CreateRow(i));
        // The badge is added after the rows because its box overlaps that of the last row.
        panel.Children.Add(
            new Title { Value = LocalizationManager.PearlGameTitle(), Position = new(0, -548), Size = new(500, 96), Arch = 18 },
            new TimeLeft(PearlGameConfig.CountdownData) { Position = new(0, -244) },
            Words(LocalizationManager.PearlGameEntryInfo(), new(0, -174), new(580, 70), 26),
            mostPopularImage,
            new CrossButton { Position = new(268, -490), Clicked = HidePanel });
        return panel;
    }

    /// <summary>
    /// Raises the same two events in the same order as PearlGameSplashAnimationController, but
    /// without a delay and without playing the splash.
    /// </summary>
    private void Enter()
    {
        PearlGameSplashScreenShowed.Raise();
        StartPearlGame.Raise();
    }

    private void SetSprites(PopupWait wait)
    {
        wait.For(headerImage, Design.Header);
        wait.For(mostPopularImage, Design.MostPopular);
        for (int i = 0; i < rows.Count; i++) wait.For(rows[i].Image, Design.Rows[i]);
    }

    private void SetRewards()
    {
        // After a successful start the flag is still set, so each new showing has to clear it.
        isButtonClickedBefore = false;
        var types = PearlGameConfig.GameTypes;
        // The badge belongs to the last row, so it shows only when the counts match. With two
        // types, the third row and the badge are both hidden; with four, the first three fill the
        // rows and the badge stays hidden.
        mostPopularImage.IsActive = types.Count == rows.Count;
        for (int i = 0; i < rows.Count; i++)
        {
            rows[i].Image.IsActive = i < types.Count;
            if (i >= types.Count) continue;
            rows[i].Prize.SetRewards(types[i].GrandPrize);
            rows[i].Name.Value = LocalizationManager.PearlGameRow(i);
            // A type without phases, where PhaseCount is 0, keeps the plain name with no number of
            // pearls after it.
            if (types[i].PhaseCount > 0) rows[i].Name.Value += $" · {LocalizationManager.PearlGamePearls(types[i].PhaseCount)}";
        }
    }

    private Picture CreateRow(int index)
    {
        var prize = new UIRewardBackground
        {
            Position = new(-100, 18), Size = new(350, 110), CellSize = new(96), CellSpacing = new(18, 0), ShouldEnableHalo = false,
        };
        prize.ToggleInfoButtonVisibilityAndClickability(isVisible: true, isClickable: true);
        var play = new PushButton
        {
            Name = $"Dive{index}", Text = LocalizationManager.TrailGameGo(), Position = new(180, 14), Size = new(160, 88),
            Clicked = () => OnButtonClickedEnterPearlGameWithIndex(index),
        };
        var name = Words("", new(-100, -62), new(330, 44), 32);
        var image = new Picture { Children = { name, prize, play } };
        Design.RowBoxes[index].PutOn(image);
        rows.Add((image, name, prize));
        return image;
    }

    private static Text Words(string value, Vector2 position, Vector2 size, float fontSize) =>
        new() { Value = value, Position = position, Size = size, FontSize = fontSize, Style = PanelColor.Night.TextStyle };
}
