using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Platform;

/// <summary>How a login with the social network has ended. Any error that isn't null counts as a failure, even an empty one.</summary>
public readonly record struct SocialLoginResult(string? Error = null, bool IsCancelled = false)
{
    public bool IsFailed => Error != null || IsCancelled;
}

/// <summary>
/// Stands in for the social network, with three made-up accounts. It remembers which account the player has let the game use.
/// </summary>
public sealed class SocialNetworkService : StandIn
{
    private const string MemoryFile = "social.json";

    public LocalizationManager LocalizationManager = null!;
    public NotificationControllerLocator NotificationControllerLocator = null!;
    public SocialNetworkOfRun SocialNetworkOfRun = null!;
    public EventJournal EventJournal = null!;
    public GameChoice GameChoice = null!;
    public StringVariable FullName = null!, FacebookId = null!;

    public bool IsInitialized => SocialNetworkOfRun.IsInitialized;

    /// <summary>The account that is logged in with the social network. Null if there is none.</summary>
    public TestAccount? Account => IsInitialized ? TestAccount.Find(Recall<Grant>(MemoryFile).AccountId) : null;

    public void Initialize(Action ended) => Later(() =>
    {
        SocialNetworkOfRun.IsInitialized = !Fails(ServiceFault.SocialStart);
        ended();
    });

    /// <summary>Reports to the social network that the game was started.</summary>
    public void ActivateApp() => EventJournal.Add("social", "activate_app", null);

    /// <summary>Logs in without asking, if the player has agreed before.</summary>
    public void RetrieveLoginStatus(Action<SocialLoginResult> answer) => Later(() => answer(new(Account == null ? "No grant" : null)));

    public void LogInWithReadPermissions(string[] permissions, Action<SocialLoginResult> answer) => Later(() =>
    {
        if (!IsInitialized || Fails(ServiceFault.SocialLogin))
        {
            answer(new("The social network can't be reached"));
            return;
        }
        string asked = LocalizationManager.SignInPermissions(string.Join(',', permissions));
        if (FullName.Value != "" && FacebookId.Value == "") asked += $" {LocalizationManager.SignInReplaces()}";
        ServiceSheet.Show(Game, new AccountSheet(LocalizationManager.SignInTitle(), asked, account =>
        {
            if (account == null) answer(new(IsCancelled: true));
            else Run(GameChoice.Ask(account.Token, gameId: null, isMeant => LogIn(account, isMeant, answer)));
        }));
    });

    /// <summary>
    /// Lets the player pick somebody to invite, and tells him that it was only pretended. On a server for friends, a real one may be named
    /// like a test account, and gets nothing.
    /// </summary>
    public void AppRequest(string message) => Later(() => ServiceSheet.Show(Game,
        new AccountSheet(LocalizationManager.InviteSheetTitle(), message, friend =>
        {
            Log.Write($"Invited: {friend?.Name}", "Social");
            if (friend != null) NotificationControllerLocator.ObjectHeld?.DisplayNotification(LocalizationManager.ServiceIsLocal());
        })));

    public void LogOut() => Remember(MemoryFile, new Grant());

    private void LogIn(TestAccount account, bool isMeant, Action<SocialLoginResult> answer)
    {
        if (isMeant) Remember(MemoryFile, new Grant { AccountId = account.Id });
        answer(new(IsCancelled: !isMeant));
    }

    private sealed class Grant
    {
        public string? AccountId { get; init; }
    }
}

/// <summary>What the social network remembers until the program ends: whether it has started, and how often that was tried.</summary>
[Lasting]
public sealed class SocialNetworkOfRun : Asset
{
    public bool IsInitialized { get; set; }
    public int RetryCount { get; set; }
}
