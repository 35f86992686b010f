using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Shop;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>The wheel of every day. IsAvailable says that a spin is free, and the countdown runs to the next free one.</summary>
public sealed class DailySpinData : Config
{
    public const string GoldWheelPlacement = "SuperSpinBonus";

    /// <summary>The spin for a video, as the ads' configuration offers it.</summary>
    public bool IsAdSpinAvailable;
    public string? PlacementName;

    /// <summary>The offer of a turn of the gold wheel.</summary>
    [Asset(GoldWheelPlacement)]
    public PlayerProduct PlayerStoreProduct = null!;

    /// <summary>How the last spin went: whether it counted, its slice and its prize.</summary>
    public bool IsClaimSuccess;
    public int ItemIndexToBeClaimed;

    public RewardDataObject ItemToBeClaimed { get; } = new();

    /// <summary>The prizes of the plain and of the gold wheel, by slice.</summary>
    public RewardDataObject?[] Items { get; private set; } = [];
    public RewardDataObject?[] SuperItems { get; private set; } = [];

    /// <summary>The gold wheel alone keeps no icon on the screen.</summary>
    public override bool GetAvailability() => IsAvailable || IsAdSpinAvailable;

    /// <summary>A reply without prizes says nothing.</summary>
    public void Parse(GetDailySpinResponse wheel)
    {
        if (wheel.Items == null) return;
        (IsAvailable, ConfigId) = (wheel.IsAvailable, nameof(DailySpinData));
        SetNextSpin(wheel.NextDailySpin);
        ParseItems(wheel.Items);
        ParseSuperItems(wheel.SuperItems);
    }

    public void ParseItems(List<DailySpinItemDto>? items) => Items = BySlice(items ?? []);

    public void ParseSuperItems(List<DailySpinItemDto>? items) => SuperItems = BySlice(items ?? []);

    public void TakeSpin(DailySpinItemDto item, long nextDailySpin)
    {
        (ItemIndexToBeClaimed, ItemToBeClaimed.Name, ItemToBeClaimed.Value) = (item.Index, item.Name, item.Value);
        SetNextSpin(nextDailySpin);
    }

    public void TakeGoldSpin(SuperSpinProductMetadataDto? spin)
    {
        IsClaimSuccess = true;
        if (spin?.Item is { } item) TakeSpin(item, spin.NextDailySpin);
    }

    private static RewardDataObject?[] BySlice(List<DailySpinItemDto> items)
    {
        var slices = new RewardDataObject?[items.Count];
        foreach (var item in items)
            if (item.Index >= 0 && item.Index < slices.Length) slices[item.Index] = new() { Name = item.Name, Value = item.Value };
        return slices;
    }

    private void SetNextSpin(long serverTime)
    {
        SetEndTime(serverTime);
        if (CountdownData.RemainingTimeCountdown == 0) IsAvailable = false;
    }
}
