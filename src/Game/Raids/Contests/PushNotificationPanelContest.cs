/*
 * Fills a notification banner with the two duelists, the match's prize and an announcement of its
 * goal below. SetPanel takes the opponent's name and face from the notification, but his chef and
 * the prize from the contest whose game type is current. It keeps that contest in a field, so that
 * ShowGoal can renew the goal text by itself when a bet or spin event arrives.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Game.World;

namespace Bistro.Game.Raids;

/// <summary>The banner's content for a new contest match: both players with their chefs, and the prize between them.</summary>
public sealed class PushNotificationPanelContest : Component
{
    /// <summary>The height of the announcement below the banner.</summary>
    public const float AnnouncementHeight = 124;

    public Table<StringVariable, ContestConfig> ContestConfigs = null!;
    public IntVariable ContestGameType = null!;
    public StringVariable FullName = null!, Image = null!;
    public ChefSkinPlayer ChefSkinPlayer = null!;
    public LocalizationManager LocalizationManager = null!;
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip DuelOpponentSFX = null!;

    private readonly ChefView SkeletonGraphicPlayer = Chef(-1), SkeletonGraphicOpponent = Chef(1);
    private readonly Avatar ImagePlayer = Face(-1, ButtonColor.Blue), ImageOpponent = Face(1, ButtonColor.Red);
    private readonly Text playerName = Name(-1), opponentName = Name(1);
    private readonly UIRewardBackground UIRewardBackground = new()
    {
        Name = "ContestPrize", Position = new(0, 20), Size = new(112, 64), CellSize = new(54), CellSpacing = default,
        ShouldEnableHalo = false,
    };

    private readonly Title title = new() { Name = "ContestTitle", Position = new(0, -32), Size = new(520, 50), FontSize = 36 };
    private readonly Text goal = new()
    {
        Name = "ContestGoal", Position = new(0, 20), Size = new(540, 64), FontSize = 26, MaxLines = 2, Style = PanelColor.Night.TextStyle,
    };
    private readonly Panel announcement;
    /// <summary>
    /// Null until SetPanel finds a match, and ShowGoal, which can be called by events before that,
    /// then does nothing.
    /// </summary>
    private ContestConfig? contest;

    /// <summary>
    /// Built in the constructor because a field initializer may not refer to other instance fields
    /// such as title and goal. The centre lies at 70 plus half the height, 132, so a change of
    /// height moves the lower edge and keeps the upper one.
    /// </summary>
    public PushNotificationPanelContest() => announcement = new()
    {
        Color = PanelColor.Night, Position = new(0, 70 + AnnouncementHeight / 2), Size = new(580, AnnouncementHeight), EdgeDepth = 6,
        IsActive = false, Children = { title, goal },
    };

    public void SetPanel(Notification news)
    {
        (playerName.Value, opponentName.Value) = (FullName.Value, news.PlayerName ?? "");
        ImagePlayer.Show(Image.Value);
        ImageOpponent.Show(news.PlayerImage);
        SkeletonGraphicPlayer.Show(ChefSkinPlayer.CurrentChefId, ChefSkinPlayer.CurrentSkinId);
        AudioSourceHolder.PlaySFX(DuelOpponentSFX);
        // If several contests share the game type the last one counts; if none has it the result
        // is null and the check below ends the method.
        contest = ContestConfigs.Elements.Values.LastOrDefault(config => config.GameType == ContestGameType.Value);
        // Names, faces, the player's chef and the sound are already in place here. Without an
        // available contest and an opponent, the rival chef, prize and announcement stay as they
        // were, and the announcement starts out hidden.
        if (contest is not { IsAvailable: true, Opponent: { } opponent }) return;
        SkeletonGraphicOpponent.Show(opponent.Chef, opponent.Skin);
        UIRewardBackground.ToggleInfoButtonVisibilityAndClickability(isVisible: false, isClickable: false);
        UIRewardBackground.SetRewards(contest.CurrentMatch.Rewards);
        announcement.IsActive = true;
        title.Value = LocalizationManager.ContestTitle(contest.GameType);
        ShowGoal();
    }

    /// <summary>Shows the match's goal, also while the banner is on the screen, because each bet brings another one.</summary>
    [Hears("BetMultiplierClicked"), Hears("ResponseSpin")]
    public void ShowGoal()
    {
        // The text is built anew from GetMissionText on each call, and an ended contest keeps its
        // last text.
        if (contest is { IsAvailable: true }) goal.Value = LocalizationManager.ContestGoal(contest.GameType, contest.GetMissionText());
    }

    protected override void Layout() => Object.Children.Add(
        announcement, SkeletonGraphicPlayer, SkeletonGraphicOpponent, ImagePlayer, ImageOpponent, playerName, opponentName,
        UIRewardBackground,
        new Title { Value = "VS", FontSize = 50, Size = new(120, 70), Position = new(0, -42) });

    /// <summary>
    /// The player's side, -1, stands at x -240 with scale 1; the opponent's, 1, stands at 240 with
    /// scale -1, which mirrors him so that the two are turned opposite ways.
    /// </summary>
    private static ChefView Chef(int side) => new() { Size = new(130, 150), Position = new(side * 240, -18), Scale = new(-side, 1) };

    private static Avatar Face(int side, SurfaceColor color) =>
        new() { Position = new(side * 125, -20), Size = new(78, 80), FrameColor = color };

    private static Text Name(int side) => new()
    {
        Position = new(side * 125, 38), Size = new(140, 36), FontSize = 26, Style = PanelColor.Orange.TextStyle, MaxLines = 1,
        IsRich = false,
    };
}
