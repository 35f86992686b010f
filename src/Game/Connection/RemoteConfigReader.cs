using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Connection;

/// <summary>Reads what the server can change without a new version: the game's speed, the season, and which popups open when.</summary>
public sealed class RemoteConfigReader : Asset
{
    public BoolVariable IsAdActive = null!, IsFirstTutorialSkipActive = null!, IsMetaButtonActive = null!;
    public BoolVariable IsOutOfCoinActive = null!, IsChefTutorialSkipActive = null!;
    public BoolVariable IsStoreCacheSkipActive = null!, IsStoreCacheExpireActive = null!;
    public IntVariable GameSpeed = null!;
    public StringVariable FirstTutorialGroup = null!, ShopDesignGroup = null!, ButtonColorAdGroup = null!;
    public StringVariable CurrentSeason = null!, CurrentSubSeason = null!;
    public DesignConfigSplash DesignConfigSplash = null!;

    /// <summary>Finds the game's identifier of a popup for the text that the server uses.</summary>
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

    /// <summary>Sets the popups for players without energy. The server can change them whenever the energy is gone.</summary>
    public void SetOutOfEnergyQueue(List<string>? identifiers) => DetermineQueue(identifiers, StringVariableListOutOfEnergyQueue);

    /// <summary>Sets the speed of the game, in tenths: 15 is 1.5 times as fast. Outside of 10 to 20, the speed is normal.</summary>
    private void SetGameSpeed() => Game.Time.Scale = GameSpeed.Value is >= 10 and <= 20 ? GameSpeed.Value / 10f : 1;

    /// <summary>Replaces the popups of a queue. Null leaves them as they are.</summary>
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
