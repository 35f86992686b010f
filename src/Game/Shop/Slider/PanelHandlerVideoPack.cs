using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Platform;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// <summary>Shows the video pack in a popup of its own, which the pack's icon opens.</summary>
public sealed class PanelHandlerVideoPack : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;
    public VideoPackConfig VideoPackConfig = null!;
    public StringBoolDictionary DisplayedConfigDictionary = null!;

    private readonly UIRewardBackground rewards = new() { Position = new(0, 120), Size = new(440, 170), CellSize = new(150) };

    public bool IsOnCooldown => DisplayedConfigDictionary.Elements.GetValueOrDefault(VideoPackConfig.ConfigId ?? "");

    public override bool CheckQueueAvailability() => VideoPackConfig.IsAvailable;

    public override void SetIsPopupDisplayedBefore() => DisplayedConfigDictionary.Mark(VideoPackConfig.ConfigId);

    public override void ShowPanel()
    {
        base.ShowPanel();
        rewards.SetRewards(VideoPackConfig.Rewards);
        SetIsPopupDisplayedBefore();
    }

    protected override SceneObject CreatePanel() => new PopupFrame
    {
        Name = "VideoPack", Title = LocalizationManager.PopupShopPackVideo(), Closed = HidePanel, Size = new(540, 700),
        Position = new(0, -20),
        Content =
        {
            Children =
            {
                new Picture { Source = "shop/Cinema", Position = new(0, -56), Size = new(500, 548) },
                new Picture { Source = "shop/PackVideo", Position = new(0, -130), Size = new(290) },
                rewards,
                new Text
                {
                    Value = LocalizationManager.PopupShopVideoPackInfo(), Style = ShopParts.OnPaper, FontSize = 30, Position = new(0, 272),
                    Size = new(470, 90),
                },
            },
        },
        Children =
        {
            new WatchAdButton
            {
                Placement = AdPlacements.VideoPack, Started = HidePanel, Anchor = Place.Bottom, Position = new(0, 82), Size = new(400, 108),
            },
        },
    };
}
