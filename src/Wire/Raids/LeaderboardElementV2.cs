namespace Bistro.Wire;

/// <summary>One player in a ranking. Each ranking sends only the numbers that it goes by.</summary>
public sealed class LeaderboardElementV2
{
    public string? Id { get; set; }
    public int Rank { get; set; }
    public int? Star { get; set; }
    public int? Crown { get; set; }
    public int? TotalCrown { get; set; }
    public int? Points { get; set; }
    public string? Name { get; set; }
    public string? Country { get; set; }
    public string? Image { get; set; }
}
