using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Cards;

public sealed partial class PanelHandlerCollectibleCardDetail
{
    private static readonly Vector2 CardPlace = new(0, -70), LargeCard = CardView.CardSize * 2.3f;

    private readonly Title title = new() { Position = new(0, -436), Size = new(560, 84), FontSize = 58 };
    private readonly Skeleton halo = new("Halo") { Position = CardPlace, Size = new(900), Skin = "Yellow", Animation = "Loop" };
    private readonly UIPanelCollectibleCard regular = new() { Object = { Position = CardPlace, Size = LargeCard } };
    private readonly UIPanelCollectibleIngredient seasonal = new() { Object = { Position = CardPlace, Size = LargeCard } };
    private readonly SceneObject panelGiftExtras = new() { Name = "GiftExtras" };
    private readonly Text textCardWithNameReceivedAsGift = new()
    {
        Position = new(0, 284), Size = new(540, 84), Style = PanelColor.Night.TextStyle,
    };
    private readonly PushButton buttonSend = new() { Name = "CardAction", Position = new(0, 404), Size = new(360, 108) };

    private readonly CrossButton buttonClose = new() { Position = new(252, -336) };

    private readonly List<UIGenericInfoPanel> bubbles = [];
    private UIGenericInfoPanel uiGenericInfoPanelGolden = null!, uiGenericInfoPanelSeasonal = null!, uiGenericInfoPanelLimit = null!;

    protected override bool IsPanelSolid => false;
    protected override byte BackgroundImageMaxAlphaValue => Dark;

    protected override SceneObject CreatePanel()
    {
        (buttonSend.Clicked, buttonClose.Clicked) = (OnButtonClickedAction, HidePanel);
        panelGiftExtras.Children.Add(
            new Picture { Source = "MenuGifts", Position = new(226, -318), Size = new(160), Rotation = 14 },
            textCardWithNameReceivedAsGift);
        var content = new SceneObject
        {
            Size = new(600, 1000),
            Children =
            {
                halo, title, new Button { Position = CardPlace, Size = LargeCard, Clicked = CloseInfoPanelIfVisible },
                regular, seasonal, panelGiftExtras, buttonSend, buttonClose,
            },
        };
        uiGenericInfoPanelGolden = AddBubble(content, LocalizationManager.CardGiftNoGold());
        uiGenericInfoPanelSeasonal = AddBubble(content, LocalizationManager.CardGiftNoSeasonal());
        uiGenericInfoPanelLimit = AddBubble(content, LocalizationManager.CardGiftNoSendsLeft());
        return content;
    }

    private UIGenericInfoPanel AddBubble(SceneObject content, string words)
    {
        var bubble = new SpeechBubble { MaxWidth = 460, FontSize = 28, Text = words, Position = new(0, 344) };
        content.Children.Add(bubble);
        bubbles.Add(new UIGenericInfoPanel { PanelBase = bubble });
        content.Components.Add(bubbles[^1]);
        return bubbles[^1];
    }
}
