using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Tutorial;

/// <summary>The popup that tells a new player that he has enough coins to finish his restaurant, with a button that leads there.</summary>
public sealed class PanelHandlerBuildReminder : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;
    public FloatingIcons FloatingIcons = null!;
    public GameEvent ChangeScreenToMeta = null!;

    private readonly Button buildReminderMetaButton = new()
    {
        Name = "BuildReminderMetaButton", Size = new(124), Components = { new SpaceTap() },
        Children =
        {
            new Picture { Source = "Glow", Tint = PaletteColors.Gold, Size = new(260) },
            new Picture { Source = "frame/IconPlateOrange", RelativeSize = Vector2.One },
            new Picture { Source = "MenuRestaurant", RelativeSize = new(0.76f) },
            new Picture { Source = "Hand", Size = new(130), Position = new(-84, -84), Rotation = 160 },
        },
    };

    protected override bool IsPanelSolid => false;

    /// <summary>Makes the screen so dark that the button to the restaurant is the only light one.</summary>
    protected override byte BackgroundImageMaxAlphaValue => Dark;

    public override void ShowPanel()
    {
        base.ShowPanel();
        var icon = FloatingIcons.GetFloatingIconWithName("Meta")?.Object;
        buildReminderMetaButton.Position = icon == null ? new(0, 200) : icon.ToCanvas(icon.Size / 2) - GameHost.CanvasSize / 2;
    }

    protected override SceneObject CreatePanel()
    {
        buildReminderMetaButton.Clicked = () =>
        {
            HidePanel();
            ChangeScreenToMeta.Raise();
        };
        var words = new Text
        {
            Value = LocalizationManager.TutorialBuildReminder(), Position = new(0, -6), Size = new(520, 104), FontSize = 32,
            Style = TextStyle.Plain(PaletteColors.Night),
        };
        return new SceneObject
        {
            Children =
            {
                new Skeleton("Corgi") { Animation = "Talk", Position = new(-160, -147), Size = new(250, 302) },
                new Panel { Size = new(580, 150), Radius = 36, Children = { words } },
                buildReminderMetaButton,
            },
        };
    }
}
