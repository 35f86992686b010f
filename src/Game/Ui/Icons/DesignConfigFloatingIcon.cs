using System.Numerics;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>
/// The corner from which an icon's column grows. Offers, passes and most boosters stand top left, games and ranks top right.
/// </summary>
public enum Alignment
{
    TopLeft = 1, BottomLeft, TopRight, BottomRight,
}

/// <summary>How a feature's icon looks and where it stands. Variants are made from it: design with { SpriteBackground = "…" }.</summary>
public sealed record DesignConfigFloatingIcon
{
    public Alignment AlignmentType { get; init; } = Alignment.TopLeft;

    /// <summary>The picture, unless the icon is a skeleton.</summary>
    public string SpriteBackground { get; set; } = "";

    /// <summary>The name of a skeleton that has for each skin X the animations "X/XIdle" and "X/XLoop".</summary>
    public string SkeletalData { get; init; } = "";
    public string SkeletalSkinName { get; set; } = "";

    /// <summary>Another skin, for as long as it names one.</summary>
    public Func<string?>? SkeletalSkinNameAlternative { get; init; }

    /// <summary>The skeleton stays in its idle animation after it has come in.</summary>
    public bool IgnoreSkeletalConditionSet { get; init; }

    /// <summary>The plate behind the picture; by default that of its corner.</summary>
    public string? SpriteFrame { get; init; }
    public bool HasFrame { get; init; } = true;

    /// <summary>By default that of its corner.</summary>
    public Vector2? Size { get; init; }

    /// <summary>The server's order is then the icon's slot itself. The bottom corners always go by that.</summary>
    public bool IgnoreSorting { get => field || !IsTop; init; }

    /// <summary>Shows the config's countdown, and leaves when that has run out.</summary>
    public bool HasTimer { get; set; }
    public bool TimerHasBackground { get; init; } = true;
    public bool HasProgressBar { get; init; }

    /// <summary>Without a count, an icon on the left has a dot until the feature was looked at today.</summary>
    public bool HasNotification { get; init; } = true;
    public Func<int>? NotificationVariable { get; init; }
    public Func<int>? RankVariable { get; init; }

    /// <summary>The name of the GameObjectLocator by which flights and tutorials find the icon.</summary>
    public string? GameObjectLocator { get; init; }

    /// <summary>While this is false the icon wears a lock, and a tap only tells the level.</summary>
    public Func<bool>? IsUnlocked { get; init; }
    public int LevelToUnlock { get; init; }

    /// <summary>The variant in use: a key of AvailableSkins, to which "_" and the season are added if there is such an entry.</summary>
    public string CurrentSkin { get; set; } = "Base";
    public Dictionary<string, DesignConfigFloatingIcon> AvailableSkins { get; } = [];

    public bool IsLeft => AlignmentType is Alignment.TopLeft or Alignment.BottomLeft;
    public bool IsTop => AlignmentType is Alignment.TopLeft or Alignment.TopRight;

    /// <summary>A sub-season that is set wins, also when it has no variant.</summary>
    public DesignConfigFloatingIcon GetCurrentDesignConfig(string season, string subSeason)
    {
        if (AvailableSkins.Count == 0) return this;
        string suffix = subSeason != Seasons.Default ? subSeason : season;
        if (suffix != Seasons.Default && AvailableSkins.TryGetValue($"{CurrentSkin}_{suffix}", out var seasonal)) return seasonal;
        return AvailableSkins.GetValueOrDefault(CurrentSkin, this);
    }
}
