using Bistro.Wire;

namespace Bistro.GameServer.Ui;

/// <summary>The name and the face under which others see the player.</summary>
public static class Profiles
{
    /// <summary>
    /// The client keeps the first word of the name that a login brings: an account's first name. What somebody has chosen is one word.
    /// </summary>
    private const char Blank = ' ', NoBreakSpace = '\u00A0';

    public static void Register(Rulebook rules) => rules.Post<UpdatePlayerProfilePictureRequest>("info/update", 1, Update);

    private static UpdatePlayerProfilePictureResponse Update(Turn turn, UpdatePlayerProfilePictureRequest request)
    {
        string? name = PlayerText.CheckedName(request.FullName, ProfileLimits.LongestName);
        if (name == null || request.Image is < 0 or >= ProfileLimits.AvatarCount) throw new RefusedException(400);
        (turn.Player.Profile.FullName, turn.Player.Profile.Image) = (name.Replace(Blank, NoBreakSpace), $"a:{request.Image}");
        return new() { State = States.Of(turn) };
    }
}
