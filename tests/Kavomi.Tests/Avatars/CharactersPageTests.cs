/*
 * Drives the avatar page of an opened program and checks what its character list does while a
 * backend answer is still out. The tests answer with a TaskCompletionSource, act on the page
 * meanwhile, and in the rename tests complete it afterwards and let the program rest before they
 * look. The catalogue has to be loaded before the page is opened, and the list filled before a
 * character is shown; ShowCharacters does these steps in that order for the tests that need
 * nothing special.
 */
using Modules.CharacterManagement;
using Navigation.Args;
using Ravura.Authorization;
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
        var characters = ShowCharacters(program, new CharacterInfo { Id = 1, Name = "Mint" });

        program.Select<CharacterSelectionElement>();
        program.Enter("Minty");
        // The field is selected again and the "!" is typed but not entered, so the answer for
        // "Minty" meets text that is still being edited.
        program.Select<CharacterSelectionElement>();
        program.Type("!");
        answer.SetResult(new SuccessResult());
        program.Rest(0.5f);

        Assert.EndsWith("!", characters.GetComponentInChildren<TextField>()!.Text);
    }

    [Fact]
    public void A_new_name_also_shows_when_another_character_was_looked_at_before_its_answer()
    {
        var answer = new TaskCompletionSource<Result>();
        using var program = new OpenedProgram(backend => backend.On(nameof(IRavura.UpdateCharacterName), _ => answer.Task));
        var characters = ShowCharacters(program, new() { Id = 1 }, new() { Id = 2 });

        program.Select<CharacterSelectionElement>();
        program.Enter("Mint");
        // Going to the second character and back makes the list show the first one anew while its
        // rename is still unanswered.
        characters.Show(1);
        characters.Show(0);
        answer.SetResult(new SuccessResult());
        program.Rest(0.5f);

        Assert.Contains("Mint", characters.GetComponentsInChildren<TextField>().Select(field => field.Text));
    }

    [Fact]
    public async Task A_new_name_stays_when_the_answer_to_a_save_comes_before_its_own()
    {
        var answer = new TaskCompletionSource<Result>();
        using var program = new OpenedProgram(backend => backend.OnGet(nameof(IRavura.Profile), () => new UserProfile())
            .On(nameof(IRavura.UpdateCharacterName), _ => answer.Task)
            .On(nameof(IRavura.SaveCharacter), _ => Task.FromResult(Result<CharacterFullInfo>.Success(MakeCharacter()))));
        // The ids have to match up: universe 1 lets race 1 use characters, and race 1 has gender
        // 1, which the character created below also has.
        program.LoadCatalogue(new MetadataStartPack
        {
            IntellectualProperty = [new IntellectualProperty { Races = [new Race { Id = 1, Genders = [new Gender { Id = 1 }] }] }],
            Universes = [new Universe { Id = 1, Races = [new UniverseRace { RaceId = 1, Settings = new() { CanUseCharacters = true } }] }],
        });
        var manager = program.Get<CharacterManager>();
        await manager.CreateCharacter(("", []), [], genderId: 1);
        program.Open(new UmaAvatarArgs());
        var characters = program.Pages.CurrentPage!.GetComponentInChildren<CharacterSelectionList>(true)!;
        characters.Show(0);

        program.Select<CharacterSelectionElement>();
        program.Enter("Sol");
        // The save is answered at once with MakeCharacter's data, which sets no name, while the
        // rename to "Sol" is still open. The rest after it gives that nameless answer time to
        // reach the field.
        await manager.UpdateCharacter(MakeCharacter(), ("", []), genderId: 1, []);
        program.Rest(0.5f);
        answer.SetResult(new SuccessResult());
        program.Rest(0.5f);

        Assert.Equal("Sol", characters.GetComponentInChildren<TextField>()!.Text);

        static CharacterFullInfo MakeCharacter() => new() { Id = 1, GenderId = 1, Files = [] };
    }

    [Fact]
    public void Whoever_chooses_another_character_to_edit_does_not_wait_for_the_first()
    {
        var asked = new List<long>();
        using var program = new OpenedProgram(backend => backend.On(nameof(IRavura.GetCharacter), args =>
        {
            asked.Add((long)args[0]!);
            // A fresh source that nobody completes leaves the first request pending when the
            // second character is chosen.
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
            // Two taps for one character must lead to one request, since the assertion expects
            // each id once.
            program.Tap("Edit", times: 2);
        }

        Assert.Equal([1, 2], asked);
    }

    /// <summary>
    /// Returns the list with the first of the given characters shown, so callers pass at least one.
    /// Backend answers must already be set when the program is made.
    /// </summary>
    private static CharacterSelectionList ShowCharacters(OpenedProgram program, params CharacterInfo[] characters)
    {
        program.LoadCatalogue(new MetadataStartPack());
        program.Open(new UmaAvatarArgs());
        var list = program.Pages.CurrentPage!.GetComponentInChildren<CharacterSelectionList>(true)!;
        list.Initialize(new CharacterCarouselModel(characters, _ => false));
        list.Show(0);
        return list;
    }
}
