using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Raids;
using Bistro.Game.Ui;

namespace Bistro.Game.World;

/// <summary>
/// One card of the map: a restaurant, grey until the player reaches it, with the path to the next, what it opens and the friends who are
/// there. Above the last level stands the arena's card. The arena offers its restaurants on such cards, too.
/// </summary>
public sealed partial class MapCell : Component
{
    public const float Height = 325;
    private const int FriendsShown = 3;

    public IntVariable MaxMetaCount = null!, PlayerLevelActualWhenOnArena = null!;
    public IntVariable SelectedMapIndexToOpen = null!, ClickedFriendLevelOnMap = null!;
    public LevelAdvance LevelAdvance = null!;
    public Table<int, string> LevelFeatureIds = null!;
    public ArenaConfig ArenaConfig = null!;
    public FeatureUnlockController FeatureUnlockController = null!;
    public MetaSpriteDataCollection MetaSpriteDataCollection = null!;
    public MetaLevelMapDictionary MetaLevelMapDictionary = null!;
    public ContentStore ContentStore = null!;
    public LocalizationManager LocalizationManager = null!;
    public GameEvent MapLocationClickedArenaLevelSelection = null!, OnButtonClickedFriendOnMap = null!, OpenArenaIntroFromMap = null!;
    public BoolVariable ArenaCanPick = null!;
    public PlayerPictures PlayerPictures = null!;
    public StringVariable Image = null!;

    private string currentlySetSpriteAddress = "";

    public int LevelNumber { get; private set; } = -1;

    public bool IsLit => !mapCard.IsGray;

    private bool IsArenaCard => LevelNumber == MaxMetaCount.Value + 1;

    /// <summary>1 if the card stands on the right, as odd levels do, and -1 if it stands on the left.</summary>
    private int Side => LevelNumber % 2 == 0 ? -1 : 1;

    public void SetLevel(int level)
    {
        LevelNumber = level;
        Object.Name = $"MapCell{level}";
        Object.IsActive = level >= 1 && level <= MaxMetaCount.Value + 1;
        if (!Object.IsActive) return;
        bool isOnArena = FeatureUnlockController.IsOnArena();
        int actualLevel = isOnArena ? PlayerLevelActualWhenOnArena.Value : LevelAdvance.ShownLevel;
        levelName.Value = IsArenaCard ? LocalizationManager.MapMetaArenaTitle()
            : KeepTogether($"{level}. {LocalizationManager.MapLevelName(level)}");
        arenaComingSoon.IsActive = IsArenaCard && !ArenaConfig.IsActive;
        TakeSide();
        ShowPath(actualLevel > level || (level == MaxMetaCount.Value && isOnArena && ArenaConfig.IsActive));
        ShowFeature();
        bool leadsToArena = IsArenaCard && ArenaCanPick.Value && !LevelAdvance.IsUnderWay;
        (arenaDoor.IsActive, face.IsActive) = (leadsToArena, !leadsToArena && !LevelAdvance.IsUnderWay);
        SetLit(IsArenaCard ? isOnArena || leadsToArena : actualLevel >= level);
        pin.IsActive = !LevelAdvance.IsUnderWay && (isOnArena ? IsArenaCard : actualLevel == level);
        if (pin.IsActive) pin.ShowFace(PlayerPictures, Image.Value);
        SetMapCard(IsArenaCard ? "map/ArenaCard" : AddressOfLevel());
    }

    public void SetFriend(IReadOnlyList<MapFriend> friends, bool isLevelAdvance)
    {
        friendStrip.IsActive = friends.Count > 0;
        if (friends.Count == 0) return;
        int shown = Math.Min(friends.Count, FriendsShown);
        friendStrip.IsInteractable = !isLevelAdvance;
        PlaceFriends(shown);
        for (int i = 0; i < shown; i++) friendCells[i].Show(friends[i].Image);
        moreFriends.Show(friends.Count > FriendsShown, $"+{Math.Min(friends.Count - FriendsShown, 99)}");
    }

    /// <summary>Shows the map's card in colour, because the player has just reached its restaurant.</summary>
    public void LightUp()
    {
        SetLit(true);
        sparkles.Emit(36);
    }

    /// <summary>Returns the name with blanks that can't break a line after short words, so that no line ends with "The".</summary>
    private static string KeepTogether(string name) =>
        string.Concat(name.Split(' ').Select(static word => word + (word.Length <= 3 ? '\u00a0' : ' '))).TrimEnd();

    public void SetLevelDataArena(int level)
    {
        LevelNumber = level;
        levelName.Value = level > 0 ? LocalizationManager.MapLevelName(level) : "";
        SetLit(true);
    }

    public void SetMapCardArena() => SetMapCard(AddressOfLevel());

    public void SetCardStateArena(bool clickable) => Body.IsTouchable = Body.IsInteractable = clickable && LevelNumber != -1;

    public void OpenLevelArena()
    {
        SelectedMapIndexToOpen.Value = LevelNumber;
        MapLocationClickedArenaLevelSelection.Raise();
    }

    private string AddressOfLevel() => MetaSpriteDataCollection.GetMappedMetaSpriteData(LevelNumber).GetMapCardAddress();

    /// <summary>Answers a tap: the card moves, or its padlock shakes. Nothing else happens, as the map is only to look at.</summary>
    private void AnswerTap()
    {
        if (IsLit) Body.Bump(0.05f);
        else padlock.ShakeLock();
    }

    private void OnButtonClickedFriends()
    {
        ClickedFriendLevelOnMap.Value = LevelNumber;
        OnButtonClickedFriendOnMap.Raise();
    }

    private void ShowFeature()
    {
        feature.IsActive = LevelFeatureIds.Elements.TryGetValue(LevelNumber, out string? id);
        if (id != null) featureDescription.Value = LocalizationManager.MapFeatureX(id);
    }

    private void SetLit(bool isLit)
    {
        (mapCard.IsGray, padlock.IsActive) = (!isLit, !isLit);
        ShowLight();
        backgroundImage.Color = isLit ? PanelColor.Cream : ButtonColor.Grey;
        namePlate.Color = isLit ? ButtonColor.Red : ButtonColor.Grey;
        levelName.Style = namePlate.Color.TextStyle;
    }

    private void SetMapCard(string address)
    {
        if (address == currentlySetSpriteAddress) return;
        currentlySetSpriteAddress = address;
        ShowCard(ContentStore.Find(address));
        waitingCircle.IsActive = mapCard.Source == "";
        if (!waitingCircle.IsActive) return;
        ContentStore.LoadAssetAsync(address, source =>
        {
            // The card may serve another level by now.
            if (IsDestroyed || address != currentlySetSpriteAddress) return;
            ShowCard(source);
            waitingCircle.IsActive = false;
            if (source == "") currentlySetSpriteAddress = "";
        });
    }

    private void ShowCard(string source)
    {
        mapCard.Show(source);
        ShowLight();
    }

    /// <summary>Shows the restaurant's picture on the card in the light of its level, such as sunset or moonlight.</summary>
    private void ShowLight()
    {
        var light = IsLit && !IsArenaCard ? MetaLevelMapDictionary.LightOf(LevelNumber) : LevelLight.Day;
        (mapCard.ShownLayers, mapCard.Dye) = (light == LevelLight.Day ? "" : "building", light.Items);
        landscape.Show(light == LevelLight.Day ? "" : mapCard.Source, light);
    }
}
