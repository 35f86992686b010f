using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;

namespace Bistro.Game.Ui;

/// <summary>
/// The player's shields in the top bar. They light up one by one when he wins them, and break when they have stopped an attack.
/// </summary>
public sealed partial class PanelHandlerTopBar
{
    /// <summary>The name of the setting that remembers for which level the player has been told about his extra shield.</summary>
    public const string ExtraShieldKey = "lastShownLevelShieldTutorial";

    private const float SecondsBetweenShields = 0.2f;
    private const int MostLitOneByOne = 10;

    /// <summary>Where the number of lost shields is shown. Next to the bet on the victim's card, "-1 ×1" would read like a sum.</summary>
    private static readonly Vector2 LossPlace = new(-44, 62);

    public IntVariable PlayerShield = null!;
    public PlayerShieldConfig PlayerShieldConfig = null!;
    public LocalizationManager LocalizationManager = null!;
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip ShieldFitSFX = null!, ShieldBreakSFX = null!;

    private readonly Picture leftHalf = Half("left"), rightHalf = Half("right");
    private readonly Title shieldLoss = new()
    {
        Name = "ShieldLoss", Size = new(120, 70), FontSize = 54, Style = ButtonColor.Red.TextStyle, IsActive = false,
    };

    private int shieldCountBefore;

    /// <summary>Lights up one more shield in the top bar, when a won shield has flown there.</summary>
    [Hears("ShieldFitPlace")]
    public void ObserveShieldFitPlace()
    {
        AudioSourceHolder.PlaySFX(ShieldFitSFX);
        if (shieldCountBefore < PlayerShield.Value) AddShield();
    }

    /// <summary>Tells the player that he can now have one more shield.</summary>
    public void PlayMaxShieldAnimation(Action? callback = null)
    {
        LockStateController.Lock(this, LockTypes.Tutorial);
        Game.Preferences.SetProtected(ExtraShieldKey, PlayerShieldConfig.LevelToUnlock);
        Game.Preferences.Save();
        extraShieldInfoPanel.Text = LocalizationManager.PopupTutorialStepsExtraShield($"{PlayerShieldConfig.MaxShield}");
        extraShieldInfoPanel.IsActive = true;
        extraShieldInfoPanel.Scale = Vector2.Zero;
        blackBackground.IsActive = true;
        NewSequence()
            .Insert(0, blackBackground.DimTo(160, 0.3f))
            .Insert(0, extraShieldInfoPanel.ScaleTo(1, 0.5f).Ease(Ease.OutBack))
            .Call(0.5, UpdateShieldFirstLogin)
            .Call(0.5, shieldFlash.Restart)
            .Insert(3.5, extraShieldInfoPanel.ScaleTo(0, 0.5f).Ease(Ease.InBack))
            .Insert(4, blackBackground.DimTo(0, 0.5f))
            .AppendCall(() =>
            {
                extraShieldInfoPanel.IsActive = blackBackground.IsActive = false;
                LockStateController.Unlock(this);
                callback?.Invoke();
            });
    }

    public void UpdateShieldFirstLogin() => ShowShields(PlayerShield.Value);

    public void UpdateShieldWithDelay(float delay) => Invoke(UpdateShield, delay);

    public void UpdateShield()
    {
        int gained = PlayerShield.Value - shieldCountBefore;
        if (gained < 0 && isHidden) return;
        if (gained < 0 && panelShieldBar.IsLive) BreakShields(-gained);
        int litOneByOne = Math.Clamp(gained, 0, MostLitOneByOne);
        if (litOneByOne == 0 || litOneByOne < gained) ShowShields(PlayerShield.Value - litOneByOne);
        for (int i = 0; i < litOneByOne; i++) Invoke(AddShield, i * SecondsBetweenShields);
    }

    /// <summary>Shows how shields break that were lost while the bar was out of sight, or before a spin that wins new ones.</summary>
    private void BreakLostShields()
    {
        if (PlayerShield.Value < shieldCountBefore) UpdateShield();
    }

    private static Picture Half(string layer) =>
        new() { Source = "ShieldBroken", ShownLayers = layer, RelativeSize = Vector2.One, IsActive = false };

    private void BreakShields(int count)
    {
        AudioSourceHolder.PlaySFX(ShieldBreakSFX);
        FallApart(leftHalf, side: -1);
        FallApart(rightHalf, side: 1);
        panelShieldBar.IconObject.Filled = 0;
        (shieldLoss.IsActive, shieldLoss.Value, shieldLoss.Position) = (true, $"-{count}", LossPlace);
        (shieldLoss.Scale, shieldLoss.Alpha) = (Vector2.Zero, 1);
        shieldLoss.KillTweens();
        shieldLoss.NewSequence()
            .Insert(0.1, shieldLoss.ScaleTo(1, 0.3f).Ease(Ease.OutBack))
            .Call(0.6, () =>
            {
                panelShieldBar.IconObject.Filled = 1;
                panelShieldBar.IconObject.Bump(0.35f, 0.3f);
            })
            .Insert(1.4, shieldLoss.MoveTo(LossPlace + new Vector2(0, 38), 0.4f).Ease(Ease.InQuad))
            .Insert(1.4, shieldLoss.FadeTo(0, 0.4f))
            .AppendCall(() => shieldLoss.IsActive = false);
    }

    private static void FallApart(Picture half, int side)
    {
        half.KillTweens();
        (half.IsActive, half.Alpha, half.Position, half.Rotation) = (true, 1, Vector2.Zero, 0);
        half.MoveTo(new(side * 26, 54), 0.7f).Ease(Ease.InQuad);
        half.RotateTo(side * 55, 0.7f);
        half.FadeTo(0, 0.25f).Delay(0.45f).OnComplete(() => half.IsActive = false);
    }

    private void AddShield()
    {
        ShowShields(Math.Min(shieldCountBefore + 1, PlayerShield.Value));
        panelShieldBar.IconObject.Bump(0.35f, 0.3f);
        shieldFlash.Restart();
    }

    private void ShowShields(int count)
    {
        shieldCountBefore = count;
        panelShieldBar.Text = $"{count}/{PlayerShieldConfig.MaxShield}";
    }
}
