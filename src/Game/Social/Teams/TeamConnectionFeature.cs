using Bistro.Game.Connection;

namespace Bistro.Game.Social;

/// <summary>Keeps the TeamConfig up to date, by the first reply, by requests and by the chat's socket.</summary>
public sealed class TeamConnectionFeature : Feature
{
    public TeamConfigReader TeamConfigReader = null!;
    public TeamAnalytics TeamAnalytics = null!;

    protected override void Declare()
    {
        InMainScene<WebTeamManager>();
        InMainScene<WebSocketManager>();
        OnInit(InitStep.Teams, init =>
        {
            if (init.Player.Teams is { } teams) TeamConfigReader.ParseTeamConfig(teams);
        });
        OnInit(InitStep.Emotes, init =>
        {
            if (init.Player.Emotes is { } emotes) TeamConfigReader.ParseEmotesConfig(emotes);
        });
    }
}
