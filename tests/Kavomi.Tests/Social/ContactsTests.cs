using Modules.DeepLinking;
using UIManaging.Pages.ContactsPage;

namespace Kavomi.Tests.Social;

public class ContactsTests
{
    [Theory]
    [InlineData("+44 7700 9001", "44", " 7700 9001")]
    [InlineData("+1 264 555 0100", "1264", "4 555 0100")]
    [InlineData("0071", "7", "71")]
    [InlineData("", "", "")]
    [InlineData(null, "", "")]
    public void Phone_numbers_are_compared_without_their_country(string? number, string code, string nationalPart) =>
        Assert.Equal((code, nationalPart), ContactPhoneNumber.ProcessPhoneNumber(number));

    [Theory]
    [InlineData("https://join.kavomi.example/ABCD2345", "ABCD2345")]
    [InlineData("https://join.kavomi.example/ABCD2345/?from=chat", "ABCD2345")]
    [InlineData("https://join.kavomi.example", "")]
    [InlineData("https://kavomi.example/@sunny", null)]
    [InlineData("https://", null)]
    public void Invitation_links_end_with_a_code(string link, string? code) => Assert.Equal(code, InvitationLinks.ReadCode(link));
}
