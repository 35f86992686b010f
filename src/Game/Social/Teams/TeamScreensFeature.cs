using Bistro.Game.Shop;
using Bistro.Game.Ui;

namespace Bistro.Game.Social;

/// <summary>The team screen and the team's offer, each with its icon beside the slot machine.</summary>
public sealed class TeamScreensFeature : Feature
{
    public TeamConfig TeamConfig = null!;

    protected override void Declare()
    {
        InMainScene<TeamChatWatcher>();
        // An icon's count needs a name to go by.
        TeamConfig.ConfigId = "team";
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
