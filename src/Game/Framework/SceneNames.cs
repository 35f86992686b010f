namespace Bistro.Game.Framework;

/// The five scenes that follow each other from the start of the program, and again on every restart.
public static class SceneNames
{
    /// The picture that is there at once.
    public const string Splash = "Splash";

    /// Version check and login.
    public const string Initialization = "Initialization";

    /// The loading screen, on top of Initialization.
    public const string Loading = "Loading";

    /// The game itself, opened behind Loading.
    public const string Main = "Main";

    public const string TechnicalProblem = "TechnicalProblem";
}
