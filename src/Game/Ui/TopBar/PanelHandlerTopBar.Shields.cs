using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// The shields light up one by one as they come, and go at once.
public sealed partial class PanelHandlerTopBar
{
    private const float SecondsBetweenShields = 0.2f;

    public IntVariable PlayerShield = null!;
    public PlayerShieldConfig PlayerShieldConfig = null!;
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip ShieldFitSFX = null!;

    private int shieldCountBefore;

    /// A shield has flown here.
    [Hears("ShieldFitPlace")]
    public void UpdateShieldNew()
    {
        AudioSourceHolder.PlaySFX(ShieldFitSFX);
        if (shieldCountBefore < PlayerShield.Value) AddShield();
    }

    private void UpdateShield()
    {
        int gained = PlayerShield.Value - shieldCountBefore;
        if (gained <= 0) ShowShields(PlayerShield.Value);
        for (int i = 0; i < gained; i++) Invoke(AddShield, i * SecondsBetweenShields);
    }

    private void AddShield()
    {
        ShowShields(Math.Min(shieldCountBefore + 1, PlayerShield.Value));
        shields.IconObject.Bump(0.35f, 0.3f);
        shieldFlash.Restart();
    }

    private void ShowShields(int count)
    {
        shieldCountBefore = count;
        shields.Text = $"{count}/{PlayerShieldConfig.MaxShield}";
    }
}
