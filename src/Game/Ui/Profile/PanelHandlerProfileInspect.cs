using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>The player whose face and name are shown in the profile popup.</summary>
public sealed class PlayerProfileData : Asset
{
    public PopupOpener PopupOpener = null!;
    public StringVariable ID_Popup_ProfileInspect = null!;

    public string PlayerId { get; private set; } = "";
    public string Image { get; private set; } = "";
    public string FullName { get; private set; } = "";

    public void Inspect(string? playerId, string? image, string? fullName)
    {
        (PlayerId, Image, FullName) = (playerId ?? "", image ?? "", fullName ?? "");
        PopupOpener.Open(ID_Popup_ProfileInspect);
    }
}

/// <summary>The popup that shows another player's face and name. A tap anywhere closes it.</summary>
public sealed class PanelHandlerProfileInspect : PanelHandler
{
    public PlayerProfileData PlayerProfileData = null!;

    private readonly Avatar PanelProfileInspectImage = new() { Position = new(0, -40), Size = new(440, 456) };
    private readonly Title PanelProfileInspectText = new() { Position = new(0, 250), Size = new(560, 90), FontSize = 60, IsRich = false };

    protected override bool IsPanelSolid => false;
    protected override float MoveInAnimationDuration => 0.3f;
    protected override float MoveOutAnimationDuration => 0.3f;

    public override void ShowPanel()
    {
        if (IsVisibilityAnimationOngoing) return;
        PanelProfileInspectImage.Show(PlayerProfileData.Image);
        PanelProfileInspectText.Value = PlayerProfileData.FullName;
        base.ShowPanel();
    }

    public override void HidePanel()
    {
        if (!IsVisibilityAnimationOngoing) base.HidePanel();
    }

    protected override SceneObject CreatePanel() => new()
    {
        Children =
        {
            new Picture { Source = "Glow", Position = new(0, -40), Size = new(900) }, PanelProfileInspectImage, PanelProfileInspectText,
        },
    };
}
