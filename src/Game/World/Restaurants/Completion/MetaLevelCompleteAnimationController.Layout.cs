/*
 * Builds and animates the celebration's stage, which stays inactive until it is needed. OpenParty
 * shrinks all parts to nothing and starts the fireworks; TriggerLevelCompletedPopupAnimation fills
 * in the texts and pops the parts up one after another. A tap on the button leads to
 * HideAnimation, which shrinks them again, and ClearStage finally resets what the next celebration
 * would otherwise inherit. The other half of the class decides when each step runs and stores
 * bringsLevel and tutorialPrize, on which the texts depend.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;
using SkiaSharp;

namespace Bistro.Game.World;

public sealed partial class MetaLevelCompleteAnimationController
{
    private const float FireworkEvery = 0.45f;
    private static readonly Easing Pop = Ease.OutBackBy(2);

    private static readonly SKColor[] PartyColors =
        [PaletteColors.Gold, PaletteColors.Coral, PaletteColors.BlueLight, PaletteColors.GreenLight, new(0xFFFF6FB5)];

    public LocalizationManager LocalizationManager = null!;
    public MetaSpriteDataCollection MetaSpriteDataCollection = null!;
    public MetaLevelMapDictionary MetaLevelMapDictionary = null!;
    public ContentStore ContentStore = null!;
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip MetaLevelCompletedSFX = null!, ConfettiSFX = null!, FireworkSFX = null!;

    private readonly Backdrop background = new() { Name = "LevelCompleted", IsActive = false };
    private readonly SceneObject party = new() { RelativeSize = Vector2.One };
    private readonly Title textLevelCompleted = new() { Size = new(590, 170), Position = new(0, -490), FontSize = 70, MaxLines = 2 };
    private readonly SceneObject trophy = new() { Position = new(0, -130), IsOnePicture = true };
    private readonly SceneObject prizeHolder = new() { Position = new(0, 290) };
    private readonly Picture medal = new() { Source = "restaurant/Laurel", Size = new(620, 620) };
    private readonly Landscape landscape = new(width: 640) { Size = GameHost.CanvasSize, Position = new(0, 236) };
    private readonly Picture building = new() { Size = new(440, 440), Position = new(0, -40) };
    private readonly Picture prizeHalo = new() { Source = "Shine", Size = new(340, 340) };
    private readonly Picture[] stars = [NewStar(), NewStar(), NewStar(), NewStar(), NewStar()];
    private readonly Title newSeason = new() { Size = new(420, 70), Position = new(0, 200), FontSize = 50, MaxLines = 1 };
    private readonly Title prizeText = new() { Name = "LevelPrize", Size = new(240, 80), Position = new(0, 92) };
    private readonly Text reachedLevel = new()
    {
        Name = "ReachedLevel", Size = new(470, 44), Position = new(0, 448), FontSize = 36, MaxLines = 1, Style = PanelColor.Night.TextStyle,
    };
    private readonly PushButton nextLevelButton = new()
    {
        Name = "NextLevel", Size = new(470, 112), Position = new(0, 530), FontSize = 42, Components = { new BackTap(), new SpaceTap() },
    };

    /// <summary>
    /// Emits only when LetOffFireworks tells it to. A spark shrinks slowly at first and then
    /// faster: halfway through its life it still has 0.75 of its size.
    /// </summary>
    private readonly Particles fireworkAnimation = new()
    {
        Sources = ["Sparkle"], StaysBehind = true, PlaysWhenShown = false, Spread = 360, Speed = new(330, 460), Drag = 2.6f,
        Gravity = new(0, 140), Lifetime = new(0.8f, 1.2f), PictureSize = new(24, 44), Palette = PartyColors,
        SizeOverLife = static life => 1 - life * life,
    };

    private readonly Particles confetti = Confetti.New();

    private Routine? fireworks;

    /// <summary>
    /// The stars are listed besides the trophy that holds them, because each has a scale of its own
    /// and pops after the trophy.
    /// </summary>
    private SceneObject[] PoppingParts => [textLevelCompleted, trophy, prizeHolder, reachedLevel, nextLevelButton, .. stars];

    protected override void Layout()
    {
        (Object.RelativeSize, Object.Layer) = (Vector2.One, Layers.Banners);
        nextLevelButton.Clicked = OnButtonClickedNextLevel;
        // The radius is half of 412, so the mask cuts the landscape to a circle. The building is
        // added outside the mask and isn't cut.
        trophy.Children.Add(medal, new Mask { Size = new(412), Radius = 206, Position = new(0, -6), Children = { landscape } }, building);
        trophy.Children.Add(stars);
        trophy.Children.Add(newSeason);
        prizeHolder.Children.Add(prizeHalo, new Picture { Source = "Energy", Size = new(160, 160) }, prizeText);
        party.Children.Add(fireworkAnimation, trophy, prizeHolder, textLevelCompleted, confetti, reachedLevel, nextLevelButton);
        background.Children.Add(party);
        Object.Children.Add(background);
    }

    private static Picture NewStar() => new() { Source = "Star" };

    /// <summary>Starts the celebration of a finished restaurant with fireworks. Its texts appear later.</summary>
    private void OpenParty()
    {
        // Parts start at zero so that the later tweens can grow them. The button is also inactive,
        // so it can't be used before the texts are known.
        foreach (var part in PoppingParts) part.Scale = Vector2.Zero;
        (background.IsActive, nextLevelButton.IsActive) = (true, false);
        fireworks = StartRoutine(LetOffFireworks());
    }

    /// <summary>
    /// Runs once the level-up has been answered, if one was awaited. Without energy, null hides the
    /// prize.
    /// </summary>
    private void TriggerLevelCompletedPopupAnimation(long? energy)
    {
        ShowTrophy();
        textLevelCompleted.Value = LocalizationManager.PopupGeneralMetaLevelCompleted();
        nextLevelButton.Text = TextOfButton();
        // ShownLevel still gives the finished level, although the server may have moved the player
        // on already. After level 4 this therefore reads 5.
        reachedLevel.Value = bringsLevel ? LocalizationManager.PopupGeneralLevel($"{LevelAdvance.ShownLevel + 1}") : "";
        (prizeHolder.IsActive, prizeText.Value) = (energy != null, $"{energy}");
        // Interaction is switched on again here, because HideAnimation switched it off at the end
        // of an earlier celebration.
        nextLevelButton.IsActive = nextLevelButton.IsInteractable = true;
        background.DimTo(191, 1);
        prizeHalo.RotateTo(360, 6).Ease(Ease.Linear).Loop();
        textLevelCompleted.ScaleTo(1, 1).Ease(Pop);
        trophy.ScaleTo(1, 0.6f).Delay(0.1f).Ease(Ease.OutBack);
        // The five stars start 0.14 s apart, from 0.6 s to 1.16 s. The first one starts just
        // before the trophy reaches full size at 0.7 s.
        for (int i = 0; i < stars.Length; i++) stars[i].ScaleTo(1, 0.3f).Delay(0.6f + 0.14f * i).Ease(Pop);
        prizeHolder.ScaleTo(1, 0.5f).Delay(1.4f).Ease(Pop);
        reachedLevel.ScaleTo(1, 0.5f).Delay(1.7f).Ease(Pop);
        nextLevelButton.ScaleTo(1, 0.5f).Delay(2).Ease(Pop);
        AudioSourceHolder.PlaySFX(MetaLevelCompletedSFX);
        confetti.IsActive = !IsNewSeason;
        if (!IsNewSeason) AudioSourceHolder.PlaySFX(ConfettiSFX);
    }

    /// <summary>
    /// A new season shows the arena hall in daylight, without stars or landscape. Otherwise the
    /// trophy shows item 0 of the finished restaurant, in the light of that level.
    /// </summary>
    private void ShowTrophy()
    {
        SpreadStars(IsNewSeason ? 0 : KitchenConfig.MaxItemLevel);
        newSeason.Value = IsNewSeason ? LocalizationManager.PopupGeneralNewSeasonButton() : "";
        foreach (var star in stars) star.Source = FeatureUnlockController.HasReachedArena() ? "Rewards_crown" : "Star";
        var light = IsNewSeason ? LevelLight.Day : MetaLevelMapDictionary.LightOf(LevelAdvance.ShownLevel);
        building.Dye = light.Items;
        building.ShownLayers = IsNewSeason ? "" : MetaItemObject.LayersOf(KitchenConfig.MaxItemLevel);
        var look = MetaSpriteDataCollection.GetMappedMetaSpriteData(LevelAdvance.ShownLevel);
        building.Show(IsNewSeason ? "arena/ArenaHall" : ContentStore.Find(look.GetSpriteAddressForMetaItem(0)));
        landscape.Show(IsNewSeason ? "" : ContentStore.Find(look.GetBackgroundSpriteAddressForMetaItem()), light);
    }

    /// <summary>
    /// The order of the cases matters: the tutorial wins over all others, and a built season over a
    /// new one. As bringsLevel is also false on the arena, IsOnArena is needed to tell an arena
    /// restaurant from the last normal one.
    /// </summary>
    private string TextOfButton()
    {
        if (tutorialPrize != null) return LocalizationManager.PopupClaimButton();
        if (IsSeasonBuilt) return LocalizationManager.PopupGeneralComingSoonButton();
        bool isLastLevel = !bringsLevel && !FeatureUnlockController.IsOnArena();
        return isLastLevel || IsNewSeason ? LocalizationManager.WildContinue() : LocalizationManager.PopupGeneralMetaNextLevel();
    }

    /// <summary>Places this many stars on the trophy's ribbon.</summary>
    private void SpreadStars(int count)
    {
        for (int i = 0; i < stars.Length; i++)
        {
            // The distance from the middle of the row, in stars. With 5 stars it runs from -2 to
            // 2: the outer ones are 96 wide, sit 188 to the side and 44 higher than the middle
            // one, and are turned by 20 degrees. With 4 it runs from -1.5 to 1.5, so no star sits
            // in the middle. Stars beyond the count are inactive.
            float step = i - (count - 1) / 2f;
            stars[i].IsActive = i < count;
            stars[i].Size = new(124 - 14 * Math.Abs(step));
            (stars[i].Position, stars[i].Rotation) = (new(step * 94, 216 - 11 * step * step), -10 * step);
        }
    }

    /// <summary>
    /// Never ends by itself; HideAnimation or ResetAnimation stops it.
    /// </summary>
    private IEnumerator<Wait> LetOffFireworks()
    {
        for (int count = 0; ; count++)
        {
            yield return Wait.Seconds(FireworkEvery);
            // The factor is -1 for even counts and 1 for odd ones, so the bursts alternate between
            // left and right and stay at least 130 away from the middle.
            fireworkAnimation.Position = new((count % 2 * 2 - 1) * Game.Random.Next(130, 260), Game.Random.Next(-560, 300));
            fireworkAnimation.Emit(26);
            // The fireworks fall silent if the player stays for long.
            if (count < 6) AudioSourceHolder.PlaySFX(FireworkSFX);
        }
    }

    /// <summary>
    /// All of this ends within 0.7 s, the dimming last, and so before ResetAnimation clears the
    /// stage after 0.75 s.
    /// </summary>
    private void HideAnimation()
    {
        fireworks?.Stop();
        nextLevelButton.IsInteractable = false;
        background.DimTo(0, 0.3f).Delay(0.4f);
        foreach (var part in PoppingParts)
        {
            // The button can be used from the moment the texts appear, so parts may still be
            // growing or waiting for their delay. Left alive, those tweens would work against the
            // shrinking.
            part.KillTweens();
            part.ScaleTo(0, part == nextLevelButton ? 0.46f : 0.4f).Ease(Ease.InBack);
        }
    }

    /// <summary>
    /// The halo turns in an endless loop, so it must be stopped here; its angle returns to 0 for
    /// the next full turn. The scales need no reset, as OpenParty sets them to zero.
    /// </summary>
    private void ClearStage()
    {
        prizeHalo.KillTweens();
        prizeHalo.Rotation = 0;
        background.Dimming = 0;
        background.IsActive = false;
        confetti.IsActive = false;
    }
}
