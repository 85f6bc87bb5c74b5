/*
 * Keeps the signed-in user's characters in step with the server and tells listeners what changed.
 * The data fetcher's events fill the lists through SetUp and SetUpMainCharacters; creating,
 * updating, renaming and deleting first ask the server and touch the local state after success.
 * Short and full descriptions are cached by id, and UserCharacters holds the short ones as an
 * array. The selected id and the main character of each race are kept apart: SelectCharacter sets
 * both, SetCharacterSilent just the first.
 */
using System.Text;
using Configs;
using Engine.Avatars;
using Extensions;
using Modules.Amplitude;
using Modules.AssetsStoraging.Core;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.Common;
using Ravura.Results;
using UIManaging.Common.Portraits;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;

namespace Modules.CharacterManagement;

/// <summary>Knows the signed-in user's characters, which one is chosen and which one stands for each race.</summary>
public sealed class CharacterManager : IUserDataOwner
{
    private const int FIRST_STYLE = 1;
    private const int MOST_STYLES = 50;
    /// <summary>
    /// Looked up at each use, so the text follows the current terms.
    /// </summary>
    private static string Depublished => Terms.Current.Get("CHARACTER_ASSETS_DEPUBLISHED");

    private readonly IRavura _ravura;
    private readonly CharacterManagerConfig _config;
    private readonly AmplitudeManager _amplitudeManager;
    private readonly LocalUserDataHolder _localUser;
    private readonly UsersManager _usersManager;
    private readonly IDataFetcher _dataFetcher;
    /// <summary>
    /// By id. FetchCharacterAsync adds what it has fetched, so there may be more in here than in
    /// UserCharacters.
    /// </summary>
    private readonly Dictionary<long, CharacterInfo> _userCharacters = [];
    /// <summary>
    /// What GetCharacterAsync answers from; RefreshCache has to put in each new version, or old
    /// looks would be handed out.
    /// </summary>
    private readonly Dictionary<long, CharacterFullInfo> _fullCharacters = [];
    /// <summary>
    /// By universe. These are not the user's own, and ClearUserData leaves them in place.
    /// </summary>
    private readonly Dictionary<long, CharacterInfo[]> _styleCharacters = [];
    /// <summary>
    /// A count and not a flag, because several renamings may overlap.
    /// </summary>
    private int _newNamesOnTheirWay;

    public CharacterManager(
        IDataFetcher dataFetcher, IRavura ravura, CharacterManagerConfig config, AmplitudeManager amplitudeManager,
        LocalUserDataHolder localUser, UsersManager usersManager)
    {
        (_dataFetcher, _ravura, _config, _amplitudeManager, _localUser, _usersManager) =
            (dataFetcher, ravura, config, amplitudeManager, localUser, usersManager);
        _dataFetcher.OnUserAssetsFetched += SetUp;
        _dataFetcher.MetadataPackFetched += SetUpMainCharacters;
        // The assets may have arrived before anyone listened here, in which case the event above
        // has already gone by.
        if (_dataFetcher.DefaultUserAssets is { } known) SetUp(known);
    }

    public event Action<CharacterInfo>? CharacterAdded;

    public event Action<CharacterInfo>? CharacterDeleted;

    public event Action<CharacterInfo>? CharacterSelected;

    public event Action<CharacterInfo>? CharacterUpdated;

    /// <summary>All of them were loaded anew.</summary>
    public event Action? CharactersUpdated;

    /// <summary>It is known which character stands for which race.</summary>
    public event Action? CharactersDataFetched;

    /// <summary>Null until the start-up data is there.</summary>
    public CharacterInfo[]? UserCharacters { get; private set; }

    /// <summary>The one who acts in new videos; 0 for none.</summary>
    public long SelectedCharacterId { get; private set; }

    /// <summary>
    /// Reading this can change the selection: an id that is not among the known characters is set
    /// back to 0. That is how a deleted character stops being the selected one.
    /// </summary>
    public CharacterInfo? SelectedCharacter
    {
        get
        {
            if (_userCharacters.TryGetValue(SelectedCharacterId, out var selected)) return selected;

            SelectedCharacterId = 0;
            return null;
        }
    }

    /// <summary>The character that stands for each race.</summary>
    public Dictionary<long, long> RaceMainCharacters { get; } = [];

    /// <summary>
    /// True once both the races and the user's main characters have been there; ClearUserData takes
    /// it back.
    /// </summary>
    public bool IsDataFetched { get; private set; }

    /// <summary>A new name is on its way. Until it has arrived, its character has the old one.</summary>
    public bool IsRenaming => _newNamesOnTheirWay > 0;

    /// <summary>For each race.</summary>
    public int MaxCharactersCount => _config.MaxCharactersCount;

    public string DefaultMaleRecipe => GetBaseRecipe(_config.DefaultMaleRecipeName);

    public string DefaultFemaleRecipe => GetBaseRecipe(_config.DefaultFemaleRecipeName);

    public string DefaultNonBinaryRecipe => GetBaseRecipe(_config.DefaultNonBinaryRecipeName);

    /// <summary>
    /// Everything that asks for a race or a universe goes through here and needs the start pack to
    /// be loaded.
    /// </summary>
    private MetadataStartPack StartPack => _dataFetcher.MetadataStartPack!;

    /// <summary>
    /// Saves a new, unnamed character and takes it into the local state. When the server does not
    /// accept it, nothing changes here and its answer goes back to the caller.
    /// </summary>
    public async Task<Result<CharacterFullInfo>> CreateCharacter(
        (string Recipe, List<WardrobeFullInfo> Wardrobes) look, KeyValuePair<Resolution, Texture>[] thumbnails, long genderId)
    {
        var result = await _ravura.SaveCharacter(new CharacterSaveModel
        {
            Name = "",
            GroupId = _ravura.Profile!.GroupId,
            CharacterStyleId = FIRST_STYLE,
            GenderId = genderId,
            UniverseId = StartPack.GetUniverseByGenderId(genderId)!.Id,
            Files = AddThumbnails([], thumbnails),
            WardrobeIds = [.. look.Wardrobes.Select(wardrobe => wardrobe.Id)],
            UmaRecipe = new UmaRecipeFullInfo { J = Encoding.ASCII.GetBytes(look.Recipe) },
        });
        if (result.IsError) Log.Error(result.ErrorMessage ?? "");
        // Tested apart from IsError, so a result that is neither an error nor a success also ends
        // here, without a log entry.
        if (!result.IsSuccess) return result;

        var created = result.Model;
        var character = created.ToCharacterInfo();
        character.IsNew = true;
        if (SelectedCharacterId == 0) SelectCharacter(character);
        created.GroupId = _ravura.Profile.GroupId;
        _userCharacters[character.Id] = character;
        // A new array instead of a longer one: whoever still holds the former array does not see
        // the addition.
        UserCharacters = [.. UserCharacters ?? [], character];
        LogEvent("character_saved", character.Id);
        // Takes the race if no character stands for it yet; an earlier choice stays.
        if (RaceOf(character) is { } race) RaceMainCharacters.TryAdd(race.Id, character.Id);
        // Before the event, so that listeners to CharacterAdded find the selection settled.
        TakeOverFromUnusable(character);
        CharacterAdded?.Invoke(character);
        return result;
    }

    /// <summary>
    /// Saves a new look under the character's own id, name, group and style. The list of files is
    /// copied first, so a save that fails leaves the character's own list without the new
    /// thumbnails.
    /// </summary>
    public async Task<Result<CharacterFullInfo>> UpdateCharacter(
        CharacterFullInfo character, (string Recipe, List<WardrobeFullInfo> Wardrobes) look, long genderId,
        KeyValuePair<Resolution, Texture>[] thumbnails)
    {
        var result = await _ravura.SaveCharacter(new CharacterSaveModel
        {
            Id = character.Id,
            Name = character.Name,
            GroupId = character.GroupId,
            CharacterStyleId = character.CharacterStyleId,
            GenderId = genderId,
            UniverseId = StartPack.GetUniverseByGenderId(genderId)!.Id,
            Files = AddThumbnails([.. character.Files ?? []], thumbnails),
            WardrobeIds = [.. look.Wardrobes.Select(wardrobe => wardrobe.Id)],
            UmaRecipe = new UmaRecipeFullInfo { J = Encoding.ASCII.GetBytes(look.Recipe) },
        });
        if (result.IsError) Log.Error(Depublished);
        if (!result.IsSuccess) return result;

        // Before the event, so that listeners who ask for the character get the new version.
        RefreshCache(result.Model);
        LogEvent("character_updated", character.Id);
        CharacterUpdated?.Invoke(result.Model.ToCharacterInfo());
        return result;
    }

    /// <summary>It also stands for its race from now on.</summary>
    public void SelectCharacter(CharacterInfo? character)
    {
        if (character is null) return;

        SelectedCharacterId = character.Id;
        // Replaces whoever stood for the race, unlike CreateCharacter, which just fills a gap. A
        // character whose gender has no race is still selected.
        if (RaceOf(character) is { } race) RaceMainCharacters[race.Id] = character.Id;
        CharacterSelected?.Invoke(character);
    }

    /// <summary>
    /// Raises no event, leaves RaceMainCharacters alone and does not check the id.
    /// SelectedCharacter drops an unknown one when it is next read.
    /// </summary>
    public void SetCharacterSilent(long characterId) => SelectedCharacterId = characterId;

    public void ResetSelectedCharacterId() => SelectedCharacterId = 0;

    /// <summary>
    /// Raises no event, so listeners have to learn of the change in some other way.
    /// </summary>
    public void ClearUserData()
    {
        _userCharacters.Clear();
        _fullCharacters.Clear();
        RaceMainCharacters.Clear();
        (UserCharacters, SelectedCharacterId, IsDataFetched) = (null, 0, false);
    }

    public bool IsMainCharacter(long characterId) => RaceMainCharacters.ContainsValue(characterId);

    /// <summary>
    /// A character belongs to a race through its gender, so this counts those with any of the
    /// race's genders. With a limit of 3, the third character makes it true. Before the characters
    /// are loaded the count is null, and the comparison gives false.
    /// </summary>
    public bool MaxCountReached(long raceId)
    {
        var genders = StartPack.GetRace(raceId)?.Genders.Select(gender => gender.Id).ToArray() ?? [];
        return UserCharacters?.Count(character => genders.Contains(character.GenderId)) >= MaxCharactersCount;
    }

    public bool HasCachedThumbnail(CharacterInfo character, FileInfo file) => _ravura.HasCached(character, file);

    /// <summary>Ready-made characters to start from. Null when they cannot be had now.</summary>
    public async Task<CharacterInfo[]?> GetCharacterStyles(long universeId)
    {
        if (_styleCharacters.TryGetValue(universeId, out var known)) return known;

        var styles = (await _ravura.GetStyleCharacters(null, MOST_STYLES, 0, universeId)).ModelsOrNull("Failed to load the looks to start from: ");
        // A failed request is not remembered, so the next call asks again.
        if (styles is not null) _styleCharacters[universeId] = styles;
        return styles;
    }

    /// <summary>Always as the server has it.</summary>
    public async Task<Result<CharacterFullInfo>> FetchCharacterAsync(long id, CancellationToken token = default)
    {
        var result = await _ravura.GetCharacter(id, token);
        if (result.IsError) Log.Error("Error on getting character full info = " + result.ErrorMessage);
        if (!result.IsSuccess) return result;

        _fullCharacters[id] = result.Model;
        // Leaves a known entry in place, so that the object shared with UserCharacters is not
        // swapped for another.
        _userCharacters.TryAdd(id, result.Model.ToCharacterInfo());
        return result;
    }

    /// <summary>
    /// Asks the server just when the character is not cached. Null means that the request brought
    /// nothing.
    /// </summary>
    public async Task<CharacterFullInfo?> GetCharacterAsync(long id, CancellationToken token = default) =>
        _fullCharacters.GetValueOrDefault(id) ?? (await FetchCharacterAsync(id, token)).Model;

    public Task<CharacterFullInfo?> GetSelectedCharacterFullInfo(CancellationToken token = default) =>
        GetCharacterAsync(SelectedCharacterId, token);

    /// <summary>
    /// Goes past the cache both ways: it neither answers from it nor fills it.
    /// </summary>
    public async Task<CharacterFullInfo[]?> GetCharacterFullInfos(long[] ids, CancellationToken token = default) =>
        (await _ravura.GetCharacters(ids, token)).ModelsOrNull("Failed to load characters: ");

    /// <summary>Takes over what has changed of a character.</summary>
    public void RefreshCache(CharacterFullInfo updated)
    {
        var character = updated.ToCharacterInfo();
        _userCharacters[updated.Id] = character;
        _fullCharacters[updated.Id] = updated;
        var index = Array.FindIndex(UserCharacters ?? [], known => known.Id == updated.Id);
        // Someone else's character, or one that comes before the user's own are loaded, is cached
        // but not added to the list.
        if (index < 0) return;

        // The new object is made from the server's data, while IsNew is set on this side, so it
        // has to be carried over.
        character.IsNew = UserCharacters![index].IsNew;
        UserCharacters[index] = character;
    }

    /// <summary>
    /// Forgets the character once the server has deleted it. The selected id is not touched here;
    /// SelectedCharacter turns it to 0 at its next read.
    /// </summary>
    public async Task<Result> DeleteCharacter(CharacterInfo character)
    {
        var result = await _ravura.DeleteCharacter(character.Id);
        if (result.IsError) Log.Error(result.ErrorMessage ?? "");
        if (!result.IsSuccess) return result;

        _userCharacters.Remove(character.Id);
        UserCharacters = [.. (UserCharacters ?? []).Where(known => known.Id != character.Id)];
        CharacterDeleted?.Invoke(character);
        return result;
    }

    /// <summary>Without success the character keeps its old name.</summary>
    public async Task<Result> SetNameForCharacter(CharacterInfo character, string name)
    {
        // IsRenaming stays true until the last answer is in: with two requests at once the count
        // goes 1, 2, 1, 0.
        _newNamesOnTheirWay++;
        var result = await _ravura.UpdateCharacterName(character.Id, name);
        _newNamesOnTheirWay--;
        if (result.IsSuccess)
        {
            // The caller's object may be another one than those cached, so the name is written to
            // each of them.
            character.Name = name;
            if (_userCharacters.TryGetValue(character.Id, out var known)) known.Name = name; // it may have been saved meanwhile
            if (_fullCharacters.TryGetValue(character.Id, out var full)) full.Name = name;
        }
        else if (result.IsError)
            Log.Error(
                $"Failed to update Name to value \"{name}\" for the CharacterInfo with Id={character.Id}. Reason: {result.ErrorMessage}");
        return result;
    }

    /// <summary>
    /// A size that the character has no file for gives null without a request, as does a character
    /// without files.
    /// </summary>
    public async Task<Texture?> GetCharacterThumbnail(CharacterInfo character, Resolution resolution, CancellationToken token = default) =>
        character.Files?.Exists(file => file.Resolution == resolution) == true
            ? await _ravura.GetCharacterThumbnail(character, resolution, token)
            : null;

    private static string GetBaseRecipe(string name) => AvatarLibrary.Current.FindTextRecipe(name) ?? "";

    /// <summary>A new picture takes the place of one in the same size.</summary>
    private static List<FileInfo> AddThumbnails(List<FileInfo> files, KeyValuePair<Resolution, Texture>[] thumbnails)
    {
        foreach (var (resolution, texture) in thumbnails)
        {
            var file = new FileInfo(texture, FileExtension.Png, resolution, FileType.Thumbnail);
            // Replaced at its old place in the list; files in sizes that got no new picture stay
            // as they are.
            var index = files.FindIndex(known => known.Resolution == resolution);
            if (index < 0) files.Add(file);
            else files[index] = file;
        }

        return files;
    }

    /// <summary>
    /// Null when no race has the character's gender, which callers must allow for.
    /// </summary>
    private Race? RaceOf(CharacterInfo character) => StartPack.GetRaceByGenderId(character.GenderId);

    private void LogEvent(string name, long characterId) =>
        _amplitudeManager.LogEventWithEventProperties(name, new Dictionary<string, object> { ["Character ID"] = characterId });

    /// <summary>
    /// Starts over from the user's assets. The characters come first, since the clean-up and the
    /// main characters below are checked against them, and listeners are told last.
    /// </summary>
    private void SetUp(DefaultUserAssets userAssets)
    {
        _userCharacters.Clear();
        UserCharacters = [.. userAssets.UserCharacters ?? []];
        // The dictionary and the array share the same objects, so a new name set through one shows
        // in the other. Add throws if an id comes twice.
        foreach (var character in UserCharacters) _userCharacters.Add(character.Id, character);
        // Goes over a copy, as entries are removed on the way. A race whose character still exists
        // keeps it unless the server names another.
        foreach (var (race, character) in RaceMainCharacters.ToArray())
        {
            if (!_userCharacters.ContainsKey(character)) RaceMainCharacters.Remove(race);
        }

        SetUpMainCharacters();
        CharactersUpdated?.Invoke();
    }

    /// <summary>Needs the user's characters and the races, of which either may come first.</summary>
    private void SetUpMainCharacters()
    {
        // Runs on both events. The first to come finds the other half missing and leaves; the
        // second goes through.
        if (_dataFetcher is not { MetadataStartPack: not null, DefaultUserAssets.MainCharacterIds: { } mainCharacters }) return;

        foreach (var id in mainCharacters)
        {
            // Ids of unknown characters or without a race are skipped. If two share a race, the
            // later one wins.
            if (_userCharacters.TryGetValue(id, out var character) && RaceOf(character) is { } race) RaceMainCharacters[race.Id] = id;
        }

        // Set before the event, so that listeners already find it true.
        IsDataFetched = true;
        CharactersDataFetched?.Invoke();
    }

    /// <summary>Takes the place of a selected character whose race can no longer be used.</summary>
    private void TakeOverFromUnusable(CharacterInfo character)
    {
        // Falls through to the takeover when nobody is selected or when the selected character has
        // no race.
        if (SelectedCharacter is { } selected && RaceOf(selected) is { } race)
        {
            var races = StartPack.GetUniverseByGenderId(selected.GenderId)?.Races;
            // A universe or race that is not found gives null here, which counts as not usable.
            if (races?.Find(entry => entry.RaceId == race.Id)?.Settings.CanUseCharacters == true) return;
        }

        // Set directly and not by SelectCharacter, so CharacterSelected is not raised. The local
        // user and the server are told below instead.
        SelectedCharacterId = character.Id;
        _localUser.SetMainCharacter(character);
        _usersManager.UpdateMainCharacterIdForLocalUserOnServer(character.Id, StartPack.GetUniverseByGenderId(character.GenderId)!.Id);
    }
}
