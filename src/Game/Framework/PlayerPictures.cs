using System.Globalization;
using System.Runtime.CompilerServices;
using Bistro.Engine;
using Bistro.Game.Connection;

namespace Bistro.Game.Framework;

/// <summary>
/// Shows players' faces. The server names a face as "kind:value": "a" or "m" for a built-in avatar, "f" or "f1" for a photograph from the
/// social network, "b" for one from the picture server.
/// </summary>
public sealed class PlayerPictures : Asset
{
    public const string Placeholder = "AvatarPlaceholder";
    public const int AvatarCount = Wire.ProfileLimits.AvatarCount;

    public WebImageCacher WebImageCacher = null!;
    public StringVariable CloudPPEndpoint = null!, FacebookGraphEndpoint = null!;

    /// <summary>
    /// The player whose face each picture should show. A photograph that arrives late is dropped if its picture now belongs to another
    /// player.
    /// </summary>
    private readonly ConditionalWeakTable<Picture, string> wanted = [];

    /// <summary>Shows the player's face as soon as it is loaded, and until then a placeholder. Always calls "ended" at the end.</summary>
    public void SetSpriteToImage(Picture target, string? player, Action? ended = null)
    {
        player ??= "";
        // The face of another player must disappear at once.
        if (wanted.TryGetValue(target, out string? last) && last == player) target.Source = Placeholder;
        else target.Show(Placeholder);
        wanted.AddOrUpdate(target, player);
        switch (player.Split(':'))
        {
            case ["a" or "m", var text, ..] when IsAvatar(text, out int number):
                Show($"Avatar{number}");
                break;
            case ["f" or "f1", var id, ..]:
                string address = $"{FacebookGraphEndpoint.Value}{Uri.EscapeDataString(id)}/picture?width=512&height=512";
                WebImageCacher.Load(address, $"{id}_512x512", Show);
                break;
            case ["b", var name, ..]:
                WebImageCacher.Load($"{CloudPPEndpoint.Value}{Uri.EscapeDataString(name)}.jpg", name, Show);
                break;
            default:
                Show("");
                break;
        }

        void Show(string source)
        {
            bool isStillWanted = wanted.TryGetValue(target, out string? latest) && latest == player;
            if (source != "" && isStillWanted) target.Source = source;
            ended?.Invoke();
        }
    }

    /// <summary>The number of the built-in avatar that "player" names after the colon; 0 for anything else.</summary>
    public static int AvatarNumber(string player) => player.Split(':') is [_, var text, ..] && IsAvatar(text, out int number) ? number : 0;

    private static bool IsAvatar(string text, out int number) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out number) && number < AvatarCount;
}
