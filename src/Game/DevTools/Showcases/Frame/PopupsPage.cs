using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.DevTools;

/// <summary>Has a button for every common popup, even for those that nothing in the game opens.</summary>
public sealed class PopupsPage : Component
{
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;
    public PlayerProfileData PlayerProfileData = null!;
    public MenuEntries MenuEntries = null!;
    public RewardDataVariable RewardDataConnectWithFacebook = null!;
    public StringVariable FullName = null!, Image = null!;
    public IntVariable PlayerLevel = null!, PlayerStar = null!;

    private (string Name, Action Show)[] Shows =>
    [
        ("Menu", Show<PanelHandlerHamburgerMenu>),
        ("Settings", Show<PanelHandlerSettings>),
        ("Profile", Show<PanelHandlerProfile>),
        ("Another's face", () => PlayerProfileData.Inspect("1", "a:9", "Leo")),
        ("Stars", Show<PanelHandlerEnjoyingOurGame>),
        ("Rate us", Show<PanelHandlerRateUs>),
        ("Social offer", Show<PanelHandlerConnectWithFacebook>),
        ("Social offer, team", () => Get<PanelHandlerConnectWithFacebook>().SetPanelForTeam()),
        ("Guest or not", Show<PanelHandlerAreYouSure>),
        ("Delete account", Show<PanelHandlerAreYouSureToDeleteAccount>),
        ("Bravo", Show<PanelHandlerBravo>),
        ("Event entry", Show<PanelHandlerGenericEntry>),
        ("Cards explained", () => Get<PanelHandlerGenericInfoPopup>().ShowPanelCollectibleCardsUnlocked()),
        ("Chefs explained", () => Get<PanelHandlerGenericInfoPopup>().ShowPanelChefsUnlocked()),
        ("Cards banner", () => Get<PanelHandlerGenericInfo>().ShowPanelCollectibleCardsUnlocked()),
        ("Outfits banner", () => Get<PanelHandlerGenericInfo>().ShowPanelCollectibleSkinsUnlocked()),
        ("Shell splash", () => Get<PanelHandlerGenericSplashSkeletal>().ShowPanelShellGameSplash()),
        ("Eagle splash", () => Get<PanelHandlerGenericSplashSkeletal>().ShowPanelEagleGameSplash()),
        ("Wild splash", () => Get<PanelHandlerGenericSplashSkeletal>().ShowPanelTrailGameSplash()),
        ("Quest splash", () => Get<PanelHandlerGenericSplashSkeletal>().ShowPanelCoinSlotSplash()),
    ];

    protected override void Layout()
    {
        var grid = new Grid { RelativeSize = new(1, 1), Align = Place.Top, Columns = 2, CellSize = new(290, 84), Spacing = 16 };
        foreach (var (name, show) in Shows) grid.Children.Add(Controls.Button(name, show, grid.CellSize));
        Object.Children.Add(grid);
    }

    protected override void Awake()
    {
        FullName.Value = "Mia";
        Image.Value = "a:6";
        PlayerLevel.Value = 12;
        PlayerStar.Value = 228;
        RewardDataConnectWithFacebook.Value = new RewardData { ContainedRewards = [new("energy", 50)] };
        foreach (var button in Enum.GetValues<MenuButton>())
            MenuEntries.Elements[button] = new MenuEntry(Show<PanelHandlerBravo>)
            {
                Count = () => (int)button % 4 == 3 ? (int)button * 11 : 0,
            };
    }

    private T Get<T>() where T : PanelHandler => IDToInstantiatorDictionary.Get<T>();

    private void Show<T>() where T : PanelHandler => Get<T>().ShowPanel();
}
