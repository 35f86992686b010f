/*
 * Feeds typed JSON to the socket manager and shows what comes of it in a journal. "Receive" passes
 * the text to the notification handler, and the two Hears methods write the result when a heist or
 * sabotage event is raised. The message buttons go the other way and show the JSON of an object
 * that the socket manager builds.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.DevTools;

/// <summary>Lets the developer type a notice about a raid, as if the server had sent it.</summary>
public sealed class RaidNoticesScene : ToolScene
{
    private readonly TestSocketManager socket = new();
    private readonly TextField text = Controls.Field("Notice", """{"type":"heist","offensiveName":"Leo","offensiveImage":"a:9"}""", 580);
    private readonly Text journal = new() { Name = "Journal", IsRich = false, FontSize = 26, Size = new(560, 200) };

    /// <summary>
    /// The name comes from the socket's last notice, so the notice must be set before the event is
    /// raised. Without a notice the name is left blank.
    /// </summary>
    [Hears("CatchNotificationHeist")]
    public void ShowHeist() => journal.Value = $"{socket.Notice?.OffensiveName} has robbed you";

    [Hears("CatchNotificationSabotage")]
    public void ShowSabotage() => journal.Value = $"{socket.Notice?.OffensiveName} has attacked you";

    protected override SceneObject[] Compose()
    {
        Script(socket);
        (text.IsMultiline, text.MaxLength, text.Size) = (true, 300, new(580, 160));
        socket.PlayerId.Value = "1";
        socket.PlayerFullName.Value = "Mia Rossi";
        socket.PlayerImage.Value = "a:6";
        var plate = Controls.Plate(new(620, 420));
        plate.Children.Add(new Column { RelativeSize = Vector2.One, Children = { Controls.Framed(text), journal } });
        Ground.Children.Add(plate);
        return
        [
            Controls.Button("Receive", Receive), Controls.Button("Connect", socket.EstablishSocketConnection),
            Message("Online", socket.PlayerOnline), Message("Attack", socket.SendSabotageMessage),
            Message("Heist", socket.SendHeistMessage),
        ];
    }

    private void Receive()
    {
        // Emptied first, so that an old line isn't taken for the result of this notice when no
        // event follows.
        journal.Value = "";
        socket.NotificationHandler(text.Value);
    }

    /// <summary>
    /// The object is built at the click, so it reflects the state at that time. The added spaces
    /// let the long JSON wrap; commas inside names get them too, so the text is only for reading.
    /// </summary>
    private PushButton Message<T>(string words, Func<T> build) where T : class =>
        Controls.Button(words, () => journal.Value = WireJson.Write(build()).Replace(",", ", "));
}
