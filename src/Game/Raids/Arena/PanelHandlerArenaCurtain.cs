using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

/// <summary>The curtain that hides how the restaurant changes at the end of an arena season.</summary>
public sealed class PanelHandlerArenaCurtain : PanelHandler
{
    public const float MoveSeconds = 0.75f;
    private const float OpensAfter = 1.9f, HalfWidth = 324;

    public AudioClip ArenaCurtainSFX = null!;

    private readonly Picture[] halves = [Half(), Half()];

    protected internal override bool IsBackButtonFunctional => false;
    protected override bool SkipAnimation => true;
    protected override byte BackgroundImageMaxAlphaValue => 0;

    public override void ShowPanel()
    {
        base.ShowPanel();
        CloseCurtain();
        Invoke(OpenCurtain, OpensAfter);
    }

    public void CloseCurtain()
    {
        (halves[0].Position, halves[1].Position) = (new(-HalfWidth * 1.5f, 0), new(HalfWidth * 1.5f, 0));
        MoveHalves(HalfWidth * 0.49f);
    }

    public void OpenCurtain()
    {
        MoveHalves(HalfWidth * 1.5f);
        HideWithDelay(MoveSeconds);
    }

    protected override SceneObject CreatePanel() => new() { RelativeSize = Vector2.One, Children = { halves[0], halves[1] } };

    private static Picture Half() => new() { Source = "arena/ArenaCurtain", Size = new(HalfWidth, GameHost.CanvasSize.Y) };

    private void MoveHalves(float x)
    {
        AudioSourceHolder.PlaySFX(ArenaCurtainSFX);
        halves[0].MoveTo(new Vector2(-x, 0), MoveSeconds).Ease(Ease.InOutQuad);
        halves[1].MoveTo(new Vector2(x, 0), MoveSeconds).Ease(Ease.InOutQuad);
    }
}
