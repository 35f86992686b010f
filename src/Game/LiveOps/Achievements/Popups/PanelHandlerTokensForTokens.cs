/*
 * Lists missions that pay tokens, under a header and title that depend on whether the game's id is
 * even or odd. Fill takes the token's picture and the total for the description from the missions'
 * rewards. After each claim's animation EndClaim fills the popup again, and hides it once all the
 * missions are claimed.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Rewards;

namespace Bistro.Game.LiveOps;

/// <summary>
/// The popup with missions that pay the tokens of a mini-game. It has two looks that take turns, and closes after the last claim.
/// </summary>
public sealed class PanelHandlerTokensForTokens : PanelHandlerAchievements
{
    private const int AnimatedRows = 5;

    /// <summary>The places of the two arrows that point at the token in the header.</summary>
    private static readonly Vector2[] ArrowPositions = [new(-128, 100), new(128, 100)];

    private readonly MissionList missions = new() { Size = new(552, 722) };
    private readonly Text descriptionText = NewNote();

    protected override float Height => 1070;
    protected override string Header => Design.Header + Look;
    protected override string Title => LocalizationManager.TokensForTokensTitle(PopupTypeID!.Value + Look);

    /// <summary>
    /// The ending for header and title key: id 14 gives none, id 15 gives "2". Both variants need
    /// their own picture and text.
    /// </summary>
    private string Look => Config.GameDataId % 2 == 0 ? "" : "2";

    protected override void CreateContent()
    {
        // The sign of x mirrors one arrow, so that they face each other: x = -128 gives scale 1, x
        // = 128 gives -1.
        foreach (var place in ArrowPositions)
            Put(new Picture { Source = "offers/StepArrow", Size = new(68), Scale = new(-Math.Sign(place.X), 1) }, place.Y, place.X);
        Put(descriptionText, 272);
        Put(missions, 672);
    }

    protected override void Fill()
    {
        // Counts only the first reward of each mission.
        var tokens = Config.Achievements.Values.SelectMany(mission => mission.Rewards.ContainedRewards.Take(1)).ToList();
        // Without a named first token, picture and description stay as they were. The first
        // token's name stands for the whole sum, so the missions should all pay the same kind.
        if (tokens is [{ Name: { } name }, ..])
        {
            Hero.Source = RewardPictures.Of(name);
            descriptionText.Value = LocalizationManager.TokensForTokensDescription((int)tokens.Sum(token => token.Value), name);
        }
        missions.Show(Config, Config.Achievements.Values);
    }

    protected override void CreateRowAnimation(Sequence show) => missions.Enter(show, EntranceDelay, AnimatedRows);

    protected override void OnAchievementClaim(Sequence show) =>
        missions.FlyPrizeAndSink(show, Config.ClaimedAchievementId, PrizeTarget, EndClaim);

    private void EndClaim()
    {
        SetIsPopupDisplayedBefore();
        Fill();
        if (!Config.IsClaimedAllAchievements()) return;
        RequestAchievementPlayer.Raise();
        HidePanel();
    }
}
