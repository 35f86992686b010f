using Bistro.Engine;
using Bistro.Game.Localization;

namespace Bistro.Game.DevTools;

/// <summary>Shows a title in each of its looks, bent or straight.</summary>
public sealed class TitlesPage : Component
{
    private const float Bow = 120;

    private readonly Text layer = new() { Size = new(600, 170), FontSize = 110, MaxLines = 1, Components = { new WarpText() } };
    private readonly Dropdown looks = new()
    {
        Name = "Looks", Size = new(560, 70), Position = new(0, 40), Options = Enum.GetNames<FontConfig.FontType>(),
    };
    private FontWrapper title = null!;
    private bool isBent;

    protected override void Layout()
    {
        title = new() { Texts = [layer], Warps = [layer.Get<WarpText>()!] };
        looks.Changed = ShowLook;
        Object.Children.Add(
            new SceneObject { Position = new(0, -180), Children = { layer }, Components = { title } }, looks,
            new SceneObject { Position = new(0, 140), Children = { Controls.Button("Bend", Bend) } });
    }

    protected override void Start()
    {
        title.SetTextString("Bon appétit!");
        ShowLook();
        Bend();
    }

    private void ShowLook() => title.SetFontType((FontConfig.FontType)looks.Value);

    private void Bend() => title.SetWarp((isBent = !isBent) ? Bow : 0);
}
