using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Cards;

/// <summary>The look of an album. Its texts and pictures have the Number in their names. Dish is the picture at its progress bar.</summary>
public sealed record DesignConfigSeasonalAlbum(int Number, string Dish, SurfaceColor Color)
{
    public string Cover => CardAddresses.GetAlbumCoverAddress(Number);
    public string Background => CardAddresses.GetAlbumBackgroundAddress(Number);
    public string ProgressIcon => $"cards/Dishes/{Dish}";
}

public sealed class DesignConfigHolderSeasonalAlbum : Asset
{
    public DesignConfigSeasonalAlbum[] All { get; } =
    [
        new(1, "ChocolateCake", new(new(0xFFF0629A), new(0xFFB81F62), new(0xFF6B0F3A))),
        new(2, "Pizza", new(new(0xFF45B657), new(0xFF17793A), new(0xFF0B4A22))),
        new(3, "SteakDinner", new(new(0xFF6673DE), new(0xFF33379C), new(0xFF1B1D58))),
        new(4, "Burger", PanelColor.Orange),
    ];

    /// <summary>The look of the album with that id. Each season has a new id, so after the last look the first comes again.</summary>
    public DesignConfigSeasonalAlbum Of(int albumId) => All[Math.Max(0, albumId - 1) % All.Length];
}
