namespace Bistro.Wire;

/// <summary>The limits for a player's avatar and name. Client and server both check them.</summary>
public static class ProfileLimits
{
    public const int AvatarCount = 18, LongestName = 20;
}

public sealed class UpdatePlayerProfilePictureRequest
{
    public string? FullName { get; set; }

    /// <summary>The number of a built-in avatar.</summary>
    public int Image { get; set; }
}

public sealed class UpdatePlayerProfilePictureResponse
{
    public StateDto? State { get; set; }
}
