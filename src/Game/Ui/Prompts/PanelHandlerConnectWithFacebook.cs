using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;

namespace Bistro.Game.Ui;

/// <summary>
/// The popup that offers a Facebook login and its reward. Once, when the player joins a team, it opens by itself with a shorter text.
/// </summary>
public sealed class PanelHandlerConnectWithFacebook : PanelHandler
{
    private const string ShownOnTeamKey = "ConnectWithFacebookIsShownOnTeam";

    private static readonly Vector2 RewardDefaultPosition = new(0, 232), RewardDefaultSize = new(440, 160);
    private static readonly Vector2 RewardTeamPosition = new(0, 176), RewardTeamSize = new(440, 230);

    public LocalizationManager LocalizationManager = null!;
    public FeatureUnlockController FeatureUnlockController = null!;
    public RewardDataVariable RewardDataConnectWithFacebook = null!;
    public GameEvent LoginFacebookFromMain = null!;

    private readonly UIRewardBackground UIRewardBackground = new();
    private readonly Text TextBanner = new()
    {
        Position = new(0, -4), Size = new(520, 76), FontSize = 40, Style = ButtonColor.Blue.TextStyle,
    };
    private readonly Text InfoContent = new()
    {
        Position = new(0, 100), Size = new(470, 84), FontSize = 28, Style = TextStyle.Plain(PaletteColors.Night),
    };

    public override bool CheckQueueAvailability() => FeatureUnlockController.IsFacebookLoginButtonEnabled();

    public override void ShowPanel() => SetPanelForDefault();

    public void SetPanelForDefault()
    {
        if (!CheckQueueAvailability()) return;
        InfoContent.IsActive = true;
        Show(LocalizationManager.PopupConnectWithFacebookBannerDefault(), RewardDefaultPosition, RewardDefaultSize);
    }

    public void SetPanelForTeam()
    {
        if (!CheckQueueAvailability() || Game.Preferences.GetProtected(ShownOnTeamKey, false)) return;
        Game.Preferences.SetProtected(ShownOnTeamKey, true);
        InfoContent.IsActive = false;
        Show(LocalizationManager.PopupConnectWithFacebookBannerTeam(), RewardTeamPosition, RewardTeamSize);
    }

    protected override SceneObject CreatePanel() => new PopupFrame
    {
        Closed = HidePanel, Position = new(0, -20), Size = new(550, 700),
        Content =
        {
            Children =
            {
                new Picture { Source = "Glow", Tint = PaletteColors.BlueLight, Position = new(0, -180), Size = new(500, 380) },
                new Avatar { Face = { Source = "Avatar6" }, Position = new(-196, -150), Size = new(112, 116), Rotation = -12 },
                new Avatar { Face = { Source = "Avatar2" }, Position = new(196, -150), Size = new(112, 116), Rotation = 12 },
                new Picture { Source = "MenuFriends", Position = new(0, -176), Size = new(310) },
                new Panel { Color = ButtonColor.Blue, Position = new(0, -6), Size = new(590, 100), Children = { TextBanner } },
                InfoContent,
                UIRewardBackground,
                new PushButton
                {
                    Name = "Connect", Text = LocalizationManager.MenuConnect(), Anchor = Place.Bottom, Position = new(0, 82),
                    Size = new(400, 108), Clicked = Connect,
                },
            },
        },
    };

    private void Show(string banner, Vector2 rewardPosition, Vector2 rewardSize)
    {
        (TextBanner.Value, InfoContent.Value) = (banner, LocalizationManager.ConnectWithFacebookInfo());
        (UIRewardBackground.Position, UIRewardBackground.Size) = (rewardPosition, rewardSize);
        UIRewardBackground.SetRewards(RewardDataConnectWithFacebook.Value);
        UIRewardBackground.SetRewardGridCellSizesAutomatically();
        base.ShowPanel();
    }

    private void Connect()
    {
        HidePanel();
        LoginFacebookFromMain.Raise();
    }
}
