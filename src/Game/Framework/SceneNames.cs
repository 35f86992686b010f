namespace Bistro.Game.Framework;

/// <summary>The five scenes that follow each other from the start of the program, and again on every restart.</summary>
public static class SceneNames
{
    /// <summary>The picture that is there at once.</summary>
    public const string Splash = "Splash";

    /// <summary>Version check and login.</summary>
    public const string Initialization = "Initialization";

    /// <summary>The loading screen, on top of Initialization.</summary>
    public const string Loading = "Loading";

    /// <summary>The game itself, opened behind Loading.</summary>
    public const string Main = "Main";

    public const string TechnicalProblem = "TechnicalProblem";
}
