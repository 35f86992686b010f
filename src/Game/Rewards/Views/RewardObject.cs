using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Rewards;

/// <summary>
/// A reward as the player sees it everywhere, with a halo behind it and its amount below. When it is collected, it gets a tick.
/// </summary>
public abstract class RewardObject : SceneObject
{
    private const float FontShare = 0.3f, NarrowestText = 60;
    private static readonly TextStyle ValueStyle = PanelColor.Night.TextStyle with { OutlineWidth = 0.2f };

    private Skeleton? halo;
    private string haloSkin = "White";

    protected RewardObject(Button button)
    {
        Button = button;
        (button.RelativeSize, button.Clicked, button.IsTouchable) = (Vector2.One, OnTap, false);
        button.Children.Add(Halo, Figure, RewardText, Tick);
        Children.Add(button);
    }

    public RewardDataObject Reward { get; private set; } = new();
    public string RewardName => Reward.Name ?? "";
    public TextVisibility TextVisibilityType { get; set; }

    /// <summary>The smallest font size for the reward's amount.</summary>
    public float SmallestFont
    {
        get;
        set
        {
            field = value;
            SetTextSize(Size.X, Size.Y);
        }
    } = 20;

    public RewardFigure Figure { get; } = new() { RelativeSize = Vector2.One };
    public Text RewardText { get; } = new() { Anchor = Place.Bottom, MaxLines = 1, Style = ValueStyle, IsActive = false };
    public SceneObject Halo { get; } = new() { Name = "Halo", RelativeSize = new(1.5f), IsActive = false };
    public Picture Tick { get; } = new() { Source = "Check", RelativeSize = new(0.7f), Anchor = new(0.62f, 0.52f), IsActive = false };

    protected Button Button { get; }

    /// <summary>The panel that explains rewards. Null if this scene doesn't have one.</summary>
    protected UIRewardContentPanel? ContentPanel => UIRewardContentPanel.Of(Game);

    public virtual void SetReward(RewardLook look, RewardDataObject reward, string haloSkinName = "White")
    {
        Reward = reward;
        Name = RewardName;
        haloSkin = haloSkinName;
        halo?.Skin = haloSkinName;
        Figure.Alpha = Halo.Alpha = 1;
        Figure.Show(look);
        SetText();
    }

    public void SetText()
    {
        RewardText.Value = Game.Assets.Get<RewardTexts>().GetValueTextForRewardType(Reward).TrimStart();
        RewardText.IsActive = RewardTexts.GetRewardTextEnability(TextVisibilityType, Reward.Name);
        SetTextColor();
    }

    public void SetTextColor() => RewardText.Tint = RewardTexts.GetTextColorForRewardType(Reward.Name);

    /// <summary>Fits the text with the reward's amount into a cell of that size, at its lower edge.</summary>
    public void SetTextSize(float x, float y)
    {
        RewardText.Size = new Vector2(Math.Max(x, NarrowestText), Math.Max(y / 2, SmallestFont * 1.25f));
        RewardText.Position = new Vector2(0, -y / 10);
        RewardText.FontSize = Math.Max(Math.Min(x, y) * FontShare, SmallestFont);
    }

    public virtual void ToggleHalo(bool isEnabled)
    {
        if (isEnabled && halo == null)
            Halo.Children.Add(halo = new Skeleton("Halo") { RelativeSize = Vector2.One, Skin = haloSkin, Animation = "Loop" });
        Halo.IsActive = isEnabled;
    }

    public void EnableTick()
    {
        Tick.CompleteTweens();
        (Tick.Scale, Tick.IsActive) = (Vector2.One, true);
    }

    /// <summary>Shows that the reward was claimed: a copy rises, shrinks and fades, above everything else in parent.</summary>
    public void CloneRewardAndAnimate(SceneObject parent, Action? onDone = null)
    {
        var clone = CloneFigure(parent);
        clone.FadeTo(0, 0.5f).Delay(1);
        clone.ScaleTo(clone.Scale * 0.7f, 1).Delay(0.15f).Ease(Ease.InCubic);
        clone.MoveTo(clone.Position + YUp.Canvas(0, 200), 1.6f).Ease(Ease.InCubic).OnComplete(() =>
        {
            clone.Destroy();
            onDone?.Invoke();
        });
    }

    /// <summary>Creates a copy of the figure in parent. It has the same place and the same size on the screen.</summary>
    public RewardFigure CloneFigure(SceneObject parent)
    {
        var diagonal = parent.ToLocal(Figure.ToCanvas(Figure.Size)) - parent.ToLocal(Figure.ToCanvas(default));
        // Calculated from the diagonal, because the reward can be turned, for example on a wheel.
        var clone = new RewardFigure { Size = Figure.Size * diagonal.Length() / Math.Max(1, Figure.Size.Length()) };
        parent.Children.Add(clone);
        clone.Show(Figure.Look);
        clone.CanvasPosition = Figure.CanvasPosition;
        return clone;
    }

    protected abstract void OnTap();

    protected override void OnResized()
    {
        base.OnResized();
        SetTextSize(Size.X, Size.Y);
    }
}
