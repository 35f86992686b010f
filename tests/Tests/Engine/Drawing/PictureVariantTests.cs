using System.Net;
using System.Net.Sockets;
using Bistro.Engine;
using SkiaSharp;

namespace Bistro.Tests.Engine;

public sealed class PictureVariantTests : IDisposable
{
    private readonly TestGame game = new();
    private readonly string file;

    public PictureVariantTests() => File.WriteAllText(file = Path.Combine(game.Host.Options.DataFolder, "House.svg"), """
        <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 2 1">
          <rect width="2" height="1" fill="#fff"/>
          <rect width="1" height="1" fill="#0f0" data-until="right"/>
          <g id="left"><rect width="1" height="1" fill="#f00"/></g>
          <g id="right" display="none" style="display:none"><rect x="1" width="1" height="1" fill="#00f"/></g>
        </svg>
        """);

    public void Dispose() => game.Dispose();

    [Fact]
    public void OnlyTheChosenLayersOfAFileAreShown()
    {
        var picture = game.Show(new Picture { Source = file, Size = new(200, 100) });
        Assert.Equal([SKColors.Red, SKColors.White], ColorsAt(270, 370));
        picture.ShownLayers = "right";
        Assert.Equal([SKColors.White, SKColors.Blue], ColorsAt(270, 370));
    }

    /// <summary>
    /// A layer was hidden in a drawing program such as Inkscape, which notes that in the layer's style, and nobody has shown it again. A
    /// picture that shows the whole drawing must show this layer, too.
    /// </summary>
    [Fact]
    public void AWholePictureShowsWhatAnEditorHasLeftHidden()
    {
        File.WriteAllText(file, File.ReadAllText(file).Replace(" display=\"none\"", ""));
        game.Show(new Picture { Source = file, Size = new(200, 100) });
        Assert.Equal([SKColors.Red, SKColors.Blue], ColorsAt(270, 370));
    }

    [Fact]
    public void ADyeColoursThePictureUntilItIsGrey()
    {
        var picture = game.Show(new Picture { Source = file, Size = new(200, 100) });
        picture.Dye = SKColors.Yellow;
        Assert.Equal([SKColors.Red, SKColors.Yellow], ColorsAt(270, 370));
        picture.IsGray = true;
        Assert.Equal(SKColors.White, ColorsAt(370)[0]);
    }

    /// <summary>
    /// An ellipse in a drawing marks what breathes, sways or blinks. The colours at four points show that
    /// only what lies inside the ellipse changes.
    /// </summary>
    [Theory]
    [InlineData("breathes", 0.5f, false, "white white white")]
    [InlineData("sways2", 0.25f, false, "black black white")]
    [InlineData("blinks", 0.5f, false, "black white white")]
    [InlineData("blinks", 0, true, "lime lime lime")]
    public void WhatLivesIsBentWithinItsEllipse(string word, float phase, bool isBlinking, string expected)
    {
        File.WriteAllText(file, $"""
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 200 200">
              <path d="M0 0H200V200H0z" fill="#fff"/>
              <path d="M0 0H100V100H0z" fill="#000"/>
              <ellipse id="{word}" cx="50" cy="50" rx="50" ry="50" transform="scale(2)" style="fill:#00ff00"/>
            </svg>
            """);
        var picture = game.Show(new Picture { Source = file, Size = new(200, 200) });
        Assert.Equal("black white white black", Look());
        picture.Pose = new(Turn: 3, phase, Leap: 0, isBlinking);
        Assert.Equal(expected + " black", Look());
        Assert.Equal(0, TestGame.BytesOfFrames(game.Host, 10));

        string Look()
        {
            using var screen = game.Screenshot();
            return string.Join(" ", new SKPointI[] { new(50, 97), new(103, 60), new(110, 110), new(2, 60) }.Select(point => Name(screen, point)));
        }

        static string Name(SKBitmap screen, SKPointI point) => (uint)screen.GetPixel(220 + point.X, 590 + point.Y) switch
        {
            0xFF000000 => "black",
            0xFFFFFFFF => "white",
            _ => "lime",
        };
    }

    /// <summary>
    /// The game's canvas ends within the last pixel of a window that is 626 pixels wide. The picture must still fill that pixel.
    /// </summary>
    [Fact]
    public void ACoveringPictureFillsTheLastPixel()
    {
        game.Show(new Picture { Source = file, Fit = PictureFit.Cover, Size = new(640, 320) });
        using var screen = game.Screenshot(width: 626);
        Assert.Equal(SKColors.White, screen.GetPixel(625, screen.Height / 2));
    }

    [Fact]
    public void TilesRepeatAndDriftWithoutNewMemory()
    {
        game.Show(new TiledPicture { Source = file, Size = new(400, 100), TileSize = new(200, 100), Drift = new(100, 0) });
        Assert.Equal([SKColors.Red, SKColors.White, SKColors.Red, SKColors.Black], ColorsAt(170, 270, 370, 570));
        game.Advance(1);
        Assert.Equal([SKColors.White, SKColors.Red, SKColors.White, SKColors.Black], ColorsAt(170, 270, 370, 570));
        Assert.Equal(0, TestGame.BytesOfFrames(game.Host, 10));
    }

    /// <summary>
    /// A downloaded drawing refers to another file and to an address on the web. The game must open neither: while it waited for an answer,
    /// it could read no other drawing.
    /// </summary>
    [Fact]
    public void ADownloadedDrawingOpensNoOtherFileAndNoAddress()
    {
        using var stranger = new TcpListener(IPAddress.Loopback, 0);
        stranger.Start();
        string drawing = Path.Combine(game.Host.Options.DataFolder, "Nosy.svg");
        File.WriteAllText(drawing, $"""
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 2 1">
              <rect width="2" height="1" fill="#00f"/>
              <image href="{new Uri(file)}" width="2" height="1"/>
              <use href="http://{stranger.LocalEndpoint}/House.svg#left"/>
            </svg>
            """);
        game.Show(new Picture { Source = drawing, Size = new(200, 100) });
        Assert.NotEqual(SKColors.Red, ColorsAt(270)[0]);
        Assert.False(stranger.Pending());
    }

    private SKColor[] ColorsAt(params int[] places)
    {
        using var screen = game.Screenshot();
        return Array.ConvertAll(places, x => screen.GetPixel(x, screen.Height / 2));
    }
}
