namespace Bistro.Wire;

/// <summary>What has happened to the save, and how much of it is left.</summary>
public enum SaveRest
{
    /// <summary>The save was damaged. The player has again what he had when the last copy was made.</summary>
    Copy,

    /// <summary>The save was damaged. The player still has most of what he had.</summary>
    Part,

    Nothing,

    /// <summary>Nothing is damaged, but another program has replaced the save while the game runs.</summary>
    Replaced,

    /// <summary>
    /// Nothing is damaged, but while the game was closed, another save has replaced the one that was played last, or was put beside it.
    /// </summary>
    Exchanged,

    /// <summary>Nothing is damaged, but for a whole day no copy of the save could be made.</summary>
    Uncopied,
}

/// <summary>
/// Tells the program around the local server what has happened to the player's save, as no reply has a place for that. Copy is the folder
/// that holds the other save.
/// </summary>
public sealed record SaveRepair(SaveRest Rest, DateTimeOffset CopiedAt = default, string Copy = "");
