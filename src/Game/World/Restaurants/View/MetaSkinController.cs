using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.World;

/// <summary>
/// Draws a restaurant: the player's own, a raid's target, or one that he visits. Its pictures are loaded in sets. After each set an event
/// is raised, even if some pictures couldn't be loaded.
/// </summary>
public sealed partial class MetaSkinController : Component
{
    private const int ItemCount = MetaData.MetaBuildingCount;

    public MetaSpriteDataCollection MetaSpriteDataCollection = null!;
    public MetaLevelMapDictionary MetaLevelMapDictionary = null!;
    public ContentStore ContentStore = null!;
    public LockStateController LockStateController = null!;
    public PlayerMetaData PlayerMetaData = null!;
    public MetaData HeistPlayerMeta = null!, SabotagePlayerMeta = null!, VisitPlayerMetaData = null!;
    public IntVariable SelectedMapIndexToOpen = null!, MetaIndexToUpgrade = null!;
    public FloatVariable LoadingProgressAddressables = null!;
    public GameEvent AddressableMetaSkinSetOperationCompleted = null!, AddressableMetaSkinSingleSetOperationCompleted = null!;
    public GameEvent AddressablePrepareMetaSkinSetOperationCompleted = null!, MetaSkinControllerDetectedAddressablesToDownload = null!;
    public GameEvent OnButtonClickedCloseMetaObservation = null!, ShownRestaurantChanged = null!;

    private readonly MetaItemSprite[] metaPreparedSprites = new MetaItemSprite[ItemCount];
    private readonly string[] shownCodes = new string[ItemCount];
    private int shownLevel, loadsUnderWay;

    /// <summary>How many restaurants the page has shown so far. Pictures that were loaded for an earlier one are ignored.</summary>
    private int fullSetNumber;

    /// <summary>The restaurant that the page shows now.</summary>
    public MetaData? Shown { get; private set; }

    public bool ShowsOwnRestaurant => Shown == PlayerMetaData;

    public bool ShowsPlayersLevel => ShowsOwnRestaurant && shownLevel == PlayerMetaData.Level;

    /// <summary>Whether the page shows the player's own restaurant with all the stars and damage that it has now.</summary>
    public bool IsUpToDate => ShowsPlayersLevel
        && shownCodes.SequenceEqual(Enumerable.Range(0, ItemCount).Select(PlayerMetaData.LevelMetaAtIndex));

    public MetaSpriteData GetMappedMetaSpriteData(int level) => MetaSpriteDataCollection.GetMappedMetaSpriteData(level);

    public void SetMetaSkinSprites() => SetMetaSkinSpritesForLevel(PlayerMetaData.Level, PlayerMetaData);

    public void SetMetaSkinSpritesWithDelay(float delay) => Invoke(SetMetaSkinSprites, delay);

    public void SetMetaSkinSpritesForObservedLevel() => SetMetaSkinSpritesForLevel(SelectedMapIndexToOpen.Value, VisitPlayerMetaData);

    [Hears("HeistPlayerMetaDownloadCompleted")]
    public void SetHeistMetaSkinSprites() => SetMetaSkinSpritesForLevel(HeistPlayerMeta.Level, HeistPlayerMeta, isHeist: true);

    [Hears("SabotagePlayerMetaDownloadCompleted")]
    public void SetSabotageMetaSkinSprites() => SetMetaSkinSpritesForLevel(SabotagePlayerMeta.Level, SabotagePlayerMeta);

    /// <summary>
    /// Shows a restaurant. If overrideLevel isn't -1, all items have that many stars and no damage. If isHeist is true, no smoke rises from
    /// damaged items.
    /// </summary>
    public void SetMetaSkinSpritesForLevel(int metaLevel, MetaData metaData, int overrideLevel = -1, bool isHeist = false)
    {
        var look = GetMappedMetaSpriteData(metaLevel);
        var light = MetaLevelMapDictionary.LightOf(metaLevel);
        Shown = metaData;
        shownLevel = metaLevel;
        LoadingProgressAddressables.Value = 0;
        int number = ++fullSetNumber, loaded = 0;
        SetSpriteRendererPositions(look);
        Load(look.GetBackgroundSpriteAddressForMetaItem(), source =>
        {
            if (number == fullSetNumber) ShowBackground(source, light);
            Count();
        });
        for (int index = 0; index < ItemCount; index++)
        {
            string code = overrideLevel < 0 ? metaData.LevelMetaAtIndex(index) : MetaData.ConvertIntLevelToStringLevel(overrideLevel);
            SetMetaItemSkin(index, metaLevel, code, isHeist, Count);
        }
        ShownRestaurantChanged.Raise();

        void Count()
        {
            LoadingProgressAddressables.Value = 100f * ++loaded / (ItemCount + 1);
            if (loaded == ItemCount + 1) AddressableMetaSkinSetOperationCompleted.Raise();
        }
    }

    /// <summary>Shows the new look of the restaurant's item that the player has just built.</summary>
    public void SetMetaSkinSpritesForIndex() => SetMetaItemSkin(MetaIndexToUpgrade.Value, PlayerMetaData.Level,
        PlayerMetaData.LevelMetaAtIndex(MetaIndexToUpgrade.Value), isHeist: false, AddressableMetaSkinSingleSetOperationCompleted.Raise);

    /// <summary>Shows one item of the restaurant. With prepareSpriteToSet, its picture is only loaded, to be shown later.</summary>
    public void SetMetaSkinForIndex(int metaItemIndex, MetaData metaData, bool isHeist = false, bool prepareSpriteToSet = false)
    {
        string code = metaData.LevelMetaAtIndex(metaItemIndex);
        if (!prepareSpriteToSet)
        {
            SetMetaItemSkin(metaItemIndex, metaData.Level, code, isHeist, ended: null);
            return;
        }
        LoadItem(metaItemIndex, metaData.Level, code, sprite =>
        {
            metaPreparedSprites[metaItemIndex] = sprite;
            AddressablePrepareMetaSkinSetOperationCompleted.Raise();
        });
    }

    /// <summary>Shows the look of an item that an attack has just hit. It was loaded before, by SetMetaSkinForIndex.</summary>
    public void ApplyPreparedMetaSkinForIndex(int metaItemIndex, bool isHeist = false)
    {
        var sprite = metaPreparedSprites[metaItemIndex];
        MetaItems[metaItemIndex].TakeHit(sprite);
        NoticeAll();
        ShowSmoke(metaItemIndex, sprite, isHeist);
    }

    /// <summary>Lets all items hop a little, when a star lands, one of them is hit, or a thief finds something.</summary>
    [Hears("StarFitPlace"), Hears("HeistCaseOpened")]
    public void NoticeAll()
    {
        foreach (var item in MetaItems) item.Hop(12);
    }

    /// <summary>Lets all items of the restaurant hop for joy, one after another.</summary>
    public void Cheer()
    {
        foreach (var (index, item) in MetaItems.Index()) item.Hop(36, delay: 0.1f * index);
    }

    public void ToggleCloseButtonOnVisiting(bool isEnabled) => buttonCloseVisiting.IsActive = isEnabled;

    public void CheckPlayerAddressableSizeHeist() => CheckPlayerMetaSkinSpriteAddressableSizesToDownload(HeistPlayerMeta);

    public void CheckPlayerAddressableSizeSabotage() => CheckPlayerMetaSkinSpriteAddressableSizesToDownload(SabotagePlayerMeta);

    private void CheckPlayerMetaSkinSpriteAddressableSizesToDownload(MetaData metaData)
    {
        var look = GetMappedMetaSpriteData(metaData.Level);
        long size = Enumerable.Range(0, ItemCount).Where(index => metaData.GetItemLevel(index) > 0)
            .Sum(index => ContentStore.GetDownloadSize(look.GetSpriteAddressForMetaItem(index)));
        Log.Write($"{size} bytes of {look.MetaName} to download", "Addressables");
        if (size > 0) MetaSkinControllerDetectedAddressablesToDownload.Raise();
    }

    /// <summary>How many stars the item shows on the page. The server may already have told another number.</summary>
    public int StarsShownOf(int index) => MetaData.GetItemStar(shownCodes[index]);

    private void SetMetaItemSkin(int index, int level, string code, bool isHeist, Action? ended)
    {
        int number = fullSetNumber;
        shownCodes[index] = code;
        LoadItem(index, level, code, sprite =>
        {
            if (number == fullSetNumber) Show(index, sprite, isHeist);
            ended?.Invoke();
        });
    }

    private void LoadItem(int index, int level, string code, Action<MetaItemSprite> loaded)
    {
        int stars = MetaData.GetItemLevel(code);
        bool isDamaged = stars > 0 && MetaData.IsItemConditionDamaged(code), isCrater = isDamaged && MetaData.GetItemCondition(code) == 0;
        var look = GetMappedMetaSpriteData(level);
        var sprite = new MetaItemSprite("", stars, isDamaged, isCrater, look.FootingOf(index), MetaLevelMapDictionary.LightOf(level).Items);
        if (stars == 0) loaded(sprite);
        else Load(look.GetSpriteAddressForMetaItem(index), source => loaded(sprite with { Source = source }));
    }

    /// <summary>Loads a picture, and passes it on in a later frame. The screen is locked only while it has to be downloaded.</summary>
    private void Load(string address, Action<string> loaded)
    {
        if (ContentStore.Find(address) is not "" and var source)
        {
            Invoke(() => loaded(source), 0);
            return;
        }
        loadsUnderWay++;
        LockStateController.Lock(this, LockTypes.Animation);
        ContentStore.LoadAssetAsync(address, downloaded =>
        {
            if (IsDestroyed) return;
            if (--loadsUnderWay == 0) LockStateController.Unlock(this);
            loaded(downloaded);
        });
    }

    private void Show(int index, MetaItemSprite sprite, bool isHeist)
    {
        MetaItems[index].ScheduleSpriteChange(sprite);
        ShowSmoke(index, sprite, isHeist);
    }

    private void ShowSmoke(int index, MetaItemSprite sprite, bool isHeist) =>
        DamagedItemAnimations[index].IsActive = sprite.Smokes && !isHeist;
}
