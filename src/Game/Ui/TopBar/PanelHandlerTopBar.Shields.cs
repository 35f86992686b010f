using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;

namespace Bistro.Game.Ui;

/// <summary>The shields light up one by one as they come, but for the first of very many, and go at once.</summary>
public sealed partial class PanelHandlerTopBar
{
    /// <summary>The preference that remembers for which level's shield the player was told.</summary>
    public const string ExtraShieldKey = "lastShownLevelShieldTutorial";

    private const float SecondsBetweenShields = 0.2f;
    private const int MostLitOneByOne = 10;

    public IntVariable PlayerShield = null!;
    public PlayerShieldConfig PlayerShieldConfig = null!;
    public LocalizationManager LocalizationManager = null!;
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip ShieldFitSFX = null!;

    private int shieldCountBefore;

    /// <summary>A shield has flown here.</summary>
    [Hears("ShieldFitPlace")]
    public void UpdateShieldNew()
    {
        AudioSourceHolder.PlaySFX(ShieldFitSFX);
        if (shieldCountBefore < PlayerShield.Value) AddShield();
    }

    /// <summary>Tells the player that he can hold one shield more.</summary>
    public void PlayMaxShieldAnimation(Action? callback = null)
    {
        LockStateController.PreserveCurrentLockStates(this, LockTypes.Tutorial);
        Game.Preferences.SetProtected(ExtraShieldKey, PlayerShieldConfig.LevelToUnlock);
        Game.Preferences.Save();
        extraShieldInfoPanel.Text = LocalizationManager.PopupTutorialStepsExtraShield($"{PlayerShieldConfig.MaxShield}");
        (extraShieldInfoPanel.IsActive, extraShieldInfoPanel.Scale, blackBackground.IsActive) = (true, Vector2.Zero, true);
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
                LockStateController.RestorePreservedLockStates(this);
                callback?.Invoke();
            });
    }

    public void UpdateShieldFirstLogin() => ShowShields(PlayerShield.Value);

    public void UpdateShieldWithDelay(float delay) => Invoke(UpdateShield, delay);

    public void UpdateShield()
    {
        int gained = PlayerShield.Value - shieldCountBefore;
        int litOneByOne = Math.Clamp(gained, 0, MostLitOneByOne);
        if (litOneByOne == 0 || litOneByOne < gained) ShowShields(PlayerShield.Value - litOneByOne);
        for (int i = 0; i < litOneByOne; i++) Invoke(AddShield, i * SecondsBetweenShields);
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
