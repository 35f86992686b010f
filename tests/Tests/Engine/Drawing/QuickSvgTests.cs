using Bistro.Engine;
using SkiaSharp;
using Svg.Skia;

namespace Bistro.Tests.Engine;

public sealed class QuickSvgTests : IDisposable
{
    private const int Side = 480;

    /// <summary>
    /// A drawing with all elements and attributes that the game's own drawings use. Each part is large, so that the comparison fails if the
    /// game's reader overlooks an attribute.
    /// </summary>
    private const string AllThatOursHave = """
        <svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" viewBox="-10 20 240 240" stroke-linejoin="round">
          <defs>
            <linearGradient id="sky" x2="0" y2="1"><stop offset=".2" stop-color="#f00"/><stop offset="1" stop-color="#00F" stop-opacity=".3"/></linearGradient>
            <radialGradient id="sun" gradientUnits="userSpaceOnUse" cx="40" cy="60" r="50"><stop/><stop offset="1" stop-color="#ff0"/></radialGradient>
            <clipPath id="window"><use xlink:href="#leaf" transform="translate(20 30)"/></clipPath>
            <path id="leaf" d="M0 0a20 30 20 0 1 40 20Q10 60 0 0z" transform="scale(1.2)"/>
          </defs>
          <rect x="-10" y="20" width="240" height="240" fill="url(#sky)"/>
          <g clip-path="url(#window)" transform="translate(0 20)"><rect width="90" height="90" fill="url(#sun)"/></g>
          <rect x="10" y="30" width="60" height="30" rx="20" fill="#00f"/>
          <g opacity=".5" stroke="#0a0" stroke-width="14" color="#fff">
            <circle cx="140" cy="80" r="30" fill="currentColor"/><ellipse cx="165" cy="80" rx="30" ry="20" fill="#808" fill-opacity=".5"/>
          </g>
          <use xlink:href="#leaf" x="20" y="40" transform="translate(20,80) rotate(30 20 10) scale(1.5 1)" fill="#fa0" stroke="#000" stroke-width="6" opacity=".6"/>
          <polygon points="120,130 220,130 140,200 170,110 200,200" fill-rule="evenodd" fill="#0ff" stroke="#400" stroke-opacity=".5" stroke-width="5"/>
          <path d="M10 220H210" fill="none" stroke="#fff" stroke-width="16" stroke-linecap="round" stroke-dasharray="30" stroke-dashoffset="12"/>
          <path d="M10 245h200" fill="none" stroke="url(#sky)" stroke-width="16"/>
          <g display="none"><rect width="240" height="240"/></g>
        </svg>
        """;

    /// <summary>
    /// A drawing as drawing programs save it, with clips and gradients unlike those in the game's own drawings. Each test puts its element
    /// in place of PART.
    /// </summary>
    private const string FromAnEditor = """
        <svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" viewBox="0 0 100 100">
          <clipPath id="corner"><rect width="20" height="50"/></clipPath>
          <clipPath id="clipped"><circle r="50" clip-path="url(#corner)"/></clipPath>
          <clipPath id="two"><path d="M0 0H60V60H0z"/><path d="M30 30V90H90V30z"/></clipPath>
          <linearGradient id="down" x2="0" y2="1"/>
          <linearGradient id="linked" xlink:href="#down"><stop stop-color="#f00"/><stop offset="1"/></linearGradient>
          <linearGradient id="wide" gradientUnits="userSpaceOnUse"><stop stop-color="#f00"/><stop offset="1"/></linearGradient>
          <rect width="100" height="100" fill="#0af"/>PART
        </svg>
        """;

    private readonly TestGame game = new();

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData("")]
    [InlineData("bundles/MapCards/Map_0033.svg")]
    [InlineData("levels/Level0010/Meta/Building.svg")]
    [InlineData("pictures/chests/ChestFigure.svg")]
    public void ADrawingLooksAsTheLibraryForAllOfSvgDrawsIt(string drawing) =>
        CompareWithLibrary(drawing == "" ? Save(AllThatOursHave) : Path.Combine(game.Host.Options.ContentFolder, drawing));

    [Theory]
    [InlineData("<rect width='90' height='90' clip-path='url(#two)'/>")]
    [InlineData("<rect width='90' height='90' clip-path='url(#clipped)'/>")]
    [InlineData("<rect width='90' height='90' fill='url(#linked)'/>")]
    [InlineData("<rect width='90' height='90' fill='url(#wide)'/>")]
    [InlineData("<g fill-rule='evenodd'><path fill-rule='inherit' d='M0 0H90V90H0zM20 20H60V60H20z'/></g>")]
    [InlineData("<g transform='scale(.005)' opacity='.6'><path d='M12000 12000H18000V18000z'/></g>")]
    [InlineData("<rect width='60' height='60' stroke='#f00' stroke-width='1,5'/>")]
    [InlineData("<rect height='60' stroke='#f00' stroke-width='20'/>")]
    [InlineData("<ellipse cx='50' cy='50' rx='30'/>")]
    [InlineData("<text y='50' font-size='40'><tspan>I</tspan> <tspan>I</tspan></text>")]
    public void WhatOnlyEditorsWriteLooksAsTheLibraryDrawsIt(string part) => CompareWithLibrary(Save(FromAnEditor.Replace("PART", part)));

    private string Save(string drawing)
    {
        string file = Path.Combine(game.Host.Options.DataFolder, "Drawing.svg");
        File.WriteAllText(file, drawing);
        return file;
    }

    private void CompareWithLibrary(string file)
    {
        game.Show(new Picture { Source = file, Size = new(Side) });
        using var screen = game.Screenshot(width: (int)GameHost.CanvasSize.X);
        using var shown = new SKBitmap();
        Assert.True(screen.ExtractSubset(shown, SKRectI.Create((screen.Width - Side) / 2, (screen.Height - Side) / 2, Side, Side)));

        using var expected = DrawWithLibrary(file);
        int[] differences = [.. shown.Pixels.Zip(expected.Pixels, Difference)];
        Assert.InRange(differences.Average(), 0, 1);
        Assert.InRange(differences.Count(static difference => difference > 40), 0, Side);
    }

    private static SKBitmap DrawWithLibrary(string file)
    {
        using var svg = new SKSvg();
        var picture = svg.Load(file)!;
        var size = picture.CullRect.Size;
        var drawn = new SKBitmap(Side, Side);
        using var canvas = new SKCanvas(drawn);
        canvas.Clear(SKColors.Black);
        float scale = Side / Math.Max(size.Width, size.Height);
        canvas.Translate((Side - size.Width * scale) / 2, (Side - size.Height * scale) / 2);
        canvas.Scale(scale);
        canvas.DrawPicture(picture);
        return drawn;
    }

    private static int Difference(SKColor one, SKColor other) =>
        Math.Abs(one.Red - other.Red) + Math.Abs(one.Green - other.Green) + Math.Abs(one.Blue - other.Blue);
}
