using Bistro.Game.Framework;

namespace Bistro.Game.Social;

/// A picture that can be sent in the team's chat.
public sealed record Emote(int Id, string Name = "");

/// The player's life in a team.
public sealed class TeamConfig : Config
{
    public bool IsInTeam;

    public List<Emote> PlayerEmotesList { get; } = [];
}
