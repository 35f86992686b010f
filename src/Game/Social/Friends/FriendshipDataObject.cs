namespace Bistro.Game.Social;

/// <summary>How a person in a list of friends relates to the player. The first three values are the server's numbers.</summary>
public enum EnumVariablesFriendshipStatus
{
    /// <summary>The player has sent this person a friend request, which isn't answered yet.</summary>
    Requested,

    /// <summary>This person has sent the player a friend request, which he hasn't answered yet.</summary>
    Pending,
    Friends,
    Suggested,
}

public enum FriendPanelType
{
    Normal,

    /// <summary>The list has only the friends on one level of the map.</summary>
    Map,
}

public enum FriendshipRowState
{
    Normal, Suggested, SeparatorSuggested, SeparatorFriend, SeparatorRequest, SeparatorPending,
}

/// <summary>One row of a list of friends: a friend, a request, a suggestion, or the heading of a group.</summary>
public sealed class FriendshipDataObject
{
    public string PlayerId = "", Image = "", FullName = "";
    public int Star, Crown, Level, CommonFriendAmount;
    public EnumVariablesFriendshipStatus Status;
    public FriendshipRowState RowState;

    /// <summary>The kind of friends list that shows this row now or has shown it last.</summary>
    public FriendPanelType PanelType;
    public bool IsGiftTarget;

    public bool IsFriend => Status == EnumVariablesFriendshipStatus.Friends;
    public bool IsSeparator => RowState is not (FriendshipRowState.Normal or FriendshipRowState.Suggested);
}
