/*
 * Wraps a UIPanelCollectibleCard so that a reward can be shown as a card; Show fills it and
 * OnResized keeps its size in step.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Cards;
using Bistro.Wire;

namespace Bistro.Game.Rewards;

/// <summary>A card of the collection or a joker, shown among other rewards.</summary>
public sealed class RewardCard : SceneObject
{
    public RewardCard() => Children.Add(View);

    public UIPanelCollectibleCard View { get; } = new();

    internal void Show(RewardDataObject reward)
    {
        bool isCard = reward.Name == "card";
        (Name, Scale) = (reward.Name!, Vector2.One);
        // The value is a card's ID only if the name is "card"; anything else passes 0.
        View.SetCardData(isCard ? (int)reward.Value : 0);
        View.ToggleStarPanel(isCard);
        if (isCard) View.ActivateAndSetNewNotificationCount(View.LocalizationManager.PopupGeneralNew());
    }

    protected override void OnResized()
    {
        base.OnResized();
        // The view is a tenth larger than its cell: 100 becomes 110.
        View.Object.Size = Size * 1.1f;
    }
}
