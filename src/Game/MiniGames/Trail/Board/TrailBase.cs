using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>
/// A section of the board as high as the screen: ground, scenery and 25 tiles. Two of them take turns in carrying the path.
/// </summary>
public sealed class TrailBase : Component
{
    public const int BaseCount = 2;

    /// <summary>Below this height of its middle a base has left the screen.</summary>
    private const float LowestWorldY = -9.95f;

    public TrailConfig TrailConfig = null!;
    public ContentStore ContentStore = null!;
    public IntVariable TrailPiggyTrailStepNumber = null!;
    [Asset("TrailBetMultiplier")] public IntVariable TrailGameBetMultiplier = null!;
    public BoolVariable DebugToggleTrailStepNumbers = null!;

    private readonly SceneObject transformBaseEnvironmentAssets = new();
    private readonly List<Picture> trailAssetObjectsPool = [];
    private int currentPass;

    /// <summary>
    /// Hangs apart from the rest, below all bases, since tiles and trees reach over to the neighbours. It overlaps them by a hair.
    /// </summary>
    public Picture Background { get; } = new()
    {
        Size = GameHost.CanvasSize + new Vector2(0, 4), Fit = PictureFit.Stretch, StaysInBox = true,
    };

    public TrailPathTile[] PathTiles { get; } =
        Array.ConvertAll(TrailPath.StepTilePositions, at => new TrailPathTile { Position = at });

    public LevelDesignConfigTrailBase TrailLevelDesignConfig { get; private set; } = null!;

    /// <summary>0 for the steps 0 to 24, 1 for 25 to 49, and so on.</summary>
    public int CurrentBaseIndex { get; private set; }

    public int CurrentLevelDesignConfigIndex => Math.Abs(CurrentBaseIndex) % TrailLevelDesignConfig.BaseDesigns.Length;

    public int TotalTileCount => PathTiles.Length;

    public TrailPathTile GetTile(int tileIndex) => PathTiles[tileIndex];

    public void SetDesign(LevelDesignConfigTrailBase design)
    {
        TrailLevelDesignConfig = design;
        Background.ShownLayers = $"{design.Palette} {design.SpriteRoad}";
        while (trailAssetObjectsPool.Count < design.BaseDesigns.Select(placements => placements.Length).Append(0).Max())
        {
            trailAssetObjectsPool.Add(new() { IsActive = false });
            transformBaseEnvironmentAssets.Children.Add(trailAssetObjectsPool[^1]);
        }
    }

    /// <summary>The callback comes also when the picture doesn't.</summary>
    public void UpdateTileBackground(Action? callback = null) =>
        ContentStore.LoadAssetAsync(TrailLevelDesignConfig.SpriteBackground, source =>
        {
            if (IsDestroyed) return;
            Background.Source = source;
            callback?.Invoke();
        });

    /// <summary>Moves to that base of the trail and takes on its scenery.</summary>
    public void PlaceAt(int baseIndex)
    {
        CurrentBaseIndex = baseIndex;
        Object.Position = Background.Position = TrailPath.BasePosition(baseIndex);
        UpdateTileItems();
    }

    /// <summary>The same, with the steps of that base and their rewards.</summary>
    public void CarryPathAt(int baseIndex)
    {
        PlaceAt(baseIndex);
        UpdateTileIndexes();
        UpdateTileRewards();
    }

    /// <summary>A base that has left the screen jumps over the other one.</summary>
    public void UpdatePosition()
    {
        while (YUp.ToWorld(Object.Parent!.Position + Object.Position).Y < LowestWorldY) IncrementTileBasePositionAndIndex();
    }

    public void IncrementTileBasePositionAndIndex() => CarryPathAt(CurrentBaseIndex + BaseCount);

    public void Toggle(bool isShown) => Object.IsActive = Background.IsActive = isShown;

    public void TogglePathTiles(bool isEnabled)
    {
        foreach (var tile in PathTiles) tile.IsActive = isEnabled;
    }

    public void ObserveOnButtonClickBetMultiplier()
    {
        foreach (var tile in PathTiles) tile.UpdateTexts(TrailGameBetMultiplier.Value);
    }

    /// <summary>A flight stops at no milestone, so the boxes that it has passed still stand.</summary>
    public void CollectGiftBoxesUpTo(int step)
    {
        foreach (var tile in PathTiles)
            if (tile.TileStepNumber <= step) tile.CollectGiftBox();
    }

    /// <summary>Draws every piece of scenery and every kind of tile ahead: a flight is too fast to wait for them.</summary>
    public void PreparePictures()
    {
        for (int i = 0; i < TrailLevelDesignConfig.BaseDesigns.Length; i++)
        {
            PlaceAt(i);
            trailAssetObjectsPool.ForEach(static piece => piece.Prepare());
        }
        PathTiles[0].PreparePictures();
    }

    protected override void Layout()
    {
        (Object.Size, Object.StaysInBox) = (GameHost.CanvasSize + new Vector2(0, 300), true);
        Object.Children.Add(transformBaseEnvironmentAssets);
        for (int i = PathTiles.Length - 1; i >= 0; i--)
        {
            PathTiles[i].SetDirection(isRight: PathTiles[(i + 1) % PathTiles.Length].Position.X > PathTiles[i].Position.X);
            Object.Children.Add(PathTiles[i]);
        }
    }

    private void UpdateTileIndexes()
    {
        for (int i = 0; i < PathTiles.Length; i++)
        {
            PathTiles[i].SetTileIndex(i, TotalTileCount * CurrentBaseIndex, DebugToggleTrailStepNumbers.Value);
            PathTiles[i].SetTileRewardData(null, 1);
            PathTiles[i].IsActive = PathTiles[i].TileStepNumber >= 0 && PathTiles[i].TileStepNumber < TrailConfig.TrailLength;
        }
    }

    /// <summary>Starts a pass over the tiles, one after the other. It ends the one before, whose steps are no longer these.</summary>
    private void UpdateTileRewards() => LookUp(0, ++currentPass, TrailConfig.GetTrailRewards());

    private void LookUp(int tileIndex, int pass, TrailRewards rewards)
    {
        if (tileIndex == TotalTileCount || !PathTiles[tileIndex].IsActive) return;
        var tile = PathTiles[tileIndex];
        int step = tile.TileStepNumber;
        this.RunBeside(() => rewards.GetRewardForTrailStep(step), Show, failed: () => Show(null));

        void Show(RewardData? reward)
        {
            if (pass != currentPass) return;
            tile.SetTileRewardData(reward, TrailGameBetMultiplier.Value);
            int milestone = rewards.Milestones.IndexOf(step);
            if (milestone >= 0 && step > TrailPiggyTrailStepNumber.Value) tile.ShowGiftBox(milestone);
            LookUp(tileIndex + 1, pass, rewards);
        }
    }

    private void UpdateTileItems()
    {
        var designs = TrailLevelDesignConfig.BaseDesigns;
        var placements = designs.Length == 0 ? [] : designs[CurrentLevelDesignConfigIndex];
        for (int i = 0; i < trailAssetObjectsPool.Count; i++)
        {
            var piece = trailAssetObjectsPool[i];
            piece.IsActive = i < placements.Length;
            if (!piece.IsActive) continue;
            piece.Show(placements[i].AssetReference);
            (piece.Position, piece.Size) = (placements[i].AssetPosition, new Vector2(placements[i].AssetScale * YUp.Unit));
        }
    }
}
