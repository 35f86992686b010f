using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Rewards;

/// <summary>Confetti, and a fountain of the prize's coins, energy and the like. Things such as chests stay out of the fountain.</summary>
public sealed class PrizeCelebration : SceneObject
{
    private const int Bursts = 3;

    private readonly Particles fountain = new()
    {
        Name = "PrizeFountain", PictureSize = new(40, 72), BurstCycles = Bursts, BurstInterval = 0.2f, Duration = 0,
        PlaysWhenShown = false, Speed = new(550, 1150), Spread = 110, Gravity = new(0, 1500), Lifetime = new(1.1f, 1.7f),
        Angle = new(-40, 40), Spin = new(-240, 240), SizeOverLife = static life => Math.Min(1, (1 - life) * 4),
    };

    private readonly Particles confetti = Confetti.New();

    /// <summary>PrizeLayer is the layer of the prize; the confetti falls in front. Burst is how many pictures fly at once.</summary>
    public PrizeCelebration(int prizeLayer = 0, int burst = 12)
    {
        (fountain.Burst, confetti.Burst) = (burst, Bursts * burst);
        (fountain.Layer, confetti.Layer) = (prizeLayer, Math.Max(prizeLayer, Layers.Popups) + 1);
        (confetti.PlaysWhenShown, confetti.IsActive) = (false, true);
        Children.Add(fountain, confetti);
    }

    public void Play(RewardData prize)
    {
        fountain.Sources = [.. prize.ContainedRewards.Select(static reward => reward.Name).Where(RewardRules.IsCurrency).Distinct()
            .Select(static name => RewardPictures.Of(name))];
        fountain.Restart();
        confetti.Restart();
    }
}
