/*
 * Stacks the pictures of one wedge and animates its prize, its shine and the grey cover that marks
 * it as won. SetSliceSprite has to run before SetUpReward, ShowReward, HideReward and
 * PlayShineAnimation, because it sets IsGrandPrize and IsJackpot, by which they choose what to
 * show. A jackpot shows a crown in jackpotArea, and other prizes use RewardHolder. SetUpReward
 * makes the prize oversized, ShowReward shrinks it to its resting size, and HideReward shrinks it
 * away and clears the grey.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Rewards;
using SkiaSharp;

namespace Bistro.Game.MiniGames;

/// <summary>A slice of the token wheel with its prize. It is drawn upright, and the wheel turns it to its place.</summary>
public sealed class TokenWheelSlice(int index) : Component
{
    /// <summary>The width and height of a prize's picture at scale 1. On the wheel, prizes are shown much smaller.</summary>
    public const float RewardSize = 420;

    /// <summary>The smallest font size of a prize's amount. It is so large because the wheel shows prizes at a fifth of it.</summary>
    public const float RewardFont = 130;

    /// <summary>
    /// The wedge's pivot is at its bottom, so this lies 198 of its 268 units up from there.
    /// </summary>
    public static readonly Vector2 RewardInitialPosition = new(0, -198);

    private const string Overlay = "wheel/TokenWheelSliceWhite";
    private static readonly string[] SliceSprites = ["wheel/TokenWheelSlice", "wheel/TokenWheelSliceGrand", "wheel/TokenWheelSliceJackpot"];
    /// <summary>
    /// SetSliceSprite alternates these by (index + 1) % 2, so slice 0 takes the second colour and
    /// slice 1 the first.
    /// </summary>
    private static readonly SKColor[] PlainColors = [new(0xFFFFF4DC), new(0xFF4FD6D0)];
    private static readonly SKColor Clear = new(147, 147, 147, 0), WonEarlier = new(147, 147, 147, 160), WonNow = new(160, 160, 160, 160);

    private readonly Picture backgroundSprite = Wedge(""), backgroundSpriteGray = Wedge(Overlay), backgroundSpriteWhite = Wedge(Overlay);
    private readonly Picture shineAnimation = Wedge(Overlay);
    private readonly Picture jackpotCrown = new() { Source = "Rewards_crown", Size = new(88) };
    private readonly Picture jackpotArea = new() { Source = "Glow", Position = RewardInitialPosition, Size = new(130), IsActive = false };

    public WorldRewardHolder RewardHolder { get; } = new()
    {
        Position = RewardInitialPosition, Size = new(RewardSize), SmallestFont = RewardFont, IsActive = false,
    };

    public Particles ExplosionParticle { get; } = Bursts.Sparkles();
    public int Index => index;
    public bool IsGrandPrize { get; private set; }
    public bool IsJackpot { get; private set; }
    /// <summary>
    /// An alpha above zero is enough, so this is already true while ShowGraySlice fades in and
    /// stays true until HideReward's fade ends.
    /// </summary>
    public bool IsGray => backgroundSpriteGray.Tint.Alpha > 0;

    public void SetSliceSprite(TokenWheelConfig config)
    {
        jackpotArea.IsActive = false;
        // Levels count from 1, so level 3 reads Levels[2]. A missing level or item gives null,
        // which makes a plain slice.
        var item = config.Levels.ElementAtOrDefault(config.CurrentLevel - 1)?.Items.ElementAtOrDefault(index);
        (IsGrandPrize, IsJackpot) = (item?.IsGrandPrize == true, item?.IsJackpot == true);
        backgroundSprite.Source = SliceSprites[IsGrandPrize ? 1 : IsJackpot ? 2 : 0];
        backgroundSprite.Dye = IsGrandPrize || IsJackpot ? SKColors.White : PlainColors[(index + 1) % PlainColors.Length];
    }

    public void PlayShineAnimation()
    {
        // The shine loops without end, so an earlier loop must be killed before a new one starts
        // from alpha 0.
        CloseShineAnimations();
        if (IsGrandPrize || IsJackpot) shineAnimation.FadeTo(0.45f, 0.8f).Ease(Ease.InOutSine).Loop(kind: LoopKind.Yoyo);
    }

    public void CloseShineAnimations()
    {
        shineAnimation.KillTweens();
        shineAnimation.Alpha = 0;
    }

    public Tween FadeBackground(float duration) => backgroundSpriteWhite.FadeTo(0.5f, duration);

    public Tween ShowGraySlice(float duration)
    {
        backgroundSpriteWhite.Alpha = 0;
        return backgroundSpriteGray.TintTo(WonNow, duration);
    }

    public void SetUpReward(bool isInitial, TokenWheelConfig config)
    {
        jackpotArea.IsActive = IsJackpot;
        if (IsJackpot)
        {
            jackpotCrown.Scale = new Vector2(1.5f);
            return;
        }
        (RewardHolder.IsActive, RewardHolder.Scale) = (true, new Vector2(0.3f));
        // Only the initial set-up restores the cover from the claimed list. An index beyond the
        // list counts as not claimed.
        if (isInitial) backgroundSpriteGray.Tint = config.ClaimedIndexes.ElementAtOrDefault(index) ? WonEarlier : Clear;
    }

    public Tween ShowReward(float duration) => IsJackpot ? jackpotCrown.ScaleTo(1, duration) : RewardHolder.ScaleTo(0.2f, duration);

    public void HideReward(float duration, float initialScale)
    {
        if (IsJackpot) jackpotCrown.ScaleTo(0, duration).OnComplete(() => jackpotArea.IsActive = false);
        // The rewards are cleared at scale 0, where the change can't be seen, and the scale is
        // then set for the next prize.
        RewardHolder.ScaleTo(0, duration).OnComplete(() =>
        {
            RewardHolder.DisableAllRewards();
            RewardHolder.Scale = new Vector2(initialScale);
        });
        backgroundSpriteGray.TintTo(Clear, 0.25f);
    }

    protected override void Layout()
    {
        backgroundSpriteGray.Tint = Clear;
        backgroundSpriteWhite.Alpha = 0;
        shineAnimation.Alpha = 0;
        ExplosionParticle.Position = RewardInitialPosition;
        jackpotArea.Children.Add(jackpotCrown);
        // Children added later are drawn on top, so the grey also covers the prize.
        Object.Children.Add(
            backgroundSprite, shineAnimation, backgroundSpriteWhite, RewardHolder, jackpotArea, backgroundSpriteGray, ExplosionParticle);
    }

    private static Picture Wedge(string source) => new() { Source = source, Size = new(140, 268), Pivot = Place.Bottom };
}
