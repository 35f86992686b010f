using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>A covered plate. It has a padlock while the player can't claim a prize.</summary>
public sealed class RewardHuntPlateCell : Component
{
    public const string LockedLoop = "Locked-Loop", LockedOut = "Locked-Out", LockedIn = "Locked-In", LockedClick = "Locked-Click";
    public const string GlowLoop = "Unlocked-GlowLoop", OpenLoop = "Unlocked-OpenLoop", OpenIdle = "Unlocked-OpenIdle";

    public IntVariable ClickedRewardHuntCell = null!;
    public GameEvent RewardHuntCellClicked = null!;

    private readonly Button Button = new() { RelativeSize = new(0.9f, 0.72f), Anchor = new(0.5f, 0.58f) };
    private readonly Skeleton plate = new("HuntPlate") { RelativeSize = Vector2.One };
    private readonly UIRewardBackground UIRewardBackground = new() { Size = new(170), IsActive = false, HaloSkin = "Yellow" };

    private readonly Animator Animator = new()
    {
        Controller = new()
        {
            State(LockedLoop), State(LockedOut, GlowLoop), State(LockedIn, LockedLoop), State(LockedClick, LockedLoop),
            State(GlowLoop), State(OpenLoop, OpenIdle), State(OpenIdle),
        },
    };

    private string lastTrigger = "";

    public int CurrentIndex { get; init; }

    public void OnCellClicked()
    {
        ClickedRewardHuntCell.Value = CurrentIndex;
        RewardHuntCellClicked.Raise();
    }

    public void SetButton(bool condition) => Button.IsInteractable = condition;

    /// <summary>Plays the plate's animation for this trigger, in place of an earlier one that hasn't begun yet.</summary>
    public void Play(string trigger)
    {
        Animator.ResetTrigger(lastTrigger);
        Animator.SetTrigger(lastTrigger = trigger);
    }

    /// <summary>Shows the plate with its cover closed. It has a padlock while the player can't claim a prize.</summary>
    public void ShowClosed(bool isUnlocked)
    {
        if (isUnlocked && lastTrigger is not (LockedOut or GlowLoop)) Play(LockedOut);
        else if (!isUnlocked && lastTrigger is not (LockedLoop or LockedIn or LockedClick)) Play(LockedIn);
    }

    public void Refuse()
    {
        if (lastTrigger is not (LockedLoop or LockedIn or LockedClick)) return;
        Play(LockedClick);
        Object.PlaySound("LockedButtonSFX");
    }

    /// <summary>Adds the opening to the sequence: the cover lifts, and the prize rises for a moment.</summary>
    public void AddOpening(Sequence animation, RewardData prize)
    {
        var view = UIRewardBackground;
        (view.IsActive, view.Scale, view.Position) = (true, Vector2.Zero, Vector2.Zero);
        view.SetRewards(prize);
        view.SetRewardGridCellSizesAutomatically();
        Play(OpenLoop);
        animation
            .Insert(0.5, view.ScaleTo(1, 0.25f).Ease(Ease.OutBack))
            .Insert(0.5, view.MoveTo(YUp.Canvas(0, 30), 0.25f).Ease(Ease.OutBack))
            .Insert(1.25, view.ScaleTo(0, 0.25f).Ease(Ease.InCubic))
            .Call(1.5, () => view.IsActive = false);
    }

    protected override void Layout()
    {
        (Button.Name, Button.Clicked) = ($"Plate{CurrentIndex}", OnCellClicked);
        plate.Components.Add(Animator);
        Object.Children.Add(plate, Button, UIRewardBackground);
    }

    /// <summary>Plays the plate's present animation again, because an animator forgets it while it is disabled.</summary>
    protected override void OnEnable() =>
        Play(lastTrigger switch { LockedOut or GlowLoop => GlowLoop, OpenLoop or OpenIdle => OpenIdle, _ => LockedLoop });

    private static AnimatorState State(string name, string? next = null) => new(name) { On = name, Next = next, Mix = 0 };
}
