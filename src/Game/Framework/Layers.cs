namespace Bistro.Game.Framework;

/// <summary>What lies over what, from the back. Set one as an object's Layer, wherever that object hangs.</summary>
public static class Layers
{
    /// <summary>Chefs, slot machine and restaurant, and everything that names no layer.</summary>
    public const int Pages = 0;

    /// <summary>What rises above its page, yet belongs to it and is covered with it.</summary>
    public const int OverPages = 5;

    /// <summary>Raids and mini-games.</summary>
    public const int AddedScenes = 10;

    /// <summary>Chests are opened over whatever is played, and under the counters that they fill.</summary>
    public const int ChestStage = 15;

    public const int TopBar = 20;

    /// <summary>What flies from a page or a scene to its counter.</summary>
    public const int Flights = 30;

    public const int Banners = 40;
    public const int Curtain = 50;

    /// <summary>The main scene gets ready behind it.</summary>
    public const int LoadingScreen = 60;

    public const int Popups = 70;

    /// <summary>A card that was won in the album is shown over it.</summary>
    public const int CardReveal = 75;

    public const int Tutorial = 80;
    public const int Toasts = 90;

    public const int WaitingCircle = 100;

    /// <summary>What the store, the ads and the other outside services show, while the game waits for them below.</summary>
    public const int Sheets = 110;

    /// <summary>A lost connection and its like: the player must be able to answer, whatever else holds the screen.</summary>
    public const int Trouble = 120;
}
