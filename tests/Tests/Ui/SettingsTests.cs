using Bistro.Game;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Tests.Ui;

public sealed class SettingsTests : IDisposable
{
    private readonly ClientGame game = new();

    public SettingsTests()
    {
        BistroGame.Start(game.Host, game.Settings);
        game.Advance(0.5);
        game.Tap("GuestButton");
        game.Advance(6);
        game.Open("ID_Popup_Settings");
        game.Advance(0.5);
    }

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData("Music", "IsMusicEnabled", "RefreshAudioSettings")]
    [InlineData("Sound", "IsAudioEnabled", "RefreshAudioSettings")]
    [InlineData("Haptics", "IsHapticEnabled", null)]
    [InlineData("Chat", "IsSocialNotificationsEnabled", "RefreshNotificationSettings")]
    [InlineData("Bell", "IsGeneralNotificationsEnabled", "RefreshNotificationSettings")]
    public void ASwitchIsHeardAndKept(string toggle, string setting, string? refresh)
    {
        var refreshes = game.Hear("RefreshAudioSettings", "RefreshNotificationSettings");
        Assert.True(((ToggleSwitch)game.Find(toggle)).IsOn);

        game.Tap(toggle);
        Assert.False(game.Asset<BoolVariable>(setting).Value || game.Host.Preferences.Get(setting, true));
        game.Tap(toggle);
        Assert.True(game.Asset<BoolVariable>(setting).Value && game.Host.Preferences.Get(setting, false));
        Assert.Equal(refresh == null ? [] : [refresh, refresh], refreshes);
    }

    [Fact]
    public void AChosenLanguageStartsTheGameInIt()
    {
        game.Tap("Language");
        game.Advance(0.5);
        game.Tap("pl");
        game.Advance(8);

        Assert.True(game.Find("SpinButton").IsLive);
        Assert.Equal("pl", game.Asset<LocalizationManager>().SelectedLocale);
    }

    [Fact]
    public void AfterTheLogOutNothingOfThePlayerIsLeft()
    {
        game.Host.Preferences.Set("SomethingOfThePlayer", 1);
        var saves = Directory.CreateDirectory(Path.Combine(game.Host.Options.DataFolder, "QXCache"));
        File.WriteAllText(Path.Combine(saves.FullName, "PearlGame.qx"), "");
        File.WriteAllText(Path.Combine(saves.FullName, "RirodoDodi.qx"), "");
        game.Tap("LogOut");
        game.Advance(0.5);
        game.Tap("Answer");
        game.Advance(1);

        Assert.True(game.Find("GuestButton").IsLive);
        Assert.Empty(saves.GetFiles("*.qx"));
        Assert.False(game.Host.Preferences.Has("SomethingOfThePlayer"));
        Assert.Equal("", game.Asset<DeviceLogins>().RefreshToken);
        Assert.Equal("", game.Asset<StringVariable>("PlayerId").Value + game.Asset<StringVariable>("Jwt").Value);
        Assert.False(game.IsLocked);
    }
}
