using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.World;

namespace Bistro.Game.Slot;

/// <summary>The dog chef beside the coin slot's spin button. The better the win, the more he cheers.</summary>
public sealed class CoinSlotChefAnimationController : Component
{
    private static readonly Vector2 Offset = new(-100, 0);

    public DesignConfigCoinSlot DesignConfigCoinSlot = null!;
    public ChefSkinConfig ChefSkinConfig = null!;
    public LongVariable SpinOutcomeCoinAmount = null!;

    [Asset("CoinSlotBetValue")]
    public LongVariable SpinBetAmount = null!;

    private readonly ChefView chef = ChefView.Animated();

    /// <summary>The name of the chef's animation for a win. Null for the very biggest wins, at which he does nothing.</summary>
    public static string? ReactionTo(float timesTheBet) =>
        timesTheBet switch { < 1 => "LookDown", < 10 => "Okay", < 20 => "Happy", < 60 => "Exp", _ => null };

    public void ObserveResponseConfig()
    {
        var design = DesignConfigCoinSlot.GetCurrentDesignConfig();
        SetCharacterSkin(design.CorgiSkinName);
        (Object.Position, Object.Scale) = (design.ChefLocalPosition + Offset, new Vector2(design.ChefLocalScale));
    }

    [Hears("CoinSlotCoin.ResultEvent"), Hears("WheelGameWheelSpinningAnimationCompleted")]
    public void PlayAnimationCoinOutcome()
    {
        if (ReactionTo((float)SpinOutcomeCoinAmount.Value / SpinBetAmount.Value) is { } trigger) chef.Animator!.SetTrigger(trigger);
    }

    [Hears("CoinSlotNoReward.ResultEvent")]
    public void PlayAnimationNoRewardOutcome() => chef.Animator!.SetTrigger("LookDown");

    [Hears("CoinSlotBonusWheel.ResultEvent")]
    public void PlayAnimationBonusWheelOutcome() => chef.Animator!.SetTrigger("Exp");

    protected override void Layout()
    {
        chef.Size = new Vector2(190, 240);
        Object.Children.Add(chef);
    }

    private void SetCharacterSkin(string name)
    {
        var outfit = ChefSkinConfig.Chefs.GetValueOrDefault(ChefSkinPlayer.Corgi)?.Skins.Values
            .FirstOrDefault(skin => skin.SkinName == name);
        chef.Show(ChefSkinPlayer.Corgi, outfit?.SkinId ?? 0);
    }
}
