/*
 * Forwards requests about characters, outfits and baked views to three services, each held in a
 * nullable field that BuildCharacterServices fills. A public method hands the current value of the
 * field to Ask, along with a lambda that makes the matching service call, and returns the task Ask
 * gives back. Reads pass their cancellation token twice, into the service call and to Ask itself.
 * Methods that change something take no token, so a caller cannot cancel them from here. The
 * services are built on objects that BuildFileServices creates, so that method has to run first.
 */
using Ravura.Authorization;
using Ravura.ClientServer.Assets;
using Ravura.Models.AdminService;
using Ravura.Models.ClientServer.Assets;
using Ravura.Results;

namespace Ravura;

/// <summary>Characters and what they wear.</summary>
public sealed partial class ServerRavura
{
    /// <summary>
    /// Null until BuildCharacterServices has run. The field is read at the moment a public method
    /// is called, so building the services again changes later calls but not one already handed to
    /// Ask.
    /// </summary>
    private ICharacterService? _characterService;
    private IOutfitService? _outfitService;
    /// <summary>
    /// Built on the asset manager host, while the two services above use the client server host.
    /// </summary>
    private ICharacterBakingService? _characterBakingService;

    /// <summary>
    /// This and the next three list methods share one signature, so calling the wrong one still
    /// compiles; they differ in the service method named in the lambda. The counts are plain ints
    /// with takeNext first: (null, 20, 0, 1) asks for 20 next and 0 previous in universe 1.
    /// </summary>
    public Task<ArrayResult<CharacterInfo>> GetFriendsMainCharacters(
        long? target, int takeNext, int takePrevious, long universeId, string? filter = null, CancellationToken token = default) =>
        Ask(_characterService, service => service.GetFriendsMainCharacters(target, takeNext, takePrevious, universeId, filter, token), token);

    public Task<ArrayResult<CharacterInfo>> GetMyCharacters(
        long? target, int takeNext, int takePrevious, long universeId, string? filter = null, CancellationToken token = default) =>
        Ask(_characterService, service => service.GetMyCharacters(target, takeNext, takePrevious, universeId, filter, token), token);

    public Task<ArrayResult<CharacterInfo>> GetStarCharacters(
        long? target, int takeNext, int takePrevious, long universeId, string? filter = null, CancellationToken token = default) =>
        Ask(_characterService, service => service.GetStarCharacters(target, takeNext, takePrevious, universeId, filter, token), token);

    public Task<ArrayResult<CharacterInfo>> GetStyleCharacters(
        long? target, int takeNext, int takePrevious, long universeId, string? filter = null, CancellationToken token = default) =>
        Ask(_characterService, service => service.GetStyleCharacters(target, takeNext, takePrevious, universeId, filter, token), token);

    public Task<ArrayResult<CharacterFullInfo>> GetCharacters(long[] ids, CancellationToken token = default) =>
        Ask(_characterService, service => service.GetCharacters(ids, token), token);

    public Task<Result<CharacterFullInfo>> GetCharacter(long id, CancellationToken token = default) =>
        Ask(_characterService, service => service.GetCharacter(id, token), token);

    public Task<Result<CharacterFullInfo>> SaveCharacter(CharacterSaveModel character) =>
        Ask(_characterService, service => service.SaveCharacter(character));

    public Task<Result> UpdateCharacterName(long characterId, string name) =>
        Ask(_characterService, service => service.UpdateCharacterName(characterId, name));

    public Task<Result<CharacterFullInfo>> UpdateCharacterThumbnails(long characterId, FileInfo[] thumbnails) =>
        Ask(_characterService, service => service.UpdateCharacterThumbnails(characterId, thumbnails));

    public Task<Result> DeleteCharacter(long id) => Ask(_characterService, service => service.DeleteCharacter(id));

    public Task<Result<OutfitFullInfo>> GetOutfitAsync(long id, CancellationToken token = default) =>
        Ask(_outfitService, service => service.GetOutfitAsync(id, token), token);

    /// <summary>
    /// Takes the count before the offset, the reverse of GetMyChats: 20 entries after the first 40
    /// are (20, 40) here and (40, 20) there. Swapped ints would still compile.
    /// </summary>
    public Task<ArrayResult<OutfitShortInfo>> GetOutfitListAsync(
        int take, int skip, long genderId, SaveOutfitMethod outfitSaveType, CancellationToken token = default) =>
        Ask(_outfitService, service => service.GetOutfitListAsync(take, skip, genderId, outfitSaveType, token), token);

    public Task<Result<OutfitFullInfo>> SaveOutfitAsync(OutfitSaveModel saveModel) =>
        Ask(_outfitService, service => service.SaveOutfitAsync(saveModel));

    public Task<Result> DeleteOutfit(long id) => Ask(_outfitService, service => service.DeleteOutfit(id));

    public Task<ArrayResult<CharacterFullInfo>> GetNonBakedCharacters(int count, CancellationToken token = default) =>
        Ask(_characterBakingService, service => service.GetNonBakedCharacters(count, token), token);

    /// <summary>
    /// Has the same parameters and result type as GetCharacters, but goes through the baking
    /// service and so to the asset manager host.
    /// </summary>
    public Task<ArrayResult<CharacterFullInfo>> GetCharactersAdminAccessLevel(long[] ids, CancellationToken token = default) =>
        Ask(_characterBakingService, service => service.GetCharactersAdminAccessLevel(ids, token), token);

    public Task<Result> InvalidateWardrobe(long wardrobeId, string reason) =>
        Ask(_characterBakingService, service => service.InvalidateWardrobe(wardrobeId, reason));

    public Task<Result> UploadBakedView(CharacterBakedViewDto bakedView) =>
        Ask(_characterBakingService, service => service.UploadBakedView(bakedView));

    public Task<Result> UpdateBakedView(long id, CharacterBakedViewDto bakedView) =>
        Ask(_characterBakingService, service => service.UpdateBakedView(id, bakedView));

    /// <summary>
    /// The ! marks silence the compiler and check nothing at run time. Called before
    /// BuildFileServices on a fresh object, this would pass null into the constructors.
    /// </summary>
    private void BuildCharacterServices(IHostProvider hosts)
    {
        _characterService = new CharacterService(hosts.ClientServerHost, _requestHelper, _serializer, _filesUploader!, _assetsCache!);
        _outfitService = new OutfitService(hosts.ClientServerHost, _requestHelper, _serializer, _filesUploader!, _assetsCache!);
        // Takes the asset service directly, where the two services above take the uploader that
        // wraps it.
        _characterBakingService = new CharacterBakingService(hosts.AssetManagerServerHost, _requestHelper, _serializer, _assetService!);
    }
}
