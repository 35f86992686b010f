/*
 * Puts 2,000 messages into the team's configuration, opens the chat on them, and times frames in
 * which the list scrolls while messages arrive. No server takes part: the events that would follow
 * its replies are raised by hand. The same frame is timed twice, first without and then with
 * drawing, and the chat keeps growing through both.
 */
using Bistro.Engine;
using Bistro.Game.Social;
using Bistro.Wire;
using SkiaSharp;

namespace Bistro.Benchmarks;

/// <summary>
/// Measures a team's chat with very many messages, to which new ones are added quickly while the player scrolls through it.
/// </summary>
public static class TeamChatBenchmark
{
    private const int Messages = 2000, FramesPerMessage = 3, Width = 448, Height = 966;

    public static void Run()
    {
        using var surface = SKSurface.Create(new SKImageInfo(Width, Height));
        using var game = Bench.NewGame();
        var config = game.Assets.Get<TeamConfig>();
        config.IsInTeam = true;
        for (int i = 0; i < Messages; i++) AddMessage(config);
        var list = OpenChat(game);

        Measure.Run($"a frame of a chat of {Messages}, 20 more a second (at most 4 ms)", Frame);
        Measure.Run("  drawn without a graphics card", () =>
        {
            Frame();
            game.Refresh(surface, Width, Height, isLastFrameLost: false);
        });
        Measure.Print("  its rows", $"{list.GetCells().Count}");

        void Frame()
        {
            list.Offset -= 25;
            // Every third frame brings a message, which makes 60 / 3 = 20 a second.
            if (game.Time.FrameCount % FramesPerMessage == 0)
            {
                // The message must be in the configuration before the event announces it.
                AddMessage(config);
                Raise(game, "SocketMessageReceivedNew");
            }
            game.Frame(1 / 60.0);
        }
    }

    private static RecyclableScrollRect OpenChat(GameHost game)
    {
        var screen = new PanelHandlerTeam();
        game.Scenes.Persistent.Children.Add(screen);
        screen.ShowPanel();
        Raise(game, "ResponseTeamConfig");
        Raise(game, "ResponseCardCollectionConfig");
        // Gives the panel one second of game time to open and build its rows before the list is
        // handed out.
        for (int i = 0; i < 60; i++) game.Frame(1 / 60.0);
        return (RecyclableScrollRect)screen.Object.Find("Chat")!;
    }

    private static void Raise(GameHost game, string name) => game.Assets.Get<GameEvent>(name).Raise();

    private static void AddMessage(TeamConfig config)
    {
        // The count serves as the next id, which stays unique as long as no message is removed. It
        // also varies the rows: number 9 is a chat message, as 9 % 7 = 2, and repeats its sentence
        // 9 % 4 + 1 = 2 times.
        int number = config.TeamChatMessages.Count;
        // The key is assigned within the index, so the last received id and the new entry always
        // agree.
        config.TeamChatMessages[config.LastReceivedTeamMessageId = $"{number}"] = new()
        {
            MessageId = $"{number}", PlayerId = "mate", PlayerName = "Basil", PlayerImage = $"a:{number % 12}", EmoteId = number % 5 + 1,
            MessageType = (number % 7) switch
            {
                0 => TeamChatMessageType.Emote,
                1 => TeamChatMessageType.EnergyRequest,
                _ => TeamChatMessageType.Chat,
            },
            MessageText = string.Concat(Enumerable.Repeat($"Table {number} is waiting. ", number % 4 + 1)),
        };
    }
}
