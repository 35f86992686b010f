using System.Numerics;
using Bistro.Engine;

namespace Bistro.Tests.Engine;

public sealed class LayerTests : IDisposable
{
    private static readonly Vector2 Middle = GameHost.CanvasSize / 2;

    private readonly TestGame game = new();
    private readonly List<string> drawn = [];

    public void Dispose() => game.Dispose();

    [Fact]
    public void ALiftedObjectLiesOverLaterOnesAndStillGoesWithItsParent()
    {
        var bar = Sheet("bar");
        bar.Layer = 1;
        var page = game.Show(Sheet("page", bar));
        var added = game.Show(Sheet("added"));

        Assert.Equal(["page", "added", "bar"], Draw());
        Assert.Same(bar, game.Host.Scenes.Pick(Middle));

        page.IsActive = false;
        Assert.Equal(["added"], Draw());
        Assert.Same(added, game.Host.Scenes.Pick(Middle));
    }

    [Fact]
    public void WhatIsCoveredOrOffTheScreenIsNeitherDrawnNorTouched()
    {
        var cover = Sheet("cover");
        (cover.IsOpaque, cover.IsTouchable) = (true, false);
        var behind = game.Show(Sheet("behind"));
        var sibling = new SceneObject { Children = { Sheet("sibling") } };
        game.Show(new SceneObject { RelativeSize = Vector2.One, Children = { sibling, cover } });

        Assert.Equal(["cover"], Draw());
        Assert.Null(game.Host.Scenes.Pick(Middle));

        cover.Alpha = 0.5f;
        Assert.Equal(["behind", "sibling", "cover"], Draw());

        (cover.Alpha, cover.Position) = (1, new(GameHost.CanvasSize.X, 0));
        Assert.Equal(["behind", "sibling"], Draw());
        Assert.Same(behind, game.Host.Scenes.Pick(Middle));
    }

    private List<string> Draw()
    {
        drawn.Clear();
        game.Screenshot(width: 16).Dispose();
        return drawn;
    }

    private Witness Sheet(string name, params SceneObject[] children) =>
        new(drawn) { Name = name, RelativeSize = Vector2.One, IsTouchable = true, Children = { children } };

    private sealed class Witness(List<string> drawn) : SceneObject
    {
        protected override void Draw(Painter painter) => drawn.Add(Name);
    }
}
