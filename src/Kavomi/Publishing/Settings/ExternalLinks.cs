using System.Text.RegularExpressions;
using Models;

namespace UIManaging.Pages.PublishPage;

/// <summary>Tells what kind of link a user has typed.</summary>
public static partial class ExternalLinks
{
    public static string FixLinkProtocol(string link) => Protocol().IsMatch(link) ? link : "https://" + link;

    public static ExternalLinkType GetLinkType(string link)
    {
        link = FixLinkProtocol(link);
        // Tested first, since the general pattern fits an invite as well. An invite address with
        // nothing after the slash falls through to OtherLink.
        if (DiscordInvite().IsMatch(link)) return ExternalLinkType.Discord;

        return OtherLink().IsMatch(link) ? ExternalLinkType.OtherLink : ExternalLinkType.Invalid;
    }

    [GeneratedRegex(@"^http(s?):\/\/.*")]
    private static partial Regex Protocol();

    [GeneratedRegex(@"^https?:\/\/(www\.)?discord\.(gg|com|io|me)\/[-a-zA-Z0-9@:%._+~#=]{1,256}")]
    private static partial Regex DiscordInvite();

    [GeneratedRegex(@"^(http(s?):\/\/.)[-a-zA-Z0-9@:%._\+~#=]{2,256}\.[a-z]{2,6}\b([-a-zA-Z0-9@:%_\+.~#?&//=]*)")]
    private static partial Regex OtherLink();
}
