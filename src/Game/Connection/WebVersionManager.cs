using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Platform;
using Bistro.Wire;

namespace Bistro.Game.Connection;

/// <summary>
/// Asks the server whether this version of the game may still be used. It lives as long as the program, so it also repeats the requests
/// that the player wants to try again.
/// </summary>
public sealed class WebVersionManager : HttpClientBase
{
    private const string VersionCheckApiPath = "version-check";
    private const int VersionCheckApiVersion = 1;

    public StartAnalytics StartAnalytics = null!;
    public LocalizationManager LocalizationManager = null!;
    public BoolVariable CanUpdateApp = null!, MustUpdateApp = null!;

    /// <summary>The highest restaurant level that this version of the game can show.</summary>
    public IntVariable MaxMetaCount = null!;

    public GameEvent ResponseVersionCheck = null!, ShowNeedToUpdateYourAppPopup = null!, ShowUnderMaintenancePopup = null!;

    [Hears("RequestVersionCheck")]
    public void ObserveRequestVersionCheck()
    {
        var request = new VersionCheckRequest { AppVersion = ServerConnection.Settings.AppVersion };
        SendPostRequestToAuth(VersionCheckApiPath, VersionCheckApiVersion, WireJson.Write(request), isSequential: true,
            reply => TakeEssential<VersionCheckResponse>(reply, Take));
    }

    [Hears("ResendLastWebRequest")]
    public void ResendLastSequentialRequest() => SendStoredSequentialRequest();

    private void Take(VersionCheckResponse answer)
    {
        ServerConnection.HasAnswered = true;
        var (options, settings) = (Game.Options, ServerConnection.Settings);
        if (ServerFolders.KnownAddress(options, settings, answer.World) is not { } known)
        {
            Enter(answer);
            return;
        }
        ServiceSheet.Show(Game, new QuestionSheet(
            LocalizationManager.KnownServerTitle(), LocalizationManager.KnownServerInfo(new Uri(settings.ApiBaseUrl).Authority, known),
            (LocalizationManager.KnownServerYes(), LocalizationManager.KnownServerNo()), isSame => TakeEssentialStep(() =>
            {
                if (isSame) ServerFolders.TakeAlong(options, settings, answer.World);
                Enter(answer);
            })));
    }

    private void Enter(VersionCheckResponse answer)
    {
        string folder = ServerFolders.Enter(Game.Options, ServerConnection.Settings, answer.World);
        if (folder != Game.Options.DataFolder)
        {
            SceneLoader.LoadSplashFrom(folder);
            return;
        }
        ServerConnection.World = answer.World;
        CanUpdateApp.Value = answer.CanUpdate;
        MustUpdateApp.Value = answer.MustUpdate;
        MaxMetaCount.Value = answer.MaxLevelByVersion;
        var (next, status) = answer switch
        {
            { MustUpdate: true } => (ShowNeedToUpdateYourAppPopup, "must_update"),
            { UnderMaintenance: true } => (ShowUnderMaintenancePopup, "under_maintenance"),
            _ => (ResponseVersionCheck, "done"),
        };
        next.Raise();
        StartAnalytics.VersionCheckStatus(status);
    }
}
