/*
 * Turns the text of a raid notice into a game event, and builds outgoing messages from the current
 * values of shared variables. A notice is stored before its event is raised, so that listeners can
 * read its details from Notice. The methods for outgoing messages only return a record; passing it
 * on is up to the caller.
 */
using System.Text.Json;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.DevTools;

/// <summary>Stands in for a connection that reports raids. It connects to nothing, and only builds and reads the messages.</summary>
public sealed class TestSocketManager : Component
{
    public StringVariable SocketEndpoint = null!, DefaultToken = null!, SocketId = null!, PlayerId = null!;
    public StringVariable SabotagePlayerId = null!, HeistPlayerId = null!;
    [Asset("FullName")]
    public StringVariable PlayerFullName = null!;
    [Asset("Image")]
    public StringVariable PlayerImage = null!;
    public BoolVariable SabotageSuccessful = null!, IsSocketConnected = null!;
    public LongVariable HeistCoinAmount = null!;
    public GameEvent SocketConnected = null!, SocketDisconnected = null!, CatchNotificationSabotage = null!, CatchNotificationHeist = null!;

    /// <summary>The last notice that was read.</summary>
    public DefenderMessage? Notice { get; private set; }

    /// <summary>
    /// Split returns at least one part even for an empty text, so index 0 exists: "Red Panda Cook"
    /// gives "Red", and "" gives "".
    /// </summary>
    private string FirstName => PlayerFullName.Value.Split(' ')[0];

    public void EstablishSocketConnection()
    {
    }

    /// <summary>Reads a notice and raises its event. Text that isn't a notice is ignored.</summary>
    public void NotificationHandler(string response)
    {
        // If reading fails, the assignment doesn't happen: the previous notice stays, and no event
        // is raised.
        try { Notice = WireJson.Read<DefenderMessage>(response); }
        catch (JsonException) { return; }
        // The types are compared exactly, capitals included. A notice of another type is still
        // stored, but raises nothing.
        if (Notice?.Type == "heist") CatchNotificationHeist.Raise();
        else if (Notice?.Type == "sabotage") CatchNotificationSabotage.Raise();
    }

    public SabotageMessage SendSabotageMessage() => new(SabotageSuccessful.Value, FirstName, PlayerImage.Value, SabotagePlayerId.Value);

    public HeistMessage SendHeistMessage() => new(HeistCoinAmount.Value, FirstName, PlayerImage.Value, HeistPlayerId.Value);

    public Online PlayerOnline() => new(PlayerId.Value);

    public sealed record DefenderMessage(string? Type, string? OffensiveName, string? OffensiveImage);

    public sealed record SabotageMessage(bool Success, string PlayerFullName, string PlayerImage, string DefensiveId);

    public sealed record HeistMessage(long StolenCoin, string PlayerFullName, string PlayerImage, string DefensiveId);

    public sealed record Online(string PlayerId);
}
