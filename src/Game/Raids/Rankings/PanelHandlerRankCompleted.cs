/*
 * Lays out and animates the popup for a final rank, leaving the title, pictures and closing text
 * to the derived popups. SetRewardData fills the prizes and ShowRank does the rest: it sorts the
 * rank into top ten, winner or consolation, picks the texts and pictures, then starts the slides,
 * the fanfare and the confetti. The two methods don't call each other, so a popup needs both.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Raids;

/// <summary>
/// The base of the popups that hand over the prize for a final rank. They show the player's face, his rank and what he has won.
/// </summary>
public abstract class PanelHandlerRankCompleted : PanelHandlerRewardCompletion
{
    /// <summary>
    /// The distance lies along X. The duration also serves as the delay of the confetti, so
    /// changing it keeps the two in step.
    /// </summary>
    private const float SlideLength = 1200, SlideSeconds = 0.5f;

    public LocalizationManager LocalizationManager = null!;
    public StringVariable Image = null!;
    public AudioClip RankFanfareSFX = null!;

    private readonly Avatar PlayerPP = new() { Size = new(170, 178) };
    private readonly Picture ImageAvatarFrameRibbon = new() { Source = "RankRibbon", Position = new(0, 100), Size = new(330, 110) };
    private readonly Text rankText = new()
    {
        Name = "Rank", Position = new(0, 100), Size = new(180, 50), FontSize = 42, Style = PanelColor.Night.TextStyle,
    };
    private readonly Text yourPlace = new()
    {
        Position = new(0, 68), Size = new(190, 28), FontSize = 21, MaxLines = 1, Style = PanelColor.Night.TextStyle,
    };
    private readonly Picture RankIcon = new()
    {
        Source = "RankMedal", Position = new(86, -66), Size = new(110),
        Children = { new Picture { Source = "Star", Position = new(0, -12), Size = new(44) } },
    };
    private readonly Text TextMidInfo = new()
    {
        Position = new(0, 140), Size = new(560, 76), FontSize = 28, Style = PanelColor.Night.TextStyle,
    };
    private readonly UIRewardBackground rewards = new() { Position = new(0, 280), Size = new(600, 180), HaloSkin = "Yellow" };
    private readonly SceneObject panelPlayerAvatarBase = new() { Position = new(0, -130) };
    private readonly Particles confetti = Confetti.New();

    /// <summary>
    /// These four are open to derived popups, which can give them their pictures and texts. The
    /// title is a child of the banner and slides in with it.
    /// </summary>
    protected Picture Banner { get; } = new() { Position = new(0, -370), Size = new(600, 260) };
    protected Title TextTitle { get; } = new() { Position = new(0, -180), Size = new(600, 90), Arch = 16 };
    protected Title TextTopWinner { get; } = new() { Position = new(0, 70), Size = new(600, 60), FontSize = 44 };
    protected Picture AvatarFrame { get; } = new() { Position = new(0, -10), Size = new(320, 280) };

    /// <summary>The text for a player who has won only the consolation prize.</summary>
    protected abstract string EndedText { get; }

    /// <summary>
    /// The popup fades in without scaling, as its parts bring their own movement.
    /// </summary>
    protected override bool ScaleAnimation => false;
    protected override bool FadeAnimation => true;

    public override void SetRewardData(RewardData rewardData)
    {
        // The number of prizes sets their size. Four get cells of 100 with gaps of 30; five keep
        // the cells but have gaps of 20; six or more shrink to cells of 65.
        int count = rewardData.ContainedRewards.Count;
        rewards.ToggleInfoButtonVisibilityAndClickability(isVisible: false, isClickable: true);
        (rewards.CellSize, rewards.CellSpacing) = (new(count < 6 ? 100 : 65), new(count < 5 ? 30 : 20, 15));
        // A few prizes are shown larger, to fill the room that many would need.
        rewards.RewardScale = count switch { 1 => 1.7f, < 5 => 1.25f, _ => 1 };
        rewards.SetRewards(rewardData);
    }

    /// <summary>
    /// Shows the player's final rank; 0 means that he has none. Ranks after lastWinningRank only win the consolation prize, and the first
    /// three are celebrated with confetti.
    /// </summary>
    protected void ShowRank(int rank, int lastWinningRank)
    {
        // The first ten have won even if lastWinningRank is lower. With a limit of 50, rank 7 is
        // top, 30 is a winner and 51 gets the consolation texts. Rank 0 must be excluded
        // explicitly, since it lies below any positive limit.
        bool isTop = rank is >= 1 and <= 10, hasWon = isTop || rank > 0 && rank <= lastWinningRank;
        PlayerPP.Show(Image.Value);
        RankIcon.IsActive = rank is >= 1 and <= 3;
        // Medals counts from 0, so rank 1 takes the first entry. The check keeps other ranks,
        // including 0, from reaching past its ends.
        if (RankIcon.IsActive) RankIcon.ShownLayers = RankMark.Medals[rank - 1];
        (yourPlace.IsActive, rankText.Value) = (rank > 0, rank > 0 ? $"{rank}" : "");
        // A player without a rank gets the plain ribbon too, with no number on it.
        ImageAvatarFrameRibbon.ShownLayers = rank == 1 ? "firstRibbon" : isTop ? "topRibbon" : "restRibbon";
        TextTopWinner.Value = isTop ? LocalizationManager.PopupTournamentGeneralTop10Winner()
            : hasWon ? LocalizationManager.PopupTournamentGeneralWinner() : EndedText;
        TextMidInfo.Value =
            hasWon ? LocalizationManager.PopupTournamentGeneralWinInfo() : LocalizationManager.PopupTournamentGeneralStillWinInfo();
        // The banner and the prizes come from the right, the avatar from the left. The two texts
        // between them stay where they are.
        SlideIn(Banner, SlideLength);
        SlideIn(panelPlayerAvatarBase, -SlideLength);
        SlideIn(rewards, SlideLength);
        AudioSourceHolder.PlaySFX(RankFanfareSFX);
        // Switched off first, in case it still runs from an earlier showing. For the first three
        // it starts again when the avatar has arrived.
        confetti.IsActive = false;
        if (RankIcon.IsActive) Invoke(() => confetti.IsActive = true, SlideSeconds);
    }

    protected override SceneObject CreatePanel()
    {
        Banner.Children.Add(TextTitle);
        yourPlace.Value = LocalizationManager.PopupTournamentGeneralYourPlace();
        panelPlayerAvatarBase.Children.Add(AvatarFrame, PlayerPP, RankIcon, ImageAvatarFrameRibbon, yourPlace, rankText);
        var collect = new PushButton
        {
            Name = "CollectPrize", Text = LocalizationManager.PopupClaimButton(), Position = new(0, 470), Size = new(340, 108),
            Clicked = () => Claim(), Components = { new BackTap() },
        };
        // The confetti shares the avatar's place but is a child of the whole panel, so it doesn't
        // slide along.
        confetti.Position = panelPlayerAvatarBase.Position;
        return new SceneObject
        {
            RelativeSize = Vector2.One,
            Children = { Banner, panelPlayerAvatarBase, TextTopWinner, TextMidInfo, rewards, collect, confetti },
        };
    }

    /// <summary>
    /// Puts a part aside at once and moves it back to X = 0, keeping its Y. It suits only parts
    /// that rest at X = 0, as any other X would be lost. OutBack carries the part slightly past its
    /// goal before it settles.
    /// </summary>
    private static void SlideIn(SceneObject part, float from)
    {
        part.Position = part.Position with { X = from };
        part.MoveTo(part.Position with { X = 0 }, SlideSeconds).Ease(Ease.OutBack);
    }
}
