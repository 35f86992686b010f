using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Raids;

public enum PanelType
{
    Sabotage, Heist,
}

/// <summary>What a heist or an attack has won, step by step. The values are shared variables such as BaseHeistRewardAmount.</summary>
public sealed class RaidAmounts(GameHost game, PanelType raid)
{
    /// <summary>The raid's win for a bet of 1. BaseBonus is the chef's bonus for that bet.</summary>
    public LongVariable Base => Variable("Base");
    public LongVariable BaseBonus => Variable("BaseBonus");

    /// <summary>The raid's win multiplied by the bet. Bonus is the chef's bonus, multiplied too.</summary>
    public LongVariable Multiplied => Variable("Multiplied");
    public LongVariable Bonus => Variable("Bonus");

    /// <summary>The coins that the coin craze booster adds to the raid's win.</summary>
    public LongVariable Boost => Variable("Boost");
    public LongVariable FinalTotal => Variable("FinalTotal");

    public void Clear() => Set(0, 0, 0, 0, null);

    /// <summary>Sets all amounts of the raid's win. An amount below 0 means that the server hasn't given it.</summary>
    public void Set(long baseAmount, long baseBonus, long multiplied, long finalTotal, List<BoosterDto>? boosters)
    {
        (Base.Value, BaseBonus.Value) = (baseAmount, Math.Max(0, baseBonus));
        (Multiplied.Value, FinalTotal.Value) = (Math.Max(0, multiplied), Math.Max(0, finalTotal));
        (Bonus.Value, Boost.Value) = (EffectOf(BoostTrigger.ChefBoost), EffectOf(BoostTrigger.CoinCrazeBoost));

        long EffectOf(BoostTrigger trigger) =>
            boosters?.FindLast(booster => booster.Trigger == trigger) is { } last ? last.After - last.Before : 0;
    }

    private LongVariable Variable(string kind) => game.Assets.Get<LongVariable>($"{kind}{raid}RewardAmount");
}
