using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

/// <summary>Announces a raid that a spin has won: its name appears, and a thief or a rocket crosses the screen.</summary>
public sealed class HeistSabotageOutcomeAnimationController(PanelType raid) : Component
{
    /// <summary>
    /// The seconds between the start of the thief or rocket and the closing of the curtain, and how far below the middle it flies.
    /// </summary>
    private const float SkeletalAnimationDuration = 1, WayY = 1.2f;

    /// <summary>How long the raid's name and the thief or rocket take to fade away: the curtain still has a gap then.</summary>
    private const float FadeSeconds = 0.25f;

    public LockStateController LockStateController = null!;
    public LocalizationManager LocalizationManager = null!;
    public BoosterConfig BoosterConfigUltraAttack = null!;
    public AudioSourceHolder AudioSourceHolder = null!;

    private readonly Group nameAndFigure = new();

    /// <summary>The sign with the raid's name. It covers the slot machine's board, which says the same in small letters.</summary>
    private readonly SceneObject transitionAnimationObject = new() { Position = new(0, -356) };
    private readonly Skeleton skeletalAnimationToPlay = raid == PanelType.Heist
        ? new("Thief") { Animation = "Run", Size = new(440, 416) }
        : new("Firework") { Animation = "Fly", Size = new(340, 452), Rotation = 80 };

    public void PlayTransitionAnimation()
    {
        LockStateController.Lock(this, LockTypes.Animation);
        AudioSourceHolder.PlaySFX(Game.Assets.Get<AudioClip>($"{raid}OutcomeSFX"));
        if (raid == PanelType.Sabotage) skeletalAnimationToPlay.Skin = SabotageFireworkController.SkinOf(BoosterConfigUltraAttack);
        Object.KillTweens();
        transitionAnimationObject.IsActive = true;
        transitionAnimationObject.Scale = Vector2.Zero;
        nameAndFigure.Alpha = 1;
        (skeletalAnimationToPlay.IsActive, skeletalAnimationToPlay.Position) = (true, YUp.World(-4, -WayY));
        NewSequence()
            .Insert(0, transitionAnimationObject.ScaleTo(1, 0.2f).Ease(Ease.OutQuart))
            .Insert(1, skeletalAnimationToPlay.MoveTo(YUp.World(4, -WayY), 2))
            .Insert(SkeletalAnimationDuration + 2 - FadeSeconds, nameAndFigure.FadeTo(0, FadeSeconds))
            .Call(SkeletalAnimationDuration + 1, Game.Assets.Get<GameEvent>($"{raid}OutcomeAnimationEnd").Raise)
            .Call(SkeletalAnimationDuration + 2, End);
    }

    protected override void Layout()
    {
        Object.Layer = Layers.Flights;
        string name = raid == PanelType.Heist ? LocalizationManager.GameSlotOutcomeHeist() : LocalizationManager.GameSlotOutcomeSabotage();
        transitionAnimationObject.Children.Add(
            new Skeleton("Halo") { Skin = "Yellow", Animation = "Loop", Size = new(700) },
            new Panel
            {
                Color = raid == PanelType.Heist ? PanelColor.Plum : ButtonColor.Red, Size = new(446, 146), Radius = 44, EdgeDepth = 14,
                Children = { new Title { Value = name, Size = new(410, 130), Position = new(0, -8), FontSize = 104 } },
            });
        nameAndFigure.Children.Add(transitionAnimationObject, skeletalAnimationToPlay);
        Object.Children.Add(nameAndFigure);
    }

    private void End()
    {
        LockStateController.Unlock(this);
        transitionAnimationObject.IsActive = skeletalAnimationToPlay.IsActive = false;
    }
}
