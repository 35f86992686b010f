using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Social;

/// <summary>The popup with suggestions, requests and friends in one list. On the map, it shows only the friends on one level.</summary>
public sealed partial class PanelHandlerFriends : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;
    public FriendshipDatabase FriendshipDatabase = null!;
    public PopupOpener PopupOpener = null!;
    public StringVariable ID_Popup_InviteFriends = null!;
    public IntVariable ClickedFriendLevelOnMap = null!;
    public GameEvent RequestFriendshipList = null!, ResponseFriendshipList = null!;

    /// <summary>Opens the friends popup after a tap on its button, once the list is fetched.</summary>
    public void OnButtonClickReceivedFriends()
    {
        if (LockStateController.IsShowRunning() || LockStateController.IsScreenChangeLocked.Value) return;
        ShowWhenReady(wait =>
        {
            wait.For(ResponseFriendshipList);
            RequestFriendshipList.Raise();
        }, () => SetPanel(FriendPanelType.Normal));
    }

    public override void ShowPanel() => PrepareAndShow(FriendPanelType.Normal);

    public void OnButtonClickedFriendOnMap() => PrepareAndShow(FriendPanelType.Map);

    [Hears("RequestAcceptFriend"), Hears("RequestRejectFriend"), Hears("RequestRemoveFriend")]
    [Hears("RequestAddFriend"), Hears("RequestHideSuggestedFriend")]
    public void ObserveFriendActivityRequest() => ContentBlocker.IsActive = true;

    [Hears("ResponseAcceptFriend"), Hears("ResponseRejectFriend"), Hears("ResponseRemoveFriend")]
    [Hears("ResponseAddFriend"), Hears("ResponseHideSuggestedFriend"), Hears("ResponseFriendshipReferral")]
    public void ObserveFriendActivityResponse()
    {
        if (!IsVisible) return;
        UpdatePanel(FriendPanelType.Normal);
        ((UnevenVerticalRecyclingSystem)RecyclableScrollRect.RecyclingSystem!).Rearrange(static row => ((FriendshipRowObject)row).Subject);
        // The row under the finger may now be somebody else's.
        Game.Input.Pointer.ForgetFirstMet(RecyclableScrollRect);

        // Without this, a second tap on the tick would hit the button of a row that moves up.
        ContentBlocker.IsActive = true;
        Invoke(() => ContentBlocker.IsActive = false, UnevenVerticalRecyclingSystem.SlideSeconds);
    }

    /// <summary>Closes the list, even while it is put aside for a visit.</summary>
    public void HidePanelAndDestroyRows() => HidePanel();

    private void PrepareAndShow(FriendPanelType type)
    {
        SetPanel(type);
        base.ShowPanel();
    }

    private void SetPanel(FriendPanelType type)
    {
        UpdatePanel(type);
        RecyclableScrollRect.Initialize(FriendshipDatabase);
    }

    private void UpdatePanel(FriendPanelType type)
    {
        bool isMap = type == FriendPanelType.Map;
        int level = ClickedFriendLevelOnMap.Value;
        FriendshipDatabase.FriendsList = isMap ? FriendshipDatabase.GetListForMap(level) : FriendshipDatabase.ReOrderListForPanel();
        if (isMap) header.UpdateContent(LocalizationManager.PopupFriendsOnLevel(level), "");
        else header.UpdateContent(LocalizationManager.PopupFriendsYours(),
            $"{FriendshipDatabase.GetFriendCount()}/{FriendLimits.MostFriends}");
        inviteButton.IsActive = !isMap;
        nobody.IsActive = FriendshipDatabase.FriendsList.Count == 0;
        ContentBlocker.IsActive = false;
    }
}
