using Configs;
using Modules.AssetsStoraging.Core;
using Modules.CharacterManagement;
using Modules.KavomiUMA;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Results;
using UIManaging.Pages.LevelEditor;

namespace Kavomi.Tests.Avatars;

public sealed class CharacterManagerTests : IDisposable
{
    /// <summary>
    /// The race of a character follows from its gender: 1 and 2 belong to this race, 4 to the
    /// other.
    /// </summary>
    private const long KAVOMI = 1;
    private const long PEBBLE = 2;

    private readonly OpenedProgram _program = new();
    private readonly StandIn<IDataFetcher> _data = StandIn<IDataFetcher>.Create();
    private readonly MetadataStartPack _startPack = new()
    {
        IntellectualProperty = [new IntellectualProperty { Races = [MakeRace(KAVOMI, 1, 2), MakeRace(PEBBLE, 4)] }],
        Universes = [MakeUniverse(KAVOMI), MakeUniverse(PEBBLE)],
        WardrobeCategories = [],
    };
    /// <summary>
    /// Null until a manager has subscribed, so a test must call Open before using it. The same
    /// holds for the catalogue handler.
    /// </summary>
    private Action<DefaultUserAssets> _reportAssets = null!;
    private Action _reportCatalogue = null!;
    private bool _hasCatalogue = true;
    private DefaultUserAssets _assets = new() { UserCharacters = [Make(11, gender: 1), Make(14, gender: 4)], MainCharacterIds = [11, 14] };

    public CharacterManagerTests()
    {
        // Keeps the handler added last; an earlier one is replaced.
        _data.OnAdd(nameof(IDataFetcher.OnUserAssetsFetched), handler => _reportAssets = (Action<DefaultUserAssets>)handler[0]!)
            .OnAdd(nameof(IDataFetcher.MetadataPackFetched), handler => _reportCatalogue = (Action)handler[0]!)
            .OnGet(nameof(IDataFetcher.MetadataStartPack), () => _hasCatalogue ? _startPack : null)
            .OnGet(nameof(IDataFetcher.DefaultUserAssets), () => _assets);
        _program.Backend.OnGet(nameof(IRavura.Profile), () => new Ravura.Authorization.UserProfile())
            .On(nameof(IRavura.UpdateUserMainCharacter), _ => Task.FromResult<Result>(new SuccessResult()))
            .On(nameof(IRavura.SaveCharacter), arguments => Task.FromResult(Result<CharacterFullInfo>.Success(
                new CharacterFullInfo { Id = 20, GenderId = ((CharacterSaveModel)arguments[0]!).GenderId, Files = [] })));
    }

    public void Dispose() => _program.Dispose();

    [Fact]
    public void Another_user_finds_nothing_of_the_one_before()
    {
        var manager = Open();
        Assert.Equal([(KAVOMI, 11L), (PEBBLE, 14L)], manager.RaceMainCharacters.Select(entry => (entry.Key, entry.Value)));

        // The new user has no character of the second race. Its entry must disappear, so
        // overwriting entries race by race would not be enough.
        _assets = new DefaultUserAssets { UserCharacters = [Make(31, gender: 2)], MainCharacterIds = [31] };
        _reportAssets(_assets);

        Assert.Equal([(KAVOMI, 31L)], manager.RaceMainCharacters.Select(entry => (entry.Key, entry.Value)));
        Assert.Equal([31L], manager.UserCharacters!.Select(character => character.Id));
    }

    [Fact]
    public async Task Own_characters_are_fetched_once_for_the_cast_and_those_of_others_at_each_choice()
    {
        _program.Backend.On(nameof(IRavura.GetCharacter), arguments =>
            Task.FromResult(Result<CharacterFullInfo>.Success(new CharacterFullInfo { Id = (long)arguments[0]!, Files = [] })));
        var manager = Open();

        // Own character 11 is chosen twice and fetched once, while 31 belongs to someone else and
        // is fetched both times: 1 + 2 = 3 calls.
        foreach (var id in new[] { 11, 11, 31, 31 }) await manager.Choose(Make(id, gender: 1), page: null!).Fetch(default);

        Assert.Equal(3, _program.Backend.Calls.Count(call => call == nameof(IRavura.GetCharacter)));
    }

    [Fact]
    public void Main_characters_are_known_as_soon_as_the_races_are()
    {
        // Without the catalogue no gender can be matched to a race, so the main characters cannot
        // be sorted yet. The report must make the manager catch up.
        _hasCatalogue = false;
        var manager = Open();

        _hasCatalogue = true;
        _reportCatalogue();

        Assert.True(manager.IsMainCharacter(11));
    }

    [Theory]
    [InlineData(true, 14)]
    [InlineData(false, 20)]
    public async Task A_new_character_takes_over_only_from_one_that_cannot_be_used(bool isUsable, long expected)
    {
        // Changes the race of character 14, which is selected below. If it can be used it stays
        // selected; if not, the new character 20 takes over, and then alone is the backend told of
        // a new main character.
        _startPack.Universes[1].Races[0].Settings.CanUseCharacters = isUsable;
        var manager = Open();
        manager.SetCharacterSilent(14);
        var events = new List<string>();
        manager.CharacterSelected += _ => events.Add("selected");
        manager.CharacterAdded += _ => events.Add("added");

        await manager.CreateCharacter(("{}", []), [], genderId: 2);

        Assert.Equal(expected, manager.SelectedCharacterId);
        // The change of selection raises no event of its own, even when 20 takes over. The main
        // character of the first race also stays 11, although 20 has a gender of that race.
        Assert.Equal(["added"], events);
        Assert.Equal(11, manager.RaceMainCharacters[KAVOMI]);
        Assert.Equal(!isUsable, _program.Backend.Calls.Contains(nameof(IRavura.UpdateUserMainCharacter)));
    }

    [Fact]
    public void Who_has_chosen_another_character_since_the_login_keeps_it()
    {
        // The profile names 11 throughout the test, and fetching a character fails, so the
        // selection cannot depend on fetched data.
        _program.Backend
            .OnGet(nameof(IRavura.Profile), () => SignedInUser.Create(mainCharacterId: 11))
            .On(nameof(IRavura.GetCharacter), _ => Task.FromResult(Result<CharacterFullInfo>.Error("")));
        var manager = Open();
        var prefetch = new CharacterPrefetch(_program.Backend.Object, _data.Object, manager, _program.Get<ICharacterEditor>());
        prefetch.OnCriticalDataLoaded();
        Assert.Equal(11, manager.SelectedCharacterId);

        manager.SelectCharacter(_assets.UserCharacters[1]);
        // A second run still finds 11 in the profile and must not undo the choice of 14.
        prefetch.OnCriticalDataLoaded();

        Assert.Equal(14, manager.SelectedCharacterId);
    }

    [Fact]
    public async Task A_saved_character_comes_back_as_it_was_saved()
    {
        var manager = Open();
        var before = new CharacterFullInfo { Id = 20, GenderId = 1, Files = [] };
        manager.RefreshCache(before);

        await manager.UpdateCharacter(before, ("{}", []), genderId: 2, []);

        Assert.Equal(2, (await manager.GetCharacterAsync(20))!.GenderId);
    }

    [Fact]
    public async Task A_character_that_is_renamed_while_it_is_being_saved_has_its_new_name()
    {
        var manager = Open();
        var (listed, answer) = (manager.UserCharacters![0], new TaskCompletionSource<Result>());
        _program.Backend.On(nameof(IRavura.UpdateCharacterName), _ => answer.Task);

        var renaming = manager.SetNameForCharacter(listed, "Sol");
        // A refresh with the old name arrives while the new one is still being saved. After the
        // answer, both the list and the cache must hold the new name.
        manager.RefreshCache(new CharacterFullInfo { Id = listed.Id, GenderId = 1, Name = "Sunny", Files = [] });
        answer.SetResult(new SuccessResult());
        await renaming;

        Assert.Equal(("Sol", "Sol"), (manager.UserCharacters[0].Name, (await manager.GetCharacterAsync(listed.Id))!.Name));
    }

    [Fact]
    public void The_limit_counts_one_race()
    {
        // Ids 0 to 5 alternate between genders 1 and 2, so the first race has six characters over
        // both genders and the second has one. Counting by gender would give three, and counting
        // all would give seven for either race.
        _assets.UserCharacters = [.. Enumerable.Range(0, 6).Select(id => Make(id, gender: 1 + id % 2)), Make(14, gender: 4)];

        Assert.True(Open().MaxCountReached(KAVOMI));
        Assert.False(Open().MaxCountReached(PEBBLE));
    }

    private static CharacterInfo Make(long id, long gender) => new() { Id = id, GenderId = gender };

    private static Race MakeRace(long id, params long[] genders) =>
        new() { Id = id, Genders = [.. genders.Select(gender => new Gender { Id = gender })] };

    /// <summary>
    /// Uses the id of the race for the universe as well, and lets its characters be used unless a
    /// test changes that.
    /// </summary>
    private static Universe MakeUniverse(long race) =>
        new() { Id = race, Races = [new UniverseRace { RaceId = race, Settings = new UniverseAndRaceSettings { CanUseCharacters = true } }] };

    /// <summary>
    /// Builds the manager on demand and not in the constructor, so a test can prepare its data
    /// first.
    /// </summary>
    private CharacterManager Open() => new(
        _data.Object, _program.Backend.Object, new CharacterManagerConfig(), _program.Get<Modules.Amplitude.AmplitudeManager>(),
        _program.Get<UIManaging.Pages.Common.UsersManagement.LocalUserDataHolder>(),
        _program.Get<UIManaging.Pages.Common.UsersManagement.UsersManager>());
}
