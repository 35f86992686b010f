using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>A step of the path: a stone that lights up under the steward, with a reward on it.</summary>
public sealed class TrailPathTile : SceneObject
{
    private const string NoReward = "none", Milestone = "milestone", DoubleMove = "double_move";
    private const float GlowSeconds = 0.2f;

    private readonly Picture pathSprite = new() { Source = "trail/TrailTile", Size = new(84, 70), ShownLayers = NoReward };
    private readonly Picture glow = new() { Source = "trail/TrailTileGlow", Size = new(140, 116), Alpha = 0 };
    private readonly Marker coinReward = new("Coin"), energyReward = new("Energy");
    private readonly WorldRewardHolder pathReward = new()
    {
        Size = new(104), Position = new(0, -34), ShowAsGiftBox = true, TextVisibilityType = TextVisibility.Disabled, IsActive = false,
    };

    private readonly Text debugTextTileStep = new() { FontSize = 20, Position = new(52, 0), Style = PanelColor.Night.TextStyle };

    private RewardData? tileRewardData;
    private Tween? fadeSequence;
    private bool isBlinkingOngoing, isLit;

    public TrailPathTile() => Children.Add(pathSprite, glow);

    public int TileStepNumber { get; private set; }

    /// <summary>The kind of reward on the tile: "none", "coin", "energy", "double_move" or "milestone".</summary>
    public string TileCurrentReward { get; private set; } = NoReward;

    public bool IsCurrentTileRewardDoubleMove => TileCurrentReward == DoubleMove;

    /// <summary>Creates the objects that show this tile's rewards, so that none is created while the board moves.</summary>
    public void PrepareRewardHolders()
    {
        Children.Add(coinReward, energyReward, pathReward, debugTextTileStep);
        pathReward.SetRewards(null);
    }

    public void PreparePictures()
    {
        foreach (string look in (string[])[NoReward, "coin", "energy", DoubleMove, Milestone])
        {
            foreach (string layers in (string[])[look, $"{look} lit"])
            {
                pathSprite.ShownLayers = layers;
                pathSprite.Prepare();
            }
        }
        ResetTileRewardSprite();
    }

    public void SetTileIndex(int index, int pathTileCountUntilThisBase, bool showsStepNumber)
    {
        TileStepNumber = pathTileCountUntilThisBase + index;
        debugTextTileStep.Value = showsStepNumber ? $"{TileStepNumber}" : "";
    }

    /// <summary>Turns the tile's picture to the direction of the path, because one side of the stone is lighter.</summary>
    public void SetDirection(bool isRight) => pathSprite.Scale = new(isRight ? -1 : 1, 1);

    public void SetTileRewardData(RewardData? reward, int multiplier)
    {
        ResetRewardData();
        tileRewardData = reward;
        bool isMilestone = reward?.RewardTrigger == (int)Trigger.TrailGameMilestoneReward;
        TileCurrentReward = isMilestone ? Milestone : reward?.ContainedRewards[0].Name ?? NoReward;
        ResetTileRewardSprite();
        UpdateTexts(multiplier);
        CurrentMarker?.Show();
    }

    /// <summary>Shows the gift box of a milestone on this tile. The milestone's index decides its colour, as in the progress bar.</summary>
    public void ShowGiftBox(int milestoneRewardIndex)
    {
        pathReward.SetShowRewardAsGiftbox(true, milestoneRewardIndex);
        pathReward.SetRewards(tileRewardData);
        ToggleWorldRewardHolder(true);
    }

    public void ResetRewardData()
    {
        (tileRewardData, TileCurrentReward) = (null, NoReward);
        ToggleWorldRewardHolder(false);
        DisableRewardHolders();
    }

    public void ToggleWorldRewardHolder(bool isShown)
    {
        pathReward.KillTweens();
        (pathReward.Scale, pathReward.IsActive) = (Vector2.One, isShown);
    }

    public void DisableRewardHolders() => coinReward.IsActive = energyReward.IsActive = false;

    public void ResetTileRewardSprite() => pathSprite.ShownLayers = isLit ? $"{TileCurrentReward} lit" : TileCurrentReward;

    public void UpdateTexts(int multiplier) =>
        CurrentMarker?.Amount.Value = (tileRewardData!.ContainedRewards[0].Value * multiplier).ToKMB();

    public void CollectReward()
    {
        CurrentMarker?.Animator.SetTrigger("Claim");
        CollectGiftBox();
    }

    public void CollectGiftBox()
    {
        if (pathReward.IsActive) pathReward.ScaleTo(0, 0.3f).Ease(Ease.InQuad).OnComplete(() => pathReward.IsActive = false);
    }

    public void CollectRewardByOpeningChest() => OpenChest(pathReward);

    public void LightPathTile()
    {
        fadeSequence?.Complete(withCalls: true);
        SetLit(true);
        fadeSequence = glow.FadeTo(1, GlowSeconds);
    }

    public void ExtinguishPathTile()
    {
        if (isBlinkingOngoing) return;
        fadeSequence?.Complete();
        SetLit(false);
        fadeSequence = glow.FadeTo(0, GlowSeconds);
    }

    public void BlinkPathTile(float delay)
    {
        if (isBlinkingOngoing) return;
        fadeSequence?.Complete();
        isBlinkingOngoing = true;
        fadeSequence = glow.NewSequence()
            .Call(delay, () => SetLit(true)).Insert(delay, glow.FadeTo(1, GlowSeconds))
            .Call(delay + 0.21, () => SetLit(false)).Insert(delay + 0.21, glow.FadeTo(0, GlowSeconds))
            .AppendCall(() => isBlinkingOngoing = false);
    }

    internal static void OpenChest(WorldRewardHolder holder)
    {
        if (holder.Items is not [var chest]) return;
        chest.PlayRewardObjectAnimation("Open");
        chest.NewSequence().Call(0.667, () => chest.PlayRewardObjectAnimation("Open_Loop"));
    }

    private Marker? CurrentMarker => TileCurrentReward switch { "coin" => coinReward, "energy" => energyReward, _ => null };

    private void SetLit(bool isOn)
    {
        isLit = isOn;
        ResetTileRewardSprite();
    }

    /// <summary>A coin or an energy cup that floats above its tile of the trail, with the amount.</summary>
    private sealed class Marker : SceneObject
    {
        private static readonly Vector2 RestingPlace = new(0, -18);

        private static readonly AnimatorController States =
        [
            new("Playing")
            {
                On = "Playing", Motion = static marker => marker.MoveTo(new(0, -23), 0.9f).Ease(Ease.InOutSine).Loop(kind: LoopKind.Yoyo),
            },
            new("Claim")
            {
                On = "Claim",
                Motion = static marker => marker.NewSequence()
                    .Insert(0, marker.MoveTo(new(0, -190), 0.5f).Ease(Ease.OutCubic)).Insert(0.3, marker.FadeTo(0, 0.2f)),
            },
        ];

        public Marker(string picture)
        {
            IsActive = false;
            Children.Add(new Picture { Source = picture, Size = new(50) }, Amount);
            Components.Add(Animator);
        }

        public Animator Animator { get; } = new() { Controller = States };

        public Text Amount { get; } = new() { FontSize = 22, Position = new(0, 28), MaxLines = 1, Style = PanelColor.Night.TextStyle };

        public void Show() => (Position, Alpha, IsActive) = (RestingPlace, 1, true);
    }
}
