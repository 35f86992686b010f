using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

/// Greets the player who has built his last restaurant.
public sealed class PanelHandlerArena : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;
    public PopupOpener PopupOpener = null!;
    public StringVariable ID_Popup_ArenaIntroduction = null!;

    protected internal override bool IsBackButtonFunctional => false;

    public void ObserveOnButtonClickCloseArenaPopup()
    {
        HidePanel();
        PopupOpener.Open(ID_Popup_ArenaIntroduction);
    }

    protected override SceneObject CreatePanel() => new PopupFrame
    {
        Title = LocalizationManager.MapMetaArenaTitle(), Size = new(560, 560),
        Content =
        {
            Children =
            {
                new Picture { Source = "arena/ArenaHall", Position = new(0, -100), Size = new(520, 280) },
                new Text
                {
                    Value = LocalizationManager.ArenaWelcome(), Position = new(0, 140), Size = new(480, 180), Style = RowLook.Ink,
                    FontSize = 32,
                },
                new PushButton
                {
                    Name = "EnterArena", Text = LocalizationManager.WildContinue(), Anchor = Place.Bottom, Position = new(0, 76),
                    Size = new(340, 104), Clicked = ObserveOnButtonClickCloseArenaPopup,
                },
            },
        },
    };
}
