using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Cards;

/// <summary>Texts and parts that several card screens share.</summary>
internal static class CardScreenParts
{
    public static readonly TextStyle Ink = TextStyle.Plain(PaletteColors.Night, isBold: true);

    public static string Stars(int count) => $"<sprite name=\"CardStar_Icon\"> {count}";

    /// <summary>Creates the dark panel behind a list of cards or decks.</summary>
    public static Panel Well(Vector2 position, Vector2 size, params ReadOnlySpan<SceneObject> content)
    {
        var well = new Panel
        {
            Color = PanelColor.Plum, Position = position, Size = size, Radius = 22, EdgeDepth = 3, HasShadow = false, HasHighlight = false,
        };
        well.Children.Add(content);
        return well;
    }

    /// <summary>
    /// Shows how many cards of an album the player has. At the end of the bar is a gift box, which shows the grand prize when it is tapped.
    /// </summary>
    public static void ShowAlbum(this UIProgressBarController bar, CollectibleCardsDeckConfig.Album album, int collected, string icon)
    {
        bar.SetFrameIcon(icon);
        bar.SetSliderValue(FillShaping.ConvergeValue(FillShaping.Ratio(collected, album.TotalNumberOfCards), 2, 0.25f));
        bar.SetSliderText($"{collected}/{album.TotalNumberOfCards}");
        var giftBox = bar.GetUIRewardBackground();
        giftBox.SetShowRewardAsGiftbox(album.Id, isShown: true);
        giftBox.ToggleInfoButtonVisibilityAndClickability(isVisible: false, isClickable: true,
            () => UIRewardContentPanel.Of(giftBox.Game)?.GiftBoxClicked(album.GrandPrize, giftBox));
        bar.SetRewards(album.GrandPrize);
        if (collected >= album.TotalNumberOfCards) bar.SetProgressBarTextCompleted();
    }
}

/// <summary>The line below the cards of a deck. It shows the prize for completing the deck, or that it is complete.</summary>
internal sealed class DeckPrizeLine : Panel
{
    private readonly Text textCompleteToWinRewards = new() { Position = new(0, -30), Size = new(440, 34), FontSize = 24, MaxLines = 1 };
    private readonly Text textRewardsCompleted = new()
    {
        Name = "Prize", Position = new(0, 14), Size = new(440, 54), FontSize = 38, MaxLines = 1,
    };
    private readonly Title textDeckCompleted = new() { Position = new(0, -4), Size = new(440, 70), FontSize = 50 };

    public DeckPrizeLine()
    {
        Color = PanelColor.Plum;
        Size = new Vector2(480, 116);
        Radius = 26;
        EdgeDepth = 7;
        HasShadow = false;
        textCompleteToWinRewards.Style = textRewardsCompleted.Style = PanelColor.Plum.TextStyle;
        Children.Add(textCompleteToWinRewards, textRewardsCompleted, textDeckCompleted);
    }

    public void Show(List<RewardDataObject> rewards, bool isCompleted, LocalizationManager texts)
    {
        (textCompleteToWinRewards.Value, textDeckCompleted.Value) = (texts.CardsCompleteToWin(), texts.PopupGeneralCompleted());
        textRewardsCompleted.Value = RewardTexts.GetIconTextWithValueForAllRewards(rewards);
        textCompleteToWinRewards.IsActive = textRewardsCompleted.IsActive = !isCompleted;
        textDeckCompleted.IsActive = isCompleted;
    }
}
