using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Shop;
using Bistro.Game.Ui;
using Bistro.Wire;
using SkiaSharp;

namespace Bistro.Game.Slot;

/// <summary>The look of the coin slot in one of its themes. CoinSlotThemes sets the values.</summary>
public sealed class DesignConfigCoinSlot : DesignConfig
{
    public StringVariable CurrentDesignConfigCoinSlot = null!;

    public Dictionary<string, DesignConfigCoinSlot> DesignConfigCoinSlotVariants { get; } = [];

    public OfferLook OutOfCoinLook { get; set; } = new(PanelColor.Plum, "shop/ShopCoin6") { HasHeaps = false };

    public string EntryPopupBackground { get; set; } = "MagicWoodEntry";
    public string StringLocalizationEntryPopupTitle { get; set; } = "EntryPopup_Title";
    public Box EntryPopupTitle { get; set; } = new(new(0, -310), new(460, 90));
    public TextStyle EntryPopupTitleTextStyle { get; set; } = Title.Golden;
    public float EntryPopupTitleTextCharacterSpacing { get; set; }
    public Box EntryPopupInfo { get; set; } = new(new(0, 236), new(480, 96));
    public TextStyle EntryPopupInfoTextStyle { get; set; } = PanelColor.Night.TextStyle;
    public float EntryPopupInfoTextArch { get; set; }
    public Box EntryPopupInfoUnlock { get; set; } = new(new(0, 320), new(490, 56));
    public bool IsEntryPopupInfoUnlockEnabled { get; set; } = true;

    /// <summary>The name of the coin slot's theme. It is part of its pictures' addresses: "coinslot/AncientBank/Backdrop".</summary>
    public string Theme { get; init; } = CoinSlotThemes.MagicWood;

    public string BackgroundSlot => PictureOf("Backdrop");
    public string SlotMachineSkeletonDataAsset => $"{Theme}Machine";
    public Vector2 OutcomeHolderLocalPosition { get; init; } = new(0, -166);

    /// <summary>The pictures of the symbols, in their order on the reels.</summary>
    public string[] ReelIcon => [.. Enumerable.Range(0, CoinSlotRules.Symbols).Select(symbol => PictureOf($"Symbol{symbol}"))];

    /// <summary>The picture that stands for the coin slot's theme: its most valuable symbol.</summary>
    public string Emblem => PictureOf("Symbol4");

    public string[] GameInfoPopupIcons => ReelIcon;
    public string StringLocalizationInfoPopupTitle { get; init; } = "InfoPopup_Title";
    public string BonusIconSkinName { get; init; } = "CoinSlotBonusReelIcon";

    public Vector2 WheelBaseLocalPosition { get; init; } = new(0, -322);
    public float WheelBaseLocalScale { get; init; } = 1;

    /// <summary>The colours of the bonus wheel's slices, which repeat.</summary>
    public SurfaceColor[] Wheel { get; init; } = [ButtonColor.Blue, OfferLook.Berry, OfferLook.Mint];

    public TextStyle WheelTextMaterial { get; init; } = PanelColor.Night.TextStyle;

    /// <summary>The pictures of the particles that fly off the bonus wheel when it starts, and when it has stopped.</summary>
    public string[] WheelTurnParticleTemplate { get; init; } = ["Sparkle"];
    public string[] WheelSweepParticleTemplate { get; init; } = ["Sparkle", "Star"];

    public Vector2 FillBarBaseLocalPosition { get; init; } = new(-96, 24);
    public float FillBarBaseLocalScale { get; init; } = 1;
    public SurfaceColor EnergyBarForeground { get; init; } = ButtonColor.Green;

    public Vector2 MissionInfoTabBaseLocalPosition { get; init; } = new(0, 212);
    public SurfaceColor MissionInfoTab { get; init; } = PanelColor.Plum;
    public TextStyle BarMissionTitleMaterial => MissionInfoTab.TextStyle;

    public Vector2 BetInfoTabBaseLocalPosition { get; init; } = new(0, 346);
    public Vector2 BetTextLocalPosition { get; init; } = new(20, 8);
    public Vector2 BetButtonMinusLocalPosition { get; init; } = new(-178, 0);
    public Vector2 BetButtonPlusLocalPosition { get; init; } = new(178, 0);
    public SurfaceColor BetInfoTab { get; init; } = PanelColor.Night;
    public SurfaceColor BetIconMinus { get; init; } = ButtonColor.Gold;
    public SurfaceColor BetIconPlus { get; init; } = ButtonColor.Gold;

    public Vector2 ChefLocalPosition { get; init; } = new(334, 530);
    public float ChefLocalScale { get; init; } = 1;
    public string CorgiSkinName { get; init; } = "Wizard";

    public SurfaceColor MissionRewardPopup => MissionInfoTab;
    public string SagaPopupBackground => BackgroundSlot;
    public Box SagaTitle { get; init; } = new(new(0, -490), new(470, 90));
    public Vector2 SagaPanelRewardsTopAnchoredPosition { get; init; } = new(0, -340);
    public Vector2 SagaPanelRewardsMapAnchoredPosition { get; init; } = new(0, 150);
    public bool SagaPanelPathBaseEnabled { get; init; } = true;

    /// <summary>The colour of the curtain before the coin slot. TransitionSkinName names the picture on it.</summary>
    public SKColor TransitionCloth { get; init; } = CurtainLook.CoinSlot.Cloth;
    public string TransitionSkinName { get; init; } = "Emblem";

    /// <summary>The theme of the running coin slot event, or this design if there is no theme with that name.</summary>
    public DesignConfigCoinSlot GetCurrentDesignConfig() =>
        DesignConfigCoinSlotVariants.GetValueOrDefault(CurrentDesignConfigCoinSlot.Value, this);

    /// <summary>Gives each symbol of the reels its picture in this theme.</summary>
    public void UpdateReelData(ReelData[] reelData)
    {
        foreach (var (symbol, icon) in reelData.Zip(ReelIcon)) symbol.SetPicture(icon);
    }

    public string PictureOf(string name) => $"coinslot/{Theme}/{name}";
}
