using Navigation.Args;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Results;
using UIManaging.Common;
using UIManaging.Pages.AvatarPage;

namespace Kavomi.Tests.Avatars;

public class CharactersPageTests
{
    [Fact]
    public void Whoever_goes_on_typing_while_a_name_is_stored_keeps_the_text()
    {
        var answer = new TaskCompletionSource<Result>();
        using var program = new OpenedProgram(backend => backend.On(nameof(IRavura.UpdateCharacterName), _ => answer.Task));
        program.LoadCatalogue(new MetadataStartPack());
        program.Open(new UmaAvatarArgs());
        var characters = program.Pages.CurrentPage!.GetComponentInChildren<CharacterSelectionList>(true)!;
        characters.Initialize(new CharacterCarouselModel([new CharacterInfo { Id = 1, Name = "Mint" }], _ => false));
        characters.Show(0);

        program.Select<CharacterSelectionElement>();
        program.Enter("Minty");
        program.Select<CharacterSelectionElement>();
        program.Type("!");
        answer.SetResult(new SuccessResult());
        program.Rest(0.5f);

        Assert.EndsWith("!", characters.GetComponentInChildren<TextField>()!.Text);
    }
}
