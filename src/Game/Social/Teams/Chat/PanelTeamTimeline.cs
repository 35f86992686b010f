using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Raids;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Social;

/// <summary>The page of the player's own team, with its chat and the buttons that ask for help.</summary>
public sealed partial class PanelTeamTimeline(PanelHandlerTeam screen) : Component
{
    public const int ChatCharacterLimit = TeamLimits.LongestMessage;

    public LocalizationManager LocalizationManager = null!;
    public TeamConfig TeamConfig = null!;
    public TeamTournamentConfig TeamTournamentConfig = null!;
    public TeamChatDatabase TeamChatDatabase = null!;
    public TeamAudioManager TeamAudioManager = null!;
    public LeaderboardTeamDatabase LeaderboardTeamDatabaseSearch = null!;
    public PendingRewardsStateMachine PendingRewardsStateMachine = null!;
    public StringVariable PlayerId = null!, TeamChatString = null!;
    public GameEvent OpenOldTeamTournamentLeaderboard = null!, OnButtonClickedTeamTournament = null!;
    public GameEvent RequestTeamAskEnergy = null!, RequestTeamPostChatMessage = null!;

    [Asset("OnButtonClickedTeamCardRequestSelection")]
    public GameEvent OnButtonClickedTeamRequestCardSelection = null!;

    private string currentTeamId = "";

    private List<ChatMessage> Messages => TeamChatDatabase.TeamChatMessages;
    private UnevenVerticalRecyclingSystem Rows => (UnevenVerticalRecyclingSystem)list.RecyclingSystem!;
    private bool IsAtEnd => Messages.Count == Rows.GetLatestCellIndex() + 1 && list.MaxOffset - list.Offset < ReadingDistance;

    public void SetPanelTeamId(string teamId)
    {
        // What the player has begun to write was meant for his former team.
        if (teamId != currentTeamId) CloseKeyboard();
        currentTeamId = teamId;
    }

    public void FillPanels(string teamId)
    {
        SetPanelTeamId(teamId);
        unsentLines.Clear();
        FillPanels();
    }

    public void FillPanels() => Fill(lastRow: null);

    public void FillTeamLeaderboardPanel()
    {
        if (TeamConfig.GetTeamWithId(currentTeamId) is not { } team) return;
        LeaderboardTeamRowObject.UpdateContent(new()
        {
            Id = team.Id, Name = team.Name, Badge = team.Badge, Population = team.Population, IsInfoButtonEnabled = true,
            Star = LeaderboardTeamDatabaseSearch.LeaderboardTeamMap.GetValueOrDefault(team.Id)?.Star ?? team.TotalStars,
        });
    }

    /// <summary>Shows the chat again after a reply about the team. A player who reads older messages stays where he is.</summary>
    public void ObserveResponseTeamChat()
    {
        bool isReadingOlder = currentTeamId == TeamConfig.Team.Id && list.RecyclingSystem != null && !IsAtEnd;
        SetPanelTeamId(TeamConfig.Team.Id);
        Fill(isReadingOlder ? Messages[Rows.GetLatestCellIndex()].MessageId : null);
    }

    /// <summary>Adds a new message from the socket. If a reply has brought it already, only updates its row.</summary>
    [Hears("SocketMessageReceivedNew")]
    public void ObserveSocketMessageNew()
    {
        if (TeamConfig.LastReceivedMessage is not { } message) return;
        if (TeamChatDatabase.IndexOf(message.MessageId) >= 0) ObserveSocketMessageUpdate();
        else Append(message);
        DetermineButtonStatus();
    }

    [Hears("SocketMessageReceivedUpdate")]
    public void ObserveSocketMessageUpdate()
    {
        int index = TeamChatDatabase.IndexOf(TeamConfig.LastReceivedTeamMessageId);
        if (index < 0 || TeamConfig.LastReceivedMessage is not { } message) return;
        Messages[index] = message;
        if (HasRow(index)) Rows.UpdateSingleCell(index);
    }

    [Hears("SocketMessageReceivedDelete")]
    public void ObserveSocketMessageDelete()
    {
        int index = TeamChatDatabase.IndexOf(TeamConfig.LastReceivedTeamMessageId);
        if (index < 0) return;
        bool isAtEnd = IsAtEnd;
        Messages.RemoveAt(index);
        if (HasRow(index) && isAtEnd) list.ReloadData();
        else if (HasRow(index)) Rows.RemoveCell(index);
        else if (index < Rows.GetEarliestCellIndex()) Rows.ShiftItems(-1);
    }

    /// <summary>Updates the rows, because their buttons depend on the player's role and on the cards that he can spare.</summary>
    [Hears("SocketMessageReceivedUpdateMember"), Hears("ResponseCardCollectionConfig")]
    public void ObserveSocketMessageReceivedUpdateMember() => list.RefreshCells();

    public void ObserveSocketMessageTeamMissionEnd()
    {
        TeamTournamentConfig.IsAvailable = false;
        DetermineTeamCurtainStatus();
    }

    public void DetermineTeamCurtainStatus()
    {
        if (PendingRewardsStateMachine.PendingRewardsHasTeamTournamentEndRewards()) Curtain.ShowRewardCollection();
        else if (!TeamTournamentConfig.IsAvailable) Curtain.Hide();
        else if (TeamTournamentConfig.IsPlayerParticipating) Curtain.ShowOngoing(TeamTournamentConfig.TeamPoints);
        else Curtain.ShowNotParticipating();
        FitListUnderCurtain();
    }

    [Hears("ResponseTeamRequestAskEnergy"), Hears("ResponseTeamRequestAskCard")]
    public void ObserveResponsePlayerHelpRequestFromTeam() => DetermineButtonStatus();

    [Hears("CountdownTimerTicked")]
    public void ObserveCountdownTick() => DetermineButtonStatus();

    public void DetermineButtonStatus()
    {
        ShowRequestButton(energyButton, TeamConfig.IsAvailableEnergyRequest, TeamConfig.CountdownDataEnergyRequest);
        ShowRequestButton(cardButton, TeamConfig.IsAvailableCardRequest, TeamConfig.CountdownDataCardRequest);
    }

    public void OnButtonClickedSendResourceRequest()
    {
        if (!TeamConfig.IsAvailableEnergyRequest) return;
        TeamAudioManager.PlaySelectSfx();
        RequestTeamAskEnergy.Raise();
    }

    public void OnButtonClickedOpenPopupTeamRequestCard()
    {
        if (TeamConfig.IsAvailableCardRequest) OnButtonClickedTeamRequestCardSelection.Raise();
    }

    public void OnButtonClickedTeamTournamentCurtain()
    {
        if (PendingRewardsStateMachine.PendingRewardsHasTeamTournamentEndRewards()) OpenOldTeamTournamentLeaderboard.Raise();
        else if (TeamTournamentConfig is { IsAvailable: true, IsPlayerParticipating: true }) OnButtonClickedTeamTournament.Raise();
    }

    public void OnButtonClickedChat() => input.Focus();

    /// <summary>Sends the text that the player has typed to the team chat, unless it is blank. He can go on typing at once.</summary>
    public void CheckShouldSendChatMessage()
    {
        string text = input.Value;
        input.Value = "";
        OfferToSend();
        input.Focus();
        if (string.IsNullOrWhiteSpace(text)) return;
        unsentLines.Add(text.Trim());
        TeamChatString.Value = text;
        RequestTeamPostChatMessage.Raise();
    }

    [Hears("TeamChatMessageRefused")]
    public void ObserveTeamChatMessageRefused() => unsentLines.Remove(TeamChatString.Value.Trim());

    public void CloseKeyboard()
    {
        input.Value = "";
        OfferToSend();
    }

    private bool HasRow(int index) => index >= Rows.GetEarliestCellIndex() && index <= Rows.GetLatestCellIndex();

    /// <summary>
    /// Shows all messages of the chat. The list stays at the message lastRow if it still exists, else it goes to its end.
    /// </summary>
    private void Fill(string? lastRow)
    {
        FillTeamLeaderboardPanel();
        DetermineTeamCurtainStatus();
        TeamChatDatabase.TeamChatMessages = [.. TeamConfig.TeamChatMessages.Values];
        unsentLines.Return(Messages.Where(IsOwnLine));
        if (lastRow != null && TeamChatDatabase.IndexOf(lastRow) is >= 0 and int index)
        {
            Rows.ShiftItems(index - Rows.GetLatestCellIndex());
            list.RefreshCells();
        }
        else list.Initialize(TeamChatDatabase);
        DetermineButtonStatus();
    }

    /// <summary>Adds a new message. The list moves to it if the player has written it himself, or reads the newest messages.</summary>
    private void Append(ChatMessage message)
    {
        bool isOwn = message.PlayerId == PlayerId.Value, isAtEnd = IsAtEnd;
        Messages.Add(message);
        if (IsOwnLine(message)) unsentLines.Return([message]);
        if (isAtEnd) Rows.RecycleNewestCell();
        else if (isOwn) list.ReloadData();
    }

    private bool IsOwnLine(ChatMessage message) =>
        message.MessageType == TeamChatMessageType.Chat && message.PlayerId == PlayerId.Value;

    private void ShowRequestButton(PushButton button, bool isAvailable, CountdownData wait) =>
        (button.Color, button.Text) = isAvailable
            ? (ButtonColor.Green, LocalizationManager.TeamButtonRequest())
            : (ButtonColor.Grey, TimeFormat.ToHMS(wait.RemainingTimeCountdown, shouldAlwaysDisplayMinutes: true));
}
