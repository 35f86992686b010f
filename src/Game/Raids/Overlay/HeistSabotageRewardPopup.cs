using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Platform;
using SkiaSharp;

namespace Bistro.Game.Raids;

/// <summary>Shows whom the player has raided and what he has won. The bonuses of chef, bet and booster fly into the amount.</summary>
public sealed partial class HeistSabotageRewardPopup : Component
{
    public const string EmptyCase = "raids/HeistCaseFigure";

    private const float WindUpDuration = 0.25f, FlyDuration = 0.2f, StandSeconds = 0.33f, PauseSeconds = 0.2f;

    private static readonly Vector2 BoostRewardStartPosition = YUp.Canvas(0, 210), BoostItemStartPosition = YUp.Canvas(0, 240);
    private static readonly Vector2 BelowAmount = new(0, 48);
    private static readonly SKColor Lit = new(255, 208, 119);

    public LocalizationManager LocalizationManager = null!;
    public HapticController HapticController = null!;
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip CoinBagSFX = null!;
    public IntVariable BetMultiplier = null!;

    private PanelType panelType;
    private string playerName = "";
    private long winAmount;

    private bool IsHeist => panelType == PanelType.Heist;
    private RaidAmounts Amounts => new(Game, panelType);

    /// <summary>Draws the pictures ahead that a raid's win may show, so that its popup never appears without a picture.</summary>
    public void Prepare(params ReadOnlySpan<string> pictures)
    {
        foreach (string picture in pictures)
        {
            SetHero(picture);
            hero.Prepare();
        }
    }

    public void Show(PanelType type, string player, string heading, string picture, bool isFeast)
    {
        panelType = type;
        playerName = player;
        title.Value = heading;
        winAmount = Amounts.Base.Value;
        firstLineEntryText.Value = IsHeist ? LocalizationManager.RaidHeistInfo1() : LocalizationManager.RaidSabotageInfo1();
        secondLineEntryText.Value = IsHeist ? LocalizationManager.RaidHeistInfo2() : LocalizationManager.RaidSabotageInfo2();
        (amount.Position, nameText.Position) = IsHeist ? (FirstLine, SecondLine) : (SecondLine, FirstLine);
        halo.IsActive = isFeast;
        SetHero(picture);
        (sumText.Value, sumText.Position) = ("", amount.Position + BelowAmount);
        UpdateText();
    }

    public Sequence DoRewardAnimation()
    {
        var amounts = Amounts;
        (Object.Position, Object.Alpha) = (YUp.Canvas(0, -480), 0);
        // It is seen as it sets off: until then, the edge of the screen cuts it.
        var steps = NewSequence()
            .Insert(0.0625, Object.FadeTo(1, 0.125f)).Insert(0.125, Object.MoveTo(Vector2.Zero, 0.25f).Ease(Ease.OutCubic));
        if (amounts.BaseBonus.Value > 0)
        {
            otherMultiplierItem.Text = IsHeist ? LocalizationManager.RaidMonkeyBonus() : LocalizationManager.RaidEagleBonus();
            MoveBonusItem(otherMultiplierItem, BoostRewardStartPosition, steps, () => Add(amounts.BaseBonus.Value));
        }
        if (BetMultiplier.Value > 1)
        {
            betMultiplierItem.Text = LocalizationManager.PopupHeistSabotageInfoBetMultiplierWinX($"{BetMultiplier.Value}");
            MoveBonusItem(betMultiplierItem, BoostRewardStartPosition, steps, () =>
            {
                string before = sumText.Value == "" ? winAmount.ToPrice() : $"({sumText.Value})";
                if (winAmount > 0) sumText.Value = $"{before} × {BetMultiplier.Value}";
                winAmount = amounts.Multiplied.Value + amounts.Bonus.Value;
            });
        }
        if (amounts.Boost.Value > 0) MoveBonusItem(boostItem, BoostItemStartPosition, steps, () => Add(amounts.Boost.Value));
        return steps;
    }

    private void SetHero(string picture)
    {
        hero.Show(picture);
        hero.ShownLayers = picture == EmptyCase ? "shadow lidOpen web moth box" : "";
    }

    /// <summary>Adds a bonus to the amount that a raid has won. The line below the amount keeps the whole calculation.</summary>
    private void Add(long bonus)
    {
        sumText.Value = $"{(sumText.Value == "" ? winAmount.ToPrice() : sumText.Value)} + {bonus.ToPrice()}";
        winAmount += bonus;
    }

    private void UpdateText() => (amount.Amount, nameText.Value) = (winAmount.ToPrice(), playerName);

    private void MoveBonusItem(SceneObject item, Vector2 start, Sequence steps, Action landed)
    {
        (item.IsActive, item.Scale, item.Position) = (true, Vector2.Zero, start);
        double risesAt = steps.Duration + WindUpDuration + StandSeconds, landsAt = risesAt + 2 * FlyDuration;
        steps.Append(item.ScaleTo(1, WindUpDuration).Ease(Ease.OutCubic))
            .Insert(risesAt, item.MoveTo(start + YUp.Canvas(0, 45), FlyDuration).Ease(Ease.OutCubic))
            .Insert(risesAt + FlyDuration, item.MoveTo(amount.Position, FlyDuration).Ease(Ease.InBack))
            .Insert(risesAt + FlyDuration, item.ScaleTo(0, FlyDuration).Ease(Ease.InBack))
            .Call(landsAt, () =>
            {
                HapticController.PlayLightHaptic();
                landed();
                AudioSourceHolder.PlaySFX(CoinBagSFX);
                UpdateText();
                AnimateAmountText();
            })
            .Call(landsAt + PauseSeconds, () => item.IsActive = false);
    }

    private void AnimateAmountText() => amount.NewSequence()
        .Insert(0, amount.TintTo(Lit, 0.1f)).Insert(0, amount.ScaleTo(1.25f, 0.15f).Ease(Ease.OutQuad))
        .Insert(0.15, amount.TintTo(SKColors.White, 0.1f)).Insert(0.15, amount.ScaleTo(1, 0.15f).Ease(Ease.OutQuad));
}
