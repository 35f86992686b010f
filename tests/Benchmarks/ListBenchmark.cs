using System.Numerics;
using Bistro.Engine;

namespace Bistro.Benchmarks;

/// <summary>Measures the frames of a very long list that scrolls fast from one end to the other. Nothing is drawn.</summary>
public static class ListBenchmark
{
    private const int Rows = 10_000;

    public static void Run()
    {
        Fling("even", DirectionType.Vertical, isGrid: false, new(560, 100));
        Fling("grid", DirectionType.Vertical, isGrid: true, new(180, 220));
        Fling("uneven", DirectionType.UnevenVertical, isGrid: false, new(560, 100));
    }

    private static void Fling(string kind, DirectionType direction, bool isGrid, Vector2 cellSize)
    {
        using var game = Bench.NewHost();
        var list = new RecyclableScrollRect
        {
            Size = new(560, 900), Direction = direction, IsGrid = isGrid, Segments = 3, BottomUp = false,
            PrototypeCell = () => new Cell { Size = cellSize },
        };
        game.Scenes.Persistent.Children.Add(list);
        list.Initialize(new ListSource<Cell>(() => Rows, (cell, item) =>
        {
            if (direction == DirectionType.UnevenVertical) cell.Size = cellSize with { Y = 60 + item * 37 % 90 };
        }));
        Measure.Run($"a frame of a flung list of {Rows} rows, {kind}", () =>
        {
            // Fast enough to pass every row within the frames measured.
            list.Fling(isGrid ? 132_000 : 182_000);
            game.Frame(1 / 60.0);
        });
        Measure.Print("  its cells", $"{list.GetCells().Count}");
    }

    private sealed class Cell : SceneObject, ICell;
}
