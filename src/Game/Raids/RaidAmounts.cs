using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Raids;

public enum PanelType
{
    Sabotage, Heist,
}

/// <summary>What one kind of raid has won, step by step, in shared variables: "BaseHeistRewardAmount" and so on.</summary>
public sealed class RaidAmounts(GameHost game, PanelType raid)
{
    /// <summary>The win and the chef's bonus for a bet of 1.</summary>
    public LongVariable Base => Variable("Base");
    public LongVariable BaseBonus => Variable("BaseBonus");

    /// <summary>The same two with the bet.</summary>
    public LongVariable Multiplied => Variable("Multiplied");
    public LongVariable Bonus => Variable("Bonus");

    /// <summary>What the coin craze adds.</summary>
    public LongVariable Boost => Variable("Boost");
    public LongVariable FinalTotal => Variable("FinalTotal");

    public void Clear() => Set(0, 0, 0, 0, null);

    /// <summary>An amount below 0 is one that the server hasn't given.</summary>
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
