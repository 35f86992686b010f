using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game;

/// <summary>Starts the whole game, and prepares what it needs before the first scene.</summary>
public static class BistroGame
{
    /// <summary>Starts the game with its first scene, or directly with another one.</summary>
    public static void Start(GameHost game, GameSettings settings, string firstScene = SceneNames.Splash)
    {
        Prepare(game);
        game.Wallpaper.Source = "common/Wallpaper";
        game.Assets.Get<ServerConnection>().Open(settings);
        game.Scenes.Define(SceneNames.Splash, () => new SplashController());
        game.Scenes.Define(SceneNames.Initialization, () => new InitializationController());
        game.Scenes.Define(SceneNames.Loading, () => new Group { Components = { new PanelHandlerLoading() } });
        game.Scenes.Define(SceneNames.Main, () => MainScene.Build(game));
        game.Scenes.Define(SceneNames.TechnicalProblem, () => new PanelHandlerTechnicalProblem());
        game.Scenes.Persistent.Children.Add(new CountdownController());
        game.Scenes.Persistent.Children.Add(new WebVersionManager());
        var popups = new PopupLayer();
        if (game.Assets.Get<SaveNews>().Unread != null) popups.Children.Add(new PanelHandlerSaveMended());
        game.Scenes.Persistent.Children.Add(popups);
        Features.Of(game).AddPersistentObjects();
        game.Scenes.Load(firstScene);
    }

    /// <summary>Restarts the game as if the program had just been opened. Nothing about the player stays in memory.</summary>
    public static void StartAnew(GameHost game, string firstScene = SceneNames.Splash, string? dataFolder = null)
    {
        var settings = game.Assets.Get<ServerConnection>().Settings;
        game.Post(() =>
        {
            game.Clear();
            if (dataFolder != null) game.MoveTo(dataFolder);
            Start(game, settings, firstScene);
        });
    }

    /// <summary>Lets all features declare what they add to the game.</summary>
    public static void Prepare(GameHost game) => Features.Of(game).DeclareAll();
}
