using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Slot;

public sealed partial class PanelHandlerCoinSlotGameSaga
{
    /// <summary>The places of the coin slot's ten gift boxes. The way to the main prize winds upwards.</summary>
    private static readonly Vector2[] NodePlaces =
    [
        new(-180, 305), new(0, 315), new(180, 280), new(180, 110), new(0, 135),
        new(-180, 100), new(-180, -75), new(0, -45), new(180, -90), new(60, -235),
    ];

    private static readonly Vector2 GrandPrizePlace = new(-10, -480);

    private readonly Picture ImageBackground = new() { Size = new(560, 1208) };
    private readonly Title TextTitle = new();
    private readonly Panel PanelRewardsTop = new() { Size = new(420, 180), Radius = 28 };
    private readonly SceneObject PanelRewardsMap = new(), PanelMapPath = new();
    private readonly Node[] nodes = [.. NodePlaces.Select(static (place, index) => new Node(index) { Position = place })];
    private readonly Panel[] MapPathImages = [.. NodePlaces.Zip(NodePlaces.Skip(1).Append(GrandPrizePlace), NewPath)];
    private readonly UIRewardBackground UIRewardHolderGreatPrize = new()
    {
        Position = new(0, 12), Size = new(365, 110), CellSize = new(80), CellSpacing = new(30, 15), HaloSkin = "Yellow",
    };

    protected override SceneObject CreatePanel()
    {
        Object.Parent!.Children.Add(PanelHandlerCoinSlotGameMissionReward);
        PanelMapPath.Children.Add(MapPathImages);
        PanelRewardsMap.Children.Add(PanelMapPath);
        PanelRewardsMap.Children.Add(nodes);
        PanelRewardsTop.Children.Add(
            new Title { Value = LocalizationManager.TrailGameGrandPrize(), Position = new(0, -60), Size = new(360, 44), FontSize = 32 },
            UIRewardHolderGreatPrize);
        var window = new Mask { RelativeSize = Vector2.One, Size = new(-20, -36), Position = new(0, -8), Radius = 26 };
        window.Children.Add(ImageBackground);
        return new PopupFrame
        {
            Name = "Saga", Closed = HidePanel, Position = new(0, 30), Size = new(580, 1140),
            Content = { Children = { window, TextTitle, PanelRewardsMap, PanelRewardsTop } },
        };
    }

    private static Panel NewPath(Vector2 from, Vector2 to) => new()
    {
        Position = (from + to) / 2 + Node.Foot, Size = new(Vector2.Distance(from, to), 26), Radius = 10, EdgeDepth = 3, HasShadow = false,
        Rotation = float.RadiansToDegrees(MathF.Atan2(to.Y - from.Y, to.X - from.X)),
    };

    /// <summary>A gift box on its pedestal: already won and open, the current one, or still to be won.</summary>
    private sealed class Node : SceneObject
    {
        public static readonly Vector2 Foot = new(0, 40);

        private readonly Panel pedestal = new() { Position = Foot, Size = new(118, 58), Radius = 24, EdgeDepth = 12 };
        private readonly UIRewardBackground gift = new() { Position = new(0, -12), Size = new(116), CellSize = new(116) };
        private readonly int index;

        public Node(int index)
        {
            (this.index, gift.Name) = (index, $"SagaGift{index}");
            var number = new Text { Value = $"{index + 1}", Position = new(-52, 46), FontSize = 30, Style = PanelColor.Night.TextStyle };
            Children.Add(pedestal, gift, number);
        }

        public void Show(RewardData reward, int current, Action clicked)
        {
            pedestal.Color = index < current ? ButtonColor.Green : index == current ? ButtonColor.Gold : ButtonColor.Grey;
            gift.DisableAllRewards();
            gift.ShouldEnableHalo = index == current;
            gift.SetShowRewardAsGiftbox(index, isShown: true);
            gift.ToggleInfoButtonVisibilityAndClickability(isVisible: true, isClickable: true, clicked);
            gift.SetRewards(reward);
            if (index < current) gift.OpenChest();
        }
    }
}
