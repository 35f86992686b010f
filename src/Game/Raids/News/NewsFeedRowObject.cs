using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Cards;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Raids;

/// <summary>A row of the news: who did what, and how long ago.</summary>
public sealed class NewsFeedRowObject : PlayerRow
{
    private const string TeamEnergy = "6";

    /// <summary>The picture for each NewsItemType, in the order of its values.</summary>
    private static readonly string[] RowTypeSprite = ["Reel_Heist", "Reel_Attack", "Shield", "Energy", "Rewards_card"];

    public LocalizationManager LocalizationManager = null!;

    private readonly Text rowMessage = new()
    {
        Anchor = Place.Left, Pivot = Place.Left, Position = new(108, 16), Size = new(330, 52), Align = Place.TopLeft, FontSize = 22,
        Style = TextStyle.Plain(PaletteColors.Night),
    };
    private readonly Text rowTime = new()
    {
        Anchor = Place.Right, Position = new(-78, 28), Size = new(128, 26), FontSize = 20, Style = TextStyle.Plain(PaletteColors.GreyEdge),
    };
    private readonly Picture rowImage = new() { Anchor = Place.Right };
    private UIPanelCollectibleCard? card;

    /// <summary>Whether a tap opens the player's profile. The name decides, as the news gives no id for a raider.</summary>
    protected override bool HasProfile => NameText.Value != "";

    public void UpdateContent(NewsFeedDataObject item)
    {
        ShowPlayer(item.PlayerId, item.OffensivePlayer?.OffensivePlayerFullName ?? "", item.OffensivePlayer?.OffensivePlayerImage ?? "");
        bool isEnergy = item.NewsType == NewsItemType.TeamEnergyHelp, isCard = item.NewsType == NewsItemType.TeamCardHelp;
        rowMessage.Value = isEnergy ? LocalizationManager.PopupNewsfeedTeamEnergyReceived(TeamEnergy)
            : isCard ? LocalizationManager.PopupNewsfeedTeamCardReceived() : item.Message;
        rowTime.Value = isEnergy || isCard ? "" : LocalizationManager.ElapsedTime(item.ElapsedTime);
        rowImage.Show(RowTypeSprite.ElementAtOrDefault((int)item.NewsType) ?? "MenuNews");
        (rowImage.Position, rowImage.Size) = isEnergy ? (new Vector2(-50, 0), new Vector2(80)) : (new Vector2(-78, -16), new Vector2(62));
        card?.Object.IsActive = isCard;
        if (isCard) ShowCard(item.CardName);
    }

    protected override void Layout()
    {
        base.Layout();
        NameText.Position = NameText.Position with { Y = -29 };
        Plate.Children.Add(rowMessage, rowTime, rowImage);
    }

    private void ShowCard(string name)
    {
        if (card == null)
            Object.Children.Add(card = new() { Object = { Anchor = Place.Right, Position = new(-58, -2), Size = new(68, 92) } });
        card.SetCardData(name);
        card.ToggleStarPanel(true);
    }
}
