using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;
using SkiaSharp;

namespace Bistro.Game.Connection;

/// <summary>Shows the face, name and level of a player who has a saved game on this device or server.</summary>
public sealed class PlayerCard : Panel
{
    public static readonly Vector2 CardSize = new(450, 170);

    public PlayerCard(
        PlayerPictures pictures, LocalizationManager texts, (string FirstName, string Image, int Level) player, long stars = 0)
    {
        Name = "PlayerCard";
        Size = CardSize;
        Radius = 36;
        var avatar = new Avatar { Position = new(-144, -4), Size = new(122, 128) };
        pictures.SetSpriteToImage(avatar.Face, player.Image);
        Children.Add(
            avatar,
            Line(player.FirstName, -24, 42, PaletteColors.Plum),
            Line(texts.PopupGeneralLevel($"{player.Level}"), 30, 30, PaletteColors.Night));
        if (stars == 0) return;
        Children[^1].Position = new(14, 30);
        Children[^1].Size = new(170, 54);
        Children.Add(
            new Picture { Source = "Star", Position = new(122, 28), Size = new(34) },
            new Text
            {
                Value = $"{stars}", Position = new(174, 30), Size = new(70, 54), FontSize = 30, MaxLines = 1,
                Style = TextStyle.Plain(PaletteColors.Night, isBold: true),
            });
    }

    private static Text Line(string words, float y, float fontSize, SKColor color) => new()
    {
        Value = words, Position = new(68, y), Size = new(280, 54), FontSize = fontSize, MaxLines = 1, IsRich = false,
        Style = TextStyle.Plain(color, isBold: true),
    };
}
