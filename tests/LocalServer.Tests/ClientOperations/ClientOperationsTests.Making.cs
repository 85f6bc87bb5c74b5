/*
 * Lists the calls of _sunny for start-up, the asset catalogue, characters, levels, music and
 * media, one group to a property. Results pass from entry to entry through fields: Keep stores a
 * part of an answer, and later lambdas read the field when they run. An entry that reads a field
 * therefore has to come after the one that fills it. Small helpers build the inputs, such as a
 * level made new, a text file, a film and a photo.
 */
using Engine;
using Ravura.ClientServer.Assets;
using Ravura.ClientServer.ImageGeneration;
using Ravura.Models.AdminService;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.AssetStore;
using Ravura.Models.ClientServer.Crews;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.ClientServer.Level.Shuffle;
using Ravura.Models.Common;

namespace LocalServer.Tests.ClientOperations;

public partial class ClientOperationsTests
{
    /// <summary>
    /// No entry here needs the result of another; the ids are fixed ones that the server's data
    /// must contain.
    /// </summary>
    private Operations StartUp => new()
    {
        () => _sunny.GetMetadataStartPackAsync(),
        () => _sunny.GetUserStartupAssetsDataAsync(),
        () => _sunny.FetchStartPackAssets(50),
        () => _sunny.GetCountriesListAsync(),
        () => _sunny.GetDefaultSettings(),
        () => _sunny.GetRemixSettings(),
        () => _sunny.GetSettingForTask(41),
        () => _sunny.GetEmotionsAsync(10, 0),
        () => _sunny.GetEmotionAssetsSetupAsync(1),
        () => _sunny.GetQuizStatus(),
        () => _sunny.GetAgeConfirmationQuestions(),
        () => _sunny.ConfirmAgeWithAnswers([]),
    };

    /// <summary>
    /// The list of set locations must hold at least one, as its first becomes _place, whose
    /// thumbnail is then asked for in two ways and two sizes. The other entries work with fixed
    /// ids.
    /// </summary>
    private Operations Catalogue => new()
    {
        () => _sunny.GetSetLocationAsync(1),
        () => _sunny.GetSetLocationListAsync(null, 10, 0, 1).Keep(places => _place = places.Models[0]),
        () => _sunny.GetThumbnailAsync(_place, Resolution._256x256),
        () => _sunny.FetchThumbnailAsync(_place, Resolution._512x512),
        () => _sunny.GetMySetLocationListAsync(null, 10, 0),
        () => _sunny.GetVideoMessageSetLocationListAsync(null, 10, 0, 1),
        () => _sunny.GetSetLocationBackgroundListAsync(10, 0),
        () => _sunny.GetSetLocationBackgroundOptionsAsync(10, 0),
        () => _sunny.GetBodyAnimationListAsync(null, 10, 0, 1),
        () => _sunny.GetRecommendedBodyAnimationListAsync(null, 10, 0, 3, 1, 1),
        () => _sunny.GetMyBodyAnimationListAsync(null, 10, 0),
        () => _sunny.GetBodyAnimationAsync(171),
        () => _sunny.GetBodyAnimationByIdsAsync([171, 173]),
        () => _sunny.GetBodyAnimationGroupAsync(41),
        () => _sunny.GetVfxListAsync(null, 10, 0, 1),
        () => _sunny.GetMyVfxListAsync(null, 10, 0),
        () => _sunny.GetCameraFilterListAsync(null, 10, 0),
        () => _sunny.GetMyCameraFilterListAsync(null, 10, 0),
        () => _sunny.GetRandomSetLocationSetup(1),
        () => _sunny.GetWardrobeCategoriesPerGender(),
        () => _sunny.GetWardrobe(11101),
        () => _sunny.GetFitGenderWardrobe(11101, 2),
        () => _sunny.GetRewardWardrobe(new CrewReward { Asset = new AssetInfo { Id = 11101, AssetType = AssetStoreAssetType.Wardrobe } },
            2),
        () => _sunny.GetWardrobeList(new WardrobeFilter { GenderId = 1, TakeNext = 10 }),
        () => _sunny.GetMyWardrobeList(new MyWardrobeFilterModel { GenderId = 1, TakeNext = 10 }),
        () => _sunny.GetMyWardrobeListInfo(null, 1, null, null, null),
        () => _sunny.GetDiscoveryEventTemplates(10, 0),
        () => _sunny.GetTrendingEventTemplates(10, 0),
        () => _sunny.GetPersonalEventTemplates(10, 0),
        () => _sunny.GetEventTemplates(10, 0),
        () => _sunny.GetEventTemplate(1),
        () => _sunny.GetOnBoardingEventTemplates(10, 0),
        () => _sunny.GetOnBoardingEventTemplatesRandomized(),
    };

    /// <summary>
    /// Null until the set location list has been read.
    /// </summary>
    private SetLocationFullInfo _place = null!;

    /// <summary>
    /// _character changes its meaning along the list. First it is character 1002, which lends its
    /// gender, style and recipe to a new one; then it is that new character, which is renamed,
    /// given a picture and deleted; at last it is 1002 again, for the baked view. The view is
    /// uploaded before 1002 is read once more, because that answer supplies _view.
    /// </summary>
    private Operations Characters => new()
    {
        () => _sunny.GetMyCharacters(null, 10, 0, 1),
        () => _sunny.GetFriendsMainCharacters(null, 10, 0, 1),
        () => _sunny.GetStarCharacters(null, 10, 0, 1),
        () => _sunny.GetStyleCharacters(null, 10, 0, 1),
        () => _sunny.GetCharacters([1002, 1004]),
        () => _sunny.GetCharacter(1002).Keep(character => _character = character.Model),
        () => _sunny.SaveCharacter(new CharacterSaveModel
        {
            Name = "Mia", GenderId = _character.GenderId, CharacterStyleId = _character.CharacterStyleId, UniverseId = 1,
            UmaRecipe = new UmaRecipeFullInfo { J = _character.UmaRecipe.J }, WardrobeIds = [], Files = [Picture()],
        }).Keep(saved => _character = saved.Model),
        () => _sunny.UpdateCharacterName(_character.Id, "Rosa"),
        () => _sunny.UpdateCharacterThumbnails(_character.Id, [Picture()]).Keep(saved => _character = saved.Model),
        () => _sunny.GetCharacterThumbnailAsync(_character.Id, _character.Files[0]),
        () => _sunny.DeleteCharacter(_character.Id),
        () => _sunny.SaveOutfitAsync(new OutfitSaveModel { Name = "Blue", WardrobeIds = [11101], Files = [Picture()] })
            .Keep(saved => _outfit = saved.Model.Id),
        () => _sunny.GetOutfitAsync(_outfit),
        () => _sunny.GetOutfitListAsync(10, 0, 2, SaveOutfitMethod.Manual),
        () => _sunny.DeleteOutfit(_outfit),
        () => _sunny.GetNonBakedCharacters(2),
        () => _sunny.GetCharactersAdminAccessLevel([1002]).Keep(characters => _character = characters.Models[0]),
        () => _sunny.InvalidateWardrobe(11101, "torn"),
        () => _sunny.UploadBakedView(ViewOf(_character)),
        () => _sunny.GetCharacter(1002).Keep(character => _view = character.Model.BakedViews[0]),
        () => _sunny.GetCharacterBakedView(_view, _view.Files[0]),
        () => _sunny.UpdateBakedView(_view.Id, ViewOf(_character)),
    };

    /// <summary>
    /// Whichever character the latest Keep stored. Entries that rename or delete rely on it being
    /// the saved copy and not 1002.
    /// </summary>
    private CharacterFullInfo _character = null!;
    /// <summary>
    /// The first baked view of character 1002, there once a view has been uploaded; its id is
    /// needed for the update.
    /// </summary>
    private BakedView _view = null!;
    /// <summary>
    /// Id of the saved outfit, 0 until then; the outfit is read and deleted by it.
    /// </summary>
    private long _outfit;

    /// <summary>
    /// Copies the character's id and version into the view, so it must be given a character as the
    /// server last returned it. A null _character would throw here.
    /// </summary>
    private static CharacterBakedViewDto ViewOf(CharacterFullInfo character) => new()
    {
        CharacterId = character.Id, CharacterVersion = character.Version, IsValid = true,
        Files = [new FileInfo(new Engine.Texture(64, 64), FileExtension.Png, null, FileType.MainFile)],
    };

    /// <summary>
    /// The template's level goes through AsNew and is saved, and the saved answer replaces _level.
    /// Only then do the level and its event have ids of their own, which the entries after it use,
    /// also as keys for the new thumbnails and camera files.
    /// </summary>
    private Operations Levels => new()
    {
        () => _sunny.GetLevelTemplateForVideoMessage(),
        () => _sunny.GetEventForEventTemplate(1).Keep(template => _level = AsNew(template.Model.Level)),
        () => _sunny.SaveLevel(_level).Keep(saved => _level = saved.Model.Level),
        () => _sunny.GetLevel(_level.Id),
        () => _sunny.GetLevelThumbnailInfo(_level.Id),
        () => _sunny.GetLevelDrafts(10, 0),
        () => _sunny.UpdateLevelDescription(_level.Id, "A wave"),
        () => _sunny.UpdateEventThumbnails(new Dictionary<long, List<FileInfo>> { [_level.Event[0].Id] = [Picture()] })
            .Keep(files => _thumbnail = files.UpdatedEventFilesData[_level.Event[0].Id][0]),
        () => _sunny.GetEventThumbnailAsync(_level.Event[0].Id, _thumbnail),
        () => _sunny.UpdateEventCameraAnimations(new Dictionary<long, List<FileInfo>> { [_level.Event[0].Id] = [MainFile("0|1")] }),
        () => _sunny.GetAssetAsync(_level.Event[0].CameraController.CameraAnimation),
        () => _sunny.FetchMainAssetAsync(_level.Event[0].CameraController.CameraAnimation),
        () => _sunny.GetShuffledLevel(1),
        () => _sunny.GetShuffledLevel(new LevelShuffleInput { CharacterCount = 1, ShuffleAssets = (ShuffleAssets)7, Events = [Take()] }),
        () => _sunny.GetShuffledLevelAI(new LevelShuffleInputAI { Text = "pier", ShuffleAssets = (ShuffleAssets)1, Events = [Take()] }),
        () => _sunny.GetShuffledLevelRemixAI(new MlRemixRequest { VideoId = 1, Text = "pier" }),
    };

    /// <summary>
    /// First the template's level with ids of 0, then the saved one.
    /// </summary>
    private LevelFullInfo _level = null!;
    /// <summary>
    /// Taken from the answer to UpdateEventThumbnails, which is keyed by event id, and then used to
    /// fetch that same picture.
    /// </summary>
    private FileInfo _thumbnail = null!;

    /// <summary>
    /// The smallest input for a shuffle in this list: one event with one character, 1002.
    /// </summary>
    private static InputEventInfo Take() => new() { Id = 1, Characters = [new CharacterInputInfo { CharacterId = 1002 }] };

    /// <summary>
    /// Changes the level it is given and returns the same object, so that it fits into the
    /// assignment within Keep. The ids of 0 make SaveLevel treat the level, its event and the
    /// camera animation as new.
    /// </summary>
    private static LevelFullInfo AsNew(LevelFullInfo level)
    {
        (level.Id, level.Event[0].Id, level.Event[0].CameraController.CameraAnimation.Id) = (0, 0, 0);
        // Replaces whatever files came with the template's event by one picture of its own.
        level.Event[0].Files = [Picture()];
        return level;
    }

    private FileInfo MainFile(string text)
    {
        // The random name gives each call its own file, so a later call can't overwrite one that
        // is still to be uploaded.
        var path = Path.Combine(_server.DataFolder, Guid.NewGuid() + ".txt");
        File.WriteAllText(path, text);
        return new FileInfo(path, FileType.MainFile, FileExtension.Txt);
    }

    /// <summary>
    /// Three chains run through this list. Song 1 is made a favourite, listed and removed again.
    /// The search fills _track, whose thumbnail and details follow. The sound extracted from the
    /// film is saved as a user sound, and its id serves to rename and read it.
    /// </summary>
    private Operations Music => new()
    {
        () => _sunny.GetSongAsync(1),
        () => _sunny.GetSongsAsync(10, 0),
        () => _sunny.GetSounds([1], [1], [9001]),
        () => _sunny.AddSoundToFavouriteList(SoundType.Song, 1),
        () => _sunny.GetFavouriteSoundList(10, 0),
        () => _sunny.RemoveSoundFromFavouriteList(SoundType.Song, 1),
        () => _sunny.GetPromotedSongs(10, 0),
        () => _sunny.SearchExternalTracks("moon", 10, 0),
        () => _sunny.SearchExternalTracksAsync("moon", 1).Keep(found => _track = found.Models[0]),
        () => _sunny.DownloadExternalTrackThumbnail(_track.ThumbnailUrl),
        () => _sunny.DownloadExternalTrackClip(TRACK),
        () => _sunny.GetTrackDetails(_track.Id),
        () => _sunny.GetBatchTrackDetails([_track.Id]),
        () => _sunny.GetExternalPlaylists(null, 0, 10),
        () => _server.WithWork(_sunny.ExtractAudioAsync(File.ReadAllBytes(Film), 1)).Keep(sound => _sound = sound.FilePath),
        () => _sunny.CreateUserSoundAsync(
                new CreateUserSoundModel { Duration = 1000, Files = [new FileInfo(_sound, FileType.MainFile, FileExtension.Mp3)] })
            .Keep(sound => _userSound = sound.Model.Id),
        () => _sunny.UpdateUserSoundNameAsync(_userSound, "Hum"),
        () => _sunny.GetUserSoundAsync(_userSound),
        () => _sunny.GetUserSoundsAsync(10, 0),
        () => _sunny.GetTrendingUserSoundsAsync("", 10, 0),
    };

    /// <summary>
    /// First hit of the search for "moon", which must therefore find something.
    /// </summary>
    private Ravura.Models.ClientServer.ExternalTrackInfo _track = null!;
    /// <summary>
    /// Path of the extracted sound; CreateUserSoundAsync uploads the file from there.
    /// </summary>
    private string _sound = "";
    /// <summary>
    /// Id given to the user sound when it was created, 0 before.
    /// </summary>
    private long _userSound;

    /// <summary>
    /// The film is converted before ModerateMediaContent, which names the upload by the id that the
    /// conversion returned.
    /// </summary>
    private Operations Media => new()
    {
        () => _sunny.ModerateTextContent("Hello"),
        () => _server.WithWork(_sunny.ConvertAsync(File.OpenRead(Film), Film, "mov")).Keep(file => _upload = file.UploadId),
        () => _sunny.ModerateMediaContent(_upload, "mov"),
        () => _sunny.GenerateImage(new CreateImageRequest { Width = 512, Height = 512,
            TextPrompts = [new TextPrompt { Text = "A boat", Weight = 1 }] }),
        () => _server.WithWork(_sunny.GenerateImage(new ReplicateRequest { Version = "1", Input = new ReplicateInput { Prompt = "A boat" } })),
        () => _sunny.GetSelfieJsonAsync(Face(), "female", 1.5f),
        () => _sunny.GetImageAsync("hello"),
        () => _sunny.FetchImageAsync("hello"),
    };

    /// <summary>
    /// Upload id of the converted film, empty until ConvertAsync has answered.
    /// </summary>
    private string _upload = "";

    /// <summary>One second of a test picture and a tone.</summary>
    private string Film
    {
        get
        {
            // The film lies in the server's data folder, so it lasts as long as that folder and is
            // shared by the entries that read this property.
            var path = Path.Combine(_server.DataFolder, "film.mov");
            // Only the first read pays for making the film; later ones return the finished file.
            if (File.Exists(path)) return path;

            // Both inputs are generated by FFmpeg's lavfi device, so no sample file is needed. The
            // picture is 90 by 160, and the second input gives the film a sound track, without
            // which ExtractAudioAsync would have nothing to extract.
            FFmpegProcess.Run(["-f", "lavfi", "-i", "testsrc=size=90x160:duration=1", "-f", "lavfi", "-i", "sine=duration=1", path]);
            return path;
        }
    }

    /// <summary>A picture of many shades, which is all that the server looks for.</summary>
    private static byte[] Face()
    {
        var photo = new Engine.Texture(64, 64);
        // Fills 64 x 64 pixels of 4 bytes, 16384 in all. Each fourth byte is 255; the others hold
        // i / 64, which climbs from 0 to 255 and so just fits a byte. For example, i = 300 gives
        // 4, while i = 303 is the last byte of its pixel and gives 255. A single value throughout
        // would leave the picture without shades.
        photo.SetPixels([.. Enumerable.Range(0, 64 * 64 * 4).Select(i => i % 4 == 3 ? byte.MaxValue : (byte)(i / 64))]);
        return photo.EncodePng();
    }
}
