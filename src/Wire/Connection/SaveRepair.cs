namespace Bistro.Wire;

/// <summary>What is left after the save was found damaged.</summary>
public enum SaveRest
{
    /// <summary>All that the player had when the copy was made.</summary>
    Copy,

    /// <summary>The player, and most of what he has.</summary>
    Part,

    Nothing,

    /// <summary>Nothing is damaged, but another program has replaced the save while the game runs.</summary>
    Replaced,
}

/// <summary>
/// The local server has mended the player's save. It tells the program around it, as no reply has a place for that.
/// </summary>
public sealed record SaveRepair(SaveRest Rest, DateTimeOffset CopiedAt = default);
