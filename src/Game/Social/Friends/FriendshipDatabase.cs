using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.World;
using Bistro.Wire;
using Status = Bistro.Game.Social.EnumVariablesFriendshipStatus;

namespace Bistro.Game.Social;

/// <summary>The player's friends, requests and suggestions, and the lists that are made of them.</summary>
public sealed class FriendshipDatabase : Asset, IRecyclableScrollRectDataSource
{
    private const int SuggestionsShown = 3;

    /// <summary>The levels of all friends. The pictures of their restaurants stay in the content cache, for visits.</summary>
    public IntListVariable FriendLevels = null!;
    public ListVariable<MapFriend> FriendsOnMap = null!;

    /// <summary>How many friend requests wait for the player's answer. The server sends this number more often than the list.</summary>
    public IntVariable FriendRequestCount = null!;

    /// <summary>The rows that the friends popup shows.</summary>
    public List<FriendshipDataObject> FriendsList { get; set; } = [];

    /// <summary>Friends and requests, as the server sent them.</summary>
    public List<FriendshipDataObject> AllFriends { get; } = [];
    public List<FriendshipDataObject> SuggestedFriends { get; } = [];

    private IEnumerable<FriendshipDataObject> FriendsByStars => With(Status.Friends).OrderByDescending(friend => friend.Star);

    public int GetItemCount() => FriendsList.Count;

    public void SetCell(ICell cell, int index) => ((FriendshipRowObject)cell).UpdateContent(FriendsList[index]);

    public int GetFriendCount() => With(Status.Friends).Count();

    /// <summary>Returns how many friend requests wait for the player's answer.</summary>
    public int GetPendingCount() => With(Status.Pending).Count();

    public bool IsFull() => GetFriendCount() >= FriendLimits.MostFriends;

    public FriendshipDataObject? GetFriend(string id) => AllFriends.Find(entry => entry.PlayerId == id);

    public FriendshipDataObject? GetSuggestedFriend(string id) => SuggestedFriends.Find(entry => entry.PlayerId == id);

    public void RemoveSuggestedFriend(string id) => SuggestedFriends.RemoveAll(entry => entry.PlayerId == id);

    public void RejectFriend(string id) => RemoveFriend(id);

    public void RemoveFriend(string id)
    {
        AllFriends.RemoveAll(entry => entry.PlayerId == id);
        Publish();
    }

    public List<FriendshipDataObject> ReOrderListForPanel() => Marked(FriendPanelType.Normal, isGiftTarget: false,
    [
        .. Group(FriendshipRowState.SeparatorSuggested, [.. SuggestedFriends.Take(SuggestionsShown)]),
        .. Group(FriendshipRowState.SeparatorPending, [.. With(Status.Pending)]),
        .. Group(FriendshipRowState.SeparatorFriend, [.. FriendsByStars]),
        .. Group(FriendshipRowState.SeparatorRequest, [.. With(Status.Requested)]),
    ]);

    public List<FriendshipDataObject> GetListForMap(int level) =>
        Marked(FriendPanelType.Map, isGiftTarget: false, [.. FriendsByStars.Where(friend => friend.Level == level)]);

    public List<FriendshipDataObject> GetListForGiftSelection() => Marked(FriendPanelType.Normal, isGiftTarget: true, [.. FriendsByStars]);

    /// <summary>Replaces the friends and requests by those of a reply. Null changes nothing.</summary>
    public void ReplaceFriends(List<GetFriendsDto>? friends)
    {
        if (friends == null) return;
        AllFriends.Clear();
        AllFriends.AddRange(friends.Select(friend => new FriendshipDataObject
        {
            PlayerId = friend.Id, Image = friend.Image ?? "", FullName = friend.FullName ?? "",
            Star = friend.Star, Crown = friend.Crown, Level = friend.Level, Status = (Status)friend.Status,
        }));
        Publish();
    }

    /// <summary>Replaces the suggested friends. Call this after ReplaceFriends, because it leaves out people whom that list has.</summary>
    public void ReplaceSuggestions(List<FriendSuggestionDtoExternal>? suggestions)
    {
        if (suggestions == null) return;
        SuggestedFriends.Clear();
        SuggestedFriends.AddRange(suggestions.Where(other => GetFriend(other.PlayerId) == null).Select(other => new FriendshipDataObject
        {
            PlayerId = other.PlayerId, Image = other.Player.Image ?? "", FullName = other.Player.Name ?? "",
            CommonFriendAmount = other.CommonFriendCount, Status = Status.Suggested, RowState = FriendshipRowState.Suggested,
        }));
    }

    private void Publish()
    {
        FriendRequestCount.Value = GetPendingCount();
        FriendLevels.SetValue([.. With(Status.Friends).Select(friend => friend.Level)]);
        FriendsOnMap.SetValue([.. FriendsByStars.Select(friend => new MapFriend(friend.Level, friend.Image))]);
    }

    private static List<FriendshipDataObject> Group(FriendshipRowState separator, List<FriendshipDataObject> rows) =>
        rows.Count == 0 ? rows : [new() { RowState = separator }, .. rows];

    private static List<FriendshipDataObject> Marked(FriendPanelType panelType, bool isGiftTarget, List<FriendshipDataObject> rows)
    {
        foreach (var row in rows) (row.PanelType, row.IsGiftTarget) = (panelType, isGiftTarget);
        return rows;
    }

    private IEnumerable<FriendshipDataObject> With(Status status) => AllFriends.Where(entry => entry.Status == status);
}
