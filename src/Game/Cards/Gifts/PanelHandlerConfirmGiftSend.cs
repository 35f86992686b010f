using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.Cards;

/// <summary>Confirms that a card was sent, and tells the player how many more he can send today.</summary>
public sealed class PanelHandlerConfirmGiftSend : CardPopup
{
    private static readonly Vector2 CardPlace = new(-110, -80), BoxPlace = new(70, -70);

    public StringVariable SelectedCardId = null!;
    public IntVariable CardTradeLeft = null!;

    private readonly Notice notice = new();
    private readonly UIPanelCollectibleCard card = new();
    private readonly Picture box = new() { Source = "MenuGifts", Position = BoxPlace, Size = new(250) };
    private Sequence? hop;

    public override void ShowPanel()
    {
        notice.Info = LocalizationManager.CardGiftSentInfo($"{CardTradeLeft.Value}");
        card.SetCardData(SelectedCardId.Value);
        base.ShowPanel();

        hop?.Kill();
        (card.Object.Position, card.Object.Rotation, card.Object.Scale) = (CardPlace, -12, Vector2.One);
        hop = NewSequence()
            .Insert(0.5, card.Object.MoveTo(BoxPlace + new Vector2(-80, -40), 0.5f).Ease(Ease.InBack))
            .Insert(0.5, card.Object.ScaleTo(0.8f, 0.5f))
            .Call(1, () => box.Bump());
    }

    protected override SceneObject CreatePanel()
    {
        (notice.Title, notice.Closed) = (LocalizationManager.CardGiftSentTitle(), HidePanel);
        (notice.Button.Text, notice.Button.Clicked) = (LocalizationManager.PopupGeneralOk(), HidePanel);
        notice.Content.Children.Add(card, box);
        return notice;
    }
}
