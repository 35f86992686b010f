using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

/// <summary>The popup that welcomes a player to the arena after he has completed his last restaurant.</summary>
public sealed class PanelHandlerArena : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;
    public DesignConfigArena DesignConfigArena = null!;
    public PopupOpener PopupOpener = null!;
    public StringVariable ID_Popup_ArenaIntroduction = null!;
    public AudioClip RankFanfareSFX = null!;

    private readonly Picture Background = new() { Position = new(0, -104), Size = new(540, 440) };

    protected internal override bool IsBackButtonFunctional => false;

    public override void ShowPanel() => ShowWhenReady(
        wait => wait.For(Background, DesignConfigArena.BackgroundDefault), () => AudioSourceHolder.PlaySFX(RankFanfareSFX));

    public void ObserveOnButtonClickCloseArenaPopup()
    {
        PopupOpener.Open(ID_Popup_ArenaIntroduction);
        HideWithDelay(0.5f);
    }

    protected override SceneObject CreatePanel() => new PopupFrame
    {
        Title = LocalizationManager.MapMetaArenaTitle(), Size = new(580, 690),
        Content =
        {
            Children =
            {
                Background,
                new Text
                {
                    Value = LocalizationManager.ArenaWelcome(), Position = new(0, 218), Size = new(500, 170), Style = RowLook.Ink,
                    FontSize = 34,
                },
                new PushButton
                {
                    Name = "EnterArena", Text = LocalizationManager.WildContinue(), Anchor = Place.Bottom, Position = new(0, 76),
                    Size = new(340, 104), Clicked = ObserveOnButtonClickCloseArenaPopup, Components = { new BackTap() },
                },
            },
        },
    };
}
