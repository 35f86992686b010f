using System.Globalization;
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Slot;

/// <summary>
/// Celebrates a large coin win with light behind the machine, confetti and a shake, and the largest also with a title. It never delays the
/// next spin.
/// </summary>
public sealed class WinParty : Component
{
    private const float DegreesASecond = 28;

    public LocalizationManager LocalizationManager = null!;
    public BoolVariable IsAutoSpinEnabled = null!;

    public required SceneObject Machine;

    /// <summary>The light behind the slot machine. The slot screen must put this object there.</summary>
    public readonly SceneObject Rays = new LightRays { Position = new(0, -170), IsActive = false };

    private readonly Title title = new() { Name = "Jackpot", Size = new(600, 150), FontSize = 104, Arch = 32, IsActive = false };
    private readonly Particles leftConfetti = NewConfetti(Place.Left, -62), rightConfetti = NewConfetti(Place.Right, -118);

    private Routine? titleEnd;

    public void Play(CoinWin size)
    {
        bool isHuge = size == CoinWin.Huge;
        float seconds = isHuge ? 2.2f : 1.1f;
        Machine.CompleteTweens();
        Machine.PunchPosition(isHuge ? new(7, 5) : new(4, 3), isHuge ? 0.6f : 0.35f, isHuge ? 7 : 4);
        ShootConfetti(isHuge ? 40 : 18);
        if (isHuge)
        {
            Invoke(() => ShootConfetti(30), 0.5f);
            ShowTitle();
        }

        Rays.KillTweens();
        (Rays.IsActive, Rays.Alpha, Rays.Scale) = (true, 0, new(0.5f));
        Rays.FadeTo(isHuge ? 1 : 0.75f, 0.2f);
        Rays.ScaleTo(1, 0.4f).Ease(Ease.OutQuad);
        Rays.FadeTo(0, 0.5f).Delay(seconds).OnComplete(() => Rays.IsActive = false);
    }

    /// <summary>Removes the title that announces a large win when the reels start again, or a moment later in automatic spins.</summary>
    [Hears("SpinStartEvent")]
    public void ClearForNextSpin()
    {
        if (!title.IsActive) return;
        if (IsAutoSpinEnabled.Value) titleEnd = Invoke(HideTitle, 0.8f);
        else HideTitle();
    }

    protected override void Layout()
    {
        title.Position = RewardShowcase.Middle;
        Object.RelativeSize = Vector2.One;
        Object.Children.Add(leftConfetti, rightConfetti, title);
    }

    protected override void Update()
    {
        if (Rays.IsActive) Rays.Rotation += DegreesASecond * Game.Time.Delta;
    }

    private void ShowTitle()
    {
        titleEnd?.Stop();
        title.KillTweens();
        // The word "Jackpot" is taken from the name of another reward, which has been translated already.
        string jackpot = LocalizationManager.PopupPendingRewardInfoText((int)Trigger.TokenWheelJackpot);
        title.Value = jackpot.ToUpper(CultureInfo.GetCultureInfo(LocalizationManager.SelectedLocale));
        (title.IsActive, title.Alpha, title.Scale) = (true, 1, Vector2.Zero);
        title.ScaleTo(1, 0.45f).Delay(0.2f).Ease(Ease.OutBack);
        title.ScaleTo(1.06f, 0.25f).Delay(0.65f).Ease(Ease.InOutSine).Loop(6, LoopKind.Yoyo);
        title.ScaleTo(0, 0.25f).Delay(2.2f).Ease(Ease.InBack).OnComplete(() => title.IsActive = false);
    }

    private void HideTitle()
    {
        title.KillTweens();
        title.FadeTo(0, 0.15f).OnComplete(() => title.IsActive = false);
    }

    private void ShootConfetti(int countOnEachSide)
    {
        leftConfetti.Emit(countOnEachSide);
        rightConfetti.Emit(countOnEachSide);
    }

    /// <summary>The confetti that is shot up from one side of the screen.</summary>
    private static Particles NewConfetti(Vector2 anchor, float direction) => new()
    {
        Sources = ["Confetti1", "Confetti2", "Confetti3"], Anchor = anchor, PictureSize = new(18, 36), Direction = direction, Spread = 50,
        Speed = new(700, 2100), Drag = 2.4f, Gravity = new(0, 1000), Lifetime = new(1.4f, 2.2f), Angle = new(0, 360), Spin = new(-400, 400),
        Palette = [PaletteColors.Gold, PaletteColors.Coral, PaletteColors.BlueLight, PaletteColors.GreenLight, new(0xFFFF6FB5)],
        SizeOverLife = static life => MathF.Min(1, 4 * (1 - life)), PlaysWhenShown = false,
    };
}
