/*
 * Builds the scene tree of a mission row and switches its look between the four states. Layout
 * assembles the tree, and StandUpright moves the parts first if the mission is a card. SetData
 * then fills the parts, calls PlacePrizes to arrange them around the prizes, and calls SetState to
 * show what the state needs. Both SetState and PlacePrizes write to the same parts, so the order
 * matters: SetState reads Prize and resets opacities, and the lock of a prize that can't be
 * collected yet is applied after it.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;

namespace Bistro.Game.LiveOps;

public sealed partial class AchievementRowObject
{
    /// <summary>The opacity of a mission of a later day.</summary>
    private const float Pale = 0.5f;

    public static readonly Vector2 RowSize = new(540, 112), CardSize = new(176, 246);
    /// <summary>
    /// Also used by MerchantMadnessShopProduct and ProgressMultipackRow, as are some of the colors
    /// below, so a change here shows in those places too.
    /// </summary>
    public static readonly TextStyle Ink = TextStyle.Plain(PaletteColors.Night, isBold: true);
    public static readonly SurfaceColor Ready = new(new(0xFFEBFFC9), new(0xFFA6E86B), PaletteColors.GreenEdge);
    public static readonly SurfaceColor Done = new(new(0xFFEADFD0), new(0xFFDCCDB8), new(0xFFA8927A));

    /// <summary>
    /// Holds all the visible content. The press animation scales this button, while MissionList
    /// scales and moves Object, so the two animations don't write to the same scale.
    /// </summary>
    private readonly Button button = new() { Name = "Mission", RelativeSize = Vector2.One };
    private readonly Panel normalBackground = new() { RelativeSize = Vector2.One, Radius = 22, EdgeDepth = 7, HasShadow = false };
    /// <summary>
    /// Two full-size layers in the button. SetState shows exactly one of them.
    /// </summary>
    private readonly SceneObject open = new() { RelativeSize = Vector2.One }, locked = new() { RelativeSize = Vector2.One };
    private readonly MissionIcon leftIcon = new() { Position = new(-220, -4), Size = new(76) };
    private readonly Picture tickIcon = new() { Source = "Check", Position = new(-220, -4), Size = new(62) };
    private readonly Picture lockIcon = new() { Name = "Lock", Source = "Lock", Position = new(-192, 18), Size = new(52) };
    private readonly Text textMission = new() { Position = new(-45, -26), Size = new(256, 52), FontSize = 24, MaxLines = 2, Style = Ink };
    private readonly ProgressBar progressBar = new() { Position = new(-45, 24), Size = new(250, 34) };
    private readonly Panel notificationIcon =
        new() { Position = new(-45, 25), Size = new(170, 42), Radius = 18, EdgeDepth = 5, HasShadow = false };
    private readonly Text notificationText =
        new() { RelativeSize = Vector2.One, Size = new(-16, -6), Position = new(0, -2), FontSize = 24, MaxLines = 1 };
    private readonly Text textPlus = new() { Value = "+", Position = new(182, -8), Size = new(24, 40), FontSize = 28, Style = Ink };
    private readonly Text lockedText =
        new() { Position = new(40, -4), Size = new(380, 80), FontSize = 28, Style = ButtonColor.Grey.TextStyle };
    /// <summary>
    /// A child of RightIcon, so it moves and hides together with the icon.
    /// </summary>
    private readonly Text rightIconAmountText = new()
    {
        Anchor = Place.Bottom, Size = new(80, 32), FontSize = 24, MaxLines = 1, Style = PanelColor.Night.TextStyle,
    };

    /// <summary>Whether the mission is an upright card. The golden pass shows three of them side by side.</summary>
    public bool IsCard { get; init; }
    public UIRewardBackground UIRewardBackground { get; } = new() { Position = new(0, -12) };
    public Picture RightIcon { get; } = new() { Position = new(226, -6), Size = new(60) };

    /// <summary>
    /// Needs Prize to be set already. MissionList.Sink also calls this alone to turn a claimed row
    /// into a collected one, so it has to set everything that differs between the states.
    /// </summary>
    public void SetState(AchievementRowState state)
    {
        CurrentState = state;
        locked.IsActive = state == AchievementRowState.Locked;
        open.IsActive = !locked.IsActive;
        normalBackground.Color = state switch
        {
            AchievementRowState.Normal => PanelColor.White,
            AchievementRowState.Collectible => Ready,
            AchievementRowState.Collected => Done,
            _ => ButtonColor.Grey,
        };
        // Must come before ShowBadge, which picks the badge's place by whether the bar is active.
        progressBar.IsActive = state == AchievementRowState.Normal;
        tickIcon.IsActive = state == AchievementRowState.Collected;
        leftIcon.IsActive = !tickIcon.IsActive;
        UIRewardBackground.Alpha = RightIcon.Alpha = textMission.Alpha = tickIcon.IsActive ? 0.55f : 1;
        // Undoes the pale look that SetLockIcon may have left, as rows are filled again with other
        // missions. That is why SetLockIcon runs after this method.
        normalBackground.Alpha = notificationIcon.Alpha = 1;
        // A collected row has no bar, so its text moves down from -26 to -4. Only Y changes,
        // because PlaceWords has chosen X.
        if (!IsCard) textMission.Position = textMission.Position with { Y = tickIcon.IsActive ? -4 : -26 };
        // This also hides a "New" badge, so SetNotificationNew has an effect only after the state
        // is set.
        notificationIcon.IsActive = button.IsInteractable = state == AchievementRowState.Collectible;
        if (notificationIcon.IsActive) ShowBadge(LocalizationManager.CollectibleCardsCollect(), ButtonColor.Green);
        // The prize takes taps only if the button doesn't. Otherwise a tap on a collectible chest
        // would open its details instead of claiming the mission.
        UIRewardBackground.ShowPrize(Prize, takesTaps: !button.IsInteractable);
    }

    protected override void Layout()
    {
        // IsCard is set at creation, so the size is settled here. ShowBadge later derives the
        // upper edge from it.
        Object.Size = IsCard ? CardSize : RowSize;
        button.Clicked = OnButtonClickedClaim;
        if (IsCard) StandUpright();
        notificationIcon.Children.Add(notificationText);
        RightIcon.Children.Add(rightIconAmountText);
        open.Children.Add(leftIcon, tickIcon, textMission, progressBar);
        open.Children.Add(UIRewardBackground, textPlus, RightIcon, notificationIcon, lockIcon);
        locked.Children.Add(new Picture { Source = "Lock", Position = new(-200, -4), Size = new(68) }, lockedText);
        button.Children.Add(normalBackground, open, locked);
        Object.Children.Add(button);
    }

    /// <summary>
    /// Replaces the row coordinates of the field initializers with those of a card. The reward box
    /// isn't placed here, because PlacePrizes sets its position for cards as well.
    /// </summary>
    private void StandUpright()
    {
        leftIcon.Position = new(0, -88);
        leftIcon.Size = new(60);
        tickIcon.Position = new(0, -88);
        (textMission.Position, textMission.Size, textMission.FontSize) = (new(0, -32), new(160, 54), 21);
        (progressBar.Position, progressBar.Size) = (new(0, 15), new(152, 32));
        notificationIcon.Size = new(140, 40);
        RightIcon.Position = new(46, 66);
        RightIcon.Size = new(54);
        textPlus.Position = new(2, 68);
    }

    /// <summary>
    /// Without a reward box, the bar of a row grows from 250 to 344 and its center moves from -45
    /// to 2. Its left edge stays put: -45 - 125 = -170 and 2 - 172 = -170.
    /// </summary>
    private void PlacePrizes(bool hasRightSideIcon, bool hasReward)
    {
        RightIcon.IsActive = hasRightSideIcon;
        UIRewardBackground.IsActive = hasReward;
        textPlus.IsActive = hasRightSideIcon && hasReward;
        (UIRewardBackground.Position, UIRewardBackground.Size) = IsCard ? (new(-42, 66), new(80))
            : hasRightSideIcon ? (new(132, -4), new(88)) : (new Vector2(180, -4), new Vector2(170, 120));
        // Cards keep the places that StandUpright gave their text and bar.
        if (!IsCard) PlaceWords(hasReward ? -45 : 2, hasReward ? 250 : 344);
    }

    /// <summary>Places the mission's text and bar. They are wider if no prize stands beside them.</summary>
    private void PlaceWords(float x, float width)
    {
        (textMission.Position, textMission.Size) = (textMission.Position with { X = x }, textMission.Size with { X = width + 6 });
        (progressBar.Position, progressBar.Size) = (progressBar.Position with { X = x }, progressBar.Size with { X = width });
    }

    /// <summary>Shows a badge with "words" in place of the progress bar or, if the bar is shown, small on the upper edge.</summary>
    private void ShowBadge(string words, SurfaceColor color)
    {
        // If the bar is active, the badge sits at y = -4 - 112 / 2 = -60 on a row, at three
        // quarters of its size. Otherwise it takes the bar's position at full size.
        notificationIcon.IsActive = true;
        notificationIcon.Color = color;
        notificationText.Value = words;
        notificationText.Style = color.TextStyle;
        (notificationIcon.Position, notificationIcon.Scale) =
            progressBar.IsActive ? (new(0, -4 - Object.Size.Y / 2), new(0.75f)) : (progressBar.Position, Vector2.One);
    }
}
