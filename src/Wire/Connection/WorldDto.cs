namespace Bistro.Wire;

/// <summary>Which world a server holds. The game asks before it opens what it remembers of the player there.</summary>
public sealed record WorldDto(string Id)
{
    public const string Path = "world";
}
