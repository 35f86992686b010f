using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.World;

/// <summary>The object that rises from behind the slot machine and crosses the sky. Each place has its own.</summary>
public sealed class SkyTraveller : Component
{
    private static readonly Vector2 BehindTheMachine = new(-235, -230), AboveTheScreen = new(-135, -780);

    public IntVariable PlayerLevel = null!;
    public BoolVariable IsTutorialCompleted = null!;
    public MetaSpriteDataCollection MetaSpriteDataCollection = null!;
    public ContentStore ContentStore = null!;
    public GameEvent LevelSceneAsyncLoadSucceeded = null!;

    private readonly Picture baseLevelObjects = new() { Name = "LevelObject", Size = new(130, 130), Position = BehindTheMachine };
    private int currentlySetLevel = -1;
    private SkyMotion motion;

    /// <summary>Whether the object can be seen now. Between two flights it stays away for a while.</summary>
    public bool IsOnItsWay { get; private set; }

    /// <summary>Shows the object of this level's sky. If its picture can't be loaded, the sky stays empty and nobody waits.</summary>
    public void SetLevelItemsForLevel(int level)
    {
        if (level == currentlySetLevel) return;
        UnloadCurrentLevel();
        currentlySetLevel = level;
        var look = MetaSpriteDataCollection.GetMappedMetaSpriteData(level);
        ContentStore.LoadAssetAsync(look.GetLevelObjectAddress(), source =>
        {
            if (IsDestroyed || level != currentlySetLevel) return;
            baseLevelObjects.Show(source);
            motion = look.SkyMotion;
            if (source == "") currentlySetLevel = -1;
            LevelSceneAsyncLoadSucceeded.Raise();
        });
    }

    [Hears("PlayerMetaDownloadCompleted")]
    public void SetLevelItemsForLevel() => SetLevelItemsForLevel(PlayerLevel.Value);

    public void SetLevelItemsForTutorial()
    {
        if (!IsTutorialCompleted.Value) SetLevelItemsForLevel(1);
    }

    public void UnloadCurrentLevel()
    {
        currentlySetLevel = -1;
        baseLevelObjects.Show("");
    }

    [Hears(nameof(TransitionType.GoingFromCoreToWildGame) + "Covered")]
    public void DeactivateLoadedSceneElements() => baseLevelObjects.IsActive = false;

    [Hears(nameof(TransitionType.ReturningFromWildGameToCore) + "Covered")]
    public void ActivateLoadedSceneElements() => baseLevelObjects.IsActive = true;

    protected override void Layout() => Object.Children.Add(baseLevelObjects);

    protected override void Update()
    {
        var (risingSeconds, awaySeconds, swingSeconds, swing) = motion == SkyMotion.Flies ? (13, 13, 1.6, 16) : (20, 34, 5, 10);
        float along = (float)(Game.Time.Now % (risingSeconds + awaySeconds) / risingSeconds);
        float wave = (float)Math.Sin(Game.Time.Now / swingSeconds * Math.Tau);
        IsOnItsWay = along < 1 && baseLevelObjects is { IsActive: true, Source: not "" };
        baseLevelObjects.Position = Vector2.Lerp(BehindTheMachine, AboveTheScreen, Math.Min(along, 1)) + new Vector2(0, swing * wave);
        baseLevelObjects.Rotation = 5 * wave;
    }
}
