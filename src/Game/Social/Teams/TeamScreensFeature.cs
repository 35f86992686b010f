using Bistro.Game.Shop;
using Bistro.Game.Ui;

namespace Bistro.Game.Social;

/// <summary>The team screen and the team's offer, each with its icon beside the slot machine.</summary>
public sealed class TeamScreensFeature : Feature
{
    /// <summary>The position of the team's icon, below the others. The server can send another one.</summary>
    private const int IconOrder = 160;

    public TeamConfig TeamConfig = null!;

    protected override void Declare()
    {
        InMainScene<TeamChatWatcher>();
        // Without a ConfigId, the icon shows no count.
        (TeamConfig.ConfigId, TeamConfig.FloatingIconOrder) = ("team", IconOrder);
        Popup<PanelHandlerTeam>("ID_Popup_Team", "ID_Popup_Team").Config = TeamConfig;
        Icon("ID_Popup_Team", TeamConfig, new()
        {
            SpriteBackground = "teams/IconTeam", AlignmentType = Alignment.TopRight, GameObjectLocator = "TeamTournamentTarget",
            NotificationVariable = () => TeamConfig.UnseenNotificationCount.Value,
        });

        var offer = Product<TeamPlayerProduct>("OfferTeam", StoreProductLabel.OfferTeam);
        var popup = Popup<PanelHandlerOfferTeamOffer>("ID_Offer_Team", "offer_team");
        popup.Config = offer;
        Assets.Get<PlayerProductsHolder>().Elements[popup.ID] = [offer];
        SkipAfterPurchase(popup);
        Icon("ID_Offer_Team", offer, new() { SpriteBackground = PanelHandlerOfferTeamOffer.Look.Hero, HasTimer = true });
    }
}
