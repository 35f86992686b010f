using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Social;

/// <summary>The badge of a team: an emblem on a coloured shield. Every number gives another pair.</summary>
public sealed class TeamBadge : Picture
{
    public const int Count = Wire.TeamLimits.BadgeCount;

    private static readonly string[] Shields = ["red", "blue", "green", "plum", "orange", "teal", "pink", "night"];

    // The numbers of shields and emblems have no common divisor, so every pair comes before one repeats.
    private static readonly string[] Emblems =
    [
        "Pizza", "Star", "Energy", "Diamond", "Rewards_crown", "Coin", "MenuChefs", "GiftBox", "Trophy", "Chest", "MenuRestaurant",
        "MenuCards", "Farm",
    ];

    private readonly Picture emblem = new() { RelativeSize = new Vector2(0.54f) };

    public TeamBadge()
    {
        Source = "TeamShield";
        Size = new Vector2(96);
        Badge = 0;
        Children.Add(emblem);
    }

    public int Badge
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, Count - 1);
            (ShownLayers, emblem.Source) = (Shields[field % Shields.Length], Emblems[field % Emblems.Length]);
        }
    }
}
