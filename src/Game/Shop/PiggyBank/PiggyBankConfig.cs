using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// <summary>The piggy bank, into which spins put some energy.</summary>
public sealed class PiggyBankConfig : Config
{
    public const string Placement = "PiggyBank", IntroShownKey = "isPiggyBankIntroShownBefore";

    /// <summary>The offer with which the player breaks the piggy bank.</summary>
    [Asset(Placement)]
    public PlayerProduct PlayerStoreProduct = null!;

    public GameEvent ResponseConfigPiggyBank = null!;

    public int FillAmount, PiggySize;

    /// <summary>How much energy the last spin put into the piggy bank. Wasted is what found no room.</summary>
    public int NewFill, Wasted;

    public bool IsProgress => IsAvailable && (NewFill > 0 || Wasted > 0);
    public bool IsPiggyFull => FillAmount >= PiggySize;

    /// <summary>How full the piggy bank is: 1 below half, 2 from half on, 3 when it is full.</summary>
    public int ConsiderFillRate => IsPiggyFull ? 3 : FillAmount < PiggySize / 2 ? 1 : 2;

    public void ParsePlayerPiggyBankConfig(PiggyBankDto? piggy)
    {
        if (piggy == null) return;
        Set(piggy, piggy.ProductIdGeneric);
        ResponseConfigPiggyBank.Raise();
    }

    /// <summary>Takes over the piggy bank from the reply to another purchase, without raising an event.</summary>
    public void ParseInPassing(PiggyBankDto? piggy)
    {
        if (piggy != null) Set(piggy, piggy.ProductId);
    }

    private void Set(PiggyBankDto piggy, string? productId)
    {
        IsAvailable = piggy.IsAvailable;
        if (!IsAvailable) return;
        (FillAmount, PiggySize) = (piggy.FillAmount, piggy.PiggySize);
        PlayerStoreProduct.Choose(productId);
        SetEndTime(piggy.EndTime ?? 0);
        IsAvailable = CountdownData.RemainingTimeCountdown > 0;
        if (FillAmount == 0) Game.Preferences.SetProtected(IntroShownKey, false);
    }
}
