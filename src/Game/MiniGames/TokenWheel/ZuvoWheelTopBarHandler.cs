/*
 * Keeps the top bar of this wheel in step with the game events that show it, lock its buttons and
 * refresh its level. Leaving goes one way: the back event clicks the close button, and that click
 * runs CloseZuvoWheel. This raises the events that lock the buttons and return to the game, and
 * then reports the end to analytics.
 */
using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// <summary>The wheel's level, between the buttons that explain it and leave it.</summary>
public sealed class ZuvoWheelTopBarHandler : Component
{
    public ZuvoWheelConfig ZuvoWheelConfig = null!;
    public ZuvoWheelAnalytics ZuvoWheelAnalytics = null!;
    public LocalizationManager LocalizationManager = null!;
    public GameEvent ZuvoWheelSetButtonsNotClickable = null!, ZuvoWheelSetSpinButtonNotClickable = null!;
    public GameEvent OnButtonClickedCloseZuvoWheel = null!, ZuvoWheelCloseInfoInstant = null!;

    /// <summary>
    /// Stays inactive until ShowContents, so the bar isn't seen while the scene is still being set
    /// up.
    /// </summary>
    private readonly SceneObject contentHolder = new() { Position = new(0, -630), IsActive = false };
    private readonly Title levelText = new() { Name = "WheelLevel", Size = new(400, 80), FontSize = 58 };
    private readonly PushButton infoButton = new()
    {
        Name = "WheelInfo", Icon = "Info", Color = ButtonColor.Blue, Position = new(-264, 0), Size = new(72, 76),
    };
    private readonly CrossButton closeButton = new() { Name = "CloseWheel", Position = new(264, 0) };

    public Action? InfoClicked { get; init; }

    [Hears("CocosWheelSceneInitializeCompleted")]
    public void ShowContents() => contentHolder.IsActive = true;

    [Hears("ZuvoWheelSetButtonsClickable")]
    public void SetInfoButtonClickable() => infoButton.IsInteractable = true;

    [Hears("ZuvoWheelSetButtonsNotClickable")]
    public void SetInfoButtonNotClickable() => infoButton.IsInteractable = false;

    /// <summary>
    /// Info and close have separate events, so one can be locked while the other still works.
    /// </summary>
    [Hears("ZuvoWheelSetCloseButtonClickable")]
    public void SetCloseButtonClickable() => closeButton.IsInteractable = true;

    [Hears("ZuvoWheelSetCloseButtonNotClickable"), Hears("OnButtonClickedCloseZuvoWheel")]
    public void SetCloseButtonNotClickable() => closeButton.IsInteractable = false;

    /// <summary>
    /// The comparison is strict, so of 3 levels only 1 and 2 show a number, and level 3 shows the
    /// maximum text.
    /// </summary>
    [Hears("ZuvoWheelSetLevelText")]
    public void SetLevelText() => levelText.Value = ZuvoWheelConfig.CurrentLevel < ZuvoWheelConfig.Levels.Count
        ? LocalizationManager.CocosWheelLevel($"{ZuvoWheelConfig.CurrentLevel}")
        : LocalizationManager.CocosWheelMaxLevel();

    public void CloseZuvoWheel()
    {
        ZuvoWheelCloseInfoInstant.Raise();
        ZuvoWheelSetButtonsNotClickable.Raise();
        ZuvoWheelSetSpinButtonNotClickable.Raise();
        // This event also reaches SetCloseButtonNotClickable, and ZuvoWheelFeature uses it to
        // return from the mini game.
        OnButtonClickedCloseZuvoWheel.Raise();
        ZuvoWheelAnalytics.CocosWheelEnd();
    }

    [Hears("OnButtonClickedTopBarBack")]
    public void ReceivedOnButtonClickedTopBarBack() => closeButton.Click();

    protected override void Layout()
    {
        (infoButton.Clicked, closeButton.Clicked) = (InfoClicked, CloseZuvoWheel);
        contentHolder.Children.Add(infoButton, levelText, closeButton);
        Object.Children.Add(contentHolder);
    }
}
