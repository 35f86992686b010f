using System.Numerics;
using Bistro.Game.Framework;

namespace Bistro.Game.Raids;

/// <summary>The pictures of the arena's popups.</summary>
public sealed class DesignConfigArena : DesignConfig
{
    public string BackgroundDefault = "arena/Entrance";
    public string BackgroundIntroduction = "arena/Introduction", RibbonIntroduction = "arena/Ribbon", ArrowIconIntroduction = "arena/Arrow";
    public string BuildIconIntroduction = "arena/Build", ChestIconIntroduction = "arena/Chest";
    public string LeaderboardIconIntroduction = "arena/Podium", RowBackgroundIntroduction = "arena/Row";
    public string BackgroundCompleted = "arena/Victory", AvatarFrameCompleted = "arena/AvatarFrame";
}

/// <summary>The places from which the parts of the arena's introduction slide in, and those where they stop.</summary>
public sealed class DesignConfigArenaIntroduction : DesignConfig
{
    public Vector2 RibbonOutPosition = new(0, -820), RibbonInPosition = new(0, -490);
    public Vector2 RowOutPosition_1 = new(-700, -270), RowInPosition_1 = new(0, -270);
    public Vector2 RowOutPosition_2 = new(700, 10), RowInPosition_2 = new(0, 10);
    public Vector2 RowOutPosition_3 = new(-700, 290), RowInPosition_3 = new(0, 290);
}
