using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Wire;

namespace Bistro.Game.Platform;

/// <summary>
/// Asks the player which game is his, if a login could mean more than one: somebody else has used the account on this device, or nobody has
/// and the player may have a game here as a guest. He chooses by name, level and stars.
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

    /// <summary>The game that the next login means, which may come only after a restart. Null leaves the choice to the server.</summary>
    public string? GameId
    {
        get => Game.Preferences.Get(GameIdKey, "") is { Length: > 0 } gameId ? gameId : null;
        set => Game.Preferences.Set(GameIdKey, value ?? "");
    }

    [Hears("ResendLastWebRequest")]
    public void Retry() => isRetryDue = true;

    /// <summary>Restarts the game and asks which saved game is the player's. Called when he is in somebody else's game.</summary>
    public void AskAnew()
    {
        DeviceGuest.Forget();
        DeviceLogins.LogOut();
        AskWithoutForgetting();
    }

    /// <summary>Restarts and asks which game is the player's, as the server doesn't find it. Each start asks until he answers.</summary>
    public void AskWithoutForgetting()
    {
        GuestRestart.IsChoiceDue = true;
        SceneLoader.LoadSplash();
    }

    /// <summary>
    /// Asks which game is meant, if that isn't clear, and passes on whether to log in. A guest has no token, and may have named a game
    /// already. A server without games needs no question, unless the player has played there before.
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
