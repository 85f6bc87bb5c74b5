using Kavomi.Tests.UI;
using Modules.DeepLinking;
using Ravura.Results;
using Ravura.Services.UserProfile;
using UIManaging.Pages.ContactsPage;

namespace Kavomi.Tests.Social;

public class ContactsTests
{
    /// <summary>
    /// The rest keeps its spaces, as in " 7700 9001", so it isn't normalised for display. Null and
    /// empty input both give two empty strings instead of an exception.
    /// </summary>
    [Theory]
    [InlineData("+44 7700 9001", "44", " 7700 9001")]
    [InlineData("+1 264 555 0100", "1264", "4 555 0100")]
    [InlineData("0071", "7", "71")]
    [InlineData("", "", "")]
    [InlineData(null, "", "")]
    public void Phone_numbers_are_compared_without_their_country(string? number, string code, string nationalPart) =>
        Assert.Equal((code, nationalPart), ContactPhoneNumber.ProcessPhoneNumber(number));

    [Fact]
    public void A_contact_whose_profile_got_lost_can_be_followed_all_the_same()
    {
        using var bench = new PieceBench();
        var lost = 0;
        // The counter makes the first request fail and the later ones succeed. "Follow" can
        // therefore appear only if the view asks again by itself after the failure.
        bench.Backend.On(nameof(IRavura.GetProfile), _ => Task.FromResult(
            lost++ == 0 ? new ProfileResult<Profile>("no connection") : new ProfileResult<Profile>(PieceBench.Person(7))));

        bench.Put<ContactWithAccountItemView>("ContactWithAccountCell").Initialize(new ContactWithAccountItemModel("Ann", "", 7));

        bench.StepUntil(() => bench.Shows("Follow"));
    }

    /// <summary>
    /// An empty string and null mean different things here: the first is an invitation address
    /// without a code, the second is no invitation link at all. A trailing slash and a query don't
    /// belong to the code, and an incomplete address gives null rather than an exception.
    /// </summary>
    [Theory]
    [InlineData("https://join.kavomi.example/ABCD2345", "ABCD2345")]
    [InlineData("https://join.kavomi.example/ABCD2345/?from=chat", "ABCD2345")]
    [InlineData("https://join.kavomi.example", "")]
    [InlineData("https://kavomi.example/@sunny", null)]
    [InlineData("https://", null)]
    public void Invitation_links_end_with_a_code(string link, string? code) => Assert.Equal(code, InvitationLinks.ReadCode(link));
}
