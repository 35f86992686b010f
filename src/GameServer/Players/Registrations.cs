using Bistro.Wire;

namespace Bistro.GameServer.Players;

/// <summary>What the player's device has last told about itself.</summary>
public sealed class RegistrationRecord
{
    public string? PushToken { get; set; }
    public string? PushLanguage { get; set; }
    public string? AttributionId { get; set; }
    public string? AttributionData { get; set; }
}

/// <summary>Saves what services for notifications and advertising would need to reach the player.</summary>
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

    /// <summary>
    /// Returns the text from the device, or null if it is too long to be saved. The request isn't refused, as that would end the player's
    /// game.
    /// </summary>
    private static string? Checked(string? text) => text?.Length > LongestText ? null : text;
}
