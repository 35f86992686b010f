using System.Globalization;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.World;

/// <summary>
/// The player's chefs: their levels, boosts and outfits, and which of them cooks.
/// The server works all of it out; here stands what it said last.
/// </summary>
public sealed class ChefSkinPlayer : Asset
{
    public const int Corgi = ChefIds.Corgi, Eagle = ChefIds.Eagle, Monkey = ChefIds.Monkey;

    public CountdownData CountdownDataPlayerChefFoodFree = null!;
    public GameEvent RequestConfigsChefs = null!;

    public int CurrentChefId { get; set; } = Corgi;

    /// <summary>The outfit that the current chef wears.</summary>
    public int CurrentSkinId { get; set; } = Corgi * 1000 + 1;

    public Dictionary<int, Chef> Chefs { get; } = [];
    public bool IsFreeFoodAvailable { get; private set; }

    /// <summary>A feeding for a video is on offer.</summary>
    public bool IsAdAvailable { get; set; }

    /// <summary>When each chef's boost ends, by chef id − 1.</summary>
    public CountdownData[] CountdownDataPlayerChefActiveBoost { get; private set; } = [];

    public bool IsCurrentChefCorgi => CurrentChefId == Corgi;
    public bool IsCurrentChefEagle => CurrentChefId == Eagle;
    public bool IsCurrentChefMonkey => CurrentChefId == Monkey;
    public bool IsCurrentChefCorgiAndBoostActive => IsCurrentChefCorgi && IsBoostActive;
    public bool IsCurrentChefEagleAndBoostActive => IsCurrentChefEagle && IsBoostActive;
    public bool IsCurrentChefMonkeyAndBoostActive => IsCurrentChefMonkey && IsBoostActive;

    /// <summary>Those that he has. Experience is of no more use then.</summary>
    public bool AreAllAtTop => Chefs.Values.All(static chef => chef.IsMaxLevel || !chef.IsChefAvailable);

    public Chef GetCurrentChefPlayerChef => Chefs[CurrentChefId];

    private bool IsBoostActive => GetCurrentChefPlayerChef.IsBoostActive;

    public Chef GetChefWithId(int chefId) => Chefs[chefId];

    /// <summary>The id comes as the text of a reward's value.</summary>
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

    /// <summary>One chef was fed or trained.</summary>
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

    /// <summary>Only the server knows what holds after a boost or the wait for free food, so the end of either asks for it.</summary>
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

    /// <summary>The server leaves out chefs that are still locked.</summary>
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

        /// <summary>Collected within the current level, and needed for the next.</summary>
        public int ChefExperience { get; init; }
        public int TotalExperience { get; init; }

        /// <summary>Percent that the owned outfits add, that the level gives, and that the next level would give.</summary>
        public int SkinBoostAmount { get; init; }
        public int BaseBoostAmount { get; init; }
        public int NextLevelBaseBoostAmount { get; init; }

        public List<int> UnlockedSkinIds { get; init; } = [];

        /// <summary>Stars that the next level gives.</summary>
        public int Star { get; init; }
        public int SelectedSkinId { get; init; }
        public bool IsBoostActive { get; init; }
        public bool IsChefAvailable { get; init; }
    }
}
