namespace Bistro.Game.Framework;

/// What lies over what, from the back. Set one as an object's Layer, wherever that object hangs.
public static class Layers
{
    /// Chefs, slot machine and restaurant, and everything that names no layer.
    public const int Pages = 0;

    /// What rises above its page, yet belongs to it and is covered with it.
    public const int OverPages = 5;

    /// Raids and mini-games.
    public const int AddedScenes = 10;

    /// Chests are opened over whatever is played, and under the counters that they fill.
    public const int ChestStage = 15;

    public const int TopBar = 20;

    /// What flies from a page or a scene to its counter.
    public const int Flights = 30;

    public const int Banners = 40;
    public const int Curtain = 50;

    /// The main scene gets ready behind it.
    public const int LoadingScreen = 60;

    public const int Popups = 70;

    /// A card that was won in the album is shown over it.
    public const int CardReveal = 75;

    public const int Tutorial = 80;
    public const int Toasts = 90;

    public const int WaitingCircle = 100;

    /// What the store, the ads and the other outside services show, while the game waits for them below.
    public const int Sheets = 110;

    /// A lost connection and its like: the player must be able to answer, whatever else holds the screen.
    public const int Trouble = 120;
}
