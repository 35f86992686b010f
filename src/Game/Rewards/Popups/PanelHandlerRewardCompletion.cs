using Bistro.Engine;
using Bistro.Game.Ui;
using Bistro.Wire;
using Trigger = Bistro.Wire.EnumVariablesRewardTriggers.Enums;

namespace Bistro.Game.Rewards;

/// The ways in which a batch of rewards is presented.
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

/// Base of the popups in which features present their own rewards. It lives inside the reward popup, which shows and closes it.
public abstract class PanelHandlerRewardCompletion : PanelHandler
{
    /// Collects the rewards: for the popup's button.
    public Action Claim { get; internal set; } = static () => { };

    protected internal override bool IsBackButtonFunctional => false;

    /// The reward popup darkens the screen.
    protected override byte BackgroundImageMaxAlphaValue => 0;

    /// Comes before the rewards and the opening, with the trigger that led here.
    public virtual void Prepare(Trigger trigger)
    {
    }

    public abstract void SetRewardData(RewardData rewards);

    protected static float CellSizeFor(int count) => count switch { 1 => 160, 2 => 135, _ => 120 };
}

/// Which popup presents which kind of batch. A feature adds its own in Declare; without one the rewards get the banner.
public sealed class RewardCompletionPopups : Asset
{
    internal Dictionary<RewardDisplayType, Func<PanelHandlerRewardCompletion>> Elements { get; } = [];

    public void Add<T>(RewardDisplayType type) where T : PanelHandlerRewardCompletion, new() => Elements[type] = static () => new T();
}
