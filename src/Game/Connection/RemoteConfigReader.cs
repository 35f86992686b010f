using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Connection;

/// <summary>Takes over what the server switches without a new version: the game's speed, the season, which popups queue up when.</summary>
public sealed class RemoteConfigReader : Asset
{
    public BoolVariable IsAdActive = null!, IsFirstTutorialSkipActive = null!, IsMetaButtonActive = null!;
    public BoolVariable IsOutOfCoinActive = null!, IsChefTutorialSkipActive = null!;
    public BoolVariable IsStoreCacheSkipActive = null!, IsStoreCacheExpireActive = null!;
    public IntVariable GameSpeed = null!;
    public StringVariable FirstTutorialGroup = null!, ShopDesignGroup = null!, ButtonColorAdGroup = null!;
    public StringVariable CurrentSeason = null!, CurrentSubSeason = null!;
    public DesignConfigSplash DesignConfigSplash = null!;

    /// <summary>From a popup's identifier, as the server writes it, to the game's key for it.</summary>
    public StringStringVariable IdAll = null!;

    public StringVariableListVariable StringVariableListLoginQueue = null!, StringVariableListLevelUpQueue = null!;
    public StringVariableListVariable StringVariableListOutOfEnergyQueue = null!, StringVariableListReturnFromShopQueue = null!;
    public PopupQueueVariable QueueVariableExtraOptions = null!;

    public void CheckAndParseRemoteConfig(RemoteConfig config)
    {
        SetSwitches(config);
        CurrentSeason.Value = config.Season ?? Seasons.Default;
        CurrentSubSeason.Value = config.SubSeason ?? Seasons.Default;
        DesignConfigSplash.SetSplashImage();
        SetGameSpeed();
        DetermineQueue(config.QueueLogin, StringVariableListLoginQueue);
        DetermineQueue(config.QueueLevelUp, StringVariableListLevelUpQueue);
        SetOutOfEnergyQueue(config.QueueOutOfEnergy);
        DetermineQueue(config.QueueShopReturn, StringVariableListReturnFromShopQueue);
        if (config.QueueExtraOptions != null) SetExtraOptions(config.QueueExtraOptions);
    }

    public void SetSwitches(RemoteConfig config)
    {
        IsAdActive.Value = config.IsAdActive;
        IsFirstTutorialSkipActive.Value = config.IsFirstTutorialSkipActive;
        IsMetaButtonActive.Value = config.IsMetaButtonActive;
        IsOutOfCoinActive.Value = config.IsOutOfCoinActive;
        IsChefTutorialSkipActive.Value = config.IsChefTutorialSkipActive;
        IsStoreCacheSkipActive.Value = config.IsStoreCacheSkipActive;
        IsStoreCacheExpireActive.Value = config.IsStoreCacheExpireActive;
        GameSpeed.Value = config.GameSpeed;
        FirstTutorialGroup.Value = config.FirstTutorialGroup;
        ShopDesignGroup.Value = config.ShopDesignGroup;
        ButtonColorAdGroup.Value = config.ButtonColorAdGroup;
    }

    /// <summary>The server may also send a new one whenever the energy is gone.</summary>
    public void SetOutOfEnergyQueue(List<string>? identifiers) => DetermineQueue(identifiers, StringVariableListOutOfEnergyQueue);

    /// <summary>15 is half as fast again. What lies outside of 10 to 20 is no speed, and leaves the usual one.</summary>
    private void SetGameSpeed() => Game.Time.Scale = GameSpeed.Value is >= 10 and <= 20 ? GameSpeed.Value / 10f : 1;

    /// <summary>A queue that wasn't sent stays as it was.</summary>
    private void DetermineQueue(List<string>? identifiers, StringVariableListVariable queue)
    {
        if (identifiers == null) return;
        queue.Value.Clear();
        foreach (string identifier in identifiers)
        {
            if (IdAll.Elements.TryGetValue(identifier, out var popup)) queue.Value.Add(popup);
            else Log.Write($"Could not find queue Id: {identifier}", "RemoteConfig");
        }
    }

    private void SetExtraOptions(List<Popup> options)
    {
        QueueVariableExtraOptions.Value.Clear();
        foreach (var popup in options)
            if (popup.Id != null && IdAll.Elements.TryGetValue(popup.Id, out var key)) QueueVariableExtraOptions.Value.TryAdd(key, popup);
    }
}
