/*
 * Checks which thumbnails portraits and their relatives ask for, and what becomes of the textures
 * when they are shared, late, failed or given back. PieceBench supplies the services and a backend
 * whose answers each test can replace, and it counts the calls. The views are put on the bench,
 * given a model and stepped until the expected request or picture has come.
 * CharacterThumbnailProvider stands between views and backend, and the tests pair its takes with
 * its releases.
 */
using Extensions;
using Models;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using Ravura.Results;
using Ravura.Services.UserProfile;
using UIManaging.Common;
using UIManaging.Common.Portraits;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.Feed.Remix;

namespace Kavomi.Tests.UI;

public sealed class PortraitTests : IDisposable
{
    private readonly PieceBench _bench = new();
    private readonly CharacterThumbnailProvider _provider;

    public PortraitTests()
    {
        // The immediate cache always misses, so each picture has to be asked for asynchronously.
        // The short delay keeps a request open while a second one starts, and each answer is a new
        // texture, so a shared one can only come from the provider.
        _bench.Backend
            .On(nameof(IRavura.GetThumbnailFromCacheImmediate), _ => Result<Texture>.Error("not yet"))
            .On(nameof(IRavura.GetThumbnailAsync),
            _ => Task.Delay(1).ContinueWith(_ => new GetAssetResult(new Texture(2, 2), null, null, null)));
        _provider = _bench.Services.Resolve<CharacterThumbnailProvider>();
    }

    public void Dispose() => _bench.Dispose();

    [Fact]
    public async Task One_s_own_portrait_follows_a_change_of_the_character()
    {
        _bench.Backend.On(nameof(IRavura.GetMyProfile), _ => Task.FromResult(new ProfileResult<Profile>(
            new Profile { MainGroupId = 2, MainCharacter = new CharacterInfo { Id = 1, Files = [new FileInfo { Resolution = Resolution._128x128 }] } })));
        var user = _bench.Services.Resolve<LocalUserDataHolder>();
        await user.DownloadProfile(refreshUserInfo: false);
        _bench.Put<LocalUserPortraitView>("LocalUserPortrait");
        // Waits for the first request before the character changes, so that the second can only be
        // due to the change.
        _bench.StepUntil(() => _bench.CountCalls("GetThumbnailAsync") == 1);

        user.SetMainCharacter(new CharacterInfo { Id = 3, Files = [new FileInfo { Resolution = Resolution._128x128 }] });

        _bench.StepUntil(() => _bench.CountCalls("GetThumbnailAsync") == 2);
    }

    [Fact]
    public void Those_who_show_the_same_character_share_one_picture_until_the_last_gives_it_back()
    {
        var taken = new List<Texture?>();
        // Both takes start before the first answer is there, so the second has to join the request
        // that is under way.
        Take();
        Take();
        _bench.StepUntil(() => taken.Count == 2);

        var shared = Assert.Single(taken.Distinct())!;
        Assert.Equal(1, _bench.CountCalls("GetThumbnailAsync"));

        // Two takes need two releases. The first must leave the texture alive for the other
        // holder, and only the second may destroy it. The steps let a destruction take effect
        // before it is looked at.
        _provider.ReleaseIfNotUsed(shared);
        _bench.Step();
        Assert.False(shared.IsDestroyed);
        _provider.ReleaseIfNotUsed(shared);
        _bench.Step();
        Assert.True(shared.IsDestroyed);

        // Returns at the await, so the test can go on stepping while the picture is loading.
        async void Take() => taken.Add(await _provider.GetCharacterThumbnail(new CharacterInfo { Id = 5 }, Resolution._128x128));
    }

    [Fact]
    public void Whoever_is_cast_is_shown_by_the_portrait_and_not_by_the_background_of_the_profile()
    {
        object? asked = null;
        _bench.Backend.On(nameof(IRavura.GetThumbnailAsync), call =>
        {
            // The second argument is the resolution. It stays null until a request comes, which is
            // what the wait below looks for.
            asked = call[1];
            return Task.FromResult(new GetAssetResult(new Texture(2, 2), null, null, null));
        });
        // All three sizes are on offer, so the choice is made by the view and not forced by a lack
        // of files.
        Resolution[] taken = [Resolution._128x128, Resolution._256x256, Resolution._512x512];
        var character = new CharacterInfo { Id = 5, Files = [.. taken.Select(size => new FileInfo("", FileType.Thumbnail, size))] };

        _bench.Put<SelectedCharacterButton>("CharacterSlot").Initialize(new SelectedCharacterButtonModel(1, character, _ => { }));
        _bench.StepUntil(() => asked is not null);

        Assert.Equal(Resolution._128x128, asked);
    }

    [Fact]
    public void A_clip_without_a_picture_of_its_own_shows_its_lead_in_the_clothes_of_the_clip()
    {
        var asked = new List<(long, object?)>();
        _bench.Backend.On(nameof(IRavura.GetThumbnailAsync), call =>
        {
            // Notes whose thumbnail is asked for as well as its size, because the owner can be a
            // character or an outfit.
            asked.Add((((IThumbnailOwner)call[0]!).Id, call[1]));
            return Task.FromResult(new GetAssetResult(new Texture(2, 2), null, null, null));
        });
        var lead = new CharacterController { Character = new CharacterFullInfo { Id = 5 } };
        var view = _bench.Put<EventThumbnail>("EventThumbnail");
        view.Initialize(new Event { CharacterController = [lead] });
        _bench.StepUntil(() => asked.Count == 1);
        // With an outfit on, the picture has to come from outfit 7 and no longer from character 5,
        // at the same size.
        lead.SetOutfit(new OutfitFullInfo { Id = 7, Files = [new FileInfo()] });
        view.RefreshThumbnail();
        _bench.StepUntil(() => asked.Count == 2);

        // The smaller pictures of a character stay when the clothes change.
        Assert.Equal([(5, Resolution._512x512), (7, Resolution._512x512)], asked);
    }

    [Fact]
    public void A_portrait_shows_only_the_user_it_was_given_last()
    {
        // The answers are held back by character, so that the test can let them arrive in the
        // opposite order of the requests.
        var answers = new Dictionary<long, TaskCompletionSource<GetAssetResult>> { [5] = new(), [6] = new() };
        _bench.Backend.On(nameof(IRavura.GetThumbnailAsync), call => answers[((CharacterInfo)call[0]!).Id].Task);
        var view = _bench.Put<UserPortraitView>("UserPortraitView");
        view.Initialize(Model(5));
        view.Initialize(Model(6));

        var (former, latter) = (new Texture(2, 2), new Texture(2, 2));
        answers[6].SetResult(new GetAssetResult(latter, null, null, null));
        _bench.Step(3);
        // The answer for the first user comes last. It must not replace the picture shown, and
        // since nobody uses its texture, it has to be destroyed.
        answers[5].SetResult(new GetAssetResult(former, null, null, null));
        _bench.Step(3);

        Assert.Same(latter, view.GetComponentInChildren<Engine.UI.RawImage>()!.Texture);
        Assert.True(former.IsDestroyed);
    }

    [Fact]
    public void A_portrait_that_did_not_come_or_went_with_its_page_is_loaded_again()
    {
        // The first answer is an error, so the view must ask again by itself. A request beyond the
        // three would throw, because the queue is empty then.
        var answers = new Queue<GetAssetResult>([new GetAssetResult("no connection"), Picture(), Picture()]);
        _bench.Backend.On(nameof(IRavura.GetThumbnailAsync), _ => Task.FromResult(answers.Dequeue()));
        var view = _bench.Put<UserPortraitView>("UserPortraitView");
        var image = view.GetComponentInChildren<Engine.UI.RawImage>()!;
        view.Initialize(Model(5));
        _bench.StepUntil(() => image.Texture != null);

        // Gives the picture back while the view still refers to it. Once the view is switched on
        // again, it must load a new one and not show the lost one.
        _provider.ReleaseIfNotUsed(image.Texture!);
        view.SceneObject.SetActive(false);
        _bench.Step();
        view.SceneObject.SetActive(true);
        _bench.StepUntil(() => image.Texture != null);

        static GetAssetResult Picture() => new(new Texture(2, 2), null, null, null);
    }

    /// <summary>
    /// The list of thumbnails is empty, so the model names the character and no files.
    /// </summary>
    private static UserPortraitModel Model(long character) => new() { UserMainCharacterId = character, MainCharacterThumbnail = [] };
}
