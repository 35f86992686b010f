using System.Numerics;
using Bistro.Engine;
using static Bistro.Wire.TeamChatMessageType;

namespace Bistro.Game.Social;

/// <summary>The layout of one kind of chat row. Text and Bar count from the bubble's top left corner, Button from its top right.</summary>
internal sealed record ChatRowShape(Vector2 Size, float X = 0)
{
    private static readonly ChatRowShape Empty = new(new Vector2(10, 10));
    private static readonly ChatRowShape Words = new(new Vector2(415, 150), 60) { TextSize = new(355, 90), Text = YUp.Canvas(20, -45) };
    private static readonly ChatRowShape Energy = Words with
    {
        TextSize = new(270, 30),
        Button = YUp.Canvas(-50, -110),
        Bar = YUp.Canvas(130, -112),
    };
    private static readonly ChatRowShape Card = Energy with
    {
        Size = new(415, 180),
        NameWidth = 290,
        Date = new(20, 138),
        Button = YUp.Canvas(-50, -140),
    };
    private static readonly ChatRowShape Picture = new(new Vector2(250, 180), -30) { NameWidth = 210, Date = new(20, 38) };
    private static readonly ChatRowShape Application = new(new Vector2(540, 120)) { TextSize = new(400, 30), Text = YUp.Canvas(105, -20) };
    private static readonly ChatRowShape Notice = new(new Vector2(540, 50)) { TextSize = new(445, 30), Text = YUp.Canvas(20, -10) };
    private static readonly ChatRowShape Mission = new(new Vector2(540, 125)) { TextSize = new(280, 85), Text = YUp.Canvas(145, -25) };
    private static readonly ChatRowShape Gift = Energy with
    {
        Size = new(415, 180),
        TextSize = new(355, 30),
        Button = YUp.Canvas(-80, -140),
        Bar = YUp.Canvas(105, -136),
    };

    public float NameWidth { get; private init; } = 225;

    /// <summary>The place of the message's date. Null for the top right corner, beside the name.</summary>
    public Vector2? Date { get; private init; }
    public Vector2 TextSize { get; private init; }
    public Vector2 Text { get; private init; }
    public Vector2 Button { get; private init; }
    public Vector2 Bar { get; private init; }

    /// <summary>Whether the row is a bubble beside the sender's face. All other rows are as wide as the chat.</summary>
    public bool IsBubble => X != 0;

    public static ChatRowShape Of(Wire.TeamChatMessageType type) => type switch
    {
        Chat => Words,
        EnergyRequest => Energy,
        CardRequest => Card,
        Wire.TeamChatMessageType.Emote => Picture,
        JoinRequest => Application,
        Join or Leave => Notice,
        TeamMissionStart or TeamMissionChange or TeamMissionEnd => Mission,
        TeamOfferPurchase => Gift,
        _ => Empty,
    };
}
