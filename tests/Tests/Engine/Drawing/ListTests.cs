using System.Numerics;
using Bistro.Engine;

namespace Bistro.Tests.Engine;

public sealed class ListTests : IDisposable
{
    private readonly TestGame game = new();
    private readonly List<float> heights = [];

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(DirectionType.Vertical, false, 60)]
    [InlineData(DirectionType.Vertical, true, 600)]
    [InlineData(DirectionType.Horizontal, false, 2000)]
    [InlineData(DirectionType.Horizontal, true, 400)]
    [InlineData(DirectionType.UnevenVertical, false, 60)]
    public void FlungToItsEndAndBackAListNeverShowsAGap(DirectionType direction, bool isGrid, float cellHeight)
    {
        var list = Show(301, direction, isGrid, cellHeight, bottomUp: false);
        foreach (var (speed, lastItem) in new[] { (30_000, 300), (-30_000, 0) })
        {
            for (int frame = 0; frame < 200 && Cells(list).All(cell => cell.Item != lastItem); frame++)
            {
                list.Fling(speed);
                game.Advance(0.01);
                int[] items = Cells(list).Select(cell => cell.Item).ToArray();
                Assert.Equal(Enumerable.Range(items[0], items.Length), items);
                Assert.InRange(items.Length, 10, 30);
                if (items[0] > 0 && items[^1] < 300) Assert.True(IsCovered(list, new(1, 1)) && IsCovered(list, list.Size - Vector2.One));
            }
            Assert.Contains(Cells(list), cell => cell.Item == lastItem);
        }
        game.Advance(3);
        Assert.Equal((0, false), (list.Offset, list.IsMoving));
    }

    [Fact]
    public void AGridHasNoMoreCellsThanItemsAndKeepsThemOverAReload()
    {
        var list = Show(10, DirectionType.Vertical, isGrid: true, cellHeight: 300);
        Assert.Equal((10, 4 * 150), (list.GetCells().Count, list.Content.Size.Y));

        var first = Cells(list)[0];
        heights.RemoveRange(3, 7);
        list.ReloadData();
        Assert.Equal([0, 1, 2], Cells(list).Select(cell => cell.Item));
        Assert.Same(first, Cells(list)[0]);

        heights.Clear();
        list.ReloadData();
        game.Drag(list.CanvasPosition, list.CanvasPosition - new Vector2(0, 100));
        Assert.Empty(list.GetCells());
    }

    [Theory]
    [InlineData(DirectionType.Vertical)]
    [InlineData(DirectionType.UnevenVertical)]
    public void AShownItemStandsInTheMiddleAndFollowsTheFinger(DirectionType direction)
    {
        var list = Show(500, direction);
        list.ShowItem(250);
        var cell = Cells(list).Single(cell => cell.Item == 250);
        Assert.Equal(list.CanvasPosition.Y, cell.CanvasPosition.Y, 0.1f);

        game.Press(list.CanvasPosition);
        for (int i = 1; i <= 10; i++)
        {
            game.Host.Input.PointerMove(game.Host.Input.Viewport.ToWindow(list.CanvasPosition + new Vector2(0, 30 * i)));
            game.Advance(0.01);
        }
        Assert.Equal(250, cell.Item);
        Assert.Equal(list.CanvasPosition.Y + 300, cell.CanvasPosition.Y, 0.1f);
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(6, 7)]
    [InlineData(30, 15)]
    public void AChatShowsItsNewestMessageAtTheBottom(int messages, int cellsAfterwards)
    {
        var list = Show(messages, DirectionType.UnevenVertical);
        var chat = (UnevenVerticalRecyclingSystem)list.RecyclingSystem!;
        Assert.Equal((Math.Max(0, messages - 15), messages - 1), (chat.GetEarliestCellIndex(), chat.GetLatestCellIndex()));

        heights.Add(90);
        chat.RecycleNewestCell();
        chat.RecycleNewestCell();
        heights[^1] = 200;
        chat.UpdateSingleCell(messages);
        chat.UpdateSingleCell(messages + 1);

        var newest = Cells(list)[^1];
        Assert.Equal((messages, 200, cellsAfterwards), (newest.Item, newest.Size.Y, list.GetCells().Count));
        Assert.Equal(list.ToCanvas(list.Size).Y, newest.ToCanvas(newest.Size).Y, 0.1f);
    }

    [Theory]
    [InlineData(12)]
    [InlineData(60)]
    public void AListThatLosesAnItemStaysWhereItIs(int items)
    {
        var list = Show(items, DirectionType.UnevenVertical, bottomUp: false);
        list.ShowItem(items - 1);
        heights.RemoveAt(items - 2);
        list.RefreshCells();
        game.Advance(0.1);
        var last = Cells(list)[^1];
        Assert.Equal((items - 2, list.ToCanvas(list.Size).Y), (last.Item, last.ToCanvas(last.Size).Y));
    }

    [Fact]
    public void PagesTurnOneAtATimeAndAShortDragTurnsNone()
    {
        var pages = game.Show(new Scroll
        {
            Size = new(400, 200), IsHorizontal = true, PageLength = 400, Content = new() { Size = new(1200, 200) },
        });
        foreach (var (distance, page) in new[] { (-20, 0), (-150, 1), (-150, 2), (-150, 2), (150, 1) })
        {
            game.Drag(pages.CanvasPosition, pages.CanvasPosition + new Vector2(distance, 0));
            game.Advance(1);
            Assert.Equal((page, page * 400), (pages.Page, pages.Offset));
        }
    }

    private static Cell[] Cells(RecyclableScrollRect list) => [.. list.GetCells().Cast<Cell>().OrderBy(cell => cell.Item)];

    private static bool IsCovered(RecyclableScrollRect list, Vector2 point) => Cells(list).Any(cell => cell.Contains(list.ToCanvas(point)));

    private RecyclableScrollRect Show(int count, DirectionType direction, bool isGrid = false, float cellHeight = 60, bool bottomUp = true)
    {
        heights.AddRange(Enumerable.Range(0, count).Select(item => 50f + item * 37 % 110));
        var list = game.Show(new RecyclableScrollRect
        {
            Size = new(450, 700), Direction = direction, IsGrid = isGrid, Segments = 3, BottomUp = bottomUp,
            PrototypeCell = () => new Cell { Size = new(300, cellHeight) },
        });
        list.Initialize(new ListSource<Cell>(() => heights.Count, (cell, item) =>
        {
            cell.Item = item;
            if (direction == DirectionType.UnevenVertical) cell.Size = cell.Size with { Y = heights[item] };
        }));
        return list;
    }

    private sealed class Cell : SceneObject, ICell
    {
        public int Item { get; set; }
    }
}
