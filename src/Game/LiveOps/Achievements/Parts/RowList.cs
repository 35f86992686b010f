using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.LiveOps;

/// <summary>A scrolling list of rows with the same height, which appear one after the other.</summary>
public class RowList<TRow> : Scroll where TRow : Component, new()
{
    private const float RowsApart = 0.1f, PopSeconds = 0.3f;

    private readonly List<TRow> pool = [];
    private readonly float rowStep;

    public RowList(float rowStep)
    {
        (this.rowStep, Name) = (rowStep, "Rows");
        Content = new SceneObject { RelativeSize = Vector2.UnitX };
    }

    /// <summary>The rows that are in use, from the top.</summary>
    public List<TRow> Rows { get; } = [];

    public void SetCount(int count)
    {
        while (pool.Count < count)
        {
            pool.Add(new TRow { Object = { Anchor = Place.Top } });
            Content.Children.Add(pool[^1]);
        }
        Rows.Clear();
        Rows.AddRange(pool.Take(count));
        foreach (var (i, row) in pool.Index())
            (row.Object.IsActive, row.Object.Position, row.Object.Scale) = (i < count, PlaceOf(i), Vector2.One);
        Content.Size = new Vector2(0, count * rowStep);
    }

    /// <summary>Lets the first rows appear one after the other. Those below the first animatedRows appear together at the end.</summary>
    public Sequence Enter(Sequence show, float delay, int animatedRows)
    {
        Stop();
        Offset = 0;
        foreach (var (i, row) in Rows.Index())
        {
            row.Object.Scale = default;
            if (i < animatedRows) show.Insert(delay + RowsApart * i, row.Object.ScaleTo(1, PopSeconds).Ease(Ease.OutCubic));
            else show.Call(EntranceSeconds(delay, animatedRows), () => row.Object.Scale = Vector2.One);
        }
        return show;
    }

    public static float EntranceSeconds(float delay, int animatedRows) => delay + RowsApart * (animatedRows - 1) + PopSeconds;

    protected Vector2 PlaceOf(int index) => new(0, (index + 0.5f) * rowStep);
}
