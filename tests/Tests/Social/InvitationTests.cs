using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Social;
using Bistro.Game.Ui;
using Bistro.GameServer.Social;
using Bistro.Tests.Platform;
using Bistro.Tests.Ui;

namespace Bistro.Tests.Social;

public sealed class InvitationTests : IDisposable
{
    private readonly ServicesGame game = new(new() { Level = 3, HasFriends = true });

    public InvitationTests() => game.StartAsGuest();

    private PanelHandlerInviteFriends Popup => game.Popup<PanelHandlerInviteFriends>();

    public void Dispose() => game.Dispose();

    [Fact]
    public void ALinkBringsANewcomerWhoseGiftGreetsThePlayerAtTheNextLogin()
    {
        game.Open("ID_Popup_HamburgerMenu");
        game.Choose("MenuInvite");
        game.Advance(0.5);
        game.PressKey(Key.Enter);
        game.Advance(0.5);
        Assert.StartsWith("Play with me!\nbistro://", game.Host.Clipboard.Text);
        Assert.Equal(["create_friend_invite total_friends=3"], game.Reported("create_friend_invite"));
        // Now the server runs inside the game, where no friend can reach it. So no link may be copied.
        game.Asset<ServerConnection>().Open(game.Settings with { IsServerWithin = true });
        game.Host.Clipboard.Text = "his own";
        game.Choose("InviteClaim");
        Assert.Equal("his own", game.Host.Clipboard.Text);
        Assert.Contains("Just pretend: it's all part of the game.", Popup.Object.Words());

        game.Calendar.Advance(TimeSpan.FromMinutes(10));
        game.StartAnew();
        game.Until(() => game.TryFind("MissionGlow") != null);
        game.Advance(0.6);
        Assert.Contains("0/5", Popup.Object.Words());

        // Nothing but a claim closes this popup, so the back key claims.
        int energy = game.Energy;
        game.PressKey(Key.Back);
        game.Advance(1.2);
        Assert.Contains("1/5", Popup.Object.Words());
        game.ClaimReward();
        Assert.Equal(energy + 25, game.Energy);
        game.PassGreetings();
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void APictureOfTheScreenCanBeShared()
    {
        game.Open("ID_Popup_InviteFriends");
        game.Advance(1);
        Popup.ScreenshotShare();
        game.Advance(0.5);
        using var picture = SkiaSharp.SKBitmap.Decode(game.Host.Clipboard.Text.Split('\n')[^1]);
        Assert.Equal((640, 1380), (picture.Width, picture.Height));
        Assert.NotEqual(picture.GetPixel(2, 690), picture.GetPixel(320, 690));
    }

    [Fact]
    public void AGiftThatWasGrantedButNotCollectedComesAtTheNextLogin()
    {
        game.Server.Act(turn => turn.Player.Invitations = new() { MissionIndex = 2, Points = 1 });
        game.Open("ID_Popup_InviteFriends");
        int energy = game.Energy;
        game.StartAnew();
        game.ClaimReward();
        Assert.Equal(energy + 60, game.Energy);
    }

    [Fact]
    public void AClaimThatTheServerDeniesLeavesAWayOut()
    {
        game.Server.Tamper = (_, body) => body.Replace("\"canClaimReward\":false", "\"canClaimReward\":true");
        game.Open("ID_Popup_InviteFriends");
        game.Choose("InviteClaim");
        game.Choose("CloseButton");
        Assert.False(game.IsLocked);
    }

    [Theory]
    [InlineData("CloseButton")]
    [InlineData("InviteClaim")]
    [InlineData("InviteSocial")]
    [InlineData(null)]
    public void WhileTheExplanationIsOpenAButtonOrTheBackKeyOnlyClosesIt(string? button)
    {
        game.Open("ID_Popup_InviteFriends");
        game.Choose("InviteInfo");
        if (button != null) game.Choose(button);
        else game.PressKey(Key.Back);
        game.Advance(0.5);
        Assert.Equal((false, true, false), (game.Shows("InviteInfoPanel"), game.Shows("InviteInfo"), game.Shows("CancelSheet")));
    }

    [Fact]
    public void TheExplanationLeavesAfterTenSeconds()
    {
        game.Open("ID_Popup_InviteFriends");
        game.Choose("InviteInfo");
        game.Advance(8.5);
        Assert.True(game.Shows("InviteInfoPanel"));
        game.Advance(1.5);
        Assert.False(game.Shows("InviteInfoPanel"));
    }

    [Fact]
    public void NobodyIsToldThatAMadeUpFriendHasGotAMessage()
    {
        game.Open("ID_Popup_InviteFriends");
        game.Choose("InviteSocial");
        game.Choose("Account_mara");
        Assert.Contains(
            "Just pretend: it's all part of the game.", game.Asset<NotificationControllerLocator>().ObjectHeld!.Object.Words());
    }

    [Theory]
    [InlineData(4, true)]
    [InlineData(5, false)]
    public void WithoutEnergyItIsOfferedWhileMissionsAreLeft(int completed, bool isOffered)
    {
        game.Asset<FriendsManiaConfig>().CurrentMissionIndex = completed;
        game.Asset<StringVariableListVariable>("StringVariableListOutOfEnergyQueue")
            .SetValue([game.Asset<StringVariable>("ID_Popup_InviteFriendsOutOfEnergy")]);
        game.Raise("ResponseShopConfigOutOfEnergy");
        game.Advance(2);
        // The popup may come while he presses the space bar to spin. A button that "costs" ignores that key.
        Assert.Equal(isOffered, game.TryFind("InviteClaim") is Button { Costs: true });
    }

    [Fact]
    public void WhoFollowsALinkBecomesItsSendersFriend()
    {
        game.Send("bistro://open?deep_link_sub1=cook_19999");
        game.Until(() => game.Server.Act(turn => Friendships.AreFriends(turn, "cook_19999")));
    }
}
