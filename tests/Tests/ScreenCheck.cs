using System.Collections.Concurrent;
using System.Text.RegularExpressions;
using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Platform;
using Bistro.Game.Ui;
using SkiaSharp;

namespace Bistro.Tests;

/// <summary>
/// Searches the screen for what no player should see, such as a missing text or picture, or markup that is shown as text.
/// </summary>
public sealed partial class ScreenCheck(GameHost game)
{
    /// <summary>The drawings whose layers were found complete. All tests share them, so that each file is read only once.</summary>
    private static readonly ConcurrentDictionary<(string Source, string Layers), bool> SoundLayers = new();

    private readonly HashSet<string> knownTexts = [], knownPictures = [];
    private readonly List<string> expected = [], unlisted = [];

    /// <summary>
    /// Where each text stood at the last look, how large it was, and in which frame that was. A text that hasn't
    /// changed since is at rest and can be measured.
    /// </summary>
    private readonly Dictionary<Text, (SKMatrix Place, int Frame)> places = [];

    /// <summary>Lets the test pass although there are faults whose description contains this text. With "", all faults pass.</summary>
    public void Expect(string part) => expected.Add(part);

    /// <summary>Notes a picture that was asked for by a wrong address, because nothing on the screen shows that it is missing.</summary>
    public void Hear(JournalEntry report)
    {
        if (report.Name == "addressable_fail" && $"{report}".Contains("There is no ")) unlisted.Add($"{report}");
    }

    /// <summary>Returns the faults that have appeared since the last look.</summary>
    public List<string> Look()
    {
        var flaws = unlisted.ToList();
        unlisted.Clear();
        foreach (var scene in game.Scenes.Loaded) Look(scene, flaws);
        Look(game.Scenes.Persistent, flaws);
        flaws.RemoveAll(flaw => expected.Exists(flaw.Contains));
        return flaws;
    }

    private void Look(SceneObject shown, List<string> flaws)
    {
        if (!shown.IsLive || shown.Alpha <= 0) return;
        if (shown is Picture picture) LookAtPicture(picture.Source, shown, flaws);
        if (shown is Picture { Source: not "", ShownLayers: not "" } layered) LookAtLayers(layered, flaws);
        if (shown is PushButton { Costs: false, IsInteractable: true } button && button.Color == ButtonColor.Green && ShowsPrice(button))
            flaws.Add($"{PathOf(button)} has a price, and the enter key would press it");
        if (shown is Text { Value: not "" } written && SmallPrint.IsWanted) MeasureAtRest(written);
        if (shown is Text text && knownTexts.Add(text.Value)) LookAtText(text, flaws);
        for (int i = 0; i < shown.Children.Count; i++) Look(shown.Children[i], flaws);
    }

    private static bool ShowsPrice(PushButton button) =>
        Price().IsMatch(button.Text) || (button.Text != "" && Price().IsMatch($"<{button.Icon}")) || button.Children.OfType<PriceTag>().Any();

    private void LookAtText(Text text, List<string> flaws)
    {
        if (text.Value.Contains(StringTable.NotFound))
            flaws.Add($"\"{text.Value}\" is shown in {PathOf(text)}; {game.Assets.Get<LocalizationManager>().LastMissing}");
        if (!text.IsRich || !text.Value.AsSpan().ContainsAny("<{_")) return;
        var (words, pictures) = text.ReadMarkup();
        if (RawTag().Match(words) is { Success: true } tag) flaws.Add($"The raw tag {tag} is shown in \"{text.Value}\" in {PathOf(text)}");
        foreach (string source in pictures) LookAtPicture(source, text, flaws);
    }

    private void MeasureAtRest(Text text)
    {
        var (place, (last, frame)) = (text.CanvasMatrix, places.GetValueOrDefault(text));
        // A test's last frame may be looked at twice, which doesn't tell whether a text is at rest.
        if (frame == game.Time.FrameCount) return;
        if (ScaleOf(last) == ScaleOf(place)) SmallPrint.NoteIfSmall(text, ScaleOf(place), PathOf(text));
        if (last == place) SmallPrint.NoteIfCut(text, PathOf(text));
        places[text] = (place, game.Time.FrameCount);
    }

    private static float ScaleOf(SKMatrix place) => MathF.Sqrt(Math.Abs(place.ScaleX * place.ScaleY - place.SkewX * place.SkewY));

    private void LookAtPicture(string source, SceneObject shown, List<string> flaws)
    {
        if (source != "" && knownPictures.Add(source) && !game.Pictures.Has(source))
            flaws.Add($"The picture \"{source}\" is missing in {PathOf(shown)}");
    }

    private void LookAtLayers(Picture picture, List<string> flaws)
    {
        var (source, layers) = (picture.Source, picture.ShownLayers);
        if (SoundLayers.ContainsKey((source, layers))) return;
        if (game.Pictures.HasLayers(source, layers)) SoundLayers[(source, layers)] = true;
        else flaws.Add($"The picture \"{source}\" lacks one of the layers \"{layers}\" in {PathOf(picture)}");
    }

    internal static string PathOf(SceneObject shown) => shown.Parent == null ? $"{shown}" : $"{PathOf(shown.Parent)}/{shown}";

    /// <summary>Matches the text of a button that shows a price, in money, coins, diamonds or stars.</summary>
    [GeneratedRegex(@"\$\d|<[^>]*(coin|diamond|star)", RegexOptions.IgnoreCase)]
    private static partial Regex Price();

    [GeneratedRegex(@"</?[a-z]+([ =][^<>]*)?>|\{[A-Z0-9_]+\}|TXT_\w+")]
    private static partial Regex RawTag();
}
