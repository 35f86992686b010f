using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// <summary>The offers that run for some time, each with an icon beside the slot machine.</summary>
public sealed class OffersFeature : Feature
{
    private const string Winter = "Winter";

    public StringVariableConfigDictionary StringVariableConfigDictionary = null!;

    protected override void Declare()
    {
        Generic("ID_Offer_StarterPack", OfferNames.StarterPack, new(PanelColor.Orange, "offers/Basket"),
            design => design.IsPercentTextEnabled = design.IsBodyTextEnabled = true);
        Generic("ID_Offer_LevelUp", OfferNames.LevelUp, new(ButtonColor.Purple, "Trophy"),
            design => design.IsLevelTextEnabled = design.IsBodyTextEnabled = true);
        Generic("ID_Offer_Weekend", OfferNames.Weekend, new(OfferLook.Mint, "offers/Grill"),
            design => (design.BannerAddress, design.IsPercentTextEnabled, design.IsBodyTextEnabled) = ("offers/Ribbon", true, true));

        OnePlusOne("ID_Offer_OnePlusOne", OfferNames.OnePlusOne, new(OfferLook.Berry, "offers/Cherries"))
            .AvailableDesignConfigs["B"] = new() { Look = new(OfferLook.Mint, "offers/Cherries") };
        OnePlusOne("ID_Offer_OnePlusGame", OfferNames.OnePlusGame, new(ButtonColor.Blue, "offers/Cloche"));

        PickOne("ID_Offer_PickOne", OfferNames.PickOne, count: 3, new(OfferLook.Berry, "offers/Sundae"));
        PickOne("ID_Offer_PickAll", OfferNames.PickAll, count: 4, new(OfferLook.Mint, "offers/Skewer"));
        DeclarePersonalized();
    }

    private void Generic(string variableName, string placement, OfferLook look, Action<DesignConfigOffers> dress)
    {
        var design = Offer<PanelHandlerOfferGeneric, DesignConfigOffers>(variableName, placement, StoreProductLabel.OfferSpecial);
        design.Look = look;
        dress(design);
        dress(design.SeasonalDesignConfigs[Winter] = new() { Look = look.InWinter });
        OfferIcon(variableName, look);
    }

    private DesignConfigOnePlusOne OnePlusOne(string variableName, string placement, OfferLook look)
    {
        var design = Offer<PanelHandlerOfferOnePlusOne, DesignConfigOnePlusOne>(variableName, placement, StoreProductLabel.OfferSpecial);
        design.Look = look;
        OfferIcon(variableName, look);
        return design;
    }

    private void PickOne(string variableName, string placement, int count, OfferLook look)
    {
        var design =
            Offer<PanelHandlerOfferPickOne, DesignConfigProductCell>(variableName, placement, StoreProductLabel.OfferPickOne, count);
        design.Look = look;
        design.SeasonalDesignConfigs[Winter] = new()
        {
            Look = look.InWinter, ColumnColors = [OfferLook.Frost, ButtonColor.Blue, OfferLook.Frost],
        };
        OfferIcon(variableName, look);
    }

    private void DeclarePersonalized()
    {
        const string variableName = "ID_Offer_Personalized";
        var design = Offer<PanelHandlerPersonalizedOffer, DesignConfigPersonalizedOffer>(
            variableName, OfferNames.Personalized, StoreProductLabel.OfferSpecial);
        design.Look = new(PanelColor.Plum, "offers/Bento");
        Assets.Get<PlayerProduct>(OfferNames.Personalized).MinSelectablePersonalizedRewardAmount =
            PanelHandlerPersonalizedOfferSelection.MostOptions;
        Popup<PanelHandlerPersonalizedOfferSelection>("ID_Popup_PersonalizedOfferSelection", "personalized_offer_selection");
        OfferIcon(variableName, design.Look);
    }

    private void OfferIcon(string variableName, OfferLook look) => Icon(
        variableName, StringVariableConfigDictionary.Elements[Assets.Get<StringVariable>(variableName)],
        new() { SpriteBackground = look.Hero, HasTimer = true });
}
