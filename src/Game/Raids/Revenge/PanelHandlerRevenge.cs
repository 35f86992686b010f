/*
 * Shows the content of RevengeAttackDatabase as a popup with two tabs. The tabs only raise events,
 * so the list and its type must be in the database before CreateRevenge runs and lays out the
 * popup from them. When a row is chosen, it stores the player's id and raises an event that
 * RevengeToPlayer hears, which asks for the new victim and closes the popup.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

/// <summary>The popup in which the player chooses another victim for his attack: one who has raided him, or a friend.</summary>
public sealed class PanelHandlerRevenge : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;
    public RevengeAttackDatabase RevengeAttackDatabase = null!;
    public GameEvent RequestRevengeAttack = null!;
    public PopupOpener PopupOpener = null!;
    public StringVariable ID_Popup_InviteFriends = null!;
    public GameEvent OnButtonClickedRevenge = null!, OnButtonClickedSabotageFriends = null!;

    private readonly PopupFrame frame = new() { Position = new(0, 150), Size = new(600, 860) };
    private readonly PushButton revengeTab = new()
    {
        Name = "RevengeTab", Position = new(-128, -356), Size = new(244, 76), Icon = "Reel_Attack", FontSize = 30,
    };
    private readonly PushButton friendsTab = new()
    {
        Name = "FriendsTab", Position = new(128, -356), Size = new(244, 76), Icon = "MenuFriends", FontSize = 30,
    };
    private readonly Picture emblem = RowLook.NewEmblem("Reel_Attack", y: 90);
    private readonly WantedPoster poster = new() { Anchor = Place.Top, Position = new(0, -246), Scale = new(0.82f) };
    private readonly SceneObject inviteFriendRow = new() { Name = "InviteFriendRow" };
    private readonly RecyclableScrollRect recyclableScrollRectRevengePlayers = new()
    {
        Position = new(0, 44), Size = new(RowLook.Size.X, 692), PrototypeCell = () => new RevengeAttackRowObject(), SelfInitialize = false,
    };

    public void CreateRevenge()
    {
        // The type stored with the list decides which tab is gold, not the last tab clicked, so
        // the colors and the title match the rows even if a request brought nothing new.
        bool showsFriends = RevengeAttackDatabase.PlayerType == RevengePlayerType.Friend;
        frame.Title = (showsFriends ? friendsTab : revengeTab).Text;
        (revengeTab.Color, friendsTab.Color) =
            showsFriends ? (ButtonColor.Purple, ButtonColor.Gold) : (ButtonColor.Gold, ButtonColor.Purple);
        // With no entries the invitation replaces both the list and the emblem, on either tab. One
        // entry is enough to bring them back.
        inviteFriendRow.IsActive = RevengeAttackDatabase.GetItemCount() == 0;
        recyclableScrollRectRevengePlayers.IsActive = emblem.IsActive = !inviteFriendRow.IsActive;
        // The drawn victim need not have raided the player, so he gets no poster. A list of the
        // drawn player, A and B shows A's face. A list with only the drawn player finds null,
        // which hides the poster.
        var culprit = showsFriends ? null : RevengeAttackDatabase.RevengeAttackList.Find(player => !player.IsRandomTarget);
        poster.IsActive = culprit != null;
        if (culprit != null) poster.ShowFace(culprit.Image);
        ShowPanel();
        // SelfInitialize is false, so the list reads its data source only here. Each opening has
        // to repeat this, or the rows of an earlier list could remain.
        recyclableScrollRectRevengePlayers.Initialize(RevengeAttackDatabase);
    }

    [Hears("RevengeToPlayer")]
    public void RevengeToPlayer()
    {
        // The row has already written the chosen id to SabotagePlayerId, and the handler of this
        // event reads it from there.
        RequestRevengeAttack.Raise();
        HidePanel();
    }

    protected override SceneObject CreatePanel()
    {
        (revengeTab.Text, revengeTab.Clicked) = (LocalizationManager.PopupRevengeRevenge(), OnButtonClickedRevenge.Raise);
        (friendsTab.Text, friendsTab.Clicked) = (LocalizationManager.PopupRevengeFriends(), OnButtonClickedSabotageFriends.Raise);
        inviteFriendRow.Children.Add(
            new Picture { Source = "MenuInvite", Position = new(0, -100), Size = new(280) },
            new Text
            {
                Value = LocalizationManager.PopupRevengePlayWithMe(), Position = new(0, 120), Size = new(460, 110),
                Style = TextStyle.Plain(PaletteColors.Night),
            },
            new PushButton
            {
                Name = "InviteButton", Text = LocalizationManager.PopupInviteButton(), Position = new(0, 270), Size = new(320, 96),
                Clicked = ShowInviteFriendsPopUp,
            });
        (frame.Closed, poster.Words) = (HidePanel, LocalizationManager.PopupRevengeWanted());
        frame.Children.Add(poster);
        // The poster stands behind the title.
        frame.Children.Move(poster, 0);
        frame.Content.Children.Add(emblem, revengeTab, friendsTab, recyclableScrollRectRevengePlayers, inviteFriendRow);
        return frame;
    }

    private void ShowInviteFriendsPopUp()
    {
        HidePanel();
        PopupOpener.Open(ID_Popup_InviteFriends);
    }
}
