using Bistro.Engine;

namespace Bistro.Game.LiveOps;

/// <summary>The missions of a popup: first those to claim, then those under way, last the claimed ones.</summary>
public sealed class MissionList() : RowList<AchievementRowObject>(rowStep: 120)
{
    /// <summary>The seconds at which a claimed row shrinks, moves and grows again, and at which the rows below move up.</summary>
    public readonly record struct Sinking(float Shrink, float Move, float Grow, float OthersRise);

    public void Show(AchievementConfig game, IEnumerable<AchievementConfig.Achievement> missions, bool keepsOrder = false)
    {
        var shown = keepsOrder ? missions.ToList() : [.. missions.OrderBy(Group).ThenBy(static mission => mission.Id)];
        SetCount(shown.Count);
        foreach (var (row, mission) in Rows.Zip(shown)) row.SetData(mission, game);

        static int Group(AchievementConfig.Achievement mission) => mission.IsClaimed ? 2 : mission.IsCompleted ? 0 : 1;
    }

    public AchievementRowObject? RowOf(long id) => Rows.Find(row => row.Id == id);

    /// <summary>Animates the claim of a mission that gives no points. At the end, "settle" puts the rows in their new order.</summary>
    public void FlyPrizeAndSink(Sequence show, long id, SceneObject to, Action settle)
    {
        if (RowOf(id) is { } row)
        {
            Sink(show, row, new(Shrink: 0.5f, Move: 0.9375f, Grow: 1.1f, OthersRise: 0.9375f));
            show.FlyPrize(row.UIRewardBackground, row.Prize, to, 1.5f);
        }
        show.Call(1.6, settle);
    }

    /// <summary>Moves the row of a claimed mission to the bottom of the list.</summary>
    public void Sink(Sequence show, AchievementRowObject row, Sinking at)
    {
        show.Call(at.Shrink, () => row.SetState(AchievementRowState.Collected));
        if (row == Rows[^1]) return;
        row.Object.BringToFront();
        show.Insert(at.Shrink, row.Object.ScaleTo(0.9f, 0.25f))
            .Insert(at.Move, row.Object.MoveTo(PlaceOf(Rows.Count - 1), 0.5f).Ease(Ease.InQuart))
            .Insert(at.Grow, row.Object.ScaleTo(1, 0.25f));
        for (int i = Rows.IndexOf(row) + 1; i < Rows.Count; i++) show.Insert(at.OthersRise, Rows[i].Object.MoveTo(PlaceOf(i - 1), 0.5f));
    }
}
