namespace Bistro.Wire;

public sealed partial class InitPlayerV5
{
    public List<GetFriendsDto>? Friends { get; set; }
    public List<FriendSuggestionDtoExternal>? FriendSuggestions { get; set; }
}

public static class FriendLimits
{
    /// <summary>How many friends a player can have. Open requests don't count.</summary>
    public const int MostFriends = 100;
}

public enum FriendshipStatus
{
    /// <summary>The player has asked, and waits for the answer.</summary>
    Requested,

    /// <summary>The other player has asked, and waits for the answer.</summary>
    Pending,
    Friends,
    DeletedByPlayer,
    DeletedByFriend,
}

/// <summary>A friend, or somebody with whom a request is open.</summary>
public sealed class GetFriendsDto
{
    public string Id { get; set; } = "";
    public string? Image { get; set; }
    public string? FullName { get; set; }
    public int Level { get; set; }
    public int Star { get; set; }
    public bool CanDoSabotage { get; set; }
    public int Crown { get; set; }
    public FriendshipStatus Status { get; set; }
}

public sealed class FriendSuggestionDtoExternal
{
    public string PlayerId { get; set; } = "";
    public int CommonFriendCount { get; set; }
    public required PlayerData Player { get; set; }

    public sealed record PlayerData(string? Image, string? Name);
}

public sealed class GetFriendsResponseDto
{
    public List<GetFriendsDto>? Friends { get; set; }
    public List<FriendSuggestionDtoExternal>? FriendSuggestions { get; set; }
}

public sealed class AcceptFriendResponseDto
{
    public bool IsSuccess { get; set; }
    public List<GetFriendsDto>? Friends { get; set; }
}

public sealed class AddFriendResponseDto
{
    /// <summary>Whether the server has taken the friend request.</summary>
    public bool Status { get; set; }
    public List<GetFriendsDto>? Friends { get; set; }
}

public sealed class HideFriendSuggestionResponse
{
    public bool IsSuccess { get; set; }
}
