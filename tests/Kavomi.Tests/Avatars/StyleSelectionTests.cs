using Modules.CharacterManagement;
using Navigation.Args;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.Common;
using Ravura.Results;
using Ravura.Services.UserProfile;
using UIManaging.Pages.CharacterStyleSelection;

namespace Kavomi.Tests.Avatars;

public class StyleSelectionTests
{
    [Fact]
    public void A_style_whose_picture_did_not_come_is_there_at_the_next_visit()
    {
        // The backend's answer reads this variable at each request, so changing it later changes
        // the answers of the running program.
        var isLost = true;
        var race = new Race { Id = 1, Genders = [new Gender { Id = 2, Identifier = "female", CanCreateCharacter = true }] };
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetUserBalance), _ => Task.FromResult(Result<UserBalance>.Error("")))
            .On(nameof(IRavura.GetStyleCharacters), _ => Task.FromResult(ArrayResult<CharacterInfo>.Success([MakeStyle(11), MakeStyle(12)])))
            .On(nameof(IRavura.GetCharacterThumbnailAsync), arguments => Task.FromResult(isLost && arguments[0] is 12L
                ? new GetAssetResult("no answer")
                : new GetAssetResult(new Texture(4, 4), null, null, null))));
        // The ids have to agree: the universe names race 1, and that race holds gender 2, which
        // MakeStyle gives to its characters.
        program.LoadCatalogue(new MetadataStartPack
        {
            IntellectualProperty = [new IntellectualProperty { Races = [race] }],
            Universes = [new Universe { Id = 1, Races = [new UniverseRace { RaceId = 1, Settings = new UniverseAndRaceSettings() }] }],
        });
        // A style without its picture is left out of the list.
        Assert.Equal([11], Visit());

        isLost = false;
        // Another page comes in between, so that opening the selection again is a new visit.
        program.Open(new VerificationCodeArgs());
        Assert.Equal([11, 12], Visit());

        long[] Visit()
        {
            program.Open(new CharacterStyleSelectionArgs { Race = race });
            var list = program.Pages.CurrentPage!.GetComponentInChildren<CharacterStyleSelectionList>()!;
            return [.. list.ContextData!.StylePresets.Select(style => style.Id)];
        }
    }

    private static CharacterInfo MakeStyle(long id) => new()
    {
        Id = id,
        GenderId = 2,
        Files = [new FileInfo("", FileType.Thumbnail, Resolution._512x512)],
    };
}
