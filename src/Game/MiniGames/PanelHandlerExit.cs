using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// <summary>Asks whether the player really wants to leave a mini-game to which he can't return. It is part of that game's scene.</summary>
public sealed class PanelHandlerExit : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;

    public required string Picture { get; init; }
    public required string Info { get; init; }
    public required Action Leaves { get; init; }

    public void OnButtonClickedLeave()
    {
        HidePanel();
        Leaves();
    }

    protected override SceneObject CreatePanel() => new Notice
    {
        Title = LocalizationManager.MiniGameQuitTitle(), Picture = Picture, Info = Info, Closed = HidePanel,
        Button = { Name = "PlayOn", Text = LocalizationManager.PopupShellGameGoOn(), Clicked = HidePanel },
        Children =
        {
            new PushButton
            {
                Name = "ConfirmLeave", Text = LocalizationManager.MiniGameLeave(), Color = ButtonColor.Red, Anchor = Place.Bottom,
                Position = new(0, 202), Size = new(400, 108), Clicked = OnButtonClickedLeave,
            },
        },
    };
}
