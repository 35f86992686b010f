/*
 * Draws one duelist and animates his pile of gold. Show or ShowNobody sets who stands there and
 * restores the undamaged gold, while SetBar and MovePile set the bar and the height separately, so
 * a caller must keep the two in step. Gold, chef and lightning hang on one moving object behind a
 * mask, so they rise and sink together.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;
using Bistro.Game.World;

namespace Bistro.Game.Raids;

/// One side of a duel: a chef on a pile of gold that grows with his points, and below him his face, name and bar.
public sealed class PvPSide : SceneObject
{
    /// <summary>
    /// Vertical positions grow downwards, so the smaller number is the higher pile.
    /// </summary>
    private const float PileLowY = 250, PileHighY = 60;

    private readonly SceneObject pile = new() { Position = new(0, PileLowY) };
    private readonly Picture gold = new() { Source = "contests/GoldPile", Pivot = Place.Top, Position = new(0, -16), Size = new(260, 300) };
    private readonly ChefView chef = ChefView.Animated();
    private readonly Picture lightning = new() { Source = "contests/Lightning", Position = new(0, -270), Size = new(150, 300), Alpha = 0 };
    private readonly Avatar face = new() { Position = new(0, 330), Size = new(88, 92) };
    private readonly Text nameText = new()
    {
        Position = new(0, 398), Size = new(250, 36), Style = RowLook.Ink, FontSize = 26, MaxLines = 1, IsRich = false,
    };
    private readonly ProgressBar bar = new() { Position = new(0, 442), Size = new(250, 44) };

    /// -1 is the player's side, on the left.
    public PvPSide(int side)
    {
        Position = new(side * 140, -160);
        (chef.Pivot, chef.Size, chef.Scale) = (Place.Bottom, new(200, 240), new(-side, 1));
        face.FrameColor = bar.Color = side < 0 ? ButtonColor.Blue : ButtonColor.Red;
        pile.Children.Add(gold, chef, lightning);
        Children.Add(new Mask { Size = new(280, 640), Children = { pile } }, face, nameText, bar);
    }

    public void Show(string name, string image, int chefId, int skinId)
    {
        (chef.IsActive, nameText.Value, gold.Source) = (true, name, "contests/GoldPile");
        chef.Show(chefId, skinId);
        face.Show(image);
    }

    public void ShowNobody()
    {
        (chef.IsActive, nameText.Value, gold.Source) = (false, "?", "contests/GoldPile");
        face.Show(null);
    }

    public void SetBar(float share, string text) => (bar.Value, bar.Text) = (share, text);

    public void MovePile(float share, float seconds)
    {
        // Stops a move still under way, which would otherwise pull the pile towards its old
        // target.
        pile.KillTweens();
        // A share of 0.5 ends at 155; 1.3 is cut to 1 and ends at 60.
        pile.MoveTo(new Vector2(0, float.Lerp(PileLowY, PileHighY, Math.Clamp(share, 0, 1))), seconds).Ease(Ease.InCubic);
    }

    /// <summary>
    /// Does nothing while the chef has no animator.
    /// </summary>
    public void Play(string move) => chef.Animator?.SetTrigger(move);

    public void StrikeWithLightning()
    {
        (lightning.Alpha, gold.Source) = (1, "contests/GoldPileDamaged");
        // The bolt stays for 0.3 and then fades over 0.5, but the damaged gold remains until the
        // next Show or ShowNobody.
        lightning.FadeTo(0, 0.5f).Delay(0.3f);
    }
}
