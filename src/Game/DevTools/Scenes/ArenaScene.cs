using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.Game.World;

namespace Bistro.Game.DevTools;

/// <summary>Shows the cards of all restaurants in the arena, and opens the choice of the next restaurant.</summary>
public sealed class ArenaScene : FeatureScene
{
    public IntListVariable ArenaAvailableRestaurants = null!;
    public MetaSpriteDataCollection MetaSpriteDataCollection = null!;
    public ContentStore ContentStore = null!;

    private readonly TestArenaSelection selection = new();
    private readonly Grid cards = new() { Name = "ArenaCards", Columns = 6, CellSize = new(260), Spacing = 20, Size = new(1700, 2500) };

    protected override SceneObject[] Compose()
    {
        Canned(selection);
        Answer("RequestArenaPick", "ResponseGrandChefArenaPick");
        Ground.Children.Add(cards);
        Script(new CameraDragController { World = cards });
        Status.Value = "Hold and pull to pan";
        return [Controls.Button("Choose", WhenFree(Raises("OpenArenaLevelSelectionAfterLevelAdvancement")))];
    }

    protected override void MakeUp() => selection.FillArenaAvailableRestaurants();

    protected override void Begin()
    {
        foreach (int level in ArenaAvailableRestaurants.Value)
        {
            var card = new Picture { Size = cards.CellSize };
            card.Children.Add(new Title { Value = $"{level}", FontSize = 44, Size = new(100, 60), Anchor = Place.Bottom });
            cards.Children.Add(card);
            ContentStore.LoadAssetAsync(MetaSpriteDataCollection.GetMappedMetaSpriteData(level).GetMapCardAddress(), card.Show);
        }
    }
}

public sealed class TestArenaSelection : Component
{
    public IntListVariable ArenaAvailableRestaurants = null!;

    public void FillArenaAvailableRestaurants() => ArenaAvailableRestaurants.SetValue([.. Enumerable.Range(0, 43)]);
}

/// <summary>Moves the view like a joystick: the further the pointer is from where it was pressed, the faster.</summary>
public sealed class CameraDragController : Component
{
    private const float EdgeShare = 0.2f;

    /// <summary>The camera's speed if the pointer is a whole screen away, in world units per second.</summary>
    public float dragSpeed = 70;
    public bool cameraDragging = true;

    private Vector2 dragOrigin;

    /// <summary>What the camera looks at. It moves against the camera, and its edges never come into sight.</summary>
    public required SceneObject World { get; init; }

    protected override void Update()
    {
        var pointer = Game.Input.Pointer;
        var place = pointer.Position / GameHost.CanvasSize;
        cameraDragging |= place.X is < EdgeShare or > 1 - EdgeShare;
        if (!cameraDragging) return;
        if (pointer.WentDown) dragOrigin = place;
        if (!pointer.IsDown) return;
        var reach = Vector2.Max(Vector2.Zero, World.Size - GameHost.CanvasSize) / 2;
        World.Position = Vector2.Clamp(World.Position - (place - dragOrigin) * dragSpeed * YUp.Unit * Game.Time.Delta, -reach, reach);
    }
}
