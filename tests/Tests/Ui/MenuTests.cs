using System.Numerics;
using Bistro.Engine;
using Bistro.Game;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.Game.World;
using Bistro.Tests.GameServer;
using Bistro.Wire;

namespace Bistro.Tests.Ui;

public sealed class MenuTests : IDisposable
{
    private const string Menu = "ID_Popup_HamburgerMenu";

    private readonly ClientGame game = new(new() { Level = 2 });
    private readonly List<MenuButton> opened = [];

    public MenuTests()
    {
        game.StartInMainScene();
        foreach (var button in Enum.GetValues<MenuButton>()) Entries[button] = new MenuEntry(() => opened.Add(button));
    }

    private Dictionary<MenuButton, MenuEntry> Entries => game.Asset<MenuEntries>().Elements;

    public void Dispose() => game.Dispose();

    [Fact]
    public void ButtonsComeWithTheirFeatureAndLevelAndShowWhatWaits()
    {
        Entries.Remove(MenuButton.Map);
        Entries[MenuButton.Friends].Count = () => 100;
        game.Open(Menu);
        Assert.Equal("Calendar Shop Leaderboard Friends News Invite", string.Join(' ', Enum.GetValues<MenuButton>().Where(IsShown)));
        Assert.Equal("99+", Dot("MenuFriends"));
        Assert.Contains("+50", game.Find("MenuConnect").Words());

        game.Tap("MenuCalendar");
        game.Advance(0.5);
        Assert.Equal([MenuButton.Calendar], opened);
        Assert.False(game.Popup<PanelHandlerHamburgerMenu>().IsVisible);

        game.Asset<IntVariable>("PlayerLevel").Value = 5;
        Entries[MenuButton.Cards].HasDot = () => true;
        game.Open(Menu);
        Assert.Equal(11, Enum.GetValues<MenuButton>().Count(IsShown));
        Assert.Equal(("", null), (Dot("MenuCards"), Dot("MenuGifts")));

        bool IsShown(MenuButton button) => game.TryFind($"Menu{button}") != null;
    }

    [Fact]
    public void TheRestaurantsDotCountsWhatCanBeBuilt()
    {
        var kitchen = game.Asset<KitchenConfig>();
        const long Rich = 1_000_000_000;
        (long Coins, bool IsCompleted, bool IsLast, string? Dot)[] cases =
            [(0, false, false, null), (Rich, false, false, "4"), (0, true, false, "!"), (Rich, true, true, null)];
        foreach (var (coins, isCompleted, isLast, dot) in cases)
        {
            (game.Asset<LongVariable>("PlayerCoin").Value, kitchen.IsLevelCompleted, kitchen.IsLastLevel) = (coins, isCompleted, isLast);
            game.Raise("UpdateTopBarCoin");
            game.Open(Menu);
            Assert.Equal(dot, Dot("MenuRestaurant"));
            game.PressKey(Key.Back);
            game.Advance(0.5);
        }
    }

    [Fact]
    public void TheTopBarsButtonLeadsToBothPages()
    {
        foreach (var (button, state) in new[] { ("MenuRestaurant", "GameStateMetaBuilding"), ("MenuPlay", "GameStateCore") })
        {
            game.Tap("Menu");
            game.Advance(0.5);
            game.Tap(button);
            game.Advance(1.5);
            Assert.Equal(state, game.Asset<StateVariableHolder>("CurrentGameState").GetCurrentStateName());
        }
    }

    [Fact]
    public void TheDirectLogOutForgetsTheLoginAndKeepsThePreferences()
    {
        game.Host.Preferences.Set("IsMusicEnabled", false);
        game.Open(Menu);
        game.ConfirmsGuest = false;
        game.Tap("MenuLogOut");
        game.Advance(2);

        Assert.IsType<PanelHandlerAreYouSure>(game.Top);
        Assert.Equal("", game.Asset<DeviceLogins>().RefreshToken);
        Assert.True(game.Host.Preferences.Has("IsMusicEnabled"));
    }

    [Theory]
    [InlineData("  <b>Mia ", "<b>Mia", "a:17")]
    [InlineData("", null, "a:17")]
    [InlineData(" 🍕 ", null, "a:0")]
    public void ANameAndAFaceReachTheServer(string typed, string? name, string image)
    {
        name ??= game.Asset<StringVariable>("FullName").Value;
        game.Open(Menu);
        game.Tap("EditProfile");
        game.Advance(0.5);
        game.Tap("PreviousAvatar");
        game.Tap("NameField");
        game.Host.Input.Type(typed);
        game.Tap("Save");
        game.Advance(1);

        game.Server.Act(turn => Assert.Equal((name, image), (turn.Player.Profile.FullName, turn.Player.Profile.Image)));
        Assert.Contains(name, game.Popup<PanelHandlerHamburgerMenu>().Object.Words());
    }

    [Fact]
    public void AtTheNextLoginAGuestIsAskedOnceAndSeesHisNameWhole()
    {
        game.Open(Menu);
        game.Tap("EditProfile", seconds: 0.5);
        game.Tap("NameField");
        game.Host.Input.Type("Chef Marie");
        game.Tap("Save", seconds: 1);
        game.ConfirmsGuest = false;
        BistroGame.StartAnew(game.Host);
        game.Advance(2);
        Assert.Contains("Chef Marie", game.Top!.Object.Find("PlayerCard")!.Words());
        game.Tap("ConfirmGuest", seconds: 7);
        Assert.Equal("Chef\u00A0Marie", game.Asset<StringVariable>("FullName").Value);
    }

    /// <summary>
    /// The player clicks beside the popup while he types his name, perhaps only to bring the window back to the front. The name must stay.
    /// </summary>
    [Fact]
    public void AClickBesideThePopupLosesNoNameThatIsBeingTyped()
    {
        game.Open(Menu);
        game.Tap("EditProfile", seconds: 0.5);
        var beside = new Vector2(320, 40);
        game.Host.Input.Type("Chef");
        game.Tap(beside);
        game.Host.Input.Type(" Marie");
        game.Advance(0.5);
        var field = (TextField)game.Find("NameField");
        Assert.Equal("Chef Marie", field.Value);
        field.Value = "";
        game.Tap(beside);
        game.Advance(0.5);
        Assert.IsType<PanelHandlerHamburgerMenu>(game.Top);
    }

    private string? Dot(string button) => game.Find(button).Find("Badge") is Badge { IsActive: true } badge ? badge.Text : null;
}

public sealed class ProfileRuleTests
{
    [Theory]
    [InlineData(" Mia ", 11, 200)]
    [InlineData("  ", 0, 400)]
    [InlineData("123456789012345678901", 0, 400)]
    [InlineData("Mia", 18, 400)]
    [InlineData("Mia", -1, 400)]
    public void OnlyASoundNameAndAKnownAvatarAreTaken(string name, int image, int status)
    {
        using var player = new ServerPlayer();
        string body = WireJson.Write(new UpdatePlayerProfilePictureRequest { FullName = name, Image = image });

        Assert.Equal(status, player.Send("POST", "info/update", 1, body).Status);
        Assert.Equal(status == 200, player.Act(turn => turn.Player.Profile.FullName == "Mia"));
    }
}
