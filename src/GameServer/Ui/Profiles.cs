using Bistro.Wire;

namespace Bistro.GameServer.Ui;

/// <summary>The rules for the name and face that others see of a player.</summary>
public static class Profiles
{
    /// <summary>
    /// A normal space in a name is replaced by NoBreakSpace, because the client keeps only the first word of a name at the login.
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
