using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Raids;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Social;

/// <summary>Follows the team chat, whether the team screen is open or not: counts unseen messages and announces help.</summary>
public sealed class TeamChatWatcher : Component
{
    public TeamConfig TeamConfig = null!;
    public TeamTournamentConfig TeamTournamentConfig = null!;
    public TeamAnalytics TeamAnalytics = null!;
    public InGameNotification InGameNotification = null!;
    public NotificationControllerLocator NotificationControllerLocator = null!;
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;
    public StringVariable PlayerId = null!, ID_Popup_Team = null!;
    public GameEvent RequestTeamChat = null!, RequestPlayerState = null!, UpdateFloatingIconNotifications = null!;
    public GameEvent RequestCollectPendingRewardsTeamCardHelp = null!;
    public PendingRewards PlayerPendingRewards = null!;
    public PendingRewardsStateMachine PendingRewardsStateMachine = null!;
    public IdleScreen IdleScreen = null!;
    public StateVariableHolder CurrentGameState = null!;
    public EnumVariable GameStateCore = null!;
    public BoolVariable IsAutoSpinEnabled = null!, IsPriorityQueueActive = null!;

    /// <summary>Whether a team mate has given the player a card that the server hasn't delivered yet.</summary>
    private bool isCardOnItsWay;

    private bool IsCardHere => PlayerPendingRewards.Has(Trigger.TeamCardHelp);

    private bool IsBusy => !IdleScreen.IsFree || CurrentGameState.Value != GameStateCore || IsAutoSpinEnabled.Value
        || IsPriorityQueueActive.Value || !PendingRewardsStateMachine.IsIdle;

    private bool IsScreenVisible => IDToInstantiatorDictionary.Elements[ID_Popup_Team] is { HasPanelHandler: true } screen
        && screen.GetPanelHandler().CurrentPanelStatus == PanelStatus.Visible;

    [Hears("SocketMessageReceivedNew")]
    public void ObserveSocketMessageReceivedNew()
    {
        if (TeamConfig.LastReceivedMessage is not { } message) return;
        if (message.MessageType == TeamChatMessageType.TeamMissionEnd) TeamTournamentConfig.IsAvailable = false;
        if (IsScreenVisible)
        {
            Game.Preferences.Set(TeamConfig.LastSeenMessageKey, message.CreatedAt);
            Game.Preferences.Save();
        }
        else if (message.MessageType != TeamChatMessageType.JoinRequest || TeamConfig.Team.IsPlayerIdLeaderOrCoLeader(PlayerId.Value))
        {
            TeamConfig.UnseenNotificationCount.Value++;
            UpdateFloatingIconNotifications.Raise();
        }
    }

    /// <summary>Announces the help of a team mate. The banner waits until the team screen is closed.</summary>
    [Hears("SocketMessageReceivedUpdate")]
    public void ObserveSocketMessageUpdate()
    {
        if (TeamConfig.LastReceivedMessage is not { } request || request.PlayerId != PlayerId.Value) return;
        var helper = TeamConfig.Team.DictionaryMembers.GetValueOrDefault(request.CurrentHelpers.LastOrDefault(""));
        if (request.IsEnergyRequest)
        {
            int energy = TeamConfig.TeamEnergyDonationAmount;
            TeamAnalytics.ReceiveTeamHelp("energy", energy, request);
            if (IsScreenVisible) NotificationControllerLocator.ObjectHeld?.DisplayNotificationReceivedEnergy();
            InGameNotification.Show(new(NotificationEnums.RequestEnergy, helper?.Name, helper?.Image) { AmountEnergy = energy });
        }
        else if (request.IsCardRequest)
        {
            TeamAnalytics.ReceiveTeamHelpCard("card", request.CardName, request);
            if (IsScreenVisible) NotificationControllerLocator.ObjectHeld?.DisplayNotificationReceivedCard();
            InGameNotification.Show(new(NotificationEnums.RequestCard, helper?.Name, helper?.Image)
            {
                CardName = request.CardName, Told = () => StartRoutine(HandOverCard()),
            });
            isCardOnItsWay = true;
            RequestPlayerState.Raise();
        }
    }

    [Hears("ResponsePlayerState"), Hears("ResponsePlayerStateAfterPushNotificationReceived")]
    public void ObservePlayerState() => isCardOnItsWay = false;

    /// <summary>Lets the player collect a team mate's card, after the banner and as soon as he does nothing else.</summary>
    private IEnumerator<Wait> HandOverCard()
    {
        while (IsBusy || (isCardOnItsWay && !IsCardHere)) yield return Wait.Frame;
        if (IsCardHere) RequestCollectPendingRewardsTeamCardHelp.Raise();
    }

    protected override void OnApplicationPause(bool isPaused)
    {
        if (!isPaused && TeamConfig.IsInTeam) RequestTeamChat.Raise();
    }
}
