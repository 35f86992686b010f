using System.Numerics;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>
/// The corner in which an icon's column begins. Offers, passes and most boosters are at the top left, games and rankings at the top right.
/// </summary>
public enum Alignment
{
    TopLeft = 1, BottomLeft, TopRight, BottomRight,
}

/// <summary>How a feature's icon looks and where it is. Make variants like this: design with { SpriteBackground = "…" }.</summary>
public sealed record DesignConfigFloatingIcon
{
    public Alignment AlignmentType { get; init; } = Alignment.TopLeft;

    /// <summary>The picture of the icon, if it isn't an animated skeleton.</summary>
    public string SpriteBackground { get; set; } = "";

    /// <summary>The name of the icon's skeleton. For each skin X it must have the animations "X/XIdle" and "X/XLoop".</summary>
    public string SkeletalData { get; init; } = "";
    public string SkeletalSkinName { get; set; } = "";

    /// <summary>Names another skin that is used instead of SkeletalSkinName while this doesn't return null.</summary>
    public Func<string?>? SkeletalSkinNameAlternative { get; init; }

    /// <summary>Whether the skeleton keeps its quiet animation after the icon has appeared.</summary>
    public bool IgnoreSkeletalConditionSet { get; init; }

    /// <summary>The picture of the plate behind the icon. Null for the usual plate of its corner.</summary>
    public string? SpriteFrame { get; init; }
    public bool HasFrame { get; init; } = true;

    /// <summary>The size of the icon. Null for the usual size of its corner.</summary>
    public Vector2? Size { get; init; }

    /// <summary>Whether the server's order is directly the icon's place in its column. Always true in the bottom corners.</summary>
    public bool IgnoreSorting { get => field || !IsTop; init; }

    /// <summary>Whether the icon shows the countdown of its config. When the countdown has ended, the icon disappears.</summary>
    public bool HasTimer { get; set; }
    public bool TimerHasBackground { get; init; } = true;
    public bool HasProgressBar { get; init; }

    /// <summary>Whether the icon can have a badge: a number, or on the left a dot until the player looks at the feature today.</summary>
    public bool HasNotification { get; init; } = true;
    public Func<int>? NotificationVariable { get; init; }
    public Func<int>? RankVariable { get; init; }

    /// <summary>The name of the GameObjectLocator by which other classes find the icon, such as those of the tutorial.</summary>
    public string? GameObjectLocator { get; init; }

    /// <summary>Whether the player's level has opened the feature. If not, the icon has a lock, and a tap only tells the level.</summary>
    public Func<bool>? IsUnlocked { get; init; }
    public int LevelToUnlock { get; init; }

    /// <summary>The key of the icon's present variant in AvailableSkins. A key with "_" and the season at the end is preferred.</summary>
    public string CurrentSkin { get; set; } = "Base";
    public Dictionary<string, DesignConfigFloatingIcon> AvailableSkins { get; } = [];

    public bool IsLeft => AlignmentType is Alignment.TopLeft or Alignment.BottomLeft;
    public bool IsTop => AlignmentType is Alignment.TopLeft or Alignment.TopRight;

    /// <summary>The icon's variant for the current season. A sub-season replaces the season even if it has no variant.</summary>
    public DesignConfigFloatingIcon GetCurrentDesignConfig(string season, string subSeason)
    {
        if (AvailableSkins.Count == 0) return this;
        string suffix = subSeason != Seasons.Default ? subSeason : season;
        if (suffix != Seasons.Default && AvailableSkins.TryGetValue($"{CurrentSkin}_{suffix}", out var seasonal)) return seasonal;
        return AvailableSkins.GetValueOrDefault(CurrentSkin, this);
    }
}
