using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;
using SkiaSharp;

namespace Bistro.Game.Framework;

/// <summary>The look of a curtain with a theme: the content that holds its emblem, the colour of its cloth, and its sound.</summary>
public sealed record CurtainLook(string Label, SKColor Cloth, string Sound)
{
    public static readonly CurtainLook ShellGame = new("Transition_Curtain", new(0xFFF03A3A), "CloudSound");
    public static readonly CurtainLook Trail = new("Transition_VizivUriz", new(0xFF45C24A), "CurtainSound");
    public static readonly CurtainLook CoinSlot = new("Transition_CoinSlot", new(0xFF4A6CFF), "CurtainSound");
    public static readonly CurtainLook Arena = new("Transition_CurtainPurple", new(0xFFA44BE8), "CloudSound");
    public static readonly CurtainLook Treasure = new("Transition_EgyptianTreasure", new(0xFFFF9A2E), "CurtainSound");
    public static readonly CurtainLook Pearl = new("Transition_PearlGame", new(0xFF2FD0DC), "CurtainSound");
    public static readonly CurtainLook Wheel = new("Transition_TokenWheel", new(0xFFFF5FA8), "CloudSound");

    /// <summary>The address of the picture in the middle of the curtain.</summary>
    public string Emblem { get; init; } = $"bundles/{Label}/Emblem.svg";
}

/// <summary>The base of the curtains, which come from both sides until they cover the screen.</summary>
internal abstract class Curtain : SceneObject
{
    /// <summary>The seconds that the curtain takes to close and to open. It closes just before the screens change.</summary>
    private const float ClosingSeconds = 1.15f, OpeningSeconds = 0.8f;

    protected Curtain() => (RelativeSize, IsActive) = (Vector2.One, false);

    /// <summary>Puts the curtain beside the screen, ready to close. False while its pictures aren't loaded yet.</summary>
    public bool TryStandReady()
    {
        IsActive = true;
        Pose(0);
        return IsActive = IsDrawn();
    }

    public virtual void Close()
    {
        this.KillTweens();
        IsActive = true;
        Pose(0);
        this.Animate(ClosingSeconds, Pose).OnComplete(() => IsOpaque = true);
    }

    public void Open()
    {
        IsOpaque = false;
        this.Animate(OpeningSeconds, share => Pose(1 - share)).OnComplete(Leave);
    }

    protected virtual void Leave() => IsActive = false;

    /// <summary>Moves the curtain's parts to where they are when it is closed this far: 0 is out of sight, 1 closed.</summary>
    protected abstract void Pose(float closed);

    /// <summary>How far a part has moved, from 0 to 1, if it moves only while "closed" goes from "from" to "to".</summary>
    protected static float Between(float closed, float from, float to) => Math.Clamp((closed - from) / (to - from), 0, 1);
}

internal sealed class CloudCurtain : Curtain
{
    private const int Rows = 6;
    private const float RowHeight = 250, RestingX = 190, Way = 480, DriftSeconds = 5;

    /// <summary>The colours of the clouds, from back to front. Those behind are darker.</summary>
    private static readonly SKColor[] Shades = [new(0xFFD3E2FF), new(0xFFEBE6FF), SKColors.White];

    private readonly Panel sky = new()
    {
        Color = new(new(0xFFBFE4FF), new(0xFFDCE6FF), new(0xFFDCE6FF)), RelativeSize = Vector2.One, Size = new(16, 16), Radius = 0,
        EdgeDepth = 0, HasShadow = false, HasHighlight = false,
    };

    private readonly Picture[] puffs = new Picture[2 * Rows];
    private float closed, drift;

    public CloudCurtain()
    {
        Name = "Clouds";
        Children.Add(sky);
        for (int i = 0; i < puffs.Length; i++)
        {
            puffs[i] = new Picture
            {
                Source = "frame/CurtainCloud", Size = new(600, 420), Scale = new(Side(i), 1), Dye = Shades[i % Shades.Length],
                MovesByPixels = true,
            };
        }
        for (int depth = 0; depth < Shades.Length; depth++)
            for (int i = depth; i < puffs.Length; i += Shades.Length) Children.Add(puffs[i]);
    }

    public override void Close()
    {
        base.Close();
        sky.KillTweens();
        sky.Animate(DriftSeconds, Drift).Ease(Ease.Linear).Loop();
    }

    protected override void Leave()
    {
        base.Leave();
        sky.KillTweens();
    }

    protected override void Pose(float closed)
    {
        this.closed = closed;
        sky.Alpha = Between(closed, 0.85f, 1);
        Place();
    }

    /// <summary>
    /// Moves the clouds of the closed curtain a little to and fro. The share says how far they are in one such movement, from 0 to 1.
    /// </summary>
    private void Drift(float share)
    {
        drift = share * MathF.Tau;
        Place();
    }

    private void Place()
    {
        for (int i = 0; i < puffs.Length; i++)
        {
            int depth = i % Shades.Length;
            float lag = depth * 0.07f, away = 1 - Between(closed, lag, 0.86f + lag);
            var resting = new Vector2(Side(i) * (RestingX + depth * 25 + away * Way), (i - Rows + 0.5f) * RowHeight / 2);
            puffs[i].Position = resting + new Vector2(45 * MathF.Sin(drift + i * 1.9f), 18 * MathF.Cos(drift + i * 2.6f));
        }
    }

    private static int Side(int puff) => puff % 2 == 0 ? -1 : 1;
}

internal sealed class ClothCurtain : Curtain
{
    private const float HalfWidth = 330, ValanceHeight = 170;

    private readonly Picture left, right, medal;
    private readonly Picture valance = new() { Source = "frame/CurtainValance", Size = new(640, ValanceHeight), Anchor = Place.Top };

    public ClothCurtain(CurtainLook look, string emblem)
    {
        Name = look.Label;
        (left, right) = (Half(Place.Left), Half(Place.Right));
        medal = new Picture
        {
            Source = "frame/CurtainMedal", Size = new(400, 400), Position = new(0, -30),
            Children = { new Picture { Source = emblem, Size = new(220, 220), Position = new(0, -6) } },
        };
        Children.Add(left, right, valance, medal);

        Picture Half(Vector2 side) => new()
        {
            Source = "frame/CurtainCloth", Dye = look.Cloth, Size = new(HalfWidth, GameHost.CanvasSize.Y), Anchor = side, Pivot = side,
        };
    }

    /// <summary>Pulls the two cloths from the sides to the middle, where the medal with the emblem then appears.</summary>
    protected override void Pose(float closed)
    {
        float drawn = Ease.InOutCubic(Between(closed, 0, 0.8f));
        left.Scale = right.Scale = new(float.Lerp(0.4f, 1, drawn), 1);
        right.Position = new((1 - drawn) * 0.4f * HalfWidth, 0);
        left.Position = -right.Position;
        valance.Position = new(0, (Ease.OutCubic(Between(closed, 0, 0.5f)) - 0.5f) * ValanceHeight);
        medal.Scale = new(Ease.OutBack(Between(closed, 0.65f, 1)));
    }
}

/// <summary>The car that drives across the clouds on the way to a raid. It stops in the middle until the raid is ready.</summary>
internal sealed class RaidCar : SceneObject
{
    private const float Road = 330, Outside = 560;

    private readonly Picture body;
    private readonly Particles exhaust = new()
    {
        Sources = ["Smoke"], Anchor = Place.BottomLeft, Position = new(14, -62), Rate = 14, Direction = 195, Spread = 30,
        Speed = new(90, 170), PictureSize = new(40, 80), Lifetime = new(0.4f, 0.7f), StaysBehind = true,
        ColorsOverLife = [PaletteColors.GreyLight, PaletteColors.GreyLight.WithAlpha(0)],
    };

    public RaidCar(string raid, float soundDelay)
    {
        Name = $"{raid}Car";
        Raid = raid;
        SoundDelay = soundDelay;
        Size = new Vector2(420, 262);
        IsActive = false;
        Children.Add(exhaust, body = new Picture { Source = $"frame/Car{raid}", RelativeSize = Vector2.One });
    }

    public string Raid { get; }
    public float SoundDelay { get; }

    /// <summary>Puts the raid's car beside the screen. False while its picture isn't loaded; then ask again in the next frame.</summary>
    public bool TryStandReady()
    {
        IsActive = true;
        Position = new Vector2(-Outside, Road);
        body.Position = Vector2.Zero;
        return IsActive = IsDrawn();
    }

    public void DriveIn()
    {
        this.MoveTo(new(0, Road), 1.1f).Delay(0.4f).Ease(Ease.OutBackBy(0.9f));
        body.MoveTo(new(0, -5), 0.11f).Loop(kind: LoopKind.Yoyo);
    }

    public void DriveOut() => this.MoveTo(new(Outside + 200, Road), 0.8f).Ease(Ease.InBack).OnComplete(() =>
    {
        body.KillTweens();
        IsActive = false;
    });
}
