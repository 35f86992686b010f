using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Platform;

namespace Bistro.Tests.Platform;

public sealed class LinkTests : IDisposable
{
    private readonly ServicesGame game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void ALinkThatComesTwiceBeforeTheLoginWaitsAlsoThroughARestartAndActsOnce()
    {
        game.Send("bistro://open?deep_link_value=BONAPPETIT&af_sub1=friend");
        game.Send("bistro://open?deep_link_value=BONAPPETIT&af_sub1=friend");
        game.Send("bistro://open?deep_link_value=../state");
        game.Send($"bistro://open?deep_link_value={new string('é', 500)}");
        game.Send("bistro://local?id=1071");
        game.Send("no address at all");
        game.StartAnew();
        game.Advance(2);
        game.RestartProgram();
        game.Advance(2);
        game.Tap("GuestButton");
        game.Advance(1);
        Assert.Contains("\"referenceId\":\"friend\"", game.Server.LastBodies["login/guest"]);
        game.Until(() =>
        {
            if (game.TryFind("Claim") == null && game.Top != null) game.PressKey(Key.Back);
            return game.Server.Requests.Contains("redeem-code/BONAPPETIT");
        });
        int energy = game.Energy;
        game.ClaimReward();

        Assert.Equal(energy + 25, game.Energy);
        Assert.Equal(
            ["redeem-code/..%2Fstate", "redeem-code/BONAPPETIT"],
            game.Server.Requests.Where(path => path.StartsWith("redeem")).Order(StringComparer.Ordinal));
        Assert.Equal(["receive_friend_invite referrer_id=friend total_friends=0"], game.Reported("receive_friend_invite"));
        Assert.Equal(["local_notification_clicked id=1071"], game.Reported("local_notification_clicked"));
    }

    [Fact]
    public void TheUninstallTokenIsHandedOverOnceHoweverOftenTheGameStartsAnew()
    {
        game.StartAsGuest();
        game.StartAsGuest();
        Assert.Single(game.Journal, entry => entry.Name == "uninstall_token");
    }

    [Theory]
    [InlineData("deep_link_sub1=ann&af_sub1=bob", true, "ann", true)]
    [InlineData("af_sub1=bob", false, "bob", false)]
    [InlineData("af_sub1=bob", true, null, true)]
    [InlineData("deep_link_sub1=me", false, null, false)]
    [InlineData("af_sub1=me", false, null, false)]
    [InlineData("deep_link_sub1=..%2F..%2Farcade%2Fclaim", false, null, false)]
    [InlineData("deep_link_sub1=..", false, null, false)]
    public void AnInvitationAsksForFriendshipWithSomebodyElse(string query, bool isInTutorial, string? asked, bool isKeptForTutorial)
    {
        Listen();
        game.Asset<BoolVariable>("IsTutorialActive").Value = isInTutorial;
        var requests = game.Hear("RequestFriendInvite");
        game.Send($"bistro://open?{query}");
        game.Advance(1.2);

        Assert.Equal(asked, requests.Select(_ => game.ValueOf("ReferrerId")).SingleOrDefault());
        Assert.Equal(isKeptForTutorial, game.IsOn("IsReferrerReceived"));
    }

    [Fact]
    public void ThePlayersOwnLinkGoesToTheClipboardAndAFailureLeavesNoLock()
    {
        Listen();
        var made = game.Hear("FriendInviteLinkCreated");
        game.Faults.Add(ServiceFault.InviteLink);
        game.Raise("FriendInviteLinkClicked");
        game.Advance(0.1);
        Assert.Equal((0, false), (made.Count, game.IsLocked));

        game.Faults.Clear();
        game.Raise("FriendInviteLinkClicked");
        game.Advance(0.1);
        game.Asset<NativeShare>().Share(game.ValueOf("FriendInviteLink"));
        game.Advance(0.1);
        Assert.Equal("bistro://open?deep_link_sub1=me&deep_link_sub2=prod&af_sub1=me&af_sub2=prod", game.Host.Clipboard.Text);
    }

    [Fact]
    public void ATappedPushMessageIsToldAsATapFirst()
    {
        Listen();
        game.Put(new PushNotificationManager()).SetUp();
        var heard = game.Hear("PushNotificationClicked", "PushNotificationReceived");
        foreach (string address in (string[])["bistro://push", "bistro://push?opened=1"])
        {
            game.Send(address);
            game.Advance(1.2);
        }
        Assert.Equal(["PushNotificationReceived", "PushNotificationClicked", "PushNotificationReceived"], heard);
    }

    [Fact]
    public void APageOpensOutsideWhereItHasAnAddressAndElseAsASheet()
    {
        var opened = new List<string>();
        game.Host.Browser = page => opened.Add(page.Scheme);
        var links = game.Asset<OutsideLinks>();
        links.ServerConnection.Open(game.Settings with { TermsUrl = "https://example.org/terms", SupportUrl = "mailto:help@example.org" });
        links.Open(OutsideLink.Terms);
        links.Open(OutsideLink.Support);
        links.Open(OutsideLink.PrivacyPolicy);
        game.Advance(1);
        Assert.Equal(game.Host.Options.DataFolder, game.TextOf("Folder"));
        game.Choose("OpenFolder");
        game.Choose("ClosePage");

        Assert.Equal(["https", "mailto", "file"], opened);
        Assert.False(game.IsLocked);
    }

    private void Listen()
    {
        game.Asset<StringVariable>("PlayerId").Value = "me";
        game.Put(new AddressInbox());
        game.Put(new AppsflyerManager()).ListenForDeepLinks();
    }
}
