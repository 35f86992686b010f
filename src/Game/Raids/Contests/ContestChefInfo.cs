using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;
using Bistro.Game.World;

namespace Bistro.Game.Raids;

/// <summary>One side of a contest's stage: a chef on a pile of gold, with the effects that can hit him.</summary>
public sealed class ContestChefInfo : SceneObject
{
    private const float ChefHeight = 186;

    private readonly Picture GoldPile = new() { Pivot = Place.Top, Position = new(0, -34), Size = new(220, 440) };
    private readonly Picture VFXLightningStart = Bolt("LightningStart", -ChefHeight, new(70, 300));
    private readonly Picture VFXLightningStrike = Bolt("LightningStrike", -110, new(220, 500));

    private readonly Particles VFXStaticCharge = new()
    {
        Name = "StaticCharge", Sources = ["contests/Spark"], PictureSize = new(26, 50), Lifetime = 0.3f, Speed = new(60, 190),
        Angle = new(0, 360), Rate = 50, Duration = 1.2f, SizeOverLife = static life => 1 - life * life, IsActive = false,
    };

    private readonly Particles VFXStaticChargeFail = new()
    {
        Name = "StaticChargeFail", Sources = ["contests/Spark", "Smoke"], PictureSize = new(18, 32), Lifetime = 0.6f, Speed = new(30, 90),
        Gravity = new(0, 260), Burst = 4, BurstCycles = 3, BurstInterval = 0.2f, Duration = 0, Palette = [PaletteColors.GreyLight],
        SizeOverLife = static life => 1 - life, IsActive = false,
    };

    private readonly Particles SmokeBomb = new()
    {
        Name = "SmokeBomb", Sources = ["Smoke"], Position = new(0, -90), Size = new(70, 130), PictureSize = new(80, 140),
        Lifetime = new(0.5f, 0.9f), Speed = new(40, 190), Drag = 3, Spin = new(-90, 90), Burst = 18, Duration = 0,
        SizeOverLife = static life => 1 - life * life, PlaysWhenShown = false,
    };

    private readonly SceneObject VFXStunnedStars = new() { Name = "StunnedStars", Position = new(0, -84), IsActive = false };

    /// <summary>Creates the player's side of the contest, on the left, if side is -1, and the opponent's side if it is 1.</summary>
    public ContestChefInfo(int side)
    {
        var chef = SkeletonGraphic;
        (chef.Pivot, chef.Size, chef.Scale) = (Place.Bottom, new(170, ChefHeight), new(-side, 1));
        chef.OnBones["WeaponFX"] = new SceneObject { Children = { VFXStaticCharge, VFXStaticChargeFail } };
        chef.OnBones["head"] = VFXStunnedStars;
        for (int i = 0; i < 4; i++) VFXStunnedStars.Children.Add(new Picture { Source = "Star", Size = new(32) });
        VFXLightningStart.Position += new Vector2(-side * 64, 60);
        Children.Add(GoldPile, chef, VFXLightningStart, VFXLightningStrike, SmokeBomb);
    }

    public ChefView SkeletonGraphic { get; } = ChefView.Animated();

    /// <summary>Shows a chef in the given outfit. He is switched off and on again, which ends any movement of his.</summary>
    public void SetChefSkeletal(int skinId, int chefId)
    {
        DisableAllChefs();
        SkeletonGraphic.Animator?.SetBool("IsHungry", false);
        SkeletonGraphic.Show(chefId, skinId);
        SkeletonGraphic.IsActive = true;
    }

    public void DisableAllChefs()
    {
        DisableStunnedStars();
        SkeletonGraphic.IsActive = VFXStaticCharge.IsActive = VFXStaticChargeFail.IsActive = false;
    }

    public void SetTrigger(string move) => SkeletonGraphic.Animator?.SetTrigger(move);

    /// <summary>Makes the chef hang his head, as a hungry chef does, as soon as his current movement is over.</summary>
    public void LoseHeart() => SkeletonGraphic.Animator?.SetBool("IsHungry", true);

    public void SetGoldPileSprite(string source) => GoldPile.Source = source;

    public void ShowSmokeBomb() => SmokeBomb.Restart();

    public void EnableStaticCharge() => VFXStaticCharge.IsActive = true;

    public void EnableStaticChargeFail() => VFXStaticChargeFail.IsActive = true;

    public void EnableLightningStart() => Flash(VFXLightningStart);

    public void EnableLightningStrike() => Flash(VFXLightningStrike);

    public void EnableStunnedStars()
    {
        DisableStunnedStars();
        VFXStunnedStars.IsActive = true;
        VFXStunnedStars.Count(0, 360, 1.4f, TurnStars).Ease(Ease.Linear).Loop();
        TurnStars(0);
    }

    public void DisableStunnedStars()
    {
        VFXStunnedStars.KillTweens();
        VFXStunnedStars.IsActive = false;
    }

    private static Picture Bolt(string name, float footY, Vector2 size) => new()
    {
        Name = name, Source = "contests/Lightning", Fit = PictureFit.Stretch, Pivot = Place.Bottom, Position = new(0, footY), Size = size,
        IsActive = false,
    };

    private static void Flash(Picture bolt)
    {
        bolt.KillTweens();
        (bolt.IsActive, bolt.Alpha) = (true, 1);
        bolt.FadeTo(0.55f, 0.09f).Loop(5, LoopKind.Yoyo).OnComplete(() => bolt.IsActive = false);
    }

    private void TurnStars(long degrees)
    {
        var stars = VFXStunnedStars.Children;
        for (int i = 0; i < stars.Count; i++)
        {
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degrees + 360f * i / stars.Count));
            (stars[i].Position, stars[i].Scale) = (new(cos * 62, sin * 16), new(0.85f + 0.2f * sin));
        }
    }
}
