namespace Bistro.Game.Framework;

/// <summary>
/// The order in which things are drawn, from back to front. An object's Layer decides, wherever the object is in the tree of its scene.
/// </summary>
public static class Layers
{
    /// <summary>The chefs' page, the slot machine, the restaurant, and every object without a layer.</summary>
    public const int Pages = 0;

    /// <summary>Things that are in front of their page, but belong to it and are covered with it.</summary>
    public const int OverPages = 5;

    /// <summary>The scenes of raids and mini-games.</summary>
    public const int AddedScenes = 10;

    /// <summary>The opening of chests: in front of the game that is played, but behind the counters that it fills.</summary>
    public const int ChestStage = 15;

    public const int TopBar = 20;

    /// <summary>Won things that fly from a page or a scene to their counter.</summary>
    public const int Flights = 30;

    public const int Banners = 40;
    public const int Curtain = 50;

    /// <summary>The loading screen. The main scene is built behind it.</summary>
    public const int LoadingScreen = 60;

    public const int Popups = 70;

    /// <summary>The view of a single card that was won. It appears in front of the album, which is a popup.</summary>
    public const int CardReveal = 75;

    public const int Tutorial = 80;
    public const int Toasts = 90;

    public const int WaitingCircle = 100;

    /// <summary>The windows of outside services, such as store and ads. The game waits behind them.</summary>
    public const int Sheets = 110;

    /// <summary>Messages such as that of a lost connection. The player must be able to answer them whatever else is shown.</summary>
    public const int Trouble = 120;
}
