using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Social;

/// <summary>Fetches the list of friends, and tells the server what the player has decided about the person in FriendshipId.</summary>
public sealed class WebFriendshipManager : HttpClientBase
{
    private const int ApiVersion = 1;

    public FriendshipDatabase FriendshipDatabase = null!;
    public FriendAnalytics FriendAnalytics = null!;
    public NotificationControllerLocator NotificationControllerLocator = null!;
    public StringVariable FriendshipId = null!, ReferrerId = null!;
    public GameEvent ResponseFriendshipList = null!, ResponseFriendshipReferral = null!, CheckFriendsLoginQueue = null!;
    public GameEvent ResponseAcceptFriend = null!, ResponseRejectFriend = null!, ResponseRemoveFriend = null!;
    public GameEvent ResponseAddFriend = null!, ResponseHideSuggestedFriend = null!;

    public void CheckAndParseFriendsConfig(List<GetFriendsDto>? friends)
    {
        FriendshipDatabase.ReplaceFriends(friends);
        FriendAnalytics.SendPlayerFriendsCount();
        if (FriendshipDatabase.GetPendingCount() > 0) CheckFriendsLoginQueue.Raise();
    }

    [Hears("RequestFriendshipList")]
    public void GetFriendsRequest() => FetchList(ResponseFriendshipList.Raise);

    [Hears("RequestAcceptFriend")]
    public void SendAcceptFriendRequest() => Act(id => $"friend/accept/{id}", ResponseAcceptFriend, (id, reply) =>
    {
        var answer = reply.Read<AcceptFriendResponseDto>();
        // Even a refusal brings the list: the request may be gone, or was accepted on another computer.
        FriendshipDatabase.ReplaceFriends(answer.Friends);
        if (answer.IsSuccess) FriendAnalytics.AcceptFriendInvite(id);
    });

    [Hears("RequestRejectFriend")]
    public void SendRejectFriendRequest() =>
        Act(id => $"friend/reject/{id}", ResponseRejectFriend, (id, _) => FriendshipDatabase.RejectFriend(id));

    [Hears("RequestRemoveFriend")]
    public void SendRemoveFriendRequest() =>
        Act(id => $"friend/remove/{id}", ResponseRemoveFriend, (id, _) => FriendshipDatabase.RemoveFriend(id));

    [Hears("RequestAddFriend")]
    [Hears("RequestTeamMemberAddFriend")]
    public void SendAddFriendRequest() => Act(id => $"friend/add/{id}", ResponseAddFriend, (id, reply) =>
    {
        // Even a refusal brings the list: meanwhile, the other one may have become a friend by the player's link.
        FriendshipDatabase.ReplaceFriends(reply.Read<AddFriendResponseDto>().Friends);
        if (FriendshipDatabase.GetFriend(id) is not { } added) return;
        FriendshipDatabase.RemoveSuggestedFriend(id);
        // This person's row has moved down the list, perhaps out of sight.
        if (added.IsFriend) NotificationControllerLocator.ObjectHeld?.DisplayNotificationNewFriend();
        else NotificationControllerLocator.ObjectHeld?.DisplayNotificationFriendRequestSent();
    });

    [Hears("RequestHideSuggestedFriend")]
    public void SendHideSuggestedFriendRequest() => Act(id => $"friend-suggestions/{id}/hide", ResponseHideSuggestedFriend, (id, reply) =>
    {
        if (reply.Read<HideFriendSuggestionResponse>().IsSuccess) FriendshipDatabase.RemoveSuggestedFriend(id);
    }, postBody: "\"\"");

    /// <summary>Tells the server that the player has opened a friend's link, and fetches the new list of friends.</summary>
    [Hears("RequestFriendInvite")]
    public void SendFriendshipReferralRequest()
    {
        if (PathSegment(ReferrerId.Value) is not { } id) return;
        SendGetRequest($"friend/request/{id}", ApiVersion, isSequential: true, _ =>
        {
            int before = FriendshipDatabase.GetFriendCount();
            FetchList(() =>
            {
                if (FriendshipDatabase.GetFriendCount() > before) NotificationControllerLocator.ObjectHeld?.DisplayNotificationNewFriend();
                // Who has removed the player as a friend is only asked.
                else if (FriendshipDatabase.GetFriend(id) is { IsFriend: false })
                    NotificationControllerLocator.ObjectHeld?.DisplayNotificationFriendRequestSent();
                ResponseFriendshipReferral.Raise();
            });
        });
    }

    private void FetchList(Action then) => SendGetRequest("friends", ApiVersion, isSequential: true, reply =>
    {
        var list = reply.Read<GetFriendsResponseDto>();
        FriendshipDatabase.ReplaceFriends(list.Friends);
        FriendshipDatabase.ReplaceSuggestions(list.FriendSuggestions);
        then();
    });

    /// <summary>Sends what the player has decided about a person. The response is always raised, as the lists wait for it.</summary>
    private void Act(Func<string, string> pathOf, GameEvent response, Action<string, ServerReply> take, string? postBody = null)
    {
        // When the reply comes, the variable may name somebody else.
        string id = FriendshipId.Value;
        if (PathSegment(id) is not { } segment)
        {
            Game.Post(response.Raise);
            return;
        }
        var answered = LockUntilTaken(LockTypes.WebRequest, reply => take(id, reply), response, showsCircle: true);
        if (postBody == null) SendGetRequest(pathOf(segment), ApiVersion, isSequential: true, answered);
        else SendPostRequest(pathOf(segment), ApiVersion, postBody, isSequential: true, answered);
    }
}
