using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Cards;

/// <summary>Turns the card icon into a joker with a countdown while the player has one.</summary>
public sealed class CardIconUpdateHandler : FloatingIconsUpdateHandler
{
    public const string JokerSkin = "Joker";

    private const float JokerTimerPosition = -47.8f, JokerTextPosition = 32;

    public LocalizationManager LocalizationManager = null!;
    public CollectibleCardsPlayerConfig CollectibleCardsPlayerConfig = null!;
    public CountdownData CountdownDataJokerCard = null!;
    public StringVariable CardCollection = null!;

    private bool HasJoker => CollectibleCardsPlayerConfig.HasCurrentlyActiveJokerCard && CountdownDataJokerCard.RemainingTimeCountdown > 0;

    public override void UpdatePrependFloatingIcons() =>
        FloatingIcons.GetRow(CardCollection)!.Design.CurrentSkin = HasJoker ? JokerSkin : "";

    public override void UpdateAppendFloatingIcons()
    {
        if (IconOf(CardCollection) is not { } icon) return;
        icon.SetCustomText(HasJoker, LocalizationManager.JokerIcon());
        icon.SetCustomTextPosition(JokerTextPosition);
        icon.SetTimerPosition(JokerTimerPosition);
    }
}
