/*
 * Checks the texts of the game in each available language, and the code that looks them up and
 * fills them in. Some tests call LocalizationManager in a running game, some build small string
 * tables of their own, and others read the JSON files directly and search them with the patterns
 * at the end. English is the yardstick for the files: another language must have the same tables,
 * keys, placeholders and markup. A text that can't be had reads NOT_FOUND instead of throwing, so
 * the tests look for that word.
 */
using System.Reflection;
using System.Text.Json;
using System.Text.RegularExpressions;
using Bistro.Game.Localization;

namespace Bistro.Tests.Localization;

public sealed partial class TextTests : IDisposable
{
    /// <summary>
    /// Some methods of the LocalizationManager build the key of a text from their first argument. For each of them, this is an argument
    /// that leads to an existing text. All other methods accept any text.
    /// </summary>
    private static readonly Dictionary<string, string> KeyArguments = new()
    {
        ["AchievementText"] = "Missions",
        ["AchievementTitle"] = "golden_pass",
        ["AchievementType"] = "TournamentTop_X_Repeat_Y",
        ["AdSlogan"] = "Pizza",
        ["AssetTutorialStep"] = "Tutorial_Step00_T",
        ["AssetTutorialStepInfo"] = "Tutorial_Step01",
        ["BoosterPanelGreenButton"] = "bet_blast",
        ["BoosterPanelTitle"] = "bet_blast",
        ["CardNames"] = "1_1",
        ["CoinSlotInfoTitle"] = "InfoPopup_Title",
        ["CoinSlotTitle"] = "EntryPopup_Title_AncientBank",
        ["CorgiSkinNames"] = "Corgi_Pirate",
        ["DeckNames"] = "Deck_001",
        ["MapFeatureX"] = "Feature_Cards",
        ["PageText"] = "Privacy",
        ["PageTitle"] = "Terms",
        ["PopupGenericOfferTitle"] = "offer_starter_pack",
        ["PopupMiniGameCompletedType"] = "ID_MiniGame_VizivUriz_2",
        ["PopupOfferBody"] = "offer_starter_pack",
        ["PopupOnePlusManyTitleTitle"] = "ladder_5",
        ["PopupOutOfOfferTitle"] = "Energy",
        ["PopupRouletteGameTitle"] = "ID_MiniGame_RewardHunt",
        ["PopupShopCouponTitle"] = "",
        ["ProgressPackBottomInfo"] = "ProgressPack_Bottom",
        ["ProgressPackTitle"] = "progress_pack_Title",
        ["ProgressPackTopDescription"] = "ProgressPack_Paid",
        ["RewardInfo"] = "bet_blast",
        ["RewardTitle"] = "eagle_game",
        ["SignInPermissions"] = "public_profile,email,user_friends",
        ["TitleChestSelection"] = "DeluxeChest",
        ["TokensForTokensTitle"] = "tokens_for_tokens2",
    };

    /// <summary>
    /// xUnit makes a new instance of the class for each test case, so each has its own game, and a
    /// language selected in one doesn't reach the next.
    /// </summary>
    private readonly TestGame game = new();

    /// <summary>
    /// Static, because xUnit reads it to list the test cases before there is an instance.
    /// </summary>
    public static TheoryData<string> Languages { get; } =
        new(LocalizationManager.AvailableLocales);

    private LocalizationManager Texts => game.Asset<LocalizationManager>();

    public void Dispose() => game.Dispose();

    [Theory, MemberData(nameof(Languages))]
    public void EveryAccessorFindsItsText(string language)
    {
        Texts.SelectLocale(language);

        // DeclaredOnly leaves out inherited methods such as ToString, and IsSpecialName the
        // getters of properties. A new public method that returns a string is thus checked without
        // being listed here.
        var accessors = typeof(LocalizationManager).GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly)
            .Where(method => method.ReturnType == typeof(string) && !method.IsSpecialName);

        string[] empty = [.. accessors.Where(accessor => Call(accessor) is "" or StringTable.NotFound).Select(accessor => accessor.Name)];
        Assert.True(empty.Length == 0, $"No text in {language} for {string.Join(", ", empty)}. "
            + $"One that puts its key together needs an example in {nameof(KeyArguments)}");
        // The text is picked at random, so one call could miss a gap; 200 calls make it very
        // likely that each text comes up.
        Assert.DoesNotContain(StringTable.NotFound, Enumerable.Range(0, 200).Select(_ => Texts.LoadingRandomInfoText()));
    }

    /// <summary>
    /// The path holds a run of 70 letters. The pattern finds 30 characters without white space or a
    /// zero-width space, so the text must offer a place to break within each such run.
    /// </summary>
    [Fact]
    public void NoPartOfALongPathShrinksItsNotice() =>
        Assert.DoesNotMatch(@"[^\s\u200b]{30}", Texts.TechnicalProblemPassword($"/home/a/{new string('x', 70)}/settings.json"));

    [Theory, MemberData(nameof(Languages))]
    public void EveryLanguageHasTheSameKeysValuesAndMarkup(string language)
    {
        var english = Shapes("en");
        var translated = Shapes(language);

        // Both directions are needed: a missing key shows in the first list, a surplus one in the
        // second, and a changed placeholder in both.
        string[] different =
        [
            .. english.Except(translated).Select(text => $"in en, but not in {language}: {text}"),
            .. translated.Except(english).Select(text => $"in {language}, but not in en: {text}"),
        ];
        Assert.True(different.Length == 0, string.Join('\n', different.Order()));
    }

    [Theory, MemberData(nameof(Languages))]
    public void NoLineCanBeginWithAMark(string language)
    {
        // French goes its own way because it wants a space before these marks, only one at which
        // the line can't break.
        if (language == "fr") AssertNone(language, LooseFrenchMark(), @"French needs the narrow space \u202F before the mark");
        else AssertNone(language, LooseMark(), "take out the space before the mark");
    }

    [Fact]
    public void NoPolishLineCanEndWithAWordOfOneLetter() =>
        AssertNone("pl", LooseLetter(), @"after a word of one letter Polish needs the space \u00A0, which doesn't break");

    [Fact]
    public void PlaceholdersAreFilledInOnePass()
    {
        var table = new StringTable("Test", new() { ["Gift"] = "{NAME} sent {AMOUNT}!", ["Open"] = "a { b" });

        // The name that is filled in looks like a placeholder itself. Replacing one after the
        // other would turn it into "5 sent 5!"; in a single pass it stays as the player wrote it.
        Assert.Equal("{AMOUNT} sent 5!", table.Fill("Gift", ("NAME", "{AMOUNT}"), ("AMOUNT", "5")));
        // Filling must not change the stored text, or the next call would find no placeholders.
        Assert.Equal("{NAME} sent {AMOUNT}!", table["Gift"]);
        // A brace that opens no placeholder is plain text and needs no value.
        Assert.Equal("a { b", table.Fill("Open"));
    }

    /// <summary>
    /// The numbers are chosen to tell the rules apart. 22 takes the second form in Polish and
    /// Ukrainian, but the third in Czech and Romanian. 1.5K takes the last form in all six
    /// languages. The sign # stands for the number and may be missing, as in "once".
    /// </summary>
    [Theory]
    [InlineData("en", "Play {N:once|# times}", "Play once", "Play 2 times", "Play 5 times", "Play 22 times", "Play 1.5K times")]
    [InlineData("fr", "{N:# carte|# cartes}", "1 carte", "2 cartes", "5 cartes", "22 cartes", "1.5K cartes")]
    [InlineData("pl", "{N:# karta|# karty|# kart}", "1 karta", "2 karty", "5 kart", "22 karty", "1.5K kart")]
    [InlineData("cs", "{N:# karta|# karty|# karet}", "1 karta", "2 karty", "5 karet", "22 karet", "1.5K karet")]
    [InlineData("uk", "{N:# картка|# картки|# карток}", "1 картка", "2 картки", "5 карток", "22 картки", "1.5K карток")]
    [InlineData("ro", "{N:# carte|# cărți|# de cărți}", "1 carte", "2 cărți", "5 cărți", "22 de cărți", "1.5K de cărți")]
    public void AWordFitsItsNumber(string language, string text, params string[] expected) =>
        Assert.Equal(expected, new[] { "1", "2", "5", "22", "1.5K" }.Select(number =>
            new StringTable("Test", new() { ["Text"] = text }, language).Fill("Text", ("N", number))));

    [Fact]
    public void ATextThatCannotBeHadReadsNotFound()
    {
        var table = new StringTable("Test", new() { ["Gift"] = "{NAME} sent {AMOUNT}!" });

        // AMOUNT has no value here. The whole text is given up, so that the player never sees a
        // raw placeholder.
        Assert.Equal("NOT_FOUND", table.Fill("Gift", ("NAME", "Ann")));
        Assert.Equal("NOT_FOUND", table["Other"]);
        Assert.Equal("NOT_FOUND", table.Fill(null));
        Assert.Equal("NOT_FOUND", Texts.DeckNames("no such deck"));
        // The key that was looked for is kept, so a gap can be traced although the text only reads
        // NOT_FOUND.
        Assert.Contains("no such deck", Texts.LastMissing);
    }

    [Fact]
    public void ALanguageThatIsOnlyBegunSpeaksEnglishWhereItHasNoText()
    {
        var folder = Directory.CreateTempSubdirectory("bistro-texts-");
        foreach (string language in new[] { "en", "nl" }) folder.CreateSubdirectory(language);
        File.WriteAllText(Path.Combine(folder.FullName, "en", "TableA.json"), """{"Hello":"Hello","Gifts":"{N:one gift|# gifts}"}""");
        File.WriteAllText(Path.Combine(folder.FullName, "en", "TableB.json"), """{"Yes":"Yes"}""");
        File.WriteAllText(Path.Combine(folder.FullName, "nl", "TableA.json"), """{"Hello":"Hallo"}""");
        // Only the Dutch folder is passed; the English texts must be found in the folder beside
        // it.
        var texts = new StringTables(Path.Combine(folder.FullName, "nl"), static _ => { });

        // Four cases: a text that Dutch has, one missing from its table, one whose whole table is
        // missing, and one that English lacks too. "3 gifts" also shows that a borrowed text still
        // picks its form by the number.
        Assert.Equal(("Hallo", "3 gifts", "Yes", "NOT_FOUND"),
            (texts["TableA"]["Hello"], texts["TableA"].Fill("Gifts", ("N", "3")), texts["TableB"]["Yes"], texts["TableB"]["No"]));
        folder.Delete(recursive: true);
    }

    [Fact]
    public void PicturesColoursAndNumbersFindTheirPlaces()
    {
        // The expected texts are English, so the test must not depend on the language the game
        // starts with.
        Texts.SelectLocale("en");

        // The number gets two digits in the name of the picture: 3 becomes Tournament03_Icon.
        Assert.Equal("Collect <sprite name=\"Tournament03_Icon\"> in attacks and heists to take part!", Texts.PopupTournamentJoinText(3));
        Assert.Equal("1 <sprite name=\"Rewards_trident\"> = 10 <sprite name=\"Rewards_energy\">",
            Texts.PopupMiniGameInfo2JoinText("trident", "10"));
        Assert.Equal("Reach <color=#FFAB00>level 12</color> to hire this chef", Texts.SkinScreenReachLevelXToUnlock("#FFAB00", "12"));
        Assert.Equal("ran off with 1500 of your coins!", Texts.PopupNewsfeedGeneric(0, 1500));
        // Here an empty text is the right answer for this type, not a missing one.
        Assert.Equal("", Texts.PopupNewsfeedGeneric(3, 1500));
        Assert.Equal("Pirate's Galley", Texts.MapLevelName(12));
    }

    [Fact]
    public void AChosenLanguageIsKeptAndRestartsTheGameWithoutAnotherLogin()
    {
        // This needs a game with a server and a main scene, so it doesn't use the field of the
        // same name.
        using var game = new ClientGame(new() { Level = 2 });
        game.StartInMainScene();
        var english = game.Host.Scenes.Active;

        game.Asset<LocalizationManager>().SelectLocale("ro");
        game.Advance(8);

        Assert.Equal("ro", game.Asset<LocalizationManager>().SelectedLocale);
        Assert.Equal("Main", game.Host.Scenes.Active!.Name);
        // The name of the scene is the same before and after, so only a different object proves
        // that it was loaded anew. The test takes no step to log in, so the game must get there by
        // itself.
        Assert.NotSame(english, game.Host.Scenes.Active);
    }

    [Fact]
    public void PlayersCannotSendMarkup()
    {
        string joined = Texts.TeamChatJoinInfo("<size=900%>Ann");

        // Only the opening of the tag has to go. The rest of the name stays readable, as the next
        // check shows.
        Assert.DoesNotContain("<size", joined, StringComparison.Ordinal);
        Assert.Contains("size=900%>Ann", joined, StringComparison.Ordinal);
    }

    /// <summary>
    /// The files are read from the output folder of the tests, so a changed text counts only after
    /// it has been copied there by a build.
    /// </summary>
    private static string PathOf(string language) => Path.Combine(AppContext.BaseDirectory, "content", "texts", language);

    private static IEnumerable<(string Table, string Key, string Text)> TextsOf(string language) =>
        from file in Directory.GetFiles(PathOf(language))
        from text in Read(file)
        select (Path.GetFileName(file), text.Key, text.Value);

    private static Dictionary<string, string> Read(string file)
    {
        try { return JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllText(file))!; }
        catch (JsonException exception) { throw new InvalidDataException($"{file}: {exception.Message}", exception); }
    }

    private static void AssertNone(string language, Regex fault, string cure)
    {
        var faulty = TextsOf(language).Where(text => fault.IsMatch(text.Text));
        // Lists all faulty texts at once, each with its table, key and cure, so that a translator
        // can correct them in one go.
        Assert.True(!faulty.Any(), string.Join('\n', faulty.Select(text => $"{language}/{text.Table}, {text.Key}: {cure}: {text.Text}")));
    }

    /// <summary>
    /// Returns what must be the same in all languages: the table and key of each text, with the placeholders
    /// and markup in it, but without its words.
    /// </summary>
    private static HashSet<string> Shapes(string language)
    {
        return [.. TextsOf(language).Select(text => $"{text.Table} {text.Key} {SlotsIn(text.Text)}")];

        // Sorted and without duplicates, because a translation may change the order of the
        // placeholders or repeat one in several plural forms.
        static string SlotsIn(string text) => string.Join(' ', Slot().Matches(text).Select(match => match.Value).Distinct().Order());
    }

    private string? Call(MethodInfo accessor)
    {
        // Numbers and enums get 1, and everything else the text "5", which also serves where a
        // number is expected as text.
        object[] arguments = accessor.GetParameters()
            .Select(parameter => parameter.ParameterType == typeof(int) || parameter.ParameterType.IsEnum ? (object)1 : "5").ToArray();
        // Only a first argument that is a string can be a key. The example replaces "5" there, and
        // the other arguments stay.
        if (arguments is [string, ..] && KeyArguments.TryGetValue(accessor.Name, out string? key)) arguments[0] = key;
        return (string?)accessor.Invoke(Texts, arguments);
    }

    /// <summary>
    /// Takes only the start of a placeholder: "{N:once|# times}" gives "{N". The words and the
    /// number of plural forms may therefore differ between languages, but not the name.
    /// </summary>
    [GeneratedRegex(@"\{\w+|TXT_\w+|<[^>]+>")]
    private static partial Regex Slot();

    /// <summary>
    /// An ordinary space lets the line break there, and the mark would then begin the next line.
    /// </summary>
    [GeneratedRegex(" [!?:;]")]
    private static partial Regex LooseMark();

    /// <summary>
    /// "!" and "?" need one of the two unbreakable spaces before them, except after another such
    /// mark, as in "?!". ":" and ";" are found only after an ordinary space, so "10:30" and the
    /// colon in "{N:" pass.
    /// </summary>
    [GeneratedRegex(@"[^\u202F\u00A0!?][!?]| [:;]")]
    private static partial Regex LooseFrenchMark();

    [GeneratedRegex(@"\b[aiouwz] ", RegexOptions.IgnoreCase)]
    private static partial Regex LooseLetter();
}
