using Bistro.Engine;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Rewards;

/// <summary>The ways in which a batch of rewards is presented.</summary>
public enum RewardDisplayType
{
    WithDarkBackground,
    WithPopup,
    WithArenaCompletionPopup,
    WithCardCollectionCompletionPopup,
    WithTournamentMilestoneCompletionPopup,
    WithTournamentCompletionPopup,
    WithMiniGameRefundPopup,
}

/// <summary>
/// Base of the popups in which features present their own rewards. It lives inside the reward popup, which shows and closes it.
/// </summary>
public abstract class PanelHandlerRewardCompletion : PanelHandler
{
    /// <summary>Collects the rewards: for the popup's button.</summary>
    public Action Claim { get; internal set; } = static () => { };

    protected internal override bool IsBackButtonFunctional => false;

    /// <summary>The reward popup darkens the screen.</summary>
    protected override byte BackgroundImageMaxAlphaValue => 0;

    /// <summary>Comes before the rewards and the opening, with the trigger that led here.</summary>
    public virtual void Prepare(Trigger trigger)
    {
    }

    public abstract void SetRewardData(RewardData rewards);

    protected static float CellSizeFor(int count) => count switch { 1 => 160, 2 => 135, _ => 120 };
}

/// <summary>Which popup presents which kind of batch. A feature adds its own in Declare; without one the rewards get the banner.</summary>
public sealed class RewardCompletionPopups : Asset
{
    internal Dictionary<RewardDisplayType, Func<PanelHandlerRewardCompletion>> Elements { get; } = [];

    public void Add<T>(RewardDisplayType type) where T : PanelHandlerRewardCompletion, new() => Elements[type] = static () => new T();
}
