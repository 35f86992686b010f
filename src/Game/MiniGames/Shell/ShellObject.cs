/*
 * Animates a single card through its round. Reset closes and places it, MoveInWithDelay brings it
 * home, OpenShell turns it over, and MoveOut slides it away. The controller must call Reset before
 * a card is used again, since opening leaves behind a changed face, tint and prize holder.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>A card of the shell game. It slides, glows and turns over. The controller decides what is on it.</summary>
public sealed class ShellObject : Button
{
    /// <summary>
    /// Cards wait this far to the right of their home and leave to this distance left of the
    /// centre.
    /// </summary>
    private const float OutOfSight = 5 * YUp.Unit;
    public static readonly Vector2 CardSize = new(148, 206), Middle = YUp.World(0, -1.9f);

    private readonly Vector2 home;
    private readonly Picture card = new() { Source = "shell/TourCard", Size = CardSize, ShownLayers = "blue Bronz" };
    private readonly Picture glow = new() { Source = "Glow", Size = new(300), IsActive = false };
    private readonly Picture bomb = new() { Source = "shell/TourBomb", Size = new(128), IsActive = false };
    private readonly Particles burstSparkle = Bursts.Sparkles();
    /// <summary>
    /// Kept from Reset, because ShowFace needs the tier later, when the card turns.
    /// </summary>
    private string skin = "Bronz";
    private Tween? opening, shake;

    public ShellObject(Vector2 home)
    {
        this.home = home;
        Size = CardSize;
        IsInteractable = false;
        card.Children.Add(bomb);
        Children.Add(glow, card, WorldRewardHolder, burstSparkle);
    }

    public WorldRewardHolder WorldRewardHolder { get; } = new() { Size = new(112), IsActive = false };
    /// <summary>
    /// True as soon as OpenShell is called, before the face can be seen. Locking and
    /// OpenOtherShells rely on that.
    /// </summary>
    public bool IsOpened { get; private set; }

    /// <summary>Closes the card and puts it outside the screen, or in the middle of the screen if this is a bonus step.</summary>
    public void Reset(string tierSkin, bool isBonusStep)
    {
        // Without this, a delayed step of the old opening could still turn the fresh card over.
        opening?.Kill();
        this.KillTweens();
        skin = tierSkin;
        card.ShownLayers = $"{(isBonusStep ? "purple" : "blue")} {tierSkin}";
        card.Tint = SkiaSharp.SKColors.White;
        IsOpened = bomb.IsActive = WorldRewardHolder.IsActive = false;
        // PlayRewardParticleAnimation has moved this holder to the inventory at half size.
        WorldRewardHolder.Position = default;
        WorldRewardHolder.Scale = Vector2.One;
        card.Scale = Vector2.One;
        (Position, IsActive) = (isBonusStep ? Middle : home + new Vector2(OutOfSight, 0), true);
    }

    public void MoveInWithDelay(float delay) => this.MoveTo(home, 0.25f).Delay(delay).Ease(Ease.InCirc);

    public void MoveOut(float seconds) => this.MoveTo(Position with { X = -OutOfSight }, seconds).Ease(Ease.InCirc);

    /// <summary>Turns the card over after a delay in seconds. 0 means that the player has picked this card: it sparkles.</summary>
    public void OpenShell(RewardDataObject reward, float delay)
    {
        IsOpened = true;
        bool isBomb = reward.Name == "bomb", isPicked = delay == 0;
        // With delay 0 the card narrows from 0.6 to 0.76 seconds, widens with its face until 0.92,
        // and shows the prize at 0.925. With delay 2 each time is 2 seconds later.
        opening = this.NewSequence()
            .Call(delay + 0.6, () => card.ScaleTo(new Vector2(0, 1.08f), 0.16f).Ease(Ease.InQuad)
                .OnComplete(() => ShowFace(isBomb, isPicked)))
            .Call(delay + 0.925, () =>
            {
                WorldRewardHolder.IsActive = !isBomb;
                if (!isBomb) WorldRewardHolder.SetRewards(Bundles.Of(null, reward));
            })
            .Call(delay + 1.1, () =>
            {
                burstSparkle.Palette = [isBomb ? PaletteColors.Red : PaletteColors.Cream];
                if (isPicked) burstSparkle.Restart();
            });
    }

    public void PlayGlowAnimation()
    {
        (glow.Scale, glow.Alpha) = (Vector2.One, 1);
        // The sequence ends at 0.6 seconds, no later than OpenShell first scales the card, so the
        // two don't compete for its scale.
        card.NewSequence()
            .Insert(0, card.ScaleTo(0.83f, 0.2f)).Insert(0.2, card.ScaleTo(1.14f, 0.2f))
            .Insert(0.4, card.ScaleTo(1, 0.2f).Ease(Ease.InBack))
            .Call(0.3, () => glow.IsActive = true).Insert(0.3, glow.ScaleTo(1.2f, 0.1f)).Insert(0.4, glow.FadeTo(0, 0.2f))
            .Call(0.6, () => glow.IsActive = false);
    }

    public void PlayShakeAnimation()
    {
        // The old loop is ended first, so that repeated calls don't stack several shakes. Each
        // round rests for 1 second, swings for 1, and lasts 4 in all.
        KillShakeSequence();
        if (!IsOpened) shake = this.NewSequence().Insert(1, this.PunchRotation(5, 1, swings: 5)).LastAtLeast(4).Loop();
    }

    public void KillShakeSequence()
    {
        shake?.Kill();
        // A shake that is killed in mid-swing would otherwise leave the card tilted.
        Rotation = 0;
    }

    /// <summary>
    /// Runs when the card's width is 0, so the change of picture can't be seen. Scaling to 1 also
    /// takes back the extra height of 1.08.
    /// </summary>
    private void ShowFace(bool isBomb, bool isPicked)
    {
        (card.ShownLayers, bomb.IsActive) = ($"face {skin}", isBomb);
        if (!isPicked) card.Tint = PaletteColors.GreyLight;
        card.ScaleTo(1, 0.16f).Ease(Ease.OutQuad);
    }
}
