using System.Numerics;
using Bistro.Engine;
using SkiaSharp;

namespace Bistro.Tests.Engine;

public sealed class SkeletonTests : IDisposable
{
    private const string Drawing = """
        <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100">
         <rect id="body" x="40" y="50" width="20" height="40" fill="#f00"/>
         <rect id="blueBody" style="display:none" x="40" y="50" width="20" height="40" fill="#00f"/>
         <rect id="arm" x="50" y="50" width="30" height="4" fill="#0f0"/>
        </svg>
        """;

    private const string Data = """
        drawing Robot.svg
        bones
          body 50 90
            arm 50 52
        slots
          body body
          arm arm
        skin Blue
          body = blueBody
        animation Wave 1 loop   # half a turn and back
          arm turn 0: 0  .5: 180 Linear  1: 0 Linear
          event .25 Up
        animation Slide 1
          body move 0: 0 0  1: 20 0 Linear
          arm show .5: -
          event 0 Start
        """;

    private readonly string folder = Directory.CreateTempSubdirectory("bistro-skeleton-").FullName;
    private readonly GameHost game;
    private readonly Skeleton robot = new("Robot") { Size = new Vector2(200), Anchor = Place.TopLeft, Pivot = Place.TopLeft };

    public SkeletonTests()
    {
        File.WriteAllText(Path.Combine(folder, "Robot.svg"), Drawing);
        File.WriteAllText(Path.Combine(folder, "Robot.skeleton"), Data);
        game = new GameHost(new HostOptions { DataFolder = folder, ContentFolder = folder });
        game.Failed += exception => throw exception;
        game.Scenes.Persistent.Children.Add(robot);
    }

    [Fact]
    public void ReadBesideTheGameASkeletonAppearsWholeAndNeverFlickers()
    {
        game.Pictures.LoadsInBackground = true;

        Assert.Equal(SKColors.Black, ColorAt(100, 150));
        Assert.True(SpinWait.SpinUntil(() => ColorInNextFrame() == SKColors.Red, TimeSpan.FromMinutes(1)));
        Assert.Equal(SKColors.Lime, ColorAt(150, 104));

        robot.Skin = "Blue";
        Assert.Equal(SKColors.Blue, ColorAt(100, 150));

        SKColor ColorInNextFrame()
        {
            game.Frame(0);
            return ColorAt(100, 150);
        }
    }

    [Fact]
    public void PartsFollowTheirBonesAndSkinsShowOthers()
    {
        Assert.Equal((SKColors.Red, SKColors.Lime), (ColorAt(100, 150), ColorAt(150, 104)));

        robot.Animation = "Slide";
        Advance(0.75);
        robot.Skin = "Blue";
        Assert.Equal((SKColors.Blue, SKColors.Black), (ColorAt(130, 150), ColorAt(175, 104)));

        robot.Skin = "Unknown";
        Advance(0.5);
        Assert.Equal(SKColors.Red, ColorAt(140, 150));
        Assert.True(robot.IsAtEnd);
    }

    /// <summary>
    /// Draws a part of a skeleton by the game's own quick reader of SVG, and by the library for all of SVG. The latter takes over when a
    /// drawing has an attribute that the quick reader doesn't know. Both must look the same.
    /// </summary>
    [Fact]
    public void APartLooksAsTheLibraryForAllOfSvgDrawsIt()
    {
        const string nested = """
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100" stroke-linejoin="round">
             <linearGradient id="sky"><stop stop-color="#f00"/><stop offset="1" stop-color="#00f"/></linearGradient>
             <rect id="behind" width="100" height="100" fill="#fff"/>
             <g stroke="#0a0">
              <g id="body" display="none" opacity=".6" transform="translate(40 10) rotate(20)">
               <rect width="30" height="40" fill="url(#sky)" stroke-width="16"/><circle cx="20" cy="60" r="9"/>
              </g>
             </g>
            </svg>
            """;
        using var quick = Draw("Quick", nested);
        using var any = Draw("Any", nested.Replace("viewBox", "class='a' viewBox"));
        Assert.NotEqual(SKColors.Black, quick.GetPixel(100, 100));
        Assert.InRange(quick.Pixels.Zip(any.Pixels).Count(static pair => Math.Abs(pair.First.Red - pair.Second.Red) > 20), 0, 20);
    }

    [Fact]
    public void APointedStrokeKeepsItsTip()
    {
        using var hat = Draw("Hat", """
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100">
             <path id="body" d="M30 90L50 40L70 90" fill="none" stroke="#f00" stroke-width="12"/>
            </svg>
            """);
        Assert.Equal(SKColors.Red, hat.GetPixel(100, 60));
    }

    [Fact]
    public void ATintedSkeletonIsWholeWhereverItsPartsGo()
    {
        robot.Tint = SKColors.Yellow;
        robot.Animation = "Wave";
        Advance(0.5);
        Assert.Equal((SKColors.Red, SKColors.Lime), (ColorAt(100, 150), ColorAt(50, 104)));
    }

    [Fact]
    public void AnAnimationGrowsOutOfThePoseItFinds()
    {
        var hand = new SceneObject();
        robot.OnBones["body"] = hand;
        robot.Animation = "Slide";
        Advance(1);
        Assert.Equal(140, hand.CanvasPosition.X, 0.1);

        robot.Play("Wave", mix: 0.5f);
        Assert.Equal(140, hand.CanvasPosition.X, 0.1);
        Advance(0.25);
        Assert.Equal(120, hand.CanvasPosition.X, 1.5);
        Advance(0.25);
        Assert.Equal(100, hand.CanvasPosition.X, 0.1);
    }

    [Fact]
    public void EventsHappenOnceInEveryRound()
    {
        var events = new List<string>();
        robot.Happened += events.Add;
        robot.Animation = "Slide";
        Advance(2);
        robot.Animation = "Wave";
        Advance(3.1);
        Assert.Equal(["Start", "Up", "Up", "Up"], events);
    }

    [Fact]
    public void AMovingSkeletonAllocatesNothing()
    {
        robot.Animation = "Wave";
        Assert.Equal(0, TestGame.BytesOfFrames(game, 60));
    }

    /// <summary>
    /// Plays every animation of all skeletons that belong to the game. This fails if their files name a
    /// part, bone or animation that doesn't exist.
    /// </summary>
    [Fact]
    public void EverySkeletonOfTheGamePlaysAllItsAnimations()
    {
        using var realGame = new TestGame();
        var files = new DirectoryInfo(realGame.Host.Options.ContentFolder).GetFiles("*.skeleton", SearchOption.AllDirectories);
        Assert.NotEmpty(files);
        foreach (var file in files)
        {
            var skeleton = realGame.Show(new Skeleton(Path.GetFileNameWithoutExtension(file.Name)));
            foreach (string animation in skeleton.Data.Animations.Keys)
            {
                skeleton.Play(animation);
                for (int i = 0; i < skeleton.Data.Animations[animation].Duration * 10; i++)
                {
                    realGame.Advance(0.1);
                    realGame.Screenshot(width: 64).Dispose();
                }
            }
            skeleton.Destroy();
        }
    }

    /// <summary>A part that is hidden at first, and that no animation shows, would never be seen.</summary>
    [Fact]
    public void EveryHiddenPartOfTheGamesSkeletonsIsShownByAnAnimation()
    {
        using var realGame = new TestGame();
        Assert.All(Directory.GetFiles(realGame.Host.Options.ContentFolder, "*.skeleton", SearchOption.AllDirectories), file =>
        {
            var lines = File.ReadLines(file).Select(static line => line.Split(' ', StringSplitOptions.RemoveEmptyEntries)).ToList();
            var shown = lines.Where(static words => words is [_, "show", ..]).Select(static words => words[0]);
            Assert.Empty(lines.Where(static words => words is [_, _, "hidden"]).Select(static words => words[0]).Except(shown));
        });
    }

    public void Dispose()
    {
        game.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    private void Advance(double seconds)
    {
        for (int i = 0; i < Math.Round(seconds * 60); i++) game.Frame(1 / 60.0);
    }

    private SKColor ColorAt(int x, int y)
    {
        using var bitmap = Screenshot();
        return bitmap.GetPixel(x, y);
    }

    /// <summary>Writes the drawing to a file, makes a skeleton of its part "body", and returns a picture of that.</summary>
    private SKBitmap Draw(string name, string drawing)
    {
        File.WriteAllText(Path.Combine(folder, $"{name}.svg"), drawing);
        File.WriteAllText(Path.Combine(folder, $"{name}.skeleton"), $"drawing {name}.svg\nbones\n body 50 90\nslots\n body body\n");
        robot.Data = game.Assets.Get<SkeletonData>(name);
        return Screenshot();
    }

    private SKBitmap Screenshot()
    {
        var bitmap = new SKBitmap(640, 1380);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Black);
        game.Draw(canvas, bitmap.Width, bitmap.Height);
        return bitmap;
    }
}
