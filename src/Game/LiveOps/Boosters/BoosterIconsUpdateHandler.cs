using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.LiveOps;

/// <summary>
/// Adds a percentage to the icon of the cards boom, and the variant and the remaining attacks to the ultra attack's icon.
/// </summary>
public sealed class BoosterIconsUpdateHandler : FloatingIconsUpdateHandler
{
    private const float BarShift = -62;

    /// <summary>The height of the percentage on the icon. Any higher, and it would touch the timer of the icon above.</summary>
    private const float PercentageHeight = 12;

    public StringVariable ID_Booster_CardsBoom = null!, ID_Booster_UltraAttack = null!;
    public BoosterConfig BoosterConfigCardsBoom = null!, BoosterConfigUltraAttack = null!;

    private bool isUltraAttackShownBefore;

    public override void UpdatePrependFloatingIcons() =>
        FloatingIcons.GetRow(ID_Booster_UltraAttack)!.Design.CurrentSkin = $"{BoosterConfigUltraAttack.Type}";

    public override void UpdateAppendFloatingIcons()
    {
        if (IconOf(ID_Booster_CardsBoom) is not { } icon) return;
        icon.SetCustomText(true, BoosterConfigCardsBoom.BoostAmount.ToPercent());
        icon.SetCustomTextPosition(PercentageHeight);
    }

    public override void ShowSpecificIcons() => PlayIconAnimations();

    public override void PlayIconAnimations()
    {
        if (isUltraAttackShownBefore || !BoosterConfigUltraAttack.IsAvailable || IconOf(ID_Booster_UltraAttack) == null) return;
        isUltraAttackShownBefore = true;
        Invoke(ShowUltraAttackBar, 0.5f);
    }

    /// <summary>Shows how many ultra attacks are left, on a bar that comes out from behind the icon for three seconds.</summary>
    private void ShowUltraAttackBar()
    {
        if (!BoosterConfigUltraAttack.IsAvailable || IconOf(ID_Booster_UltraAttack) is not { } icon) return;
        var count = new Text
        {
            Value = $"{BoosterConfigUltraAttack.RemainingEffectAmount}", Position = new(-8, -3), Size = new(50, 36), FontSize = 28,
            MaxLines = 1, Style = ButtonColor.Red.TextStyle,
        };
        var bar = new Panel { Name = "UltraAttackBar", Color = ButtonColor.Red, Size = new(72, 44), EdgeDepth = 5, Children = { count } };
        icon.Object.Children.Add(bar);
        icon.Object.Children.Move(bar, 0);
        bar.NewSequence()
            .Insert(0, bar.MoveTo(new(BarShift, 0), 0.5f).Ease(Ease.OutCubic))
            .Insert(3, bar.MoveTo(Vector2.Zero, 0.5f).Ease(Ease.InCubic))
            .AppendCall(bar.Destroy);
    }
}
