namespace Bistro.Wire;

/// <summary>An invented person with whose account the player can sign in. The local server knows these accounts.</summary>
public sealed record TestAccount(string Id, string Name)
{
    /// <summary>The beginning of each test account's token. The account's id follows.</summary>
    public const string TokenPrefix = "test:";

    /// <summary>
    /// All test accounts. Nobody may be named after food here: on a server for friends, only simulated players are, and say so.
    /// </summary>
    public static readonly TestAccount[] All = [new("mara", "Mara Hill"), new("otto", "Otto Winter"), new("yuna", "Yuna Park")];

    public string Token => TokenPrefix + Id;

    /// <summary>The name with a number behind the first name, as in "Mara2 Hill": the game shows players only first names.</summary>
    public string NameWith(int number) => Name.Replace(" ", $"{number} ");

    public static TestAccount? Find(string? id) => Array.Find(All, account => account.Id == id);
}
