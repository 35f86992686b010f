using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>
/// A section of the trail's board, as high as the screen, with ground, scenery and 25 tiles. Two such objects take turns: the lower one
/// moves up when it has left the screen.
/// </summary>
public sealed class TrailBase : Component
{
    public const int BaseCount = 2;

    /// <summary>The lowest position at which a section of the board can still be seen, in world units.</summary>
    private const float LowestWorldY = -9.95f;

    public TrailConfig TrailConfig = null!;
    public ContentStore ContentStore = null!;
    public IntVariable TrailPiggyTrailStepNumber = null!;
    [Asset("TrailBetMultiplier")] public IntVariable TrailGameBetMultiplier = null!;
    public BoolVariable DebugToggleTrailStepNumbers = null!;

    private readonly SceneObject transformBaseEnvironmentAssets = new();
    private readonly List<Picture> trailAssetObjectsPool = [];
    private int currentPass;

    /// <summary>The picture of the ground. It is drawn behind all sections, because tiles and trees reach into the next section.</summary>
    public Picture Background { get; } = new()
    {
        Size = GameHost.CanvasSize + new Vector2(0, 4), Fit = PictureFit.Stretch, StaysInBox = true,
    };

    public TrailPathTile[] PathTiles { get; } =
        Array.ConvertAll(TrailPath.StepTilePositions, at => new TrailPathTile { Position = at });

    public LevelDesignConfigTrailBase TrailLevelDesignConfig { get; private set; } = null!;

    /// <summary>Which section of the trail this is. Section 0 has the steps 0 to 24, section 1 those from 25 to 49, and so on.</summary>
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

    /// <summary>Loads the picture of the ground. The callback is called even if that fails.</summary>
    public void UpdateTileBackground(Action? callback = null) =>
        ContentStore.LoadAssetAsync(TrailLevelDesignConfig.SpriteBackground, source =>
        {
            if (IsDestroyed) return;
            Background.Source = source;
            callback?.Invoke();
        });

    /// <summary>Moves this section of the board to its place on the trail, and shows its scenery. Section 0 is the first.</summary>
    public void PlaceAt(int baseIndex)
    {
        CurrentBaseIndex = baseIndex;
        Object.Position = Background.Position = TrailPath.BasePosition(baseIndex);
        UpdateTileItems();
    }

    /// <summary>Moves this section to its place on the trail, and shows its scenery, its tiles and their rewards.</summary>
    public void CarryPathAt(int baseIndex)
    {
        PlaceAt(baseIndex);
        UpdateTileIndexes();
        UpdateTileRewards();
    }

    /// <summary>Moves this section to the upper end of the board when it has left the screen at the lower end.</summary>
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

    /// <summary>Removes the gift boxes of the milestones up to this step. A flight needs this, as it doesn't stop at milestones.</summary>
    public void CollectGiftBoxesUpTo(int step)
    {
        foreach (var tile in PathTiles)
            if (tile.TileStepNumber <= step) tile.CollectGiftBox();
    }

    /// <summary>Draws all scenery and all kinds of tiles in advance, so that the steward's fast flight doesn't stutter.</summary>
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

    /// <summary>Finds the rewards of this section's tiles and shows them, one after the other. A new call ends an earlier one.</summary>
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
