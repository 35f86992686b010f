using System.Globalization;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.World;

/// <summary>
/// The player's chefs with their levels, boosts and outfits, and the chef who cooks now. The server works all of this out; this asset keeps
/// what the server said last.
/// </summary>
public sealed class ChefSkinPlayer : Asset
{
    public const int Corgi = ChefIds.Corgi, Eagle = ChefIds.Eagle, Monkey = ChefIds.Monkey;

    public CountdownData CountdownDataPlayerChefFoodFree = null!;
    public GameEvent RequestConfigsChefs = null!;

    public int CurrentChefId { get; set; } = Corgi;

    /// <summary>The id of the outfit that the current chef wears.</summary>
    public int CurrentSkinId { get; set; } = Corgi * 1000 + 1;

    public Dictionary<int, Chef> Chefs { get; } = [];
    public bool IsFreeFoodAvailable { get; private set; }

    /// <summary>Whether the player can feed a chef by watching an ad.</summary>
    public bool IsAdAvailable { get; set; }

    /// <summary>The times at which the chefs' boosts end. The index is the chef's id − 1.</summary>
    public CountdownData[] CountdownDataPlayerChefActiveBoost { get; private set; } = [];

    public bool IsCurrentChefCorgi => CurrentChefId == Corgi;
    public bool IsCurrentChefEagle => CurrentChefId == Eagle;
    public bool IsCurrentChefMonkey => CurrentChefId == Monkey;
    public bool IsCurrentChefCorgiAndBoostActive => IsCurrentChefCorgi && IsBoostActive;
    public bool IsCurrentChefEagleAndBoostActive => IsCurrentChefEagle && IsBoostActive;
    public bool IsCurrentChefMonkeyAndBoostActive => IsCurrentChefMonkey && IsBoostActive;

    /// <summary>Whether all chefs that the player has are at the highest level. More experience is then of no use.</summary>
    public bool AreAllAtTop => Chefs.Values.All(static chef => chef.IsMaxLevel || !chef.IsChefAvailable);

    public Chef GetCurrentChefPlayerChef => Chefs[CurrentChefId];

    private bool IsBoostActive => GetCurrentChefPlayerChef.IsBoostActive;

    public Chef GetChefWithId(int chefId) => Chefs[chefId];

    /// <summary>Whether the player owns this outfit. The id is a text, as rewards contain it.</summary>
    public bool CheckPlayerHasSkin(string skinId)
    {
        int id = int.Parse(skinId, CultureInfo.InvariantCulture);
        return Chefs.Values.Any(chef => chef.UnlockedSkinIds.Contains(id));
    }

    public void ParseChefPlayer(PlayerChefConfig player)
    {
        CurrentChefId = player.CurrentChefId;
        SetFreeFood(player.FreeFoodAvailable, player.FreeFoodAvailableAt);
        if (player.Chefs != null)
        {
            Chefs.Clear();
            foreach (var chef in player.Chefs) SetChef(chef);
        }
        AddLockedChefs();
    }

    /// <summary>Reads the new state of a chef whom the player has fed or trained.</summary>
    public void ParseFedChef(PlayerChefDto chef)
    {
        SetChef(chef);
        AddLockedChefs();
    }

    public void SetFreeFood(bool isAvailable, long availableAt)
    {
        IsFreeFoodAvailable = isAvailable;
        if (availableAt != 0) CountdownDataPlayerChefFoodFree.SetEndTime(availableAt);
    }

    /// <summary>Makes the game ask the server for the chefs whenever a chef's boost ends or free food is ready.</summary>
    protected override void OnLoaded()
    {
        CountdownDataPlayerChefActiveBoost = Array.ConvertAll(
            [Corgi, Eagle, Monkey], id => Game.Assets.Get<CountdownData>($"CountdownDataPlayerChefActiveBoost{id}"));
        foreach (var countdown in CountdownDataPlayerChefActiveBoost.Append(CountdownDataPlayerChefFoodFree))
            countdown.CountdownEndEvents.Add(RequestConfigsChefs);
    }

    private void SetChef(PlayerChefDto dto)
    {
        Chefs[dto.ChefId] = new Chef
        {
            ChefId = dto.ChefId,
            ChefLevel = dto.ChefLevel,
            IsMaxLevel = dto.IsMaxLevel,
            ChefExperience = dto.ChefExp,
            TotalExperience = dto.TotalExp,
            SkinBoostAmount = dto.SkinBoostAmount,
            UnlockedSkinIds = dto.UnlockedSkinIds,
            BaseBoostAmount = dto.BaseBoostAmount,
            Star = dto.Star,
            NextLevelBaseBoostAmount = dto.NextLevelBaseBoostAmount,
            SelectedSkinId = dto.SelectedSkinId,
            IsBoostActive = dto.BoostActive,
            IsChefAvailable = true,
        };
        if (dto.BoostActive && dto.ChefId is >= Corgi and <= Monkey)
            CountdownDataPlayerChefActiveBoost[dto.ChefId - 1].SetEndTime(dto.BoostEndsAt);
        if (dto.ChefId == CurrentChefId) CurrentSkinId = dto.SelectedSkinId;
    }

    /// <summary>Adds the chefs that are still locked, because the server leaves them out.</summary>
    private void AddLockedChefs()
    {
        foreach (int id in (int[])[Eagle, Monkey])
            Chefs.TryAdd(id, new Chef { ChefId = id, ChefLevel = 1, TotalExperience = 1000, SelectedSkinId = id * 1000 + 1 });
    }

    public sealed class Chef
    {
        public int ChefId { get; init; }
        public int ChefLevel { get; init; }
        public bool IsMaxLevel { get; init; }

        /// <summary>The experience that the chef has collected within his level. TotalExperience is what the next level needs.</summary>
        public int ChefExperience { get; init; }
        public int TotalExperience { get; init; }

        /// <summary>How many percent the owned outfits add to the chef's boost.</summary>
        public int SkinBoostAmount { get; init; }
        public int BaseBoostAmount { get; init; }
        public int NextLevelBaseBoostAmount { get; init; }

        public List<int> UnlockedSkinIds { get; init; } = [];

        /// <summary>How many stars the player gets for the chef's next level.</summary>
        public int Star { get; init; }
        public int SelectedSkinId { get; init; }
        public bool IsBoostActive { get; init; }
        public bool IsChefAvailable { get; init; }
    }
}
