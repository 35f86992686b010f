using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Wire;

namespace Bistro.Game.Platform;

/// <summary>
/// Asks the player which saved game is his, if a login could mean more than one. This happens when several people play on this device, or
/// when the player has a saved game as a guest. He chooses by name, level and stars.
/// </summary>
public sealed class GameChoice : Asset
{
    private const string GameIdKey = "GameChoice";

    public ServerConnection ServerConnection = null!;
    public BaseRequestList BaseRequestList = null!;
    public DeviceLogins DeviceLogins = null!;
    public DeviceGuest DeviceGuest = null!;
    public GuestRestart GuestRestart = null!;
    public SceneLoader SceneLoader = null!;
    public LocalizationManager LocalizationManager = null!;
    public StringVariable Jwt = null!;
    public GameEvent GuestLoginConfirmed = null!, FailedToSendLastRequest = null!;

    private bool isRetryDue;

    /// <summary>The id of the saved game with which the next login continues. If it is null, the server chooses.</summary>
    public string? GameId
    {
        get => Game.Preferences.Get(GameIdKey, "") is { Length: > 0 } gameId ? gameId : null;
        set => Game.Preferences.Set(GameIdKey, value ?? "");
    }

    [Hears("ResendLastWebRequest")]
    public void Retry() => isRetryDue = true;

    /// <summary>Logs out, restarts the program and asks which saved game is the player's, when he is in somebody else's.</summary>
    public void AskAnew()
    {
        DeviceGuest.Forget();
        DeviceLogins.LogOut();
        AskWithoutForgetting();
    }

    /// <summary>Restarts the program and asks which saved game is the player's. Call this when the server doesn't find his.</summary>
    public void AskWithoutForgetting()
    {
        GuestRestart.IsChoiceDue = true;
        SceneLoader.LoadSplash();
    }

    /// <summary>
    /// Asks with which saved game the player wants to go on, if the server knows several or none. Then it calls "answered", with false if
    /// he doesn't want to log in. A guest has no accessToken.
    /// </summary>
    public IEnumerator<Wait> Ask(string? accessToken, string? gameId, Action<bool> answered)
    {
        GameId = null;
        ServerCall call;
        while (true)
        {
            call = ServerConnection.Send($"api/v1/{GamesHereRequest.Path}", Question(accessToken));
            yield return Wait.Frame;
            foreach (var wait in call.WaitForEnd()) yield return wait;
            if (call.Result.End == ServerCallEnd.Reply) break;
            (isRetryDue, BaseRequestList.LastLoss) = (false, call.Result.End);
            FailedToSendLastRequest.Raise();
            yield return Wait.Until(() => isRetryDue);
        }
        var games = call.Result.ReadOrNull<GamesHereDto>()?.Games ?? [];
        var (guests, accounts) = (games.Find(game => game.IsGuests), games.Find(game => game.IsAccounts));
        bool isPlaying = Jwt.Value != "";
        if (accounts != null && guests != null && accounts != guests)
            ServiceSheet.Show(Game, new GameSheet([guests, accounts], isAccountTaken: true, ChooseOwner));
        else if (games.Exists(game => game.GameId == gameId)) Choose(gameId);
        else if (games.Count == 0 && (DeviceGuest.GameId != null || DeviceLogins.RefreshToken != "")) AskForMissing();
        else if (accounts != null || games.Count == 0 || (accessToken != null && isPlaying)) answered(true);
        else
            ServiceSheet.Show(Game, new GameSheet(games, isAccountTaken: false, Choose)
            {
                IsNameAtStake = accessToken != null && games.Exists(game => !game.HasAccount),
            });

        void ChooseOwner(string? gameId)
        {
            answered(gameId == accounts.GameId);
            if (gameId == guests.GameId && !isPlaying) GuestLoginConfirmed.Raise();
        }

        void AskForMissing() => ServiceSheet.Show(Game, new QuestionSheet(
            LocalizationManager.GameChoiceTitle(),
            ServerConnection.Settings.IsServerWithin
                ? $"{LocalizationManager.GameChoiceMissing()}\n\n{Game.Options.WholeFolder}"
                : LocalizationManager.GameChoiceGone(),
            (LocalizationManager.GameChoiceNew(), LocalizationManager.ServiceCancel()),
            isNewWanted => Choose(isNewWanted ? GameHere.New : null)));

        void Choose(string? gameId)
        {
            GameId = gameId;
            answered(gameId != null);
        }
    }

    private GamesHereRequest Question(string? accessToken) => new()
    {
        DeviceId = DeviceLogins.DeviceId, RefreshToken = DeviceLogins.RefreshToken, AccessToken = accessToken,
    };
}
