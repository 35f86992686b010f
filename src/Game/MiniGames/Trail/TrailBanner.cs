using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// <summary>
/// Large text that rises from the console to the middle of the screen and disappears. It shows a double move or the result of a bonus.
/// </summary>
internal sealed class TrailBanner : SceneObject
{
    private readonly Title text = new() { FontSize = 130, Size = new(330, 170) };

    public TrailBanner()
    {
        IsActive = false;
        Children.Add(new Picture { Source = "trail/TrailBurst", Size = new(420) }, text);
    }

    public void Play(string words)
    {
        this.KillTweens();
        text.Value = words;
        Position = YUp.World(0, -3.5f);
        Scale = Vector2.Zero;
        IsActive = true;
        this.NewSequence()
            .Insert(0, this.ScaleTo(1, 0.2f).Ease(Ease.OutQuad))
            .Insert(0, this.MoveTo(Vector2.Zero, 0.5f).Ease(Ease.OutQuad))
            .Insert(1, this.ScaleTo(0, 0.2f).Ease(Ease.InQuad))
            .AppendCall(() => IsActive = false);
    }
}
