using Bistro.Engine;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Rewards;

/// <summary>The ways to show a batch of rewards.</summary>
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
/// The base of popups in which features show their own rewards. Such a popup is part of the reward popup, which opens and closes it.
/// </summary>
public abstract class PanelHandlerRewardCompletion : PanelHandler
{
    /// <summary>Collects the rewards. The popup's button calls this.</summary>
    public Action Claim { get; internal set; } = static () => { };

    protected internal override bool IsBackButtonFunctional => false;

    /// <summary>How dark the screen behind gets. It is 0, because the reward popup already darkens the screen.</summary>
    protected override byte BackgroundImageMaxAlphaValue => 0;

    /// <summary>Prepares the popup for the rewards of this trigger (the reason why the player got them), before they are set.</summary>
    public virtual void Prepare(Trigger trigger)
    {
    }

    public abstract void SetRewardData(RewardData rewards);

    protected static float CellSizeFor(int count) => count switch { 1 => 160, 2 => 135, _ => 120 };
}

/// <summary>The popups that features have for their rewards, added in Declare. Other rewards are shown under a banner.</summary>
public sealed class RewardCompletionPopups : Asset
{
    internal Dictionary<RewardDisplayType, Func<PanelHandlerRewardCompletion>> Elements { get; } = [];

    public void Add<T>(RewardDisplayType type) where T : PanelHandlerRewardCompletion, new() => Elements[type] = static () => new T();
}
