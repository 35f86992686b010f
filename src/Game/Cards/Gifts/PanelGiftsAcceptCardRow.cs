using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Cards;

/// <summary>A card that a friend has sent, with a button to accept it. If the card is locked, a tap says from which level on.</summary>
public sealed class PanelGiftsAcceptCardRow : Component
{
    public LocalizationManager LocalizationManager = null!;

    private readonly Avatar avatar = new() { Position = new(-214, -3), Size = new(80, 84) };
    private readonly Text textName = new() { Position = new(-40, -22), FontSize = 28, IsRich = false, Style = CardScreenParts.Ink };
    private readonly Text textInfo = new() { Position = new(-40, 14), FontSize = 22, Style = TextStyle.Plain(PaletteColors.Night) };
    private readonly PushButton buttonAccept = new() { Name = "AcceptGift", Position = new(172, -3), Size = new(164, 72), FontSize = 28 };
    private readonly Picture buttonLockIcon = new() { Source = "Lock", Position = new(250, -34), Size = new(44) };

    private readonly SpeechBubble panelInfoLocked = new()
    {
        Name = "LockedInfo", Position = new(88, -3), Tail = Place.Right, FontSize = 22, MaxWidth = 230,
    };

    private UIGenericInfoPanel explanation = null!;
    private ReceivedGiftDataObject? currentGiftData;

    public required Action<ReceivedGiftDataObject> Accepted { get; init; }

    /// <summary>Shows a gift. If its card isn't in the catalogue, "card" is null, and the player can still accept the gift.</summary>
    public void SetCardData(ReceivedGiftDataObject itsGift, CollectibleCardsDeckConfig.Card? card)
    {
        (currentGiftData, textName.Value) = (itsGift, itsGift.SenderName);
        avatar.Show(currentGiftData.SenderImage);
        (buttonLockIcon.IsActive, panelInfoLocked.IsActive) = (card is { IsUnlockedCard: false }, false);
        buttonAccept.Color = buttonLockIcon.IsActive ? ButtonColor.Grey : ButtonColor.Green;
        panelInfoLocked.Text = LocalizationManager.PopupCollectibleCardsCardGiftUnlocksAt($"{card?.MinLevelCard}");
    }

    protected override void Layout()
    {
        foreach (var line in new[] { textName, textInfo }) (line.Size, line.MaxLines, line.Align) = (new(244, 36), 1, Place.Left);
        (textInfo.Value, buttonAccept.Text) =
            (LocalizationManager.PopupCollectibleCardsSentYouCard(), LocalizationManager.CardGiftAccept());
        (Object.Size, buttonAccept.Clicked) = (new(544, 110), OnButtonClickedGiftRow);
        Object.Children.Add(
            new Panel { Size = new(528, 102), Radius = 20, EdgeDepth = 6, HasShadow = false }, avatar, textName, textInfo, buttonAccept,
            buttonLockIcon, panelInfoLocked);
        Object.Components.Add(explanation = new UIGenericInfoPanel { PanelBase = panelInfoLocked });
    }

    private void OnButtonClickedGiftRow()
    {
        if (!buttonLockIcon.IsActive)
        {
            Accepted(currentGiftData!);
            return;
        }
        buttonLockIcon.ShakeLock();
        if (!panelInfoLocked.IsActive) explanation.OnButtonClickedDisplayInfoPanel();
    }
}
