using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.World;

namespace Bistro.Game.Slot;

/// <summary>
/// Shows the pictures of the player's restaurant on the slot machine's page: the background, its dish, and the live event's symbol.
/// </summary>
public sealed class CoreSpriteController : Component
{
    public CoreSpriteData CurrentCoreSpriteData = null!;
    public ContentStore ContentStore = null!;
    public IntVariable PlayerLevel = null!;
    public MetaLevelMapDictionary MetaLevelMapDictionary = null!;
    public ReelData Food = null!, WildFood = null!, SpecialItem = null!;
    public LiveEventSpriteDataHolder LiveEventSpriteDataHolder = null!;
    public BoosterConfig BoosterConfigUltraAttack = null!;
    public GameEvent LiveEventSpritesUpdated = null!;

    public required Landscape Background;

    /// <summary>The level whose pictures are being downloaded; 0 if there is none.</summary>
    private int loadingLevel;
    private int shownLevel;

    protected override void Start() => SetCoreSprites();

    /// <summary>Shows the pictures of the player's level, and downloads them first if needed.</summary>
    [Hears("ResponsePlayerState"), Hears("PlayerMetaDownloadCompleted")]
    public void SetCoreSprites()
    {
        if (PlayerLevel.Value <= 0 && CurrentCoreSpriteData.MetaIndex == 0) return;
        int level = MetaLevelMapDictionary.ArtLevelOf(PlayerLevel.Value);
        if (level == CurrentCoreSpriteData.MetaIndex) Apply();
        else if (loadingLevel != level)
        {
            loadingLevel = level;
            ContentStore.Download(MetaLevelMapDictionary.LabelOf(level)).Then(() => Finish(level));
        }
    }

    [Hears("ResponseConfigLiveEvent"), Hears("ResponseConfigBoosters"), Hears("ResponseInitialConfig")]
    public void UpdateSpecialItemIcons()
    {
        bool isRocket = BoosterConfigUltraAttack.IsAvailable
            && LiveEventSpriteDataHolder.GetIndex() == LiveEventSpriteDataHolder.SabotageItemEventIndex;
        if (isRocket) SpecialItem.LookLike(Game.Assets.Get<ReelData>($"UltraAttack{Math.Clamp(BoosterConfigUltraAttack.Type, 1, 3)}"));
        else SpecialItem.SetPicture(LiveEventSpriteDataHolder.IconReelNormal);
        LiveEventSpritesUpdated.Raise();
    }

    private void Finish(int level)
    {
        if (IsDestroyed || level != loadingLevel) return;
        loadingLevel = 0;
        if (CurrentCoreSpriteData.SetSprites(level)) Apply();
    }

    private void Apply()
    {
        Background.Show(CurrentCoreSpriteData.Background, MetaLevelMapDictionary.LightOf(PlayerLevel.Value));
        if (shownLevel == CurrentCoreSpriteData.MetaIndex) return;
        shownLevel = CurrentCoreSpriteData.MetaIndex;
        UpdateSlotReelIcons();
    }

    private void UpdateSlotReelIcons()
    {
        Food.SetPicture(CurrentCoreSpriteData.FoodIcon);
        WildFood.SetPicture(CurrentCoreSpriteData.WildFoodIcon);
        UpdateSpecialItemIcons();
    }
}
