using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using System.Xml;
using Bistro.Engine;
using SkiaSharp;

namespace Bistro.Tests;

public sealed partial class ScreenCheckTests
{
    private static readonly string[] Colors = ["fill", "stroke", "stop-color"];

    [Theory]
    [InlineData("Win NOT_FOUND now", "", true)]
    [InlineData("<blink>Win</blink>", "", true)]
    [InlineData("Win {AMOUNT} coins", "", true)]
    [InlineData("Win <sprite name=\"NoSuchCoin\">", "", true)]
    [InlineData("Win", "NoSuchCoin", true)]
    [InlineData("<b>Win</b> <sprite name=\"Coin\"> in < 1 min", "Coin", false)]
    public void AFlawOnTheScreenFailsTheTest(string text, string picture, bool isFlawed)
    {
        using var game = new TestGame();
        var shown =
            game.Show(new SceneObject { IsActive = false, Children = { new Text { Value = text }, new Picture { Source = picture } } });
        game.Advance(0.5);
        shown.IsActive = true;

        Assert.Equal(isFlawed, Record.Exception(() => game.Advance(0.5)) != null);
    }

    /// <summary>
    /// Reads every drawing of the game. Most are never shown in a test, and without this a player would be the first to see a broken one.
    /// </summary>
    [Fact]
    public void EveryDrawingIsWellFormed() => Assert.All(
        Directory.EnumerateFiles(ContentFolder(), "*.svg", SearchOption.AllDirectories), file =>
        {
            using var reader = XmlReader.Create(file);
            Assert.Equal((XmlNodeType.Element, "svg"), (reader.MoveToContent(), reader.Name));
            while (reader.Read())
            {
                if (reader.GetAttribute("href") != null)
                    Assert.Fail($"{file} says href. Many an Inkscape knows only xlink:href, and opens the drawing without that part.");
                if (reader.GetAttribute("d") is { } path && SKPath.ParseSvgPathData(path) == null)
                    Assert.Fail($"{file} has a path that ends at a mistake: {path}");
                if (Colors.Select(reader.GetAttribute).FirstOrDefault(color => color != null && !Color().IsMatch(color)) is { } wrong)
                    Assert.Fail($"{file} has a part that turns black or vanishes, because {wrong} is no colour.");
            }
        });

    /// <summary>
    /// Returns the content among the source files. The build has a copy of it, but that still contains files that were renamed or removed.
    /// </summary>
    private static string ContentFolder([CallerFilePath] string thisFile = "") =>
        Path.Combine(Path.GetDirectoryName(thisFile)!, "..", "..", "content");

    [GeneratedRegex(@"^(#([0-9A-Fa-f]{3}){1,2}|[A-Za-z]+|\w+\(.+\))$")]
    private static partial Regex Color();
}
