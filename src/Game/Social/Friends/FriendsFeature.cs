using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Platform;
using Bistro.Game.Ui;

namespace Bistro.Game.Social;

/// <summary>The list of friends, with requests and suggestions.</summary>
public sealed class FriendsFeature : Feature
{
    public FriendshipDatabase FriendshipDatabase = null!;
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;
    public MenuBadge MenuBadge = null!;
    public IntVariable FriendRequestCount = null!;
    public LinkAnalytics LinkAnalytics = null!;
    public StringVariable ID_Popup_Friends = null!;

    [Hears("OnButtonClickedFriendship")]
    public void OpenFriends() => FriendsPopup().OnButtonClickReceivedFriends();

    [Hears("OnButtonClickedFriendOnMap")]
    public void OpenFriendsOnMap() => FriendsPopup().OnButtonClickedFriendOnMap();

    protected override void Declare()
    {
        Popup<PanelHandlerFriends>(nameof(ID_Popup_Friends), "friends");
        InMainScene<WebFriendshipManager>();
        OnInit<WebFriendshipManager>(InitStep.Friends, (manager, init) => manager.CheckAndParseFriendsConfig(init.Player.Friends));
        OnInit(InitStep.FriendSuggestions, init => FriendshipDatabase.ReplaceSuggestions(init.Player.FriendSuggestions));
        Menu(MenuButton.Friends, OpenFriends).Count = () => FriendRequestCount.Value;
        MenuBadge.Counts.Add(() => FriendRequestCount.Value);
        LinkAnalytics.CountFriends = FriendshipDatabase.GetFriendCount;
    }

    private PanelHandlerFriends FriendsPopup()
    {
        var popup = IDToInstantiatorDictionary.Get<PanelHandlerFriends>();
        popup.SetPopupTypeID(ID_Popup_Friends);
        return popup;
    }
}
