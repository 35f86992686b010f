using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using SkiaSharp;

namespace Bistro.Game.World;

public sealed partial class PanelHandlerChefSkinSelect
{
    private static readonly string[] ChefBonusSprites = ["Reel_CoinSack", "Reel_Attack", "Reel_Heist"];
    private static readonly TextStyle OnPaper = TextStyle.Plain(PaletteColors.Night, isBold: true);
    private static readonly TextStyle OnNight = TextStyle.Plain(SKColors.White, isBold: true);

    private readonly SceneObject content = new() { RelativeSize = Vector2.One, IsActive = false };

    /// <summary>Holds all that belongs to the chef in focus: his name, level, food and outfits.</summary>
    private readonly Group details = new() { RelativeSize = Vector2.One };
    private readonly ChefCarousel carousel = new() { Position = new(0, -150) };
    private readonly ChefLevelBar levelBar = new() { Object = { Position = new(0, -540) } };
    private readonly Title textChefName = new() { Name = "ChefName", Size = new(460, 80), FontSize = 62, Position = new(0, -622) };
    private readonly Panel panelSkinName = Tag("SkinNameTag", PanelColor.Night, new(200, 56), new(-206, -470));
    private readonly Panel panelChefSelected = Tag("PanelChefSelected", PanelColor.Night, new(240, 56), new(0, 4));
    private readonly Panel panelHungry = Tag("ChefHungry", ButtonColor.Red, new(176, 56), new(218, -470));
    private readonly Panel panelBoostTimer = Tag("BoostTimer", ButtonColor.Green, new(176, 56), new(218, -470));
    private readonly Picture panelChefNotUnlocked = new()
    {
        Name = "PanelChefNotUnlocked", Source = "Lock", Size = new(110), Position = new(0, -24),
    };
    private readonly PushButton buttonSelectChef = new() { Name = "SelectChef", Size = new(260, 76), Position = new(0, 2) };
    private readonly SceneObject panelInteractionActive = new(), panelInteractionInactive = new() { Name = "LockedChefInfo" };
    private readonly Picture chefBonusImage = new() { Size = new(72), Position = new(-258, 98) };
    private readonly Text textChefBonusInfoActive = Line(OnPaper, new(430, 60), new(0, 98));
    private readonly Text textChefBonusInfo = Line(OnNight, new(500, 76), new(0, -46));
    private readonly Text textChefLevelUnlockInfo = Line(OnNight, new(500, 76), new(0, 36));
    private readonly Text currentBoostInfoText = Line(OnNight, new(440, 46), new(0, -32));
    private readonly Text nextBoostInfoText = Line(OnNight, new(440, 46), new(0, 22));
    private readonly PushButton chefInfoButton = new()
    {
        Name = "ChefInfoButton", Icon = "Info", Color = ButtonColor.Blue, Size = new(62, 64), Position = new(262, 100),
    };
    private readonly Panel infoPanelParent = new()
    {
        Name = "ChefInfo", Color = PanelColor.Night, Size = new(490, 140), Pivot = Place.BottomRight, Position = new(290, 62),
        IsActive = false,
    };

    private readonly FeedButton buttonChefBoostFree = new() { Name = "FeedFree", Position = new(-200, 210) };
    private readonly FeedButton buttonChefBoost = new() { Name = "FeedFood", Position = new(0, 210) };
    private readonly FeedButton buttonChefExperience = new() { Name = "UseExp", Position = new(200, 210) };
    private readonly SceneObject panelHandlerTimerFeedButton = new() { Name = "FeedTimer", Position = new(0, 22) };
    private readonly Button imageOutfitCollectionBanner = new() { Name = "Wardrobe", Size = new(104), Position = new(255, 356) };
    private readonly Scroll scrollRect = new() { Name = "Outfits", Size = new(516, 402), Position = new(-56, 489) };
    private readonly Grid cellObjectParent = new()
    {
        Size = new(516, 0), CellSize = SkinCellObject.CellSize, Spacing = 10, Padding = new(8), FitsChildren = true, Align = Place.TopLeft,
    };

    private PanelHandlerTimer boostTimer = null!;
    private Text textSkinName = null!;

    protected override void Layout()
    {
        (Object.Size, Object.IsOpaque) = (GameHost.CanvasSize, true);
        GameObjectLocatorChefScreen.ObjectHeld = Object;
        LayOutStage();
        LayOutFeeding();
        LayOutOutfits();
        infoPanelParent.Children.Add(currentBoostInfoText, nextBoostInfoText);
        details.Children.Add(
            textChefName, panelSkinName, panelHungry, panelBoostTimer, panelChefNotUnlocked, panelChefSelected, buttonSelectChef,
            panelInteractionActive, panelInteractionInactive, scrollRect, levelBar);
        content.Children.Add(
            new Panel { Size = new(680, 700), Position = new(0, 400), Radius = 40 }, imageOutfitCollectionBanner, details, infoPanelParent);
        Object.Children.Add(new Picture { Source = "ChefKitchen", RelativeSize = Vector2.One }, content);
    }

    private void LayOutStage()
    {
        (buttonSelectChef.Text, buttonSelectChef.Clicked) = (LocalizationManager.SkinScreenSelect(), OnButtonClickedSelectChef);
        WordsOn(panelChefSelected).Value = LocalizationManager.SkinScreenInUse();
        WordsOn(panelHungry).Value = LocalizationManager.SkinScreenHungry();
        (textSkinName = WordsOn(panelSkinName)).Name = "SkinName";
        panelBoostTimer.Components.Add(boostTimer = new PanelHandlerTimer { TextCountdown = WordsOn(panelBoostTimer) });
        content.Children.Add(
            carousel, ChefFoodPopupTarget.ObjectHeld = new SceneObject { Position = new(0, -256) },
            new PushButton
            {
                Name = "ExplainChefs", Text = "?", FontSize = 40, Color = ButtonColor.Blue, Size = new(62, 64), Position = new(274, -622),
                Clicked = ExplainChefs,
            },
            Arrow("PreviousChef", "ArrowLeft", -266, OnButtonClickedPreviousChef),
            Arrow("NextChef", "ArrowRight", 266, OnButtonClickedNextChef));
    }

    private void LayOutFeeding()
    {
        (buttonChefBoostFree.Clicked, buttonChefBoost.Clicked) = (OnButtonClickedChefFeedFree, OnButtonClickedChefFeedFood);
        (buttonChefExperience.Clicked, chefInfoButton.Clicked) = (OnButtonClickedChefUseExp, InfoButtonClicked);
        buttonChefBoost.SetLook(ButtonColor.Green, RewardPictures.Of("chef_food"));
        (ChefFoodTarget.ObjectHeld, ChefExpTarget.ObjectHeld) = (buttonChefBoost.Picture, buttonChefExperience.Picture);
        var wait = Line(ButtonColor.Grey.TextStyle, new(164, 40), default);
        panelHandlerTimerFeedButton.Children.Add(wait);
        panelHandlerTimerFeedButton.Components.Add(new PanelHandlerTimer
        {
            TextCountdown = wait, CountdownData = ChefSkinPlayer.CountdownDataPlayerChefFoodFree,
        });
        buttonChefBoostFree.Children.Add(panelHandlerTimerFeedButton);
        panelInteractionActive.Children.Add(
            chefBonusImage, textChefBonusInfoActive, chefInfoButton, buttonChefBoostFree, buttonChefBoost, buttonChefExperience);
        panelInteractionInactive.Children.Add(new Panel
        {
            Color = PanelColor.Night, Size = new(580, 196), Radius = 30, Position = new(0, 174),
            Children = { textChefBonusInfo, textChefLevelUnlockInfo },
        });
    }

    private void LayOutOutfits()
    {
        (scrollRect.Content, scrollRect.DragStarted) = (cellObjectParent, ScrollRectOnInitializePotentialDrag);
        imageOutfitCollectionBanner.Clicked = OpenWardrobe;
        imageOutfitCollectionBanner.Children.Add(
            new Picture { Source = "frame/IconPlateOrange", RelativeSize = Vector2.One },
            new Picture { Source = "MenuOutfits", Size = new(80) });
    }

    private static PushButton Arrow(string name, string icon, float x, Action clicked) =>
        new()
        {
            Name = name, Icon = icon, Color = ButtonColor.Blue, Size = new(78, 82), Position = new(x, -70), Clicked = clicked,
            ClickSound = "",
        };

    private static Panel Tag(string name, SurfaceColor color, Vector2 size, Vector2 position) =>
        new() { Name = name, Color = color, Size = size, Position = position, EdgeDepth = 5, Radius = 25 };

    private static Text WordsOn(Panel tag)
    {
        var words = Line(tag.Color.TextStyle, tag.Size - new Vector2(26, 14), new(0, -3));
        tag.Children.Add(words);
        return words;
    }

    private static Text Line(TextStyle style, Vector2 size, Vector2 position) =>
        new() { Style = style, Size = size, Position = position, FontSize = 28 };
}
