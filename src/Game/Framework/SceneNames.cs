namespace Bistro.Game.Framework;

/// <summary>The names of the scenes through which the game goes at each start.</summary>
public static class SceneNames
{
    /// <summary>The first scene of each start. It only shows a picture.</summary>
    public const string Splash = "Splash";

    /// <summary>The scene that checks the version and logs the player in.</summary>
    public const string Initialization = "Initialization";

    /// <summary>The loading screen, which lies on top of Initialization.</summary>
    public const string Loading = "Loading";

    /// <summary>The scene of the game itself. It is opened behind the loading screen.</summary>
    public const string Main = "Main";

    public const string TechnicalProblem = "TechnicalProblem";
}
