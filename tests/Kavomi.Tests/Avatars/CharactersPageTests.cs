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

    [Fact]
    public void Whoever_chooses_another_character_to_edit_does_not_wait_for_the_first()
    {
        var asked = new List<long>();
        using var program = new OpenedProgram(backend => backend.On(nameof(IRavura.GetCharacter), args =>
        {
            asked.Add((long)args[0]!);
            return new TaskCompletionSource<Result<CharacterFullInfo>>().Task;
        }));
        program.LoadCatalogue(new MetadataStartPack());
        program.Open(new UmaAvatarArgs());
        var characters = program.Pages.CurrentPage!.GetComponentInChildren<CharacterSelectionList>(true)!;

        foreach (var id in new[] { 1, 2 })
        {
            characters.Initialize(new CharacterCarouselModel([new CharacterInfo { Id = id }], _ => false));
            characters.Show(0);
            program.Rest(0.5f);
            program.Tap("Edit", times: 2);
        }

        Assert.Equal([1, 2], asked);
    }
}
