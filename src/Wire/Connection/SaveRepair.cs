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

    /// <summary>
    /// Nothing is damaged, but while the game was closed another save has come into the place of the one that was played last, or beside it.
    /// </summary>
    Exchanged,

    /// <summary>Nothing is damaged, but for a day nothing could be copied.</summary>
    Uncopied,
}

/// <summary>
/// Something has happened to the player's save. The local server tells the program around it, as no reply has a place for that. Copy is the
/// folder that holds the other save.
/// </summary>
public sealed record SaveRepair(SaveRest Rest, DateTimeOffset CopiedAt = default, string Copy = "");
