using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Ui;
using Bistro.Wire;
using static Bistro.Game.Shop.IAPLadderConfig;

namespace Bistro.Game.Shop;

/// <summary>The ladders: offers of several steps, some free, some for a video, some for money.</summary>
public sealed class LaddersFeature : Feature
{
    /// <summary>The places of a ladder's steps that stand in rows of two and wind downwards.</summary>
    private static readonly Vector2[] Winding =
        [new(-154, -44), new(154, -44), new(154, 212), new(-154, 212), new(-154, 468), new(154, 468)];

    public LadderConfigHolder LadderConfigHolder = null!;
    public LadderConfigReader LadderConfigReader = null!;
    public GameEvent RequestConfigIAPLadder = null!;

    protected override void Declare()
    {
        InMainScene<WebIAPLadderManager>();
        OnInit(InitStep.Ladders, init => LadderConfigReader.ParseIAPLadderConfig(init.Player.Ladders));

        var pancakes = Ladder<PanelHandlerLadder>(1, DesignTypes.Shift, new(ButtonColor.Blue, "offers/Pancakes"), new(280, 232), Winding);
        pancakes.AvailableDesignConfigs["B"] =
            new() { Look = pancakes.Look with { Color = OfferLook.Mint }, StepSize = pancakes.StepSize, StepPositions = Winding };
        Ladder<PanelHandlerLadder>(2, DesignTypes.Page, new(OfferLook.Berry, "offers/Donuts"), new(280, 232), Winding);
        Ladder<PanelHandlerLadder>(3, DesignTypes.Triple, new(PanelColor.Orange, "offers/Burgers"), new(202, 440), Row(3, 210))
            .EnableArrows = false;
        Ladder<PanelHandlerLadder>(4, DesignTypes.Stable, new(ButtonColor.Purple, "offers/Cakes"), new(280, 232), Winding[..4]);
        Ladder<PanelHandlerOnePlusMany>(5, DesignTypes.Shift, new(OfferLook.Mint, "offers/Sushi"), new(194, 440), Row(3, 212));
        Ladder<PanelHandlerOnePlusMany>(6, DesignTypes.Steady, new(OfferLook.Berry, "offers/Cupcakes"), new(144, 440), Row(4, 158));
    }

    private static Vector2[] Row(int count, float spacing) =>
        [.. Enumerable.Range(0, count).Select(i => new Vector2((i - (count - 1) / 2f) * spacing, 70))];

    private DesignConfigLadder Ladder<T>(int type, DesignTypes layout, OfferLook look, Vector2 stepSize, Vector2[] places)
        where T : PanelHandlerLadderBase, new()
    {
        var config = LadderConfigHolder.Ladders[type] = Assets.Get<IAPLadderConfig>($"IAPLadderConfig{type}");
        var design = Assets.Get<DesignConfigLadder>($"DesignConfigLadder{type}");
        config.DesignType = layout;
        design.Look = look;
        design.StepSize = stepSize;
        design.StepPositions = places;
        config.CountdownData.CountdownEndEvents.Add(RequestConfigIAPLadder);
        SkipAfterPurchase(Popup<T>($"ID_Popup_Ladder{type}", PlayerLadderDto.PopupOf(type)).With(config, design));
        Icon($"ID_Popup_Ladder{type}", config, new() { SpriteBackground = look.Hero, HasTimer = true });
        return design;
    }
}
