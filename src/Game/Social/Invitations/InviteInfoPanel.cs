using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Social;

/// <summary>Explains invitations in three lines, on top of the popup. It closes when tapped, or after ten seconds.</summary>
public sealed class InviteInfoPanel : FlatButton
{
    private const float MoveSeconds = 0.3f, ShownSeconds = 10;

    private static readonly string[] StepPictures = ["MenuInvite", "MenuFriends", "GiftBox"];

    private readonly Picture sheet = new() { Source = "social/InviteInfoBackground", RelativeSize = Vector2.One };
    private Tween? infoPanelHideCountdown;
    private bool isMoving;

    public InviteInfoPanel(LocalizationManager texts)
    {
        (Name, Position, Size, IsActive, Clicked) = ("InviteInfoPanel", new(0, 10), new(560, 620), false, CloseIfVisible);
        for (int step = 0; step < StepPictures.Length; step++)
        {
            float y = (step - 1) * 190 - 6;
            sheet.Children.Add(
                new Picture { Source = StepPictures[step], Position = new(-172, y), Size = new(130) },
                new Text
                {
                    Value = texts.PopupInviteInfo(step + 1), Position = new(80, y), Size = new(320, 140), Align = Place.Left, FontSize = 30,
                    Style = PanelColor.Plum.TextStyle,
                });
        }
        Children.Add(sheet);
    }

    public void Toggle()
    {
        if (IsActive) CloseIfVisible();
        else Open();
    }

    private void Open()
    {
        IsActive = true;
        isMoving = true;
        sheet.Scale = Vector2.Zero;
        sheet.ScaleTo(1, MoveSeconds).Ease(Ease.OutBack).OnComplete(() => isMoving = false);
        infoPanelHideCountdown = this.Count(0, 1, ShownSeconds, static _ => { }).OnComplete(CloseIfVisible);
    }

    public void CloseIfVisible()
    {
        if (!IsActive || isMoving) return;
        isMoving = true;
        infoPanelHideCountdown?.Kill();
        sheet.ScaleTo(0, MoveSeconds).Ease(Ease.InBack).OnComplete(() => IsActive = isMoving = false);
    }
}
