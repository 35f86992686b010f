using Bistro.Engine;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.LiveOps;

/// <summary>Lets copies of a claimed mission's prize and points fly to the place where they are counted.</summary>
public static class ClaimFlights
{
    private const int PointIcons = 5;

    /// <summary>Adds the flight of a prize, which grows and then flies in an arc. "height" is in world units.</summary>
    public static Sequence FlyPrize(
        this Sequence show, UIRewardBackground from, RewardData prize, SceneObject to, float seconds,
        float growSeconds = 0.5f, float height = 5, float scale = 1)
    {
        var copy = new UIRewardBackground { Size = from.Size, TextVisibilityType = TextVisibility.Disabled, ShouldEnableHalo = false };
        Launch(show, copy, from);
        copy.SetRewards(prize);
        copy.SetRewardGridCellSizesAutomatically();
        return show.Insert(0, copy.ScaleTo(1.5f * scale, growSeconds).Ease(Ease.InQuad))
            .Insert(0, copy.MoveAlongCanvas(PointPath.GenerateParabolicPath(from, to, height), seconds).Ease(Ease.InQuart))
            .Call(seconds, copy.Destroy);
    }

    /// <summary>Adds the flight of five point icons, one after the other. The first lands after "seconds".</summary>
    public static Sequence FlyPoints(this Sequence show, Picture from, SceneObject to, float seconds, float height)
    {
        for (int i = 0; i < PointIcons; i++)
        {
            var icon = new Picture { Source = from.Source, Size = new(80) };
            Launch(show, icon, from);
            show.Insert(0, icon.ScaleTo(0.75f, seconds / 2 + 0.1f * i).Ease(Ease.InQuart))
                .Insert(0, icon.MoveAlongCanvas(PointPath.GenerateParabolicPath(from, to, height), seconds + 0.1f * i).Ease(Ease.InQuart))
                .Call(seconds + 0.1f * i, icon.Destroy);
        }
        return show.Call(seconds, () => to.PlaySound("AchievementPoints")).Insert(seconds, to.PunchScale(0.25f, 0.4f));
    }

    private static void Launch(Sequence show, SceneObject flier, SceneObject from)
    {
        show.Target.Children.Add(flier);
        (flier.CanvasPosition, flier.Scale) = (from.CanvasPosition, default);
    }
}
