using System.Reflection;
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Platform;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.DevTools;

/// <summary>Tries out every stand-in for an outside service, can make it fail, and shows what is reported. It logs in as a guest.</summary>
public sealed partial class ServicesScene : HttpClientBase
{
    private const int EventLines = 7;

    public ServiceFaults ServiceFaults = null!;
    public EventJournal EventJournal = null!;
    public HapticController HapticController = null!;
    public SocialNetworkService SocialNetworkService = null!;
    public NativeShare NativeShare = null!;
    public OutsideLinks OutsideLinks = null!;
    public PopupOpener PopupOpener = null!;
    public EnumVariableHolderAdUnitPlacement EnumVariableHolderAdUnitPlacement = null!;
    public AdInfoVariable AdInfoInternal = null!;
    public StringVariable FullName = null!, FriendInviteLink = null!, ID_Popup_DeleteAccount = null!;
    public BoolVariable IsAudioEnabled = null!;
    public GameEvent InitializeFacebookSdk = null!, GuestLoginConfirmed = null!, LoginFacebook = null!, StartImpersonateLogin = null!;
    public GameEvent FriendInviteLinkClicked = null!, OpenHelpshift = null!;

    private readonly AppleManager platformLogin = new();
    private SceneObject? playerServices;

    private static IEnumerable<string> Placements => typeof(AdPlacements).GetFields(BindingFlags.Public | BindingFlags.Static)
        .Select(placement => (string)placement.GetValue(null)!);

    protected override void Start()
    {
        Object.Components.Add(new WebLoginManager());
        Object.Components.Add(platformLogin);
        EventJournal.Added += ShowEvents;
        IsAudioEnabled.Value = true;
        InitializeFacebookSdk.Raise();
        GuestLoginConfirmed.Raise();
    }

    protected override void OnDestroy() => EventJournal.Added -= ShowEvents;

    [Hears("ResponsePlayerLogin")]
    public void StartPlayerServices()
    {
        status.Value = $"{FullName.Value}: {PlayerId.Value}";
        if (playerServices != null) return;
        playerServices = new SceneObject { Components = { new MaxManager(), new AppsflyerManager(), new HelpshiftManager() } };
        Object.Children.Add(playerServices);
    }

    [Hears("AcceptedRewardAd")]
    public void ClaimAd()
    {
        string placement = EnumVariableHolderAdUnitPlacement.GetCurrentPlacementString();
        SendPostRequest(AdInfoInternal.Claim(placement,
            reply => status.Value = $"{placement}: {(reply.Read<AdWatchResponse>().IsPaid ? "paid" : "not on offer")}"));
    }

    [Hears("FriendInviteLinkCreated")]
    public void ShareLink()
    {
        NativeShare.Share(FriendInviteLink.Value);
        status.Value = $"Copied: {FriendInviteLink.Value}";
    }

    private void Impersonate()
    {
        if (ServerConnection.Settings.ImpersonationAuthToken == "") status.Value = "The setting ImpersonationAuthToken is empty";
        else if (impersonatedId.Value != "")
        {
            PlayerId.Value = impersonatedId.Value;
            StartImpersonateLogin.Raise();
        }
    }

    private void Toggle(ServiceFault fault)
    {
        if (!ServiceFaults.Switched.Add(fault)) ServiceFaults.Switched.Remove(fault);
    }

    private void ShowEvents(JournalEntry added) => events.Value = string.Join('\n', EventJournal.Latest.TakeLast(EventLines).Select(Line));

    private static string Line(JournalEntry entry) => entry.ToString() is { Length: > 54 } line ? $"{line[..53]}…" : entry.ToString();
}
