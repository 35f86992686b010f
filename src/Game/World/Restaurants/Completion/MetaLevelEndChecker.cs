using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;

namespace Bistro.Game.World;

/// <summary>Finds out what follows after the last restaurant: nothing yet, or levels that need a newer version of the game.</summary>
public sealed class MetaLevelEndChecker : Component
{
    public const int UpdateNeeded = 0, NoFurtherLevel = 1;

    public KitchenConfig KitchenConfig = null!;
    public ServerConnection ServerConnection = null!;
    public BoolVariable IsMetaBlockingPopupShouldBeShownInsteadOfMapView = null!;
    public IntVariable TypeOfMetaBlockingPopup = null!;

    /// <summary>Whether a version is at least the minimum. Parts that are missing or no numbers count as 0.</summary>
    public static bool IsNewEnough(string version, string minimum)
    {
        string[] own = version.Split('.'), needed = minimum.Split('.');
        return Enumerable.Range(0, Math.Max(own.Length, needed.Length))
            .Select(index => Part(own, index).CompareTo(Part(needed, index)))
            .FirstOrDefault(order => order != 0) >= 0;

        static int Part(string[] parts, int index) => int.TryParse(parts.ElementAtOrDefault(index), out int number) ? number : 0;
    }

    [Hears("ResponseInitialConfig"), Hears("MetaLevelCompleted")]
    public void CheckIfEndOfAllMetaLevels()
    {
        if (!KitchenConfig.IsLevelCompleted || !KitchenConfig.IsLastLevel) return;
        IsMetaBlockingPopupShouldBeShownInsteadOfMapView.Value = true;
        bool isNewEnough = IsNewEnough(ServerConnection.Settings.AppVersion, KitchenConfig.MinAppVersionNext);
        TypeOfMetaBlockingPopup.Value = isNewEnough ? NoFurtherLevel : UpdateNeeded;
    }
}
