using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Cards;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.Localization;
using Bistro.Game.Raids;

namespace Bistro.Game.Ui;

public sealed partial class PanelHandlerPushNotification
{
    private const float Outside = 110, TargetYPositionTop = 180, TargetYPositionBottom = -72;

    /// <summary>
    /// The sizes of the banners. They leave free what the player may want to tap: the corner buttons, the icons and the next victim.
    /// </summary>
    private static readonly Vector2 TopSize = new(600, 140), BottomSize = new(416, 136), MissionSize = new(380, 140);

    /// <summary>The number of the mission type "make spins". Its banner shows the picture of the spin button with the word on it.</summary>
    private const int SpinAchievement = 5;

    protected override void Layout() => (Object.RelativeSize, Object.Layer) = (Vector2.One, Layers.Banners);

    private static Vector2 RestingPlaceOf(Button banner) => new(0, banner.Anchor == Place.Top ? TargetYPositionTop : TargetYPositionBottom);

    private static Text Name(string? player, TextStyle style, Vector2 position, float width, Vector2 align) => new()
    {
        Value = PlayerText.Plain(player ?? ""), FontSize = 28, Style = style, MaxLines = 1, Position = position, Size = new(width, 36),
        Align = align,
    };

    private Button Banner(Vector2 edge, SurfaceColor color, params ReadOnlySpan<SceneObject> content)
    {
        var banner = new Button
        {
            Name = "Banner", Size = edge == Place.Top ? TopSize : BottomSize, IsActive = false,
            Anchor = edge, Position = new(0, edge == Place.Top ? -Outside : Outside),
            Children = { new Panel { Color = color, RelativeSize = Vector2.One, Radius = 36, EdgeDepth = 10 } },
        };
        banner.Children.Add(content);
        Object.Children.Add(banner);
        return banner;
    }

    private Button NewsBanner(Notification notification, Avatar avatar)
    {
        (avatar.Size, avatar.Position, avatar.FrameColor) = (new(82, 86), new(-154, -4), notification.Type switch
        {
            NotificationEnums.Heist or NotificationEnums.SabotageSuccess => ButtonColor.Red,
            NotificationEnums.SabotageFail => ButtonColor.Blue,
            _ => ButtonColor.Green,
        });
        var message = new Text
        {
            Name = "Message", Value = MessageOf(notification), FontSize = 24, Style = TextStyle.Plain(PaletteColors.Night),
            Align = Place.TopLeft, Position = new(-2, 16), Size = new(206, 84),
        };
        var name = Name(notification.PlayerName, TextStyle.Plain(PaletteColors.Plum, isBold: true), new(-2, -44), 206, Place.Left);
        var card =
            notification.Type == NotificationEnums.RequestCard ? new UIPanelCollectibleCard { Object = { Size = new(96, 124) } } : null;
        var subject = card?.Object ?? new Picture { Source = PictureOf(notification.Type), Size = new(78, 78) };
        subject.Position = new Vector2(150, -5);
        var banner = Banner(Place.Bottom, PanelColor.Cream, avatar, name, message, subject);
        card?.SetCardData(notification.CardName);
        card?.ToggleClickability(false);
        return banner;
    }

    private static string PictureOf(NotificationEnums type) => type switch
    {
        NotificationEnums.Heist => "Reel_Heist",
        NotificationEnums.SabotageSuccess => "Reel_Attack",
        NotificationEnums.SabotageFail => "Shield",
        NotificationEnums.RequestEnergy => "Energy",
        _ => "",
    };

    private Button AchievementBanner(Notification notification)
    {
        var action = new Picture
        {
            Source = InGameNotification.AchievementTypeSpriteDictionary.GetValueOrDefault(notification.AchievementType, "Star"),
            Size = new(88, 88), Position = new(-138, -5),
            Children =
            {
                new Picture { Source = "Check", Size = new(42, 42), Anchor = new(0.88f, 0.82f), Tint = PaletteColors.GreenLight },
            },
        };
        if (notification.AchievementType == SpinAchievement)
            action.Children.Add(new Title { Value = LocalizationManager.AssetSpinButton(), FontSize = 22, Size = new(84, 30) });
        var game = new Picture
        {
            Source = InGameNotification.AchievementGameTypeSpriteDictionary.GetValueOrDefault(notification.AchievementGameType,
                "Trophy"),
            Size = new(56, 56), Position = new(154, 16),
        };
        var title = new Title
        {
            Value = LocalizationManager.BannerMissionDone(), FontSize = 28, Size = new(254, 36), Position = new(42, -44),
        };
        var mission = new Text
        {
            Name = "Mission",
            Value = AchievementRowObject.TextOf(notification.AchievementType, notification.AchievementVarX, notification.AchievementVarY,
                LocalizationManager),
            FontSize = 24, Style = PanelColor.Plum.TextStyle, Position = new(20, 16), Size = new(200, 84), MaxLines = 3,
        };
        var banner = Banner(Place.Top, PanelColor.Plum, action, title, mission, game);
        banner.Size = MissionSize;
        return banner;
    }

    private Button NoticeBanner(Notification notification)
    {
        var banner = Banner(Place.Top, PanelColor.Cream,
            new Picture { Source = notification.Picture, Size = new(100), Position = new(-226, -5) },
            new Text
            {
                Name = "Message", Value = notification.Words, FontSize = 30, Style = TextStyle.Plain(PaletteColors.Night),
                Position = new(52, -5), Size = new(420, 100),
            });
        // A notice explains what has just happened to a popup, so it lies above the popups.
        banner.Layer = Layers.Toasts;
        return banner;
    }

    private Button ContestBanner(Notification notification)
    {
        var duel = new PushNotificationPanelContest();
        var banner = Banner(Place.Top, PanelColor.Orange, duel);
        duel.SetPanel(notification);
        banner.Position -= new Vector2(0, PushNotificationPanelContest.AnnouncementHeight);
        return banner;
    }
}
