namespace Bistro.Game.Social;

/// The first three are the server's numbers.
public enum EnumVariablesFriendshipStatus
{
    /// The player has asked, and waits for the answer.
    Requested,

    /// The other one has asked.
    Pending,
    Friends,
    Suggested,
}

public enum FriendPanelType
{
    Normal,

    /// Only the friends on one level of the map.
    Map,
}

public enum FriendshipRowState
{
    Normal, Suggested, SeperatorSuggested, SeparatorFriend, SeparatorRequest, SeparatorPending,
}

/// One row of a list of friends: a friend, a request, a suggestion, or the heading of a group.
public sealed class FriendshipDataObject
{
    public string PlayerId = "", Image = "", FullName = "";
    public int Star, Crown, Level, CommonFriendAmount;
    public EnumVariablesFriendshipStatus Status;
    public FriendshipRowState RowState;

    /// Set by the list that the row was last put into.
    public FriendPanelType PanelType;
    public bool IsGiftTarget;

    public bool IsFriend => Status == EnumVariablesFriendshipStatus.Friends;
    public bool IsSeparator => RowState is not (FriendshipRowState.Normal or FriendshipRowState.Suggested);
}
