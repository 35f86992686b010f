using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Ui;

public sealed partial class FloatingIcon
{
    private const float TopSize = 84, BottomSize = 104, CountSize = 30, DotSize = 22;

    private readonly IconButton button = new() { Components = { new YieldsToSwipe() } };
    private readonly Badge notification = new() { Anchor = Place.Center };
    private readonly Text timerText = new() { Name = "Timer", RelativeSize = Vector2.One, Size = new(-6, 0), FontSize = 18, MaxLines = 1 };
    private readonly Text textRank = new() { Name = "Rank", RelativeSize = Vector2.One, Size = new(-6, -4), FontSize = 20, MaxLines = 1 };
    private readonly Text customText = new() { Size = new(90, 28), Position = new(0, -32), FontSize = 20, MaxLines = 1, IsActive = false };
    private readonly Picture lockIcon = new()
    {
        Name = "Lock", Source = "Lock", Size = new(42, 42), Anchor = new(0.8f, 0.78f), IsActive = false,
    };
    private readonly SpeechBubble widget = new() { Name = "Widget", FontSize = 24, IsActive = false };
    private readonly SceneObject backgroundTimer = new()
    {
        Size = new(88, 26), Anchor = Place.Bottom, Position = new(0, -9), IsActive = false,
    };
    private readonly Panel timerPlate = new()
    {
        Color = PanelColor.Night, RelativeSize = Vector2.One, EdgeDepth = 2, Radius = 10, HasShadow = false, HasHighlight = false,
    };

    private readonly Panel backgroundRank = new()
    {
        Color = ButtonColor.Gold, Size = new(36, 32), EdgeDepth = 4, Radius = 14, HasShadow = false,
    };

    /// <summary>The medal of the first three ranks. It covers the rank's plate.</summary>
    private readonly Picture medal = new() { Source = "RankMedal", Size = new(52), Position = new(0, 5) };

    private Skeleton? skeleton;

    /// <summary>The icon's skeleton, for features that play more than its two animations. Null if the icon is a picture.</summary>
    public Skeleton? Skeleton => skeleton;

    private string SkinName => Design.SkeletalSkinNameAlternative?.Invoke() ?? Design.SkeletalSkinName;

    /// <summary>Shows the picture, the plate and the size of the icon's design.</summary>
    public void SetGraphic()
    {
        button.Plate = !Design.HasFrame ? "" : Design.SpriteFrame ?? Design.AlignmentType switch
        {
            Alignment.TopLeft => "frame/IconPlatePurple",
            Alignment.TopRight => "frame/IconPlateBlue",
            _ => "frame/IconPlateOrange",
        };
        button.Picture.RelativeSize = new Vector2(Design.HasFrame ? 0.76f : 1);
        timerPlate.IsActive = Design.TimerHasBackground;
        SetSize();
        SetSpriteDirectly(Design.SpriteBackground);
        skeleton?.Destroy();
        skeleton = null;
        if (Design.SkeletalData == "") return;
        button.Picture.Children.Add(skeleton = new Skeleton(Design.SkeletalData) { Size = button.Picture.Size });
        SetSkeletalSkin();
    }

    public void SetSpriteDirectly(string picture) => button.Picture.Source = picture;

    public void SetSize() => SetSizeDirectly(Design.Size ?? new Vector2(Design.IsTop ? TopSize : BottomSize));

    public void SetSizeDirectly(Vector2 size) => Object.Size = button.Size = size;

    /// <summary>Enlarges the icon's timer again when the icons of a crowded column shrink, so that it can still be read.</summary>
    internal void KeepTimerReadable(Vector2 scaleOfIcon) => backgroundTimer.Scale = Vector2.One / scaleOfIcon;

    /// <summary>Moves the icon's timer this far up from the middle of the icon.</summary>
    public void SetTimerPosition(float y) => (backgroundTimer.Anchor, backgroundTimer.Position) = (Place.Center, YUp.Canvas(0, y));

    public void SetCustomTextPosition(float y) => customText.Position = YUp.Canvas(0, y);

    public void SetCustomText(bool condition, string text) => (customText.IsActive, customText.Value) = (condition, text);

    /// <summary>Plays one of the skeleton's two animations, "Idle" or "Loop".</summary>
    public void SetSkeletalCondition(string animation) => skeleton?.Play($"{SkinName}/{SkinName}{animation}");

    /// <summary>Shows or hides the icon's badge, at the side that is towards the middle of the screen.</summary>
    public void ShowNotification(bool isShown, string text)
    {
        notification.Position = (Design.IsLeft ? YUp.Canvas(33, 35) : YUp.Canvas(-30, 30)) * button.Size.X / TopSize;
        notification.Size = new Vector2(text == "" ? DotSize : CountSize);
        notification.Show(isShown, text);
    }

    protected override void Layout()
    {
        Object.Name = $"Button_{row.Id.Value}";
        timerText.Style = customText.Style = PanelColor.Night.TextStyle;
        textRank.Style = ButtonColor.Gold.TextStyle;
        backgroundRank.Anchor = new Vector2(Design.IsLeft ? 0.18f : 0.82f, 0.14f);
        (widget.Anchor, widget.Tail) = Design.IsLeft ? (Place.Right, Place.Left) : (Place.Left, Place.Right);
        backgroundTimer.Children.Add(timerPlate, timerText);
        backgroundRank.Children.Add(medal, textRank);
        button.Face.Children.Add(customText, backgroundTimer, backgroundRank, lockIcon, notification);
        button.Clicked = OnButtonClicked;
        Object.Children.Add(button, widget);
    }

    private void SetSkeletalSkin()
    {
        if (skeleton == null || skeleton.Skin == SkinName) return;
        skeleton.Skin = SkinName;
        SetSkeletalCondition(IsVisible && !Design.IgnoreSkeletalConditionSet ? "Loop" : "Idle");
    }
}
