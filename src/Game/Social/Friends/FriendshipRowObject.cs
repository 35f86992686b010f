using System.Globalization;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;
using Status = Bistro.Game.Social.EnumVariablesFriendshipStatus;

namespace Bistro.Game.Social;

/// <summary>A row of a list of friends. What stands at its end says what the player can do about this person.</summary>
public sealed partial class FriendshipRowObject : PlayerRow
{
    public LocalizationManager LocalizationManager = null!;
    public FriendshipDatabase FriendshipDatabase = null!;
    public NotificationControllerLocator NotificationControllerLocator = null!;
    public StringVariable FriendshipId = null!, SelectedFriendRowID = null!, GiftTargetPlayerId = null!;
    public GameEvent RequestAddFriend = null!, RequestHideSuggestedFriend = null!, RequestRemoveFriend = null!;
    public GameEvent RequestAcceptFriend = null!, RequestRejectFriend = null!;
    public GameEvent CheckFriendRemovePanelCondition = null!, ToggleGiftSelectionRows = null!;

    /// <summary>What the row stands for: a person, or the heading of a group.</summary>
    public string Subject => Separator.IsActive ? SeparatorText.Value : CurrentPlayerID;

    private bool CanBeRemoved => NameButton.IsActive;

    public void UpdateContent(FriendshipDataObject item)
    {
        (Plate.IsActive, Separator.IsActive) = (!item.IsSeparator, item.IsSeparator);
        Object.Size = Object.Size with { Y = item.IsSeparator ? SeparatorHeight : RowLook.Size.Y };
        NameButton.IsActive = item is { IsFriend: true, PanelType: FriendPanelType.Normal, IsGiftTarget: false };
        ShowPlayer(item.PlayerId, item.FullName, item.Image);
        if (item.IsSeparator) SeparatorText.Value = HeadingOf(item.RowState);
        else ShowPerson(item);
    }

    public void OnButtonClickAcceptRequest() => RequestIfRoom(RequestAcceptFriend);

    public void OnButtonClickAddSuggestedFriend() => RequestIfRoom(RequestAddFriend);

    public void OnButtonClickRejectRequest() => Request(RequestRejectFriend);

    public void OnButtonClickRemoveFriend() => Request(RequestRemoveFriend);

    public void OnButtonClickHideSuggestedFriend() => Request(RequestHideSuggestedFriend);

    public void OnButtonClickOpenRemovePanel()
    {
        SelectedFriendRowID.Value = CurrentPlayerID;
        CheckFriendRemovePanelCondition.Raise();
    }

    /// <summary>Shows the button "Remove" in the row whose name was tapped, and hides all others. A second tap hides it, too.</summary>
    [Hears("CheckFriendRemovePanelCondition")]
    public void CheckFriendRemovePanel()
    {
        if (CanBeRemoved) ShowForm(CurrentPlayerID == SelectedFriendRowID.Value && !PanelRemove.IsActive ? PanelRemove : PanelNormal);
    }

    public void OnButtonClickedToggleGiftSelection()
    {
        GiftTargetPlayerId.Value = CurrentPlayerID;
        Object.PlaySound("Switch");
        ToggleGiftSelectionRows.Raise();
        ToggleGiftSelectionCircle.Bump();
    }

    [Hears("ToggleGiftSelectionRows")]
    public void ObserveToggleGiftSelection() =>
        SetToggleButtonState(PanelGiftSelection.IsActive && CurrentPlayerID == GiftTargetPlayerId.Value);

    public void SetToggleButtonState(bool isChosen) =>
        (ToggleGiftSelectionCircle.IsActive, Plate.Color) = (isChosen, isChosen ? RowLook.Own : RowLook.Plain);

    private void ShowPerson(FriendshipDataObject item)
    {
        // The server doesn't tell a stranger's stars.
        bool isSuggested = item.Status == Status.Suggested;
        (rowScore.IsActive, rowScore.Value) = (!isSuggested, item.Star);
        TextCommonFriend.IsActive = isSuggested && item.CommonFriendAmount > 0;
        if (TextCommonFriend.IsActive)
            TextCommonFriend.Value =
                LocalizationManager.PopupFriendsMutualFriend(item.CommonFriendAmount.ToString(CultureInfo.InvariantCulture));
        NameText.Position = NameText.Position with { Y = rowScore.IsActive || TextCommonFriend.IsActive ? -22 : -4 };
        ShowForm(item.Status switch
        {
            Status.Requested => PanelRequestedPending,
            Status.Pending => PanelReceivedPending,
            Status.Suggested => PanelSuggested,
            _ => item.IsGiftTarget ? PanelGiftSelection : PanelNormal,
        });
        ObserveToggleGiftSelection();
    }

    private void ShowForm(SceneObject shown)
    {
        foreach (var form in forms.Children) form.IsActive = form == shown;
    }

    private string HeadingOf(FriendshipRowState separator) => separator switch
    {
        FriendshipRowState.SeparatorSuggested => LocalizationManager.PopupFriendsSeparatorSuggested(),
        FriendshipRowState.SeparatorPending => LocalizationManager.PopupFriendsSeparatorRequests(),
        FriendshipRowState.SeparatorRequest => LocalizationManager.PopupFriendsSeparatorPending(),
        _ => LocalizationManager.PopupFriendsSeparatorFriend(),
    };

    private void RequestIfRoom(GameEvent request)
    {
        if (FriendshipDatabase.IsFull()) NotificationControllerLocator.ObjectHeld?.DisplayNotificationFriendLimit();
        else Request(request);
    }

    private void Request(GameEvent request)
    {
        FriendshipId.Value = CurrentPlayerID;
        request.Raise();
    }
}
