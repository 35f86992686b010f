using Bistro.Wire;

namespace Bistro.GameServer.Players;

/// <summary>The latest that the player's device has said of itself.</summary>
public sealed class RegistrationRecord
{
    public string? PushToken { get; set; }
    public string? PushLanguage { get; set; }
    public string? AttributionId { get; set; }
    public string? AttributionData { get; set; }
}

/// <summary>Keeps what a push or attribution service would need to reach the player.</summary>
public static class Registrations
{
    private const int LongestText = 4000;

    public static void Register(Rulebook rules)
    {
        rules.Post<SendPushNotificationTokenRequest>("register-fcm", 1, (turn, body) =>
            Keep(turn, record => (record.PushToken, record.PushLanguage) = (Checked(body.FcmToken), Checked(body.LanguageCode))));
        rules.Post<RegisterAppsflyerIdRequest>("register-appsflyer", 1, (turn, body) =>
            Keep(turn, record => record.AttributionId = Checked(body.AppsflyerId)));
        rules.PostText("appsflyer-conversion-data", 1, (turn, body) => Keep(turn, record => record.AttributionData = Checked(body)));
    }

    private static object Keep(Turn turn, Action<RegistrationRecord> write)
    {
        write(turn.Player.Registrations);
        return new { };
    }

    /// <summary>What is too long is left out: a refusal would end the player's game over it.</summary>
    private static string? Checked(string? text) => text?.Length > LongestText ? null : text;
}
