using System.Numerics;
using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.Rewards;

/// <summary>The coins, energy and other rewards that jump out of a chest, side by side above it.</summary>
public sealed class ChestRewardIcons : SceneObject
{
    private const float RowWidth = 2.4f, RowY = 1.25f;

    /// <summary>The size of a reward. It is large, because the player sees it only for a moment.</summary>
    private const float HolderSize = 440;

    /// <summary>Lets the rewards jump out. FromY is the height of the chest's opening, in world units.</summary>
    public void Show(List<RewardDataObject> rewards, float fromY)
    {
        while (Children.Count < rewards.Count) Children.Add(new WorldRewardHolder { Name = "ChestReward", Size = new(HolderSize) });
        for (int i = 0; i < rewards.Count; i++)
        {
            var holder = (WorldRewardHolder)Children[i];
            holder.KillTweens();
            (holder.IsActive, holder.Position, holder.Scale) = (true, YUp.World(0, fromY), Vector2.Zero);
            holder.SetRewards(new RewardData(null, null, [rewards[i]]));
            float x = rewards.Count == 1 ? 0 : RowWidth * (i / (rewards.Count - 1f) - 0.5f);
            StartIconAnimation(holder, YUp.World(x, RowY), scale: rewards.Count < 3 ? 0.6f : 0.4f);
        }
    }

    public void ScaleDownRewardIcons()
    {
        foreach (var holder in Children)
        {
            holder.KillTweens();
            holder.ScaleTo(0, 0.5f).Ease(Ease.InBack);
        }
    }

    public void Hide()
    {
        foreach (var holder in Children) holder.IsActive = false;
    }

    private static void StartIconAnimation(SceneObject icon, Vector2 target, float scale) => ChestStage.NewSequence(icon)
        .Insert(0, icon.ScaleTo(scale, 0.4f))
        .Insert(0, icon.MoveTo(target, 0.4f))
        .Append(icon.ScaleTo(new Vector2(scale, 0.85f * scale), 0.1f))
        .Append(icon.ScaleTo(scale, 0.1f));
}
