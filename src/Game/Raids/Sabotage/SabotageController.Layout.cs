using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;
using Bistro.Game.World;

namespace Bistro.Game.Raids;

public sealed partial class SabotageController
{
    private readonly Particles takeOffAnimation = RaidEffects.NewSmoke();
    private readonly Particles[] itemExplosions = [RaidEffects.NewSmoke(), RaidEffects.NewBlast(), RaidEffects.NewCoinBurst()];
    private readonly Title shotsLeft = new() { Position = new(120, 610), Size = new(120, 70), FontSize = 56 };
    private ChefView? eagle;

    public ClickableObject[] Crosshairs { get; } = [.. Enumerable.Range(0, MetaData.MetaBuildingCount).Select(NewCrosshair)];

    /// <summary>The rockets: one for the player's shot, and one for each other item that an ultra attack can hit.</summary>
    public SabotageFireworkController[] FireworkControllers { get; } = [new(), new(), new(), new()];

    protected override void Layout()
    {
        Object.RelativeSize = Vector2.One;
        takeOffAnimation.Position = new Vector2(0, 660);
        foreach (var (item, crosshair) in Crosshairs.Index()) crosshair.Clicked = () => SabotageRequestAtIndex(item);
        SceneObject[] parts =
            [.. Crosshairs, takeOffAnimation, .. FireworkControllers.Select(firework => firework.Object), shotsLeft, .. itemExplosions];
        foreach (var part in parts) Object.Children.Add(part);
    }

    private static ClickableObject NewCrosshair(int item)
    {
        var sight = new Picture { Source = "raids/Crosshair", Size = new(item == 0 ? 164 : 112), Components = { Pulse() } };
        return new()
        {
            Name = $"Crosshair{item}", Size = new(190), ObeysScreenChangeLock = false, ObjectSpriteRenderer = sight, Children = { sight },
        };

        static Animator Pulse() => new()
        {
            Controller = new()
            {
                new("Pulse")
                {
                    Motion = sight => sight.Animate(0.6f, share => sight.Scale = new(1 + 0.1f * share)).Ease(Ease.InOutSine)
                        .Loop(kind: LoopKind.Yoyo),
                },
            },
        };
    }

    /// <summary>Shows or hides the eagle chef. If he has been fed, he stands by the rockets and sends them off.</summary>
    private void ShowEagle(bool isShown)
    {
        eagle?.IsActive = isShown;
        if (!isShown) return;
        if (eagle == null) Object.Children.Add(eagle = ChefView.Animated());
        (eagle.Position, eagle.Size) = (new Vector2(-170, 560), new Vector2(200, 250));
        eagle.Show(ChefSkinPlayer.CurrentChefId, ChefSkinPlayer.CurrentSkinId);
    }

    /// <summary>Plays an explosion. The particles of an earlier one fly on where they are.</summary>
    private void Explode(Vector2 place)
    {
        foreach (var particles in itemExplosions)
        {
            particles.Position = place;
            particles.Emit(particles.Burst);
        }
        if (!IsHapticEnabled.Value) return;
        var restaurant = MetaSkinController.Object;
        restaurant.CompleteTweens();
        restaurant.ShakePosition(new Vector2(4), 0.4f, vibrato: 10);
        // The restaurant is larger while it shakes, so that its edges stay outside the screen.
        restaurant.Scale = new(1.02f);
        restaurant.ScaleTo(1, 0.5f).Ease(Ease.InQuad);
    }
}
