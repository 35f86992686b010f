using Bistro.Game.Slot;

namespace Bistro.Tests.Slot;

/// <summary>A reel must come to rest soon, and on the symbol that the server has named.</summary>
public sealed class ReelTests : IDisposable
{
    private const double LongestSpin = 4;

    private readonly TestGame game = new();

    public void Dispose() => game.Dispose();

    public static TheoryData<int, bool> Speeds => new()
    {
        { 30, false }, { 60, false }, { 120, false }, { 30, true }, { 60, true }, { 120, true },
    };

    [Theory, MemberData(nameof(Speeds))]
    public void EveryTargetOnEveryStripIsReached(int framesPerSecond, bool isFast)
    {
        var reel = game.Put(new SlotMachineColumn { CurrentSlotMachineColumnConfig = isFast ? ReelFeel.FastSpeed : ReelFeel.NormalSpeed });
        for (int length = 5; length <= 24; length++)
        {
            reel.SetReelItemData(Strip(length));
            reel.ResetItemsPositionalValues();
            for (int target = 0; target < length; target++)
            {
                double seconds = Spin(reel, target, framesPerSecond);
                Assert.True(seconds < LongestSpin, $"{target} of {length} isn't reached");
                var middle = reel.SlotMachineItems[1];
                Assert.Equal((target, SlotMachineColumnConfig.ResultRowHeight), (middle.RowItemIndex, middle.Height));
            }
        }
    }

    [Theory, InlineData(false, 0.7, 2.5), InlineData(true, 1.7, 2.7)]
    public void TheLastReelHoldsItsBreathAndStillArrives(bool isLedBySymbols, double least, double most)
    {
        var reel = game.Put(new SlotMachineColumn());
        foreach (var item in reel.SlotMachineItems) (item.NearMissControlledByItems, item.Slowmotion) = (isLedBySymbols, 5);
        reel.SetReelItemData(Strip(10));
        reel.ResetItemsPositionalValues();
        double usual = Spin(reel, target: 4, framesPerSecond: 60);
        double exciting = Spin(reel, target: 4, framesPerSecond: 60, isNearMiss: true);
        Assert.InRange(exciting - usual, least, most);
        Assert.Equal([5, 4, 3], reel.SlotMachineItems.Select(item => item.RowItemIndex));
        Assert.Equal(
            [SlotMachineColumnConfig.TopHeight, SlotMachineColumnConfig.ResultRowHeight, SlotMachineColumnConfig.BottomHeight],
            reel.SlotMachineItems.Select(item => item.Height));
        reel.TutorialRefreshItemSpritesAtColumn();
        Assert.Equal([3, 4, 5], reel.SlotMachineItems.Select(item => item.RowItemIndex));
    }

    private double Spin(SlotMachineColumn reel, int target, int framesPerSecond, bool isNearMiss = false)
    {
        bool isRunning = true;
        reel.ActionDelegateSpinEnd = () => isRunning = false;
        reel.ResetValues(2);
        reel.TriggerSpinning();
        reel.EligibleToShowResult = true;
        reel.ColumnSpinResultItemIndex = target;
        reel.ShouldPlayNearMissAnimation = isNearMiss;
        double seconds = 0;
        for (; isRunning && seconds < LongestSpin; seconds += 1.0 / framesPerSecond) game.Host.Frame(1.0 / framesPerSecond);
        return seconds;
    }

    private ReelData[] Strip(int length) =>
        Enumerable.Range(0, length).Select(i => game.Asset<ReelData>(i % 2 == 0 ? "Coin" : "Shield")).ToArray();
}
