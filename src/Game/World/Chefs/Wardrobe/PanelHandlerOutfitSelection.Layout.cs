/*
 * Builds the outfit popup: field initializers make its parts at fixed places, and CreatePanel
 * connects the buttons and puts the parts into the frame it returns. Showing another outfit
 * changes these same objects instead of making new ones.
 */
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.World;

public sealed partial class PanelHandlerOutfitSelection
{
    private readonly PopupFrame frame = new() { Size = new(520, 680) };
    private readonly Skeleton imageHalo = new("Halo") { Skin = "Yellow", Animation = "Loop", Size = new(480), Position = new(0, -30) };
    private readonly Picture imageStand = new() { Size = new(360, 120), Position = new(0, 232) };
    private readonly ChefView chef = new() { Name = "ViewedOutfit", Size = new(416, 520), Position = new(0, -26) };
    private readonly PushButton selectButton = new() { Name = "SelectOutfit", Size = new(340, 100), Position = new(0, 410) };
    private readonly PushButton buttonPrevious = Arrow("PreviousOutfit", "ArrowLeft", -256);
    private readonly PushButton buttonNext = Arrow("NextOutfit", "ArrowRight", 256);

    /// <summary>
    /// The handlers and the button's text are set here because field initializers can't use this
    /// object's methods or its LocalizationManager.
    /// </summary>
    protected override SceneObject CreatePanel()
    {
        (selectButton.Text, selectButton.Clicked) = (LocalizationManager.PopupDress(), ObserveOnButtonClickedSelectSkin);
        buttonPrevious.Clicked = ObserveOnButtonClickedPreviousSkin;
        buttonNext.Clicked = ObserveOnButtonClickedNextSkin;
        frame.Closed = HidePanel;
        frame.Content.Children.Add(
            new Panel
            {
                Color = PanelColor.Plum, Size = new(480, 624), Position = new(0, -8), Radius = 22, EdgeDepth = 3, HasShadow = false,
            },
            imageHalo, imageStand, chef, buttonPrevious, buttonNext, selectButton);
        return frame;
    }

    /// <summary>
    /// Static, since field initializers call it. They pass x as -256 and 256, so the arrows mirror
    /// each other.
    /// </summary>
    private static PushButton Arrow(string name, string icon, float x) =>
        new() { Name = name, Icon = icon, Color = ButtonColor.Blue, Size = new(82, 86), Position = new(x, 0) };
}
