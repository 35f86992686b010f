/*
 * Turns game events into the state of the top bar, and a click on the close button into the events
 * that end the wheel. The bar stays hidden until the scene reports that it is initialized. A click
 * and the top bar's back event both lead to CloseTokenWheel, whose events come back to this class
 * and lock both buttons.
 */
using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// <summary>Shows the level of the wheel, between the info button and the close button.</summary>
public sealed class TokenWheelTopBarHandler : Component
{
    public TokenWheelConfig TokenWheelConfig = null!;
    public TokenWheelAnalytics TokenWheelAnalytics = null!;
    public LocalizationManager LocalizationManager = null!;
    public GameEvent TokenWheelSetButtonsNotClickable = null!, TokenWheelSetSpinButtonNotClickable = null!;
    public GameEvent OnButtonClickedCloseTokenWheel = null!, TokenWheelCloseInfoInstant = null!;

    private readonly SceneObject contentHolder = new() { Position = new(0, -630), IsActive = false };
    private readonly Title levelText = new() { Name = "WheelLevel", Size = new(400, 80), FontSize = 58 };
    private readonly PushButton infoButton = new()
    {
        Name = "WheelInfo", Icon = "Info", Color = ButtonColor.Blue, Position = new(-264, 0), Size = new(72, 76),
    };
    private readonly CrossButton closeButton = new() { Name = "CloseWheel", Position = new(264, 0) };

    /// <summary>
    /// Layout copies this to the button once, so it has to be set when the object is created.
    /// </summary>
    public Action? InfoClicked { get; init; }

    [Hears("TokenWheelSceneInitializeCompleted")]
    public void ShowContents() => contentHolder.IsActive = true;

    [Hears("TokenWheelSetButtonsClickable")]
    public void SetInfoButtonClickable() => infoButton.IsInteractable = true;

    [Hears("TokenWheelSetButtonsNotClickable")]
    public void SetInfoButtonNotClickable() => infoButton.IsInteractable = false;

    [Hears("TokenWheelSetCloseButtonClickable")]
    public void SetCloseButtonClickable() => closeButton.IsInteractable = true;

    /// <summary>
    /// The closing event is heard here too, so CloseTokenWheel also locks its own button.
    /// </summary>
    [Hears("TokenWheelSetCloseButtonNotClickable"), Hears("OnButtonClickedCloseTokenWheel")]
    public void SetCloseButtonNotClickable() => closeButton.IsInteractable = false;

    /// <summary>
    /// With 5 levels, level 4 shows its number, while 5 or more shows the text for the highest
    /// level.
    /// </summary>
    [Hears("TokenWheelSetLevelText")]
    public void SetLevelText() => levelText.Value = TokenWheelConfig.CurrentLevel < TokenWheelConfig.Levels.Count
        ? LocalizationManager.TokenWheelLevel($"{TokenWheelConfig.CurrentLevel}")
        : LocalizationManager.TokenWheelMaxLevel();

    /// <summary>
    /// The info is closed and the buttons are told to lock before the closing event is raised, so
    /// that its listeners run after that.
    /// </summary>
    public void CloseTokenWheel()
    {
        TokenWheelCloseInfoInstant.Raise();
        TokenWheelSetButtonsNotClickable.Raise();
        TokenWheelSetSpinButtonNotClickable.Raise();
        OnButtonClickedCloseTokenWheel.Raise();
        TokenWheelAnalytics.TokenWheelEnd();
    }

    [Hears("OnButtonClickedTopBarBack")]
    public void ReceivedOnButtonClickedTopBarBack() => closeButton.Click();

    protected override void Layout()
    {
        (infoButton.Clicked, closeButton.Clicked) = (InfoClicked, CloseTokenWheel);
        contentHolder.Children.Add(infoButton, levelText, closeButton);
        Object.Children.Add(contentHolder);
    }
}
