/*
 * Shows one cup with the reward or snake beneath it. The button itself is moved along the row by
 * the controller, while the animations here move only the picture inside it, so the two movements
 * do not disturb each other. A cup starts hidden and untappable; PlayCupInAnimation makes it
 * visible, and the controller makes it tappable after the shuffle.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>A cup of the eagle game, with a reward or a snake under it.</summary>
public sealed class EagleGameCup : Button
{
    private static readonly Vector2 Lifted = new(0, -135);

    private readonly Picture cup = new() { Source = "eagle/ClimbCup", Size = new(150) };
    private readonly Picture snake = new() { Source = "eagle/ClimbSnake", Size = new(130), IsActive = false };
    private readonly Particles rewardParticleAnimation = Bursts.Sparkles(), cupAppearParticleAnimation = Bursts.Dust();

    public EagleGameCup()
    {
        Size = new Vector2(122, 170);
        IsActive = false;
        IsInteractable = false;
        cupAppearParticleAnimation.Position = new Vector2(0, 60);
        // The snake and the reward come before the cup so that the cup covers them until it is
        // lifted.
        Children.Add(snake, WorldRewardHolder, cup, rewardParticleAnimation, cupAppearParticleAnimation);
    }

    public WorldRewardHolder WorldRewardHolder { get; } = new() { Size = new(100), IsActive = false };

    public void ShowRewards(RewardData reward)
    {
        // Snake and reward exclude each other. The holder's place and scale are set back as well,
        // because the flight to the inventory leaves it moved and at half size.
        snake.IsActive = reward.ContainsReward("snake");
        WorldRewardHolder.IsActive = !snake.IsActive;
        (WorldRewardHolder.Position, WorldRewardHolder.Scale) = (new Vector2(0, 8), Vector2.One);
        if (snake.IsActive) snake.Bump(0.3f, 0.4f);
        else WorldRewardHolder.SetRewards(reward);
    }

    public void HideRewards() => snake.IsActive = WorldRewardHolder.IsActive = false;

    public void PlayRewardParticleAnimation() => rewardParticleAnimation.Restart();

    /// <summary>Lets the cup drop onto its ledge.</summary>
    public void PlayCupInAnimation()
    {
        // Must come first, since it puts the picture at rest and fully visible, which would undo
        // the start of the fall set below.
        PlayCupStopAnimation();
        (cup.Position, cup.Alpha) = (new Vector2(0, -420), 0);
        cup.FadeTo(1, 0.15f);
        cup.MoveTo(default, 0.5f).Ease(Ease.InQuad).OnComplete(cupAppearParticleAnimation.Restart);
    }

    public void PlayCupOpenAnimation() => Pose(Lifted, -14, 0.25f, Ease.OutBack);

    public void PlayCupCloseAnimation() => Pose(default, 0, 0.15f, Ease.InQuad);

    public void PlayCupShakeAnimation()
    {
        PlayCupStopAnimation();
        cup.PunchPosition(new Vector2(70, 0), 0.375f, swings: 4);
        cup.PunchRotation(18, 0.375f, swings: 4);
    }

    public void PlayCupStopAnimation()
    {
        // Running tweens are ended before the values are set, or they would go on changing them.
        cup.KillTweens();
        cup.Position = default;
        cup.Rotation = 0;
        cup.Alpha = 1;
        // Makes a hidden cup visible too, which the shared shake cup and SpreadCups depend on.
        IsActive = true;
    }

    public void Reset()
    {
        HideRewards();
        IsActive = IsInteractable = false;
    }

    private void Pose(Vector2 position, float tilt, float seconds, Easing easing)
    {
        // A cup may be told to close or open while its last movement still runs, and two tweens
        // must not pull at it together.
        cup.KillTweens();
        cup.MoveTo(position, seconds).Ease(easing);
        cup.RotateTo(tilt, seconds);
    }
}
