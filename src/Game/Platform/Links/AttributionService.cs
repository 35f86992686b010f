using System.Globalization;
using Bistro.Game.Analytics;
using Bistro.Wire;

namespace Bistro.Game.Platform;

/// <summary>
/// Stands in for the service that knows where an installation came from, and that makes links into the game. Here every player came by
/// himself, and links come as files, which AddressInbox reads.
/// </summary>
public sealed class AttributionService : StandIn
{
    private const string MemoryFile = "attribution.json";

    public EventJournal EventJournal = null!;

    private Installation? installation;
    private bool isFirstLaunch;

    /// <summary>Called with each link that was opened. While this is null, links wait.</summary>
    public Action<GameAddress>? DeepLinkReceived { get; set; }

    public string InstallationId => ThisInstallation.Id;

    private Installation ThisInstallation => installation ??= FindInstallation();

    public void SetCustomerUserId(string id) => EventJournal.Add("attribution", "user_id", [("id", id)]);

    /// <summary>Passes on the token by which the service would learn that the game was removed. The token isn't written down.</summary>
    public void UpdateUninstallToken(string token) => EventJournal.Add("attribution", "uninstall_token", [("is_set", token != "")]);

    public void SendEvent(string name, (string Name, EventValue Value)[]? values) => EventJournal.Add("attribution", name, values);

    /// <summary>Asks where the installation came from. The answer is a JSON object of texts, or the reason for a failure.</summary>
    public void GetConversionData(Action<string> succeeded, Action<string> failed) => Later(() =>
    {
        if (Fails(ServiceFault.ConversionData)) failed("No conversion data");
        else succeeded(WireJson.Write(new Dictionary<string, string>
        {
            ["af_status"] = "Organic",
            ["af_message"] = "organic install",
            ["install_time"] = ThisInstallation.FirstStart.ToString("yyyy-MM-dd HH:mm:ss.fff", CultureInfo.InvariantCulture),
            ["is_first_launch"] = isFirstLaunch ? "true" : "false",
        }));
    });

    public void GenerateInviteLink((string Name, string Value)[] parameters, Action<string> succeeded, Action<string> failed) => Later(() =>
    {
        if (Fails(ServiceFault.InviteLink)) failed("No link could be made");
        else succeeded(GameAddress.Write(GameAddress.Open, parameters));
    });

    private Installation FindInstallation()
    {
        var found = Recall<Installation>(MemoryFile);
        isFirstLaunch = string.IsNullOrEmpty(found.Id);
        if (!isFirstLaunch) return found;
        found = new Installation { Id = Guid.NewGuid().ToString("N"), FirstStart = Game.Time.Calendar.GetUtcNow() };
        Remember(MemoryFile, found);
        return found;
    }

    private sealed class Installation
    {
        public string Id { get; init; } = "";
        public DateTimeOffset FirstStart { get; init; }
    }
}
