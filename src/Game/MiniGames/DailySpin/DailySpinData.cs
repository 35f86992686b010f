using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Shop;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>The daily wheel. IsAvailable is true if a spin is free, and the countdown ends at the next free one.</summary>
public sealed class DailySpinData : Config
{
    public const string GoldWheelPlacement = "SuperSpinBonus";

    /// <summary>Whether a spin for watching an ad is offered.</summary>
    public bool IsAdSpinAvailable;
    public string? PlacementName;

    /// <summary>The product that buys a spin of the gold wheel.</summary>
    [Asset(GoldWheelPlacement)]
    public PlayerProduct PlayerStoreProduct = null!;

    /// <summary>Whether the server accepted the last spin. Only then ItemIndexToBeClaimed and ItemToBeClaimed tell its result.</summary>
    public bool IsClaimSuccess;
    public int ItemIndexToBeClaimed;

    public RewardDataObject ItemToBeClaimed { get; } = new();

    /// <summary>The prizes of the normal wheel, in the order of its slices. SuperItems holds those of the gold wheel.</summary>
    public RewardDataObject?[] Items { get; private set; } = [];
    public RewardDataObject?[] SuperItems { get; private set; } = [];

    /// <summary>Whether the screen shows the wheel's icon: only while a free spin or one for watching an ad is offered.</summary>
    public override bool GetAvailability() => IsAvailable || IsAdSpinAvailable;

    /// <summary>Reads the state of the daily wheel from the server's reply. A reply without prizes changes nothing.</summary>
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
        ItemIndexToBeClaimed = item.Index;
        ItemToBeClaimed.Name = item.Name;
        ItemToBeClaimed.Value = item.Value;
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
