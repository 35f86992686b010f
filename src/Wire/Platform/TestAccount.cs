namespace Bistro.Wire;

/// <summary>
/// Somebody who doesn't exist and can be signed in as. The stand-in's sheet shows these people, and the local server knows them.
/// </summary>
public sealed record TestAccount(string Id, string Name)
{
    /// <summary>Stands before the account's id in its token.</summary>
    public const string TokenPrefix = "test:";

    public static readonly TestAccount[] All = [new("mara", "Mara Quince"), new("otto", "Otto Fennel"), new("yuna", "Yuna Saffron")];

    public string Token => TokenPrefix + Id;

    /// <summary>"Mara2 Quince", since the game shows a player only his first name.</summary>
    public string NameWith(int number) => Name.Replace(" ", $"{number} ");

    public static TestAccount? Find(string? id) => Array.Find(All, account => account.Id == id);
}
