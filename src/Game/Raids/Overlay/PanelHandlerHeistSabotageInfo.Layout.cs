using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

public sealed partial class PanelHandlerHeistSabotageInfo
{
    private const float NameAboveCoinsY = 72;

    private static readonly Vector2 HeaderInside = YUp.Canvas(0, 695), HeaderOutside = YUp.Canvas(0, 1010), PicturePlace = new(-140, 100);
    private static readonly Vector2 StewardPlace = new(-200, 560), StewardBelow = new(-200, 900);

    /// <summary>The movements of the steward, who throws hammers. A second tap may come while his first hammer still flies.</summary>
    private static readonly AnimatorController StewardStates = new()
    {
        new("TwoHammers") { Exits = { ["Hammer1"] = "Hammer1" } },
        new("Hammer1") { Next = "OneHammer", Mix = 0 },
        new("OneHammer") { Exits = { ["Hammer0"] = "Hammer0" } },
        new("Hammer0") { Next = "Idle", Mix = 0 },
        new("Idle"),
    };

    private readonly Particles Confetti_Left = NewConfetti(side: -1), Confetti_Right = NewConfetti(side: 1);
    private readonly SceneObject panelEnemyData = new() { Name = "EnemyHeader", Position = HeaderOutside, IsActive = false };
    private readonly Button infoPanelPicture = new() { Name = "EnemyPicture", Position = PicturePlace, Size = new(121, 126) };
    private readonly Avatar enemyProfilePicture = new() { Size = new(121, 126) };
    private readonly Text topEnemyFullnameText = new()
    {
        Name = "EnemyName", Position = new(70, NameAboveCoinsY), Size = new(270, 54), FontSize = 40, MaxLines = 1, IsRich = false,
        Style = PanelColor.Plum.TextStyle,
    };
    private readonly PriceTag enemyHeistCoinAmountText =
        new() { Name = "EnemyCoins", Position = new(70, 124), FontSize = 34 };

    // The two buttons leave a gap in which the top of the building can be seen.
    private readonly PushButton revengeButton = new()
    {
        Name = "RevengeButton", Color = ButtonColor.Red, Position = new(-212, 240), Size = new(200, 76),
    };
    private readonly PushButton friendsButton = new()
    {
        Name = "FriendsButton", Color = ButtonColor.Blue, Position = new(212, 240), Size = new(200, 76),
    };
    private readonly CrossButton closeButton = new()
    {
        Name = "CloseVisitButton", Position = new(272, 70), Components = { new BackTap() },
    };

    private readonly Avatar heistSabotageTransitionProfile = new() { Layer = Layers.Curtain + 1, Size = new(240, 250), IsActive = false };
    private readonly Picture sabotageTransitionIndicator = new() { Source = "raids/Crosshair", Size = new(380) };

    private readonly Animator stewardPiggyAnimator = new() { Controller = StewardStates };
    private readonly Skeleton piggySkeletonAnimation = new("Steward") { Name = "Steward", Size = new(230, 253), IsActive = false };

    private readonly Backdrop panelInfo = new() { Name = "RaidWin", IsInteractable = false, IsActive = false };
    private readonly SceneObject winPopupHolder = new();
    private readonly HeistSabotageRewardPopup rewardPopup = new();
    private readonly Button winTap = new()
    {
        Name = "RaidTap", RelativeSize = Vector2.One, Components = { new BackTap(), new SpaceTap() },
    };
    private readonly Text tapToContinue = new()
    {
        Name = "RaidContinue", Position = new(0, 440), Size = new(560, 60), FontSize = 40, Style = PanelColor.Night.TextStyle,
    };

    protected override void Layout()
    {
        (Object.RelativeSize, Object.Layer) = (Vector2.One, Layers.AddedScenes);
        enemyCoins = new CountingQueue(Object, coins => enemyHeistCoinAmountText.Amount = coins.ToPrice())
        {
            Easing = Ease.InQuart, QueuedSeconds = CountDownSeconds,
        };
        LayOutHeader();
        LayOutWin();
        piggySkeletonAnimation.Components.Add(stewardPiggyAnimator);
        heistSabotageTransitionProfile.Children.Add(sabotageTransitionIndicator);
        Object.Children.Add(piggySkeletonAnimation, panelEnemyData, panelInfo, heistSabotageTransitionProfile);
    }

    private void LayOutHeader()
    {
        (revengeButton.Text, revengeButton.Clicked) =
            (LocalizationManager.PopupRevengeRevenge(), UnlessCovered(OnButtonClickedRevenge.Raise));
        (friendsButton.Text, friendsButton.Clicked) =
            (LocalizationManager.PopupRevengeFriends(), UnlessCovered(OnButtonClickedSabotageFriends.Raise));
        closeButton.Clicked = OnButtonClickedCloseMetaObservation.Raise;
        infoPanelPicture.Clicked = UnlessCovered(() =>
            PlayerProfileData.Inspect(currentPlayer.Id, currentPlayer.Image, currentPlayer.Name));
        infoPanelPicture.Children.Add(enemyProfilePicture);
        panelEnemyData.Children.Add(
            new Panel { Color = PanelColor.Plum, Position = new(0, 72), Size = new(448, 232), Radius = 44 },
            infoPanelPicture, topEnemyFullnameText, enemyHeistCoinAmountText, revengeButton, friendsButton, closeButton);
    }

    private void LayOutWin()
    {
        winPopupHolder.Children.Add(rewardPopup);
        tapToContinue.Value = LocalizationManager.PopupGeneralTapToContinue();
        winTap.Clicked = HurryOrLeave;
        winTap.Children.Add(tapToContinue);
        panelInfo.Children.Add(winPopupHolder, Confetti_Left, Confetti_Right, winTap);
    }

    private static Particles NewConfetti(int side)
    {
        var confetti = Confetti.New();
        confetti.Name = "RaidConfetti";
        (confetti.Position, confetti.Size, confetti.IsActive) = (new Vector2(side * 300, 0), Vector2.Zero, true);
        (confetti.Direction, confetti.Spread, confetti.Burst) = (-90 - side * 25, 60, 40);
        return confetti;
    }
}
