using Bistro.Engine;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.LiveOps;

public sealed partial class PanelHandlerBoosters
{
    private const float Width = 570, Height = 720, BundleHeight = 150;

    private readonly PopupFrame frame = new() { Size = new(Width, Height), TitleArch = 14 };
    private readonly Picture backgroundImage = new() { Anchor = Place.Top, Pivot = Place.Top, Position = new(0, 14), Size = new(542, 440) };
    private readonly Picture emblem = new() { Position = new(0, -26), Size = new(300) };
    private readonly Picture leftPicture = new() { Position = new(-180, 96), Size = new(150), Rotation = -12 };
    private readonly Picture rightPicture = new() { Position = new(180, 96), Size = new(150), Rotation = 12 };
    private readonly Title attacksLeft = new()
    {
        Name = "AttacksLeft", Position = new(34, -4), Size = new(74, 80), FontSize = 56, Style = PanelColor.Night.TextStyle,
    };
    private readonly Panel attacksLeftPlate = new() { Color = PanelColor.Night, Position = new(-186, -162), Size = new(140, 82), Radius = 28 };
    private readonly TimeLeft panelHandlerTimer = new() { Anchor = Place.Top, Position = new(0, 454) };
    private readonly Text description = new()
    {
        Anchor = Place.Top, Position = new(0, 556), Size = new(490, 116), FontSize = 36,
        Style = TextStyle.Plain(PaletteColors.Night, isBold: true),
    };
    private readonly UIRewardBackground uiRewardBackgroundVillageMaster = new()
    {
        Anchor = Place.Top, Position = new(0, 686), CellSize = new(116), CellSpacing = new(44, 0),
    };
    private readonly PushButton greenButton = new()
    {
        Name = "GreenButton", Anchor = Place.Bottom, Position = new(0, -8), Size = new(380, 112),
    };

    protected override SceneObject CreatePanel()
    {
        (frame.Closed, greenButton.Clicked) = (HidePanel, OnButtonClickedGreen);
        uiRewardBackgroundVillageMaster.ToggleInfoButtonVisibilityAndClickability(isVisible: false, isClickable: true);
        backgroundImage.Children.Add(leftPicture, rightPicture, emblem, attacksLeftPlate);
        attacksLeftPlate.Children.Add(new Picture { Source = "Reel_Attack", Position = new(-34, -4), Size = new(78) }, attacksLeft);
        frame.Content.Children.Add(backgroundImage, panelHandlerTimer, description, uiRewardBackgroundVillageMaster, greenButton);
        return frame;
    }

    protected override void Start() => emblem.ScaleTo(1.05f, 1.1f).Ease(Ease.InOutSine).Loop(kind: LoopKind.Yoyo);

    private void ShowBundle(RewardData? rewards)
    {
        frame.Size = new(Width, rewards == null ? Height : Height + BundleHeight);
        uiRewardBackgroundVillageMaster.SetRewards(rewards);
        uiRewardBackgroundVillageMaster.SetChestRewardToMiddlePosition();
    }
}
