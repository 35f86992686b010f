namespace Bistro.Wire;

/// What a player may choose. Client and server hold to the same limits.
public static class ProfileLimits
{
    public const int AvatarCount = 18, LongestName = 20;
}

public sealed class UpdatePlayerProfilePictureRequest
{
    public string? FullName { get; set; }

    /// The number of a built-in avatar.
    public int Image { get; set; }
}

public sealed class UpdatePlayerProfilePictureResponse
{
    public StateDto? State { get; set; }
}
