/*
 * Builds the spin button and gives the rest of the class the means to move and colour it. The key,
 * ButtonTrigger, slides inside a fixed slot, and callers place it through KeyPosition, which turns
 * their heights into positions. PressArea covers the whole button and stays still while the key
 * sinks; it passes touches on to the button's pointer methods, which subclasses override. Layout
 * has to run before the look or the shine can be seen, as it joins the parts together.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Slot;

public abstract partial class SpinButtonController
{
    /// <summary>
    /// The key's longest way down: 0.17 - (-0.06) = 0.23 in the unit of the height constants,
    /// scaled by YUp.Unit to the unit of the layout.
    /// </summary>
    private const float Travel = (ButtonBasePosY - ButtonBaseDownPosY) * YUp.Unit;
    private static readonly Vector2 KeySize = new(292, 106);

    /// <summary>Holds everything of the spin button that is seen and touched.</summary>
    protected readonly SceneObject PlayButtonBase = new() { RelativeSize = Vector2.One };

    /// <summary>The part of the spin button that moves down when it is pressed.</summary>
    protected readonly SceneObject ButtonTrigger = new() { Name = "Key", Size = KeySize, Anchor = Place.Top, Pivot = Place.Top };

    private readonly Panel body = new() { RelativeSize = Vector2.One, EdgeDepth = 0, Radius = KeySize.Y / 2, HasShadow = false };
    private readonly Panel edge = new() { EdgeDepth = 0, Radius = KeySize.Y / 2, HasShadow = false, HasHighlight = false };
    private readonly Text label = new() { RelativeSize = Vector2.One, Size = new(-44, 0), FontSize = 64, MaxLines = 1 };
    private readonly Picture shine = new() { Source = "Ray", Size = new(90, 260), Rotation = 25, Alpha = 0 };

    private Tween? shineMotion;

    protected override void Layout()
    {
        // Without Travel in the height, the lowered key would have no room: the slot needs 106 +
        // Travel, and the rest is border.
        Object.Size = KeySize + new Vector2(28, 28 + Travel);
        Object.Children.Add(PlayButtonBase);
        PlayButtonBase.Children.Add(
            new Panel { Color = PanelColor.Orange, RelativeSize = Vector2.One, Radius = KeySize.Y / 2 + 18, EdgeDepth = 10 },
            new SceneObject
            {
                Size = KeySize + new Vector2(0, Travel), Anchor = Place.Top, Pivot = Place.Top, Position = new(0, 9),
                Children = { edge, ButtonTrigger },
            },
            new PressArea(this) { RelativeSize = Vector2.One });
        // The edge fills the slot, which is taller than the key by Travel, and doesn't move. The
        // key slides down over it, so less of the edge shows beneath the key the deeper it sinks.
        edge.RelativeSize = Vector2.One;
        // The mask cuts the moving light to the key's rounded shape.
        ButtonTrigger.Children.Add(body, new Mask { RelativeSize = Vector2.One, Radius = KeySize.Y / 2, Children = { shine } }, label);
    }

    protected void SetLook(SurfaceColor color, string text)
    {
        body.Color = color;
        // The edge gets the same shade in all three places, so it looks flat beside the body.
        edge.Color = new SurfaceColor(color.Edge, color.Edge, color.Edge);
        label.Style = color.TextStyle;
        label.Value = text;
        // IsHeldUp is read only here, so the look must be set again when it changes; FollowShow
        // reports that moment.
        label.Alpha = IsHeldUp ? 0.5f : 1;
    }

    /// <summary>Lets light run over the spin button once.</summary>
    protected void PlayShine()
    {
        shine.Position = new Vector2(-KeySize.X / 2 - 60, 0);
        shine.Alpha = 0.7f;
        // The motion is built once, kept and restarted. It runs from x = -206 to 206, as 292 / 2 +
        // 60 = 206, which takes the light's centre past both ends of the key.
        shineMotion ??= shine.MoveTo(new Vector2(KeySize.X / 2 + 60, 0), 0.6f).Ease(Ease.InOutQuad).Keep();
        shineMotion.Restart();
    }

    /// <summary>
    /// Heights count from the released key: 0.17 gives an offset of 0, and -0.06 gives -0.23, the
    /// full travel.
    /// </summary>
    protected static Vector2 KeyPosition(float height) => YUp.World(0, height - ButtonBasePosY);

    /// <summary>The area that takes the player's press. It follows his finger even when that leaves the button.</summary>
    protected sealed class PressArea : SceneObject
    {
        private readonly SpinButtonController button;
        private bool isInside;

        public PressArea(SpinButtonController button)
        {
            this.button = button;
            IsTouchable = true;
        }

        protected override void OnPointerDown(Pointer pointer)
        {
            isInside = true;
            button.OnPointerDown();
        }

        protected override void OnPointerMove(Pointer pointer)
        {
            // Leaving the area ends the hold, so automatic spins can't start any more. Coming back
            // doesn't press again, but the later release still reaches the button.
            if (isInside && !Contains(pointer.Position)) button.OnPointerExit();
            isInside = Contains(pointer.Position);
        }

        protected override void OnPointerUp(Pointer pointer) => button.OnPointerUp();
        /// <summary>
        /// A cancelled touch counts as a release; otherwise the button would stay pressed.
        /// </summary>
        protected override void OnPointerCancel(Pointer pointer) => button.OnPointerUp();
    }
}
