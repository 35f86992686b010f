using Bistro.Engine;
using Bistro.Game.Connection;

namespace Bistro.Game.Platform;

public enum OutsideLink
{
    PrivacyPolicy,
    Terms,
    Support,
    Facebook,
    Twitter,
    Instagram,
    StorePage,
}

/// <summary>
/// Opens pages about the game, such as its terms. If the settings have the address of a page, it opens in the browser or mail program, else
/// as a sheet within the game.
/// </summary>
public sealed class OutsideLinks : Asset
{
    public ServerConnection ServerConnection = null!;

    public bool HasAddress(OutsideLink link) => AddressOf(link, ServerConnection.Settings) != "";

    public void Open(OutsideLink link)
    {
        string address = AddressOf(link, ServerConnection.Settings);
        // The settings are ours, so they may also name the mail program.
        if (Uri.TryCreate(address, UriKind.Absolute, out var mail) && mail.Scheme == Uri.UriSchemeMailto) Game.Browser(mail);
        else if (!Game.OpenAddress(address)) ServiceSheet.Show(Game, new PageSheet(link));
    }

    private static string AddressOf(OutsideLink link, GameSettings settings) => link switch
    {
        OutsideLink.PrivacyPolicy => settings.PrivacyPolicyUrl,
        OutsideLink.Terms => settings.TermsUrl,
        OutsideLink.Support => settings.SupportUrl,
        OutsideLink.Facebook => settings.FacebookPageUrl,
        OutsideLink.Twitter => settings.TwitterPageUrl,
        OutsideLink.Instagram => settings.InstagramPageUrl,
        _ => settings.AppStorePageUrl,
    };
}
