using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.World;

/// <summary>Shows a chef's level and experience, and a banner when he reaches a new level.</summary>
public sealed class ChefLevelBar : Component
{
    /// <summary>How many seconds the bar of a chef's experience takes from empty to full.</summary>
    private const float BaseDuration = 2;

    public LocalizationManager LocalizationManager = null!;
    public GameObjectLocator ChefExpPopupTarget = null!;

    private readonly ProgressBar slider = new()
    {
        Name = "ChefExp", Color = ButtonColor.Purple, Size = new(340, 44), Position = new(22, 0),
    };
    private readonly Title textChefLevel = new() { Name = "ChefLevel", Size = new(56), FontSize = 40, Position = new(0, -3) };
    private readonly Title levelUpLevelText = new() { Size = new(380, 80), FontSize = 62, Position = new(0, -34) };
    private readonly Title levelUpStarText = new() { Size = new(300, 60), FontSize = 48, Position = new(0, 34) };
    private readonly Panel panelLevelUp = new()
    {
        Name = "PanelLevelUp", Color = PanelColor.Plum, Size = new(440, 170), Position = new(0, 470), IsActive = false,
    };

    private readonly Particles levelUpStarVFX = Confetti.New();
    private readonly Particles levelUpLightLineVFX = new()
    {
        Sources = ["Sparkle", "Star5"], Size = new(340, 40), Position = new(0, 520), Rate = 50, PictureSize = new(24, 54), Spread = 0,
        Speed = new(300, 600), Lifetime = new(0.5f, 0.8f), Palette = [PaletteColors.GoldLight],
        SizeOverLife = static life => 1 - life * life, IsActive = false,
    };

    /// <summary>The state of the chef that the bar shows now. Its next motion starts from there.</summary>
    private ChefSkinPlayer.Chef shown = new();

    public void UpdateSliderValues(ChefSkinPlayer.Chef chef)
    {
        slider.KillTweens();
        slider.Value = FillOf(chef);
        Write(chef);
    }

    /// <summary>
    /// Shows that the chef has got experience. Stars is how many the player got for all new levels. LeveledUp is called if the chef reaches
    /// a level, and done when all has been shown.
    /// </summary>
    public void Grow(ChefSkinPlayer.Chef chef, int stars, Action leveledUp, Action done)
    {
        bool isLevelUp = chef.ChefLevel > shown.ChefLevel;
        float target = isLevelUp ? 1 : FillOf(chef), seconds = BaseDuration * Math.Clamp(target - FillOf(shown), 0, 1);
        int goal = (isLevelUp ? shown : chef).TotalExperience;
        NewSequence()
            .Insert(0, slider.FillTo(target, seconds))
            .Insert(0, slider.Count(shown.ChefExperience, isLevelUp ? goal : chef.ChefExperience, seconds,
                points => WritePoints(points, goal))
                .Ease(Ease.OutQuad))
            .Call(seconds, () =>
            {
                Write(chef);
                (isLevelUp ? leveledUp : done)();
                if (isLevelUp) PlayLevelUpAnimation(stars, done);
            });
    }

    protected override void Layout()
    {
        var badge = new Panel
        {
            Color = ButtonColor.Blue, Size = new(76, 78), EdgeDepth = 7, Position = new(-166, 0), Children = { textChefLevel },
        };
        panelLevelUp.Children.Add(levelUpLevelText, levelUpStarText);
        levelUpStarVFX.Position = panelLevelUp.Position;
        Object.Children.Add(slider, badge, levelUpLightLineVFX, levelUpStarVFX, panelLevelUp);
        ChefExpPopupTarget.ObjectHeld = badge;
    }

    /// <summary>Shows the banner for a new level. Meanwhile the bar fills with the experience beyond that level.</summary>
    private void PlayLevelUpAnimation(int stars, Action done)
    {
        slider.Value = shown.IsMaxLevel ? 1 : 0;
        levelUpLevelText.Value = $"{LocalizationManager.PopupSkinScreenLevel()} {shown.ChefLevel}";
        levelUpStarText.Value = ChefTexts.Stars(stars);
        panelLevelUp.Scale = Vector2.Zero;
        panelLevelUp.IsActive = levelUpLightLineVFX.IsActive = levelUpStarVFX.IsActive = true;
        NewSequence()
            .Insert(0, panelLevelUp.ScaleTo(1, 0.5f).Ease(Ease.OutBack))
            .Insert(0.5, slider.FillTo(FillOf(shown), BaseDuration * FillOf(shown)))
            .Insert(2.5, panelLevelUp.ScaleTo(0, 0.5f).Ease(Ease.InBack))
            .Call(3, () =>
            {
                panelLevelUp.IsActive = levelUpLightLineVFX.IsActive = levelUpStarVFX.IsActive = false;
                done();
            });
    }

    private void Write(ChefSkinPlayer.Chef chef)
    {
        (shown, textChefLevel.Value) = (chef, $"{chef.ChefLevel}");
        WritePoints(chef.ChefExperience, chef.TotalExperience);
    }

    private void WritePoints(long points, int goal) => slider.Text = $"{points.ToPrice()}/{goal.ToPrice()}";

    private static float FillOf(ChefSkinPlayer.Chef chef) =>
        chef.IsMaxLevel || chef.TotalExperience <= 0 ? 1 : Math.Min(1, (float)chef.ChefExperience / chef.TotalExperience);
}
