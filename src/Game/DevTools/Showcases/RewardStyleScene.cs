using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.DevTools;

/// <summary>Shows every way in which features show rewards, to look at and to try out.</summary>
public sealed class RewardStyleScene : Component
{
    public IntVariable SpinEventItemAmount = null!;
    public GameObjectLocator MenuTarget = null!;

    private readonly UIRewardBackground grid = new()
    {
        Name = "Grid", Position = new(0, -360), Size = new(620, 580), ColumnCount = 6, CellSize = new(84), CellSpacing = new(20, 26),
        ShouldEnableHalo = false,
    };
    private readonly Row giftBoxes = new() { Position = new(0, 10), Size = new(620, 110), Spacing = 10 };
    private readonly WorldRewardHolder world = new() { Name = "World", Position = new(-70, 220), Size = new(160, 160) };
    private readonly UIInventory bag = new() { Object = { Position = new(240, 220) } };
    private readonly RewardParticleHandler flights = new();

    protected override void Layout()
    {
        Object.Size = GameHost.CanvasSize;
        MenuTarget.ObjectHeld = bag;
        Object.Children.Add(new RayBackground(), grid, giftBoxes, world, bag, Buttons(), flights, new UIRewardContentPanel());
        grid.ToggleInfoButtonVisibilityAndClickability(isVisible: true, isClickable: true);
        grid.SetRewards(
            Bundle([.. RewardPictures.Names.Reverse().Select(static name => new RewardDataObject(name, name == "coin" ? 1500 : 25))]));
        for (int i = 0; i < 5; i++) giftBoxes.Children.Add(GiftBox(i));
        world.SetRewards(Bundle([new("coin", 250_000), new("energy", 30), new("chest", 1)]));
        world.SetScaleForCurrentlyActiveWorldRewardObjectsCount();
        world.RepositionForCurrentlyActiveWorldRewardObjectsCount();
        world.Items[1].EnableTick();
    }

    private static RewardData Bundle(List<RewardDataObject> items) => new(null, null, items);

    private static UIRewardBackground GiftBox(int index)
    {
        var box = new UIRewardBackground { Size = new(110, 110), ShouldEnableHalo = false };
        box.SetShowRewardAsGiftbox(index, isShown: true);
        box.ToggleInfoButtonVisibilityAndClickability(isVisible: false, isClickable: true,
            () => UIRewardContentPanel.Of(box.Game)?.GiftBoxClicked(Bundle([new("energy", 20), new("coin_craze", 1)]), box));
        box.SetRewards(null);
        return box;
    }

    private Grid Buttons()
    {
        var buttons = Controls.Cells(
        [
            Controls.Button("To the bag", FlyToBag), Controls.Button("Claim", () => world.Items[0].CloneRewardAndAnimate(Object)),
            Controls.Button("Event items", FlyEventItems),
            Controls.Button("Tokens", () => flights.PlayPendingRewardParticleAnimation(["coin", "energy", "trident"])),
        ]);
        buttons.Position = new(0, 490);
        return buttons;
    }

    private void FlyToBag()
    {
        var prize = world.Items[bag.RewardCount % world.Items.Count];
        bag.RewardData.ContainedRewards.Add(prize.Reward);
        bag.FlyIn(prize, seconds: 0.7f, bag.UpdateCountWithText);
    }

    private void FlyEventItems()
    {
        SpinEventItemAmount.Value = 5;
        flights.PlayLiveEventItemAnimation();
    }
}
