using Bistro.Engine;
using Bistro.Game.Rewards;
using Bistro.Game.Shop;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

public sealed partial class PanelHandlerRouletteGame
{
    private const int CellsPerDesignRow = 4;
    private const string SpeedMultiplier = "SpeedMultiplier";

    private readonly Picture background = new() { Size = GameHost.CanvasSize }, banner = new();
    private readonly Title title = new() { FontSize = 62 };
    private readonly CrossButton closeButton = new();
    private readonly SceneObject cellParent = new() { Name = "Cells" };

    private readonly PrizeCelebration celebration = new(FlightLayer, burst: 7);

    /// <summary>Dark layers between the prizes and the picture behind them, for the party game and for the arcade.</summary>
    private readonly Backdrop gardenLamps = NewLamps(), machineLamps = NewLamps();

    private readonly SceneObject partyContents = new() { Name = "Party" };
    private readonly Skeleton cook = new() { Position = new(30, -238), Size = new(373.23f, 484.64f) };
    private readonly Picture grill = new() { Position = new(0, 234), Size = new(600, 620) };
    private readonly TimeLeft partyTimer = new();
    private readonly Text nextClaimText = NewNextClaimText();
    private readonly PriceButton claimButton = new() { Name = "ClaimCell" };

    private readonly SceneObject arcadeContents = new() { Name = "Arcade" };
    private readonly Skeleton machine = new() { Size = GameHost.CanvasSize }, redButton = new() { Size = new(220, 180) };
    private readonly UIProgressBarController missionBar = new() { Object = { Position = new(-22, -286), Size = new(400, 46) } };
    private readonly UIInventory UIInventory = new() { Object = { Position = new(206, 388), Size = new(124) } };

    private readonly Picture tokenIcon = new()
    {
        Source = RewardPictures.Of(ArcadeConfig.Token), Position = new(0, -22), Size = new(88),
    };

    private readonly Text levelText = new()
    {
        Name = "ArcadeLevel", Position = new(-22, -336), Size = new(300, 40), FontSize = 30, MaxLines = 1, Style = Title.Golden,
    };

    private readonly Text tokenText = new()
    {
        Name = "ArcadeTokens", Position = new(0, -2), Size = new(96, 36), FontSize = 32, MaxLines = 1, Style = PanelColor.Night.TextStyle,
    };

    private readonly Text playText = new() { Size = new(140, 56), FontSize = 44, MaxLines = 1, Style = ButtonColor.Red.TextStyle };

    private readonly Animator machineAnimator = new()
    {
        Controller = new() { new("Arm-Idle"), Once("TicketSingle", "Arm-Idle"), Once("ArmSingle", "Arm-Idle") },
    };

    private readonly Animator redButtonAnimator = new()
    {
        Controller = new() { new("Idle"), Once("RedButtonPressFull", "Idle"), Once("RedButtonPressHalf", "Idle") },
    };

    private Backdrop Lamps => isArcade ? machineLamps : gardenLamps;

    protected override SceneObject CreatePanel()
    {
        (PanelPostOpenEvent, closeButton.Clicked) = (PanelPostOpenFunction, HidePanel);
        (claimButton.MayStart, claimButton.Started, claimButton.Ended) = (MayClaim, ObservePaymentStarted, ObservePaymentEnded);
        partyTimer.Countdown = PartyGameConfig.CountdownData;
        partyContents.Children.Add(cook, grill, partyTimer, nextClaimText, claimButton);
        arcadeContents.Children.Add(machine, levelText, missionBar, TokenCounter(), PlayButton(), UIInventory);
        return new SceneObject
        {
            Size = GameHost.CanvasSize,
            Children =
            {
                background, gardenLamps, partyContents, arcadeContents, machineLamps, celebration, cellParent, banner, title, closeButton,
            },
        };
    }

    private static Backdrop NewLamps() => new() { IsTouchable = false };

    private static AnimatorState Once(string name, string next) =>
        new(name) { On = name, Next = next, Mix = 0.05f, SpeedParameter = SpeedMultiplier };

    private void PanelPostOpenFunction()
    {
        if (IsOpen) Resume();
    }

    private Button TokenCounter() => new()
    {
        Name = "TokenCounter", Position = new(-206, 388), Size = new(130, 140), Clicked = OnClickArcadeToken,
        Children =
        {
            tokenIcon,
            new Panel { Color = PanelColor.Night, Position = new(0, 44), Size = new(116, 46), EdgeDepth = 4, Children = { tokenText } },
            new Picture { Source = "Plus", Position = new(46, -50), Size = new(36) },
        },
    };

    private Button PlayButton() => playButton = new()
    {
        Name = "PlayArcade", Position = new(0, 388), Size = redButton.Size, Clicked = OnButtonClickedClaim,
        OnPointerDownAction = PointerDown, Children = { redButton },
    };

    private void SetLook()
    {
        var design = currentDesignConfig;
        background.ShownLayers = design.BackgroundLayers;
        (banner.IsActive, banner.Position, banner.Size) = (design.HasBanner, design.BannerPosition, design.BannerSize);
        (title.Position, title.Size, title.Style) = (design.TitlePosition, design.TitleSize, design.TitleFontMaterial);
        title.Arch = design.IsTitleHasWarp ? design.TitleWarpAmount : 0;
        title.Value = LocalizationManager.PopupRouletteGameTitle(PopupTypeID!.Value);
        (closeButton.Position, partyTimer.Position) = (design.CloseButtonPosition, design.TimerPosition);
        (arcadeContents.IsActive, partyContents.IsActive) = (isArcade, !isArcade);
        if (isArcade) SetUpMachine();
        else SetUpCook();
    }

    private void SetUpCook()
    {
        currentDesignConfig.SkeletalData.AssignTo(cook);
        cook.Skin = defaultDesignConfig.GetSeasonalSkinName();
        grill.Source = ContentStore.Find("bundles/BarbecueParty/PartyGrill");
    }

    /// <summary>Prepares the arcade machine when its pictures have arrived. If it is ready already, nothing happens.</summary>
    private void SetUpMachine()
    {
        if (machine.Get<Animator>() != null) return;
        currentDesignConfig.SkeletalData.AssignTo(machine);
        redButton.Data = Game.Assets.Get<SkeletonData>("bundles/VivediDodovu/ArcadeButton");
        playText.Value = LocalizationManager.MenuPlay();
        redButton.OnBones["forText-RedButton"] = playText;
        machine.Components.Add(machineAnimator);
        redButton.Components.Add(redButtonAnimator);
        machineAnimator.SetFloat(SpeedMultiplier, ArcadeAnimationSpeed);
        missionBar.ProgressConfig = ArcadeConfig;
        missionBar.DisableBarComponents();
        missionBar.ToggleProgressBarRewardsInfoButtonVisibilityAndClickability(isVisible: false, isClickable: true);
    }

    private void AddCell()
    {
        var cell = new RouletteGameCellObject { Name = $"Cell{CellObjects.Count}" };
        cell.SetUIRewardBackgroundInfoButtonProperties(isVisible: false, isClickable: true);
        CellObjects.Add(cell);
        cellParent.Children.Add(cell);
    }

    private void SetCell(int index)
    {
        var (cell, design) = (CellObjects[index], currentDesignConfig);
        (cell.Position, cell.Size) = (design.CellPositions[index], design.CellSizes[index]);
        cell.SetCellDesign(OfRow(design.CellImages), OfRow(design.CellBlues), OfRow(design.CellGlows), OfRow(design.CellGrays));
        cell.SetGlowSize(design.CellGlowSizes[index]);
        cell.SetGraySize(design.CellGraySizes[index]);
        cell.SetRewardSize(design.RewardSize);
        cell.SetRowData(CurrentConfig.Items[index]);

        string OfRow(string[] layers) => layers[Math.Min(index / CellsPerDesignRow, layers.Length - 1)];
    }
}
