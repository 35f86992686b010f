using System.Text.Json;
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Social;

/// <summary>Keeps one socket to the team chat while the player is in a team, and writes what it pushes into the TeamConfig.</summary>
public sealed class WebSocketManager : Component
{
    private const float CheckEvery = 3;

    /// <summary>After how many seconds an attempt to connect is given up, if it has neither succeeded nor failed.</summary>
    private const float LongestAttempt = 8;

    private static readonly JsonSerializerOptions AnyCase = new(WireJson.Options) { PropertyNameCaseInsensitive = true };

    public ServerConnection ServerConnection = null!;
    public TeamConfig TeamConfig = null!;
    public TeamConfigReader TeamConfigReader = null!;
    public TeamAnalytics TeamAnalytics = null!;
    public StringVariable Jwt = null!, SocketId = null!, PlayerId = null!, OtherTeamMemberId = null!;
    public BoolVariable IsSocketConnected = null!, IsSlotSpinning = null!, IsAnyAnimationPlaying = null!;
    public StateVariableHolder CurrentGameState = null!;
    public EnumVariable GameStateCore = null!;
    public IntVariable PlayerEnergy = null!;
    public GameEvent SocketConnected = null!, SocketDisconnected = null!, SocketError = null!, SocketMessageReceived = null!;
    public GameEvent SocketMessageReceivedNew = null!, SocketMessageReceivedUpdate = null!, SocketMessageReceivedDelete = null!;
    public GameEvent SocketMessageReceivedUpdateMember = null!, PlayerKickedFromTeam = null!, UpdateEnergyBar = null!;
    public GameEvent RequestPlayerState = null!, RequestTeamConfig = null!;

    private Connection? connection;
    private Routine? checkRoutine;
    private bool wasCutOff, wasRefused, isEnergyInDoubt;

    /// <summary>Whether the next failed connection to the team chat is reported. Only the first of several failures is.</summary>
    private bool isFailureNews = true;

    public void CheckInitialSocketConnection() => checkRoutine ??= StartRoutine(Check());

    [Hears("ResponseTeamJoinRequest"), Hears("ResponseTeamCreate"), Hears("ResponseTeamConfig")]
    public void ObserveJoinTeamResponse() => OpenSocketConnectionAndSubscribeEvents();

    /// <summary>Closes the connection to the team chat, if the player has really left his team.</summary>
    [Hears("ResponseTeamLeaveRequest")]
    public void ObserveLeaveTeamResponse()
    {
        if (!TeamConfig.IsInTeam) CloseSocketConnection();
    }

    /// <summary>Closes the connection to the team chat and opens a new one. Then the team is fetched, as a message may be lost.</summary>
    [Hears("ReconnectSocket")]
    public void ObserveReconnectSocket()
    {
        CloseSocketConnection();
        wasCutOff = true;
        OpenSocketConnectionAndSubscribeEvents();
    }

    public void OpenSocketConnectionAndSubscribeEvents()
    {
        if (connection != null || !TeamConfig.IsInTeam || wasRefused) return;
        var settings = ServerConnection.Settings;
        connection = new(this);
        connection.Socket = (settings.ChatSocket ?? ChatSocket.Open)(new Uri(settings.TeamChatUrl), Jwt.Value, connection);
    }

    /// <summary>Closes the connection to the team chat. Events that it still sends are ignored.</summary>
    public void CloseSocketConnection()
    {
        connection?.Socket?.Dispose();
        (connection, IsSocketConnected.Value) = (null, false);
    }

    public void OnReceiveNewMessage(string payload)
    {
        if (ReadMessage(payload) is not { } message) return;
        if (message.MessageType == TeamChatMessageType.Leave) RemoveMember(message.PlayerId);
        if (message.MessageType == TeamChatMessageType.Join) AddMember(message);
        message.IsPushed = true;
        TeamConfig.TeamChatMessages[message.MessageId] = message;
        Announce(message, SocketMessageReceivedNew);
    }

    /// <summary>Adds a new member to the team, and fetches the team, because the message doesn't say how many stars he has.</summary>
    private void AddMember(ChatMessage joined)
    {
        if (TeamConfig.Team.DictionaryMembers.ContainsKey(joined.PlayerId)) return;
        TeamConfig.Team.AddAndSortTeamMembers(new() { Id = joined.PlayerId, Name = joined.PlayerName, Image = joined.PlayerImage });
        RequestTeamConfig.Raise();
    }

    public void OnReceiveUpdateMessage(string payload)
    {
        if (ReadMessage(payload) is not { } message) return;
        TeamConfig.TeamChatMessages[message.MessageId] = message;
        Announce(message, SocketMessageReceivedUpdate);
        if (!message.IsEnergyRequest || message.PlayerId != PlayerId.Value || message.CurrentHelpers.Count == 0) return;
        PlayerEnergy.ApplyChange(TeamConfig.TeamEnergyDonationAmount);
        UpdateEnergyBar.Raise();
        isEnergyInDoubt = true;
    }

    public void OnReceiveUpdateMember(string payload)
    {
        if (Read<UpdateMemberResponse>(payload) is not { PlayerId: not null } update) return;
        TeamConfig.Team.SetRole(update.PlayerId, update.Role);
        OtherTeamMemberId.Value = update.PlayerId;
        SocketMessageReceivedUpdateMember.Raise();
    }

    public void OnReceiveDeleteMessage(string payload)
    {
        if (ReadMessage(payload) is not { } message) return;
        TeamConfig.TeamChatMessages.Remove(message.MessageId);
        Announce(message, SocketMessageReceivedDelete);
    }

    protected override void Start() => CheckInitialSocketConnection();

    protected override void OnDestroy() => CloseSocketConnection();

    private static T? Read<T>(string payload) where T : class
    {
        try
        {
            return JsonSerializer.Deserialize<T>(payload, AnyCase);
        }
        catch (JsonException exception)
        {
            Log.Write($"A payload is skipped: {exception.Message}", "Socket");
            return null;
        }
    }

    private IEnumerator<Wait> Check()
    {
        while (true)
        {
            if (!TeamConfig.IsInTeam) CloseSocketConnection();
            else if (connection != null && !IsSocketConnected.Value && Game.Time.RealNow - connection.OpenedAt > LongestAttempt)
                OnError("The server doesn't answer", isRefused: false);
            wasRefused = false;
            OpenSocketConnectionAndSubscribeEvents();
            SettleEnergy();
            yield return Wait.Seconds(CheckEvery);
        }
    }

    /// <summary>
    /// Asks for the player's state when his energy may be wrong, because help from the team was counted twice or was missed. Waits for the
    /// end of a spin or raid, because the reply would show its coins too early.
    /// </summary>
    private void SettleEnergy()
    {
        if (!isEnergyInDoubt || !IsSocketConnected.Value || IsSlotSpinning.Value || IsAnyAnimationPlaying.Value
            || CurrentGameState.Value != GameStateCore) return;
        isEnergyInDoubt = false;
        RequestPlayerState.Raise();
    }

    private void OnConnected(string socketId)
    {
        SocketId.Value = socketId;
        IsSocketConnected.Value = true;
        isFailureNews = true;
        SocketConnected.Raise();
        Log.Write($"SocketConnected - SId: {socketId}", "Socket");
        if (!wasCutOff) return;
        // Members may have joined or left while there was no connection.
        (wasCutOff, isEnergyInDoubt) = (false, true);
        RequestTeamConfig.Raise();
    }

    private void OnDisconnected()
    {
        CloseSocketConnection();
        wasCutOff = true;
        SocketDisconnected.Raise();
    }

    private void OnError(string error, bool isRefused)
    {
        OnDisconnected();
        SocketError.Raise();
        // An attempt follows every few seconds. The first that fails tells whoever reads the errors why the chat is dead.
        if (isFailureNews) Log.Error(new IOException($"OnError: {error}"), "Socket");
        else Log.Write($"OnError: {error}", "Socket");
        isFailureNews = false;
        if (!isRefused) return;
        // The player may have been removed from the team while he wasn't connected. The next attempt waits for Check.
        wasRefused = true;
        RequestTeamConfig.Raise();
    }

    private void OnReceive(string eventName, string payload)
    {
        switch (eventName)
        {
            case TeamChatEvents.NewMessage: OnReceiveNewMessage(payload); break;
            case TeamChatEvents.UpdateMessage: OnReceiveUpdateMessage(payload); break;
            case TeamChatEvents.UpdateMember: OnReceiveUpdateMember(payload); break;
            case TeamChatEvents.DeleteMessage: OnReceiveDeleteMessage(payload); break;
            default: Log.Write(eventName, "Socket"); break;
        }
    }

    private ChatMessage? ReadMessage(string payload) =>
        Read<MessageDto>(payload) is { MessageId: not null } dto ? TeamConfigReader.ParseMessage(dto) : null;

    private void RemoveMember(string playerId)
    {
        if (playerId != PlayerId.Value)
        {
            TeamConfig.Team.RemoveAndSortTeamMembers(playerId);
            // The team has lost this member's stars, and only the server knows how many.
            RequestTeamConfig.Raise();
            return;
        }
        TeamConfig.TeamIdsWithPendingApplication.Clear();
        TeamAnalytics.LeaveTeam(isKicked: true);
        PlayerKickedFromTeam.Raise();
    }

    private void Announce(ChatMessage message, GameEvent kind)
    {
        TeamConfig.LastReceivedTeamMessageId = message.MessageId;
        kind.Raise();
        SocketMessageReceived.Raise();
    }

    /// <summary>Brings the events of one socket to the game's thread, as long as the manager still uses this socket.</summary>
    private sealed class Connection(WebSocketManager manager) : IChatListener
    {
        private readonly GameHost game = manager.Game;

        public double OpenedAt { get; } = manager.Game.Time.RealNow;
        public IDisposable? Socket { get; set; }

        public void Connected(string socketId) => Tell(() => manager.OnConnected(socketId));

        public void Disconnected() => Tell(manager.OnDisconnected);

        public void Failed(string error, bool isRefused) => Tell(() => manager.OnError(error, isRefused));

        public void Received(string eventName, string json) => Tell(() => manager.OnReceive(eventName, json));

        private void Tell(Action news) => game.Post(() =>
        {
            if (manager.connection == this) news();
        });
    }
}
