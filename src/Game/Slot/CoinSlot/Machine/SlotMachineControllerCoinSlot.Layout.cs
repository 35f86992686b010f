using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Slot;

public sealed partial class SlotMachineControllerCoinSlot
{
    private static readonly AnimatorController SlotMachineController =
    [
        new("Idle"), new("Spin") { On = "Spin", Exits = { ["Stop"] = "Idle" } }, new("Win") { On = "Win", Next = "Idle" },
    ];

    public DesignConfigCoinSlot DesignConfigCoinSlot = null!;
    public ContentStore ContentStore = null!;
    public GameEvent CoinSlotAddressableDesignUpdateCompleted = null!;

    private readonly Skeleton SlotMachineSkeletonAnimator = new() { RelativeSize = Vector2.One };
    private readonly Animator animator = new();

    public required Picture SlotMachineBackground { get; init; }

    protected override void Layout()
    {
        IsSlotSpinning = Game.Assets.Get<BoolVariable>("IsCoinSlotSpinning");
        ColumnSpinEnd = Game.Assets.Get<GameEvent>("CoinSlotColumnSpinEnd");
        PlayBoardInAnimation = Game.Assets.Get<GameEvent>("CoinSlotPlayBoardInAnimation");
        (Object.Size, Object.Position) = (new(640, 460), new(0, -70));
        SlotMachineSkeletonAnimator.Components.Add(animator);
        Object.Children.Add(SlotMachineSkeletonAnimator);
        LayOutReels(Object, new(124, 236), top: 184);
        Hear(CoinSlotSpinStartEvent, () => animator.SetTrigger("Spin"));
        Hear(SpinEndEvent, () => animator.SetTrigger(SpinOutcomeCoinAmount.Value > 0 ? "Win" : "Stop"));
    }

    /// <summary>Loads the pictures of the theme. When the background is there or has failed, the curtain may open.</summary>
    private void SetAddressableAssets(DesignConfigCoinSlot design)
    {
        SlotMachineSkeletonAnimator.Data = Game.Assets.Get<SkeletonData>(design.SlotMachineSkeletonDataAsset);
        animator.Controller = SlotMachineController;
        ReelData[] strip = [.. Enumerable.Range(0, CoinSlotRules.Symbols).Select(SymbolAt)];
        design.UpdateReelData(strip);
        SetStrip(strip);
        RefreshSymbols();
        ContentStore.LoadAssetAsync(design.BackgroundSlot, source =>
        {
            SlotMachineBackground.Source = source;
            CoinSlotAddressableDesignUpdateCompleted.Raise();
        });
    }

    private ReelData SymbolAt(int position)
    {
        var symbol = Game.Assets.Get<ReelData>($"CoinSlotSymbol{position}");
        symbol.ResultIndex = position;
        return symbol;
    }
}
