using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.Slot;

/// <summary>The bonus wheel behind the coin slot. It turns to the slice that the server has chosen with the spin.</summary>
public sealed class WheelGameBase : Component
{
    private const int BigWinMultiplierThreshold = 4;
    private const float Diameter = 480;
    private static readonly WheelSpin Turn =
        new(0.5f, 1, 0.5f) { FastTurns = 5, StopTurns = 1, SecondsPerTurn = 0.5f, SettleSeconds = 0.8f };

    public LockStateController LockStateController = null!;
    public DesignConfigCoinSlot DesignConfigCoinSlot = null!;
    public IntListVariable SpinWheelValues = null!;
    public BoolVariable IsWheelGameSpinning = null!;
    public GameEvent WheelGameWheelSpinningAnimationCompleted = null!;
    public AudioSourceHolder AudioSourceHolder = null!;

    [Asset("CoinSlotWheelSFX")] public AudioClip WheelSFX = null!;
    [Asset("CoinSlotWheelOutcomeIndex")] public IntVariable WheelIndexOutcome = null!;
    [Asset("IsCoinSlotBigWin")] public BoolVariable IsBigWin = null!;

    private readonly List<WheelGameSlice> WheelSlices = [];
    private readonly Particles turnParticles = NewParticles(), sweepParticles = NewParticles();
    private PrizeWheel wheel = null!;
    private Routine? wheelAnimationCoroutine;
    private int minIndex = -1;

    public int SliceUnderPointer => wheel.SliceUnderPointer;

    private int Outcome => WheelIndexOutcome.Value % WheelSlices.Count;

    public void ObserveResponseConfig()
    {
        var (design, values) = (DesignConfigCoinSlot.GetCurrentDesignConfig(), SpinWheelValues.Value);
        SurfaceColor[] colors =
            [.. values.Select((value, i) => value == values.Max() ? ButtonColor.Gold : design.Wheel[i % design.Wheel.Length])];
        wheel = new PrizeWheel(values.Count, colors) { Size = new(Diameter) };
        (Object.Position, Object.Scale) = (design.WheelBaseLocalPosition, new Vector2(design.WheelBaseLocalScale));
        (turnParticles.Sources, sweepParticles.Sources) = (design.WheelTurnParticleTemplate, design.WheelSweepParticleTemplate);
        Object.Children.Add(wheel, turnParticles, sweepParticles);
        FillSliceDataWithWheelValuesList(design.WheelTextMaterial);
    }

    [Hears("AnimationEndWheelOutcomeReelObjects")]
    public void ReceivedSpinWheelShouldActivate()
    {
        IsBigWin.Value = SpinWheelValues.Value[Outcome] > BigWinMultiplierThreshold;
        IsWheelGameSpinning.Value = true;
        PlaySpinningAnimation(Outcome);
    }

    public void PlaySpinningAnimation(int index)
    {
        LockStateController.Lock(this, LockTypes.Animation);
        AudioSourceHolder.PlaySFX(WheelSFX);
        turnParticles.Restart();
        wheel.SetLights(true);
        wheel.SpinTo(index, Turn).AppendCall(EndSpin);
    }

    /// <summary>Lets light run around the bonus wheel in both directions.</summary>
    [Hears("CoinSlotBetClicked")]
    public void PlayWheelBetMultiplierChangeAnimation()
    {
        DisableAllGlowObjects();
        wheelAnimationCoroutine?.Stop();
        wheelAnimationCoroutine = StartRoutine(Sweep());
    }

    public void DisableAllGlowObjects() => WheelSlices.ForEach(static slice => slice.DisableWheelGlow());

    public void ResetWheelPosition() => wheel.ShowSlice(0);

    private static Particles NewParticles() => new()
    {
        Size = new(Diameter * 0.6f), Burst = 26, Duration = 0, PlaysWhenShown = false, PictureSize = new(24, 56), Speed = new(240, 560),
        Drag = 2.5f, Spin = new(-200, 200), Lifetime = new(0.6f, 1.1f), SizeOverLife = static life => 1 - life * life,
    };

    private void FillSliceDataWithWheelValuesList(TextStyle material)
    {
        var values = SpinWheelValues.Value;
        minIndex = values.IndexOf(values.Min());
        for (int i = 0; i < values.Count; i++)
        {
            WheelSlices.Add(new WheelGameSlice());
            WheelSlices[i].SetRewardValueText($"x{values[i]}");
            WheelSlices[i].SetTextMaterial(material);
            wheel.Slices[i].Children.Add(WheelSlices[i]);
        }
    }

    private void EndSpin()
    {
        if (Outcome != minIndex) sweepParticles.Restart();
        WheelSlices[Outcome].BlinkSlice();
        wheel.SetLights(false);
        IsWheelGameSpinning.Value = false;
        LockStateController.Unlock(this);
        WheelGameWheelSpinningAnimationCompleted.Raise();
    }

    private IEnumerator<Wait> Sweep()
    {
        for (int i = 0; i < WheelSlices.Count; i++)
        {
            WheelSlices[i].BlinkSlice();
            WheelSlices[(WheelSlices.Count - i) % WheelSlices.Count].BlinkSlice();
            yield return Wait.Frame;
        }

        yield return Wait.Seconds(0.7f);
        DisableAllGlowObjects();
    }
}
