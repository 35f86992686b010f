using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// <summary>The wheel that decides how far the steward goes. If it stops at a bonus, it turns again to find the number of steps.</summary>
public sealed class TrailPrizeWheel(Vector2 hub) : Component
{
    private const int TotalIndex = 12;
    private const float SliceDegree = 30, BounceDegree = 10, MidDegree = 720, StageSeconds = 0.25f, RippleSeconds = 0.075f;

    public LockStateController LockStateController = null!;
    public TrailConfig TrailConfig = null!;
    public TrailAudioManager TrailAudioManager = null!;
    public AudioSourceHolder AudioSourceHolder = null!;
    [Asset("TrailWheelStopSFX")] public AudioClip WheelStopSFX = null!;
    [Asset("TrailWheelMaxRewardSFX")] public AudioClip WheelMaxRewardSFX = null!;
    public IntVariable TrailBetMultiplier = null!, TrailOutcomeValue = null!;
    [Asset("TrailOutcomeIndex")] public IntVariable TrailIndexOutcome = null!;
    public IntVariable TrailBonusIndex = null!;
    public BoolVariable IsTrailGameWheelSpinning = null!;
    public GameEvent TrailWheelAnimationCompleted = null!;

    private readonly PrizeWheel wheel = new(TotalIndex, [PanelColor.Orange, ButtonColor.Blue])
    {
        Name = "TrailWheel", Size = new(420), Position = hub,
    };

    private readonly TrailWheelSlice[] trailWheelSlices = new TrailWheelSlice[TotalIndex];
    private readonly TrailBanner bonusAnimationText = new() { Name = "BonusBanner" };
    private readonly Particles sparkleParticle = new()
    {
        Sources = ["Sparkle"], Rate = 50, PlaysWhenShown = false, Position = hub, PictureSize = new(20, 40), Speed = new(450, 650),
        Lifetime = new(0.4f, 0.5f), SizeOverLife = static life => 1 - life,
    };

    private Routine? betChangeAnimation;

    private SceneObject BaseWheelSlices => wheel.Disc;

    public void SpinWheelToResult()
    {
        IsTrailGameWheelSpinning.Value = true;
        LockStateController.Lock(this, LockTypes.Animation);
        if (TrailBonusIndex.Value == -1) PlaySpinningAnimation(TrailIndexOutcome.Value).AppendCall(ShowResult);
        else PlaySpinningAnimation(TrailBonusIndex.Value).AppendCall(SpinAfterBonus);
    }

    public void FillSliceData()
    {
        for (int i = 0; i < TotalIndex; i++)
        {
            SetSliceValue(i);
            if (i == TrailConfig.MaxWheelValueIndex) trailWheelSlices[i].ChangeSliceSpriteToPurple();
            else trailWheelSlices[i].ChangeSliceSpriteToNormal(i);
        }
        trailWheelSlices[0].PrepareGlows();
    }

    public void ResetWheelPosition() => wheel.ShowSlice(0);

    public void TurnOffGlowAllObjects() => Array.ForEach(trailWheelSlices, static slice => slice.TurnOffSliceOuterGlowOnBonus());

    public void PlayWheelBetMultiplierChangeAnimation()
    {
        Array.ForEach(trailWheelSlices, static slice => slice.DisableWheelGlow());
        betChangeAnimation?.Stop();
        betChangeAnimation = StartRoutine(RippleFrom(wheel.SliceUnderPointer));
    }

    protected override void Layout()
    {
        for (int i = 0; i < TotalIndex; i++) wheel.Slices[i].Children.Add(trailWheelSlices[i] = new());
        Object.Children.Add(sparkleParticle, wheel, bonusAnimationText);
    }

    /// <summary>Spins the wheel to a slice. It goes a little too far and springs back.</summary>
    private Sequence PlaySpinningAnimation(int itemIndexToBeClaimed)
    {
        float degreeForLastSpin = BounceDegree + SliceDegree * (itemIndexToBeClaimed % TotalIndex);
        float durationForLastSpin = degreeForLastSpin * StageSeconds / 360;
        float start = BaseWheelSlices.Rotation % 360;
        TrailAudioManager.StartPlayingWheelSpin();
        sparkleParticle.Play();
        wheel.SetLights(true);
        return NewSequence()
            // This is always more than a whole turn. Otherwise the wheel would start slowly and then suddenly be fast.
            .Append(Turn(start > 0 ? start - 360 : start, 360, StageSeconds).Ease(Ease.InOutCubic))
            .Append(Turn(0, MidDegree, StageSeconds))
            .Append(Turn(0, 360 + degreeForLastSpin, StageSeconds + durationForLastSpin).Ease(Ease.OutCubic))
            .Call(3 * StageSeconds, sparkleParticle.Stop)
            .AppendCall(() =>
            {
                TrailAudioManager.StopPlayingWheelSpin();
                AudioSourceHolder.PlaySFX(WheelStopSFX);
                wheel.SetLights(false);
            })
            .Append(Turn(degreeForLastSpin, degreeForLastSpin - BounceDegree, StageSeconds).Ease(Ease.OutQuad));
    }

    private Tween Turn(float from, float to, float seconds) =>
        BaseWheelSlices.Animate(seconds, share => BaseWheelSlices.Rotation = float.Lerp(from, to, share));

    private void SpinAfterBonus()
    {
        GlowAllObjects();
        PlaySpinningAnimation(TrailIndexOutcome.Value).AppendCall(PlayBonusTextAnimation).AppendCall(ShowResult);
    }

    private void GlowAllObjects() => Array.ForEach(trailWheelSlices, static slice => slice.SliceOuterGlowOnBonus());

    private void PlayBonusTextAnimation() => bonusAnimationText.Play($"{TrailOutcomeValue.Value}");

    private void ShowResult()
    {
        if (TrailConfig.WheelValues.ElementAtOrDefault(TrailIndexOutcome.Value) == TrailConfig.MaxWheelValue)
            AudioSourceHolder.PlaySFX(WheelMaxRewardSFX);
        IsTrailGameWheelSpinning.Value = false;
        trailWheelSlices[TrailIndexOutcome.Value % TotalIndex].GlowSliceOnResult();
        LockStateController.Unlock(this);
        TrailWheelAnimationCompleted.Raise();
    }

    /// <summary>Changes the numbers on the wheel one after the other, from the slice start to both sides.</summary>
    private IEnumerator<Wait> RippleFrom(int start)
    {
        for (int distance = 0; distance <= TotalIndex / 2; distance++)
        {
            BlinkAndSetSliceValues((start + distance) % TotalIndex);
            BlinkAndSetSliceValues((start - distance + TotalIndex) % TotalIndex);
            yield return Wait.Seconds(RippleSeconds);
        }
    }

    private void BlinkAndSetSliceValues(int index)
    {
        trailWheelSlices[index].OuterGlowSlice();
        trailWheelSlices[index].ScaleUpNewRewardValue();
        SetSliceValue(index);
    }

    private void SetSliceValue(int index)
    {
        var slice = trailWheelSlices[index];
        if (TrailConfig.Bonuses.Find(bonus => bonus.Index == index) is { } found) slice.SetRewardValueBonus(found.Value);
        else slice.SetRewardValue(TrailConfig.WheelValues.ElementAtOrDefault(index) * TrailBetMultiplier.Value);
    }
}
