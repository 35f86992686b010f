using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>A shell or a chest on the board. When it is opened, it shows its prize, or a text that it was empty.</summary>
public abstract class PhaseShellObject : ClickableObject
{
    protected const string SpeedMultiplier = "SpeedMultiplier";
    private const float RewardScale = 0.46f, FlightSeconds = 0.5f;
    private static readonly Vector2 RewardHome = new(0, -24);

    private readonly string[] shellSkinNames;

    protected PhaseShellObject(string skeleton, string[] skins, AnimatorController states)
    {
        Size = new Vector2(170, 136);
        ObeysScreenChangeLock = false;
        shellSkinNames = skins;
        Animator = new() { Controller = states };
        ObjectToScale = SkeletonAnimator = new(skeleton) { Size = new(200), Position = new(0, -22), Components = { Animator } };
        Clicked = ShellClickedWithIndex;
        Children.Add(SkeletonAnimator, WorldRewardHolder, EmptyTextObject);
    }

    public Action<int>? Picked { get; init; }
    public int ShellIndex { get; private set; }
    public bool IsShellClickable => IsInteractable;

    /// <summary>The result of opening this shell, as one of the values in ShellOutcome.</summary>
    public int RewardType { get; private set; }

    /// <summary>The scale of the shell at its place on the board.</summary>
    public float TargetSize { get; private set; }

    public WorldRewardHolder WorldRewardHolder { get; } = new() { Size = new(2 * YUp.Unit), Layer = Framework.Layers.Flights };
    public Text EmptyTextObject { get; } =
        new() { Position = RewardHome, Size = new(190, 56), FontSize = 40, MaxLines = 1, Style = PanelColor.Night.TextStyle };

    protected Skeleton SkeletonAnimator { get; }
    protected Animator Animator { get; }
    protected float Speed { get; private set; } = 1;

    /// <summary>Prepares a closed shell for its place on the board. Its scale is 0 at first, and an animation lets it grow.</summary>
    public virtual void InitializeShell(int index, Vector2 position, float size, float animationSpeed)
    {
        ShellIndex = index;
        Position = position;
        TargetSize = size;
        Speed = animationSpeed;
        Hide();
        IsActive = true;
        Animator.SetFloat(SpeedMultiplier, animationSpeed);
        SetSkin(index);
    }

    /// <summary>Shows the shell as already opened, when the player returns to a board that he left.</summary>
    public virtual void ShowAsOpened() => Scale = new Vector2(TargetSize);

    public void Hide()
    {
        this.KillTweens();
        Scale = Vector2.Zero;
        IsActive = false;
        IsInteractable = false;
        HideRewards();
    }

    public void SetSkin(int index) => SkeletonAnimator.Skin = shellSkinNames[index % shellSkinNames.Length];

    public void SetRandomSkin() => SetSkin(Game.Random.Next(shellSkinNames.Length));

    public void SetShellClickability(bool status) => IsInteractable = status;

    public void ShellClickedWithIndex()
    {
        if (IsShellClickable) Picked?.Invoke(ShellIndex);
    }

    public virtual void HideRewards() => WorldRewardHolder.IsActive = EmptyTextObject.IsActive = false;

    public void SetReward(RewardData rewardData, int rewardType)
    {
        HideRewards();
        RewardType = rewardType;
        if (rewardType >= ShellOutcome.Reward) WorldRewardHolder.SetRewards(rewardData);
    }

    public virtual void ShowRewards()
    {
        WorldRewardHolder.Position = RewardHome;
        if (RewardType == ShellOutcome.Empty) PopIn(EmptyTextObject, 1);
        else if (RewardType >= ShellOutcome.Reward) PopIn(WorldRewardHolder, RewardScale);
    }

    public void ScaleDownEmptyText() => EmptyTextObject.ScaleTo(0, 0.5f / Speed).Ease(Ease.InBack);

    /// <summary>Lets the prize fly from the shell to the target. The flight begins at the second "at" of the sequence.</summary>
    public Sequence FlyReward(Sequence reveal, float at, SceneObject target, float endScale = RewardScale) => reveal
        .Insert(at, WorldRewardHolder.MoveToCanvas(target.CanvasPosition, FlightSeconds).Ease(Ease.InQuad))
        .Insert(at, WorldRewardHolder.ScaleTo(endScale, FlightSeconds).Ease(Ease.InQuad))
        .Call(at + FlightSeconds, HideRewards);

    protected void PopIn(SceneObject part, float scale)
    {
        (part.Scale, part.IsActive) = (Vector2.Zero, true);
        part.ScaleTo(scale, 0.3f / Speed).Ease(Ease.OutBack);
    }

    /// <summary>Creates a state of the shell's animator. The state begins as soon as the trigger of the same name is set.</summary>
    protected static AnimatorState State(string trigger, string? next = null, string? animation = null) =>
        new(trigger) { On = trigger, Next = next, Animation = animation, Mix = 0, SpeedParameter = SpeedMultiplier };
}
