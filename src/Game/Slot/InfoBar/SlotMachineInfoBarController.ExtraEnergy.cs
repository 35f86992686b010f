using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Slot;

/// <summary>From a certain level on, the player can hold more energy. The bar shows that only after a small celebration.</summary>
public sealed partial class SlotMachineInfoBarController
{
    private const float ExtraEnergyAt = 1.8f, ExtraSpinEndAt = 3.5f;

    public IntVariable PlayerLevel = null!;
    public AudioClip ExtraSpinSFX = null!;

    private int maxEnergy = EnergyConfig.FirstMax;

    /// <summary>The new energy limit that is being celebrated, and the one whose extra energy the bar already shows.</summary>
    private int announcedMax, handedOverMax;

    private bool IsExtraEnergyDue => PlayerEnergyConfig.LevelToUnlock != 0 && PlayerLevel.Value >= PlayerEnergyConfig.LevelToUnlock
        && handedOverMax != PlayerEnergyConfig.MaxEnergy
        && !Game.Preferences.GetProtected(ExtraSpinKey(PlayerEnergyConfig.MaxEnergy), false);

    private int EnergyToShow => PlayerEnergy.Value - (PlayerEnergy.Value >= EnergyConfig.Extra && IsExtraEnergyDue ? EnergyConfig.Extra : 0);

    /// <summary>The name of the setting that remembers that the player has seen the celebration of this energy limit.</summary>
    public static string ExtraSpinKey(int maximum) => $"isExtraSpinAnimationShown{maximum}";

    public void SetMaxEnergy()
    {
        int configured = PlayerEnergyConfig.MaxEnergy;
        if (configured > 0 && (announcedMax == configured || !IsExtraEnergyDue)) maxEnergy = configured;
    }

    public void PlayExtraSpinAnimation(Action? callback = null)
    {
        LockStateController.Lock(this, LockTypes.Tutorial);
        AudioSourceHolder.PlaySFX(ExtraSpinSFX);
        announcedMax = PlayerEnergyConfig.MaxEnergy;
        ShowEnergyAtOnce();

        var cup = new RewardShowcase("Energy") { Amount = $"+{EnergyConfig.Extra}" };
        var words = new Title
        {
            Value = LocalizationManager.MapFeatureExtraEnergy(), FontSize = 60, Size = new(600, 90),
            Position = RewardShowcase.Middle - new Vector2(0, 210),
        };
        var dark = new Backdrop { Name = "ExtraEnergy", Layer = Layers.Tutorial, Children = { words, cup } };
        Object.Parent!.Children.Add(dark);
        fillBar.Layer = Layers.Tutorial + 1;
        cup.Show();
        NewSequence()
            .Insert(0, dark.DimTo(190, 0.25f))
            .Insert(ExtraEnergyAt - 0.4f, cup.MoveToCanvas(energyIcon.CanvasPosition, 0.4f).Ease(Ease.InBack))
            .Insert(ExtraEnergyAt - 0.4f, cup.ScaleTo(0.25f, 0.4f).Ease(Ease.InQuad))
            .Call(ExtraEnergyAt, () =>
            {
                cup.Burst();
                handedOverMax = announcedMax;
                ShowEnergyAtOnce();
                fillBar.PunchScale(0.2f, 0.8f, swings: 2);
            })
            .Insert(ExtraSpinEndAt - 0.25f, words.FadeTo(0, 0.25f))
            .Insert(ExtraSpinEndAt - 0.25f, dark.DimTo(0, 0.25f))
            .Call(ExtraSpinEndAt, () =>
            {
                dark.Destroy();
                fillBar.Layer = Layers.Pages;
                LockStateController.Unlock(this);
                callback?.Invoke();
            });
    }
}
