using System.Globalization;
using System.Runtime.CompilerServices;
using Bistro.Engine;
using Bistro.Game.Connection;

namespace Bistro.Game.Framework;

/// <summary>
/// Shows players' faces. The server names them as "kind:value": "a" or "m" for a built-in avatar,
/// "f" or "f1" for a photograph from the social network, "b" for one from the picture server.
/// </summary>
public sealed class PlayerPictures : Asset
{
    public const string Placeholder = "AvatarPlaceholder";
    public const int AvatarCount = Wire.ProfileLimits.AvatarCount;

    public WebImageCacher WebImageCacher = null!;
    public StringVariable CloudPPEndpoint = null!, FacebookGraphEndpoint = null!;

    /// <summary>Whose face a picture was asked to show last: rows of a list change their player while a photograph is on its way.</summary>
    private readonly ConditionalWeakTable<Picture, string> wanted = [];

    /// <summary>
    /// Shows the face, now or when it has come; until then, and where there is none, the placeholder. Always calls back at the end.
    /// </summary>
    public void SetSpriteToImage(Picture target, string? player, Action? ended = null)
    {
        player ??= "";
        // Another player's face must not stay until this one is drawn.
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

    /// <summary>The built-in avatar whose number follows the colon; the first one for anything else.</summary>
    public static int AvatarNumber(string player) => player.Split(':') is [_, var text, ..] && IsAvatar(text, out int number) ? number : 0;

    private static bool IsAvatar(string text, out int number) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out number) && number < AvatarCount;
}
